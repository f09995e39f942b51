/*
 * Makes the weapons that spend mana, from tables of values. The DefaultMagicItem constructor turns
 * the values into a complete _shot, and derived constructors then replace or clear parts of it, so
 * their changes have to come after the base's. On a use, Fire gets a reference to each queued
 * projectile and adjusts its rotation, damage or position. The `kind` of a weapon must be the name
 * of a registered projectile, which adds any special flight.
 */
#include "content/items/weapons/ItemCombatProjectileSpawnerItem.h"
#include "entities/WorldEntity.h"
#include "foundation/Utility.h"
#include "model/Content.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"

namespace tolvaren {

namespace {

// Magic weapons: tomes, wands, staffs and orbs. A use costs mana once, however many projectiles it makes.
class DefaultMagicItem : public ItemCombatProjectileSpawnerItem {
public:
	// The tables use designated initializers, which must follow the order of these members. Moving
	// a member means reordering the entries.
	struct Values {
		std::int32_t mana = 0;
		float cooldown = 0.5f;
		Hit hit = {};
		std::int32_t pierce = 0;
		float speed = 0;
		float killDelay = forever;
		std::string_view picture = {};
		std::string_view kind = "default_item_combat_projectile";
		float scatter = 0; // to either side
	};

	explicit DefaultMagicItem(const Values &values)
		: ItemCombatProjectileSpawnerItem(values.cooldown, values.hit, ItemAnimationStyle::Squish, "magic_cast"),
		  _scatter(values.scatter) {
		allowBatchCrafting = false;
		itemAnimatorSettings.anchorDrawOffset += {0.25f, -0.05f, 0}; // keeps the item clear of the face
		_manaCost = values.mana;
		// Replaces the whole shot, so anything written to _shot before this is lost.
		_shot = {.kind = values.kind,
			.offset = 0.15f,
			.look = Missile(values.picture),
			.cast = ProjectileCast{.box = {0.65f, 0.25f}},
			.pierce = {.count = values.pierce, .frameTime = 0.5f},
			.body = ProjectileBody{.size = {0.35f, 0.35f}},
			.speed = values.speed,
			.killDelay = values.killDelay};
	}

protected:
	// Makes the projectile appear further ahead, and end without a sound.
	void Conjure(std::optional<ProjectileAnimation> animation = {}) {
		// The new look keeps only the picture of the old one, so the effects that Missile gave are
		// dropped. _shot.look must still be set when this is called. Without an argument the
		// picture has no animation.
		_shot.offset = 0.5f;
		_shot.look = ProjectileLook{.picture = _shot.look->picture, .animation = animation};
	}

private:
	// The scatter is added to the aim after the projectile is made. The soul tome's 5 turns each
	// bolt by between -5 and 5 degrees; at 0 no random number is drawn.
	void Fire(const ItemUse &use) const override {
		ItemCombatProjectileEntity &projectile = CreateAimedProjectile(use);
		if (_scatter > 0)
			projectile.rotation += World::Main().Random().NextFloat(-_scatter, _scatter);
	}

	float _scatter;
};

// .hit: damage, knockback, critical chance, armour penetration.
const Content<DefaultMagicItem> magicWeapons[] = {
	{"DuneTomeItem", 170, "dune_tome",
		{.mana = 6,
			.cooldown = 0.775f,
			.hit = {7, 5},
			.speed = 7.5f,
			.killDelay = 1.5f,
			.picture = "Content/Items/Childs/s_dune_tome_projectile"}},
	{"SoulTomeItem", 174, "soul_tome",
		{.mana = 5,
			.cooldown = 0.75f,
			.hit = {5, 2.5f, 2.5f, 2},
			.pierce = 1,
			.speed = 10.5f,
			.killDelay = 1,
			.picture = "Content/Items/Childs/s_soul_tome_projectile",
			.scatter = 5}},
	{"TomeOfBoorItem", 178, "tome_of_boor",
		{.mana = 8,
			.cooldown = 0.775f,
			.hit = {7, 7.5f, 3.5f, 6},
			.pierce = 1,
			.speed = 15.5f,
			.killDelay = 1.25f,
			.picture = "Content/Items/Childs/s_tome_of_boor_projectile",
			.kind = "tome_of_boor_item_projectile",
			.scatter = 15}},
	{"GalezingTomeItem", 181, "galezing_tome",
		{.mana = 7,
			.cooldown = 0.685f,
			.hit = {8, 9.5f, 6.5f, 12},
			.pierce = 12,
			.speed = 12.5f,
			.killDelay = 5,
			.picture = "Content/Items/Childs/s_galezing_tome_projectile",
			.kind = "galezing_tome_item_projectile"}},
	{"BoneCallingWandItem", 182, "bone_calling_wand",
		{.mana = 4,
			.cooldown = 0.5f,
			.hit = {3, 3.5f, 0.5f, 3},
			.pierce = 1,
			.speed = 8.5f,
			.killDelay = 1,
			.picture = "Content/Items/Childs/s_bone_calling_wand_projectile",
			.kind = "rotating_item_combat_projectile"}},
};

// Half of the time, a weaker second bolt flies off to one side.
class GlowingWandItem : public DefaultMagicItem {
public:
	using DefaultMagicItem::DefaultMagicItem;

private:
	// Replaces the Fire of DefaultMagicItem, so a `scatter` in the values has no effect on this
	// wand.
	void Fire(const ItemUse &use) const override {
		CreateAimedProjectile(use);
		TolvarenRandom &random = World::Main().Random();
		if (!random.NextBool(2))
			return;
		ItemCombatProjectileEntity &second = CreateAimedProjectile(use);
		// Scales the finished attack, bonuses included, and the cast drops the fraction: 6 gives
		// 4.5 and so 4.
		second.attack.damage = static_cast<std::int32_t>(0.75f * static_cast<float>(second.attack.damage));
		// The two ranges leave out everything between -10 and 10 degrees, so the second bolt
		// visibly parts from the first.
		second.rotation += random.NextBool(2) ? random.NextFloat(10, 20) : random.NextFloat(-20, -10);
	}
};

const Content<GlowingWandItem> glowingWand{"GlowingWandItem", 180, "glowing_wand",
	{.mana = 9,
		.cooldown = 0.835f,
		.hit = {6, 8.5f, 2.5f, 10},
		.pierce = 1,
		.speed = 12.5f,
		.killDelay = 1.5f,
		.picture = "Content/Items/Childs/s_glowing_wand_projectile"}};

// The orb hurts nobody itself, but shoots.
class OnyxOrbItem : public DefaultMagicItem {
public:
	explicit OnyxOrbItem(const Values &values) : DefaultMagicItem(values) {
		Conjure();
		// An unset cast falls back to that of the projectile's kind, and the orb's kind defines
		// none. The hit values still matter, because the orb hands its attack to the shots it
		// fires.
		_shot.cast.reset();
	}
};

const Content<OnyxOrbItem> onyxOrb{"OnyxOrbItem", 177, "onyx_orb",
	{.mana = 12,
		.cooldown = 0.925f,
		.hit = {7, 8.5f, 2.75f, 11},
		.pierce = 1,
		.speed = 7.5f,
		.killDelay = 1.5f,
		.picture = "Content/Items/Childs/s_onyx_orb_projectile",
		.kind = "onyx_orb_item_spawning"}};

class StaffOfIceSpikeItem : public DefaultMagicItem {
public:
	// The projectile jumps at each change of frame, so lastFrame also sets how far the spike gets
	// and delay how fast. At 0.15 s a frame the animation is over within a second, before the kill
	// delay of 2 s.
	explicit StaffOfIceSpikeItem(const Values &values) : DefaultMagicItem(values) {
		Conjure({{.lastFrame = 4, .delay = 0.15f, .kills = true}});
	}
};

const Content<StaffOfIceSpikeItem> staffOfIceSpike{"StaffOfIceSpikeItem", 179, "staff_of_ice_spike",
	{.mana = 15,
		.cooldown = 1,
		.hit = {9, 10, 1, 2},
		.pierce = 1,
		.killDelay = 2,
		.picture = "Content/Items/Childs/s_staff_of_ice_spike_projectile",
		.kind = "staff_of_ice_spike_item_projectile"}};

// Lobs an orb towards the pointer. Look, flight and speed are those of the orb's kind; the item's speed is only shown
// in the tooltip.
class AtmosphereShatererItem : public DefaultMagicItem {
public:
	// The base constructor has filled these three from the values, which here name no picture.
	// Left set, they would override the look, cast and body that the orb's kind brings along.
	explicit AtmosphereShatererItem(const Values &values) : DefaultMagicItem(values) {
		_shot.look.reset();
		_shot.cast.reset();
		_shot.body.reset();
	}

private:
	void Fire(const ItemUse &use) const override {
		CreateAimedProjectile(use).spawnTargetPointer = UserOf(use).GetPointerPosition();
	}
};

const Content<AtmosphereShatererItem> atmosphereShaterer{"AtmosphereShatererItem", 204, "atmosphere_shaterer",
	{.mana = 5, .hit = {19, 5, 10}, .speed = 15, .kind = "atmosphere_shaterer_item_spawning_projectile"}};

// Makes rays of spikes shoot up from the ground in front of the user. A wall ends a ray.
class GroundSpellItem : public DefaultMagicItem {
public:
	// Hides DefaultMagicItem::Values, so the base's values are named in full and kept in `spell`.
	struct Values {
		DefaultMagicItem::Values spell = {};
		float radius = 0;             // within which a spike hits
		std::vector<float> rays = {}; // angles to the pointer's direction
		int spikes = 0;               // in each ray
		float spacing = 0;
		bool isLarge = false;
	};

	// The spells in the table set neither speed nor kill delay, so a spike stays where it is
	// placed and its animation ends it after the last frame. With pierce.kills off, hits do not
	// end it sooner. The body can be changed through the pointer because the base constructor has
	// set it.
	explicit GroundSpellItem(const Values &values) : DefaultMagicItem(values.spell), _values(values) {
		Conjure({{.lastFrame = 2, .delay = 0.15f, .kills = true}});
		_useSound = "roots_spawn";
		_shot.cast = {.radius = values.radius, .offset = {0, 0.35f}, .time = 0};
		_shot.pierce.kills = false;
		_shot.body->passesTiles = true;
		_shot.knocksFromUser = true;
		if (values.isLarge)
			MakeLarge(true);
	}

private:
	// The first projectile supplies the start point and the aim, and stays as a spike itself. Its
	// position is read again after more projectiles have been queued, so the reference must remain
	// valid. For the starlement staff, i runs from 0 to 4 with a spacing of 1.25, so a ray reaches
	// 5 units at 45, 0 and -45 degrees to the aim.
	void Fire(const ItemUse &use) const override {
		ItemCombatProjectileEntity &first = CreateAimedProjectile(use);
		const float aim = std::exchange(first.rotation, 0); // spikes stand upright
		for (const float ray : _values.rays)
			for (int i = 0; i < _values.spikes; i++) {
				const Vector2 point =
					first.position + Utility::GetDirection(aim + ray) * (_values.spacing * static_cast<float>(i));
				// Tested before the spike is made, so none appears inside a wall. The break leaves
				// only this ray, and the others go on.
				if (World::MainEntity().CircleOverlapTileCollider(point, 1, 0.35f))
					break;
				// CreateProjectile puts the spike at the user, so the position has to be
				// overwritten.
				CreateProjectile(use).position = point;
			}
	}

	Values _values;
};

const Content<GroundSpellItem> groundSpells[] = {
	{"BranchWhispererItem", 175, "branch_whisperer",
		{.spell = {.mana = 7,
			 .cooldown = 0.765f,
			 .hit = {4, 5.5f, 1, 1},
			 .pierce = 1,
			 .picture = "Content/Items/Childs/s_branch_whisperer_projectile"},
			.radius = 0.35f,
			.rays = {0},
			.spikes = 4,
			.spacing = 1}},
	{"StarlementStaffItem", 176, "starlement_staff",
		{.spell = {.mana = 9,
			 .cooldown = 0.875f,
			 .hit = {10, 10, 7.5f},
			 .pierce = 1,
			 .picture = "Content/Items/Childs/s_starlement_staff_projectile"},
			.radius = 0.45f,
			.rays = {45, 0, -45},
			.spikes = 5,
			.spacing = 1.25f,
			.isLarge = true}},
};

} // namespace

} // namespace tolvaren
