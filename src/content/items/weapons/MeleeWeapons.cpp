/*
 * Makes swords and spears whose swing or thrust is a projectile placed in front of the user. The
 * work is done in constructors that build on each other: the melee base sets cast and piercing,
 * the sword or spear adds look and reach, and large or flying variants overwrite some of that at
 * the end. Nothing here overrides Fire, so a use makes one aimed projectile. The double blessing
 * sword skips the melee base and fills its whole shot itself.
 */
#include "content/items/weapons/ItemCombatProjectileSpawnerItem.h"
#include "model/Content.h"

namespace tolvaren {

namespace {

// Hits everybody in its way, except behind walls.
class MeleeWeaponItem : public ItemCombatProjectileSpawnerItem {
protected:
	// Sets the cast so that derived constructors may write through `_shot.cast->`; on an empty
	// optional that would be undefined behaviour. The body stays unset, so speed and kill delay do
	// not count until LetBlowFly sets one.
	MeleeWeaponItem(float seconds, const Hit &hit, ItemAnimationStyle style)
		: ItemCombatProjectileSpawnerItem(seconds, hit, style, "swing") {
		_shot.cast = {.time = 0, .needsSight = true};
		_shot.pierce = {.count = endless, .kills = false};
		_shot.knocksFromUser = true;
	}

	// Call it after the cast is set. Setting the body is what makes speed and killDelay take
	// effect. The kind sheds speed in each step, so 20 is only the speed at launch.
	void LetBlowFly() {
		_shot.kind = "velocity_effector_projectile";
		_shot.body = {.size = {}, .passesTiles = true, .colliderCheckSize = 0};
		_shot.speed = 20;
		_shot.killDelay = 1;
		_shot.cast->time = 0.1f;
		_shot.pierce.frameTime = 1;
	}
};

class DefaultSwordItem : public MeleeWeaponItem {
public:
	struct Values {
		float cooldown = 0;
		Hit hit = {};
		std::vector<EffectInflicts> inflicts = {};
		std::string_view largeSwing = {}; // picture of a large sword's swing, which reaches almost twice as far
		bool blowFlies = false;
	};

	// The large variant starts from the normal values and changes them. Offset plus radius gives
	// the reach: 0.65 + 0.5 = 1.15 for a normal sword and 1.2 + 1 = 2.2 for a large one.
	explicit DefaultSwordItem(const Values &values)
		: MeleeWeaponItem(values.cooldown, values.hit, ItemAnimationStyle::Swing) {
		itemAnimatorSettings.drawRotationOffset = -45;
		_attack.inflicts = values.inflicts;
		_shot.offset = 0.65f;
		_shot.look = Swoosh("Content/Entities/s_default_swing_projectile_entity");
		_shot.cast->radius = 0.5f;
		_shot.dashDamageMultiplier = 1.5f;
		if (!values.largeSwing.empty()) {
			MakeLarge(true);
			EnlargeLook();
			// Replaces only the picture, so the frames and timing from Swoosh and the enlargement
			// remain.
			_shot.look->picture = values.largeSwing;
			_shot.offset = 1.2f;
			_shot.cast->radius *= 2;
		}
		// Independent of the large swing, unlike the spears, where a large thrust always flies.
		if (values.blowFlies)
			LetBlowFly();
	}

	bool IsSword() const override { return true; }
};

// .hit: damage, knockback, critical chance, armour penetration.
const Content<DefaultSwordItem> swords[] = {
	{"WoodenSwordItem", 18, "wooden_sword", {.cooldown = 0.35f, .hit = {3, 3, 2}}},
	{"IronSwordItem", 51, "iron_sword", {.cooldown = 0.35f, .hit = {4, 5, 3.5f}}},
	{"GoldSwordItem", 57, "gold_sword", {.cooldown = 0.35f, .hit = {5, 7.5f, 4, 1}}},
	{"CobaltSwordItem", 63, "cobalt_sword", {.cooldown = 0.275f, .hit = {6, 7.5f, 6.5f, 8}}},
	{"BacteriumSwordItem", 69, "bacterium_sword", {.cooldown = 0.75f, .hit = {0, 20}, .inflicts = {{"poison", 5}}}},
	{"EternitySwordItem", 76, "eternity_sword",
		{.cooldown = 1.35f,
			.hit = {14, 15, 9.5f, 5},
			.inflicts = {{"poison", 5}},
			.largeSwing = "Content/Items/Childs/s_eternity_sword_projectile"}},
	{"ExcaliburItem", 84, "excalibur",
		{.cooldown = 1.05f, .hit = {10, 12.5f, 7.5f, 4}, .largeSwing = "Content/Items/Childs/s_big_sword_projectile"}},
	{"StarlementSwordItem", 141, "starlement_sword",
		{.cooldown = 0.75f,
			.hit = {15, 17.5f, 10, 12},
			.largeSwing = "Content/Items/Childs/s_starlement_swing_projectile",
			.blowFlies = true}},
};

class DefaultSpearItem : public MeleeWeaponItem {
public:
	struct Values {
		float cooldown = 0;
		Hit hit = {};
		std::string_view largeThrust = {}; // picture of a large spear's thrust, which also flies on
	};

	// The doubled animation speed and the longer forward distance are relative to what the base
	// constructors set, so a change there shifts the spears too.
	explicit DefaultSpearItem(const Values &values)
		: MeleeWeaponItem(values.cooldown, values.hit, ItemAnimationStyle::Forward) {
		itemAnimatorSettings.drawRotationOffset = -90;
		itemAnimatorSettings.animationSpeed *= 2;
		itemAnimatorSettings.forwardAnimationTime = 0.15f;
		_shot.offset = 1.5f;
		_shot.look = Swoosh("Content/Items/Childs/s_spear_projectile");
		_shot.cast->box = {1.25f, 0.5f};
		_shot.dashDamageMultiplier = 1.25f;
		if (!values.largeThrust.empty()) {
			MakeLarge(false);
			EnlargeLook();
			itemAnimatorSettings.forwardDistance += 1.25f;
			_shot.look->picture = values.largeThrust;
			_shot.offset = 2.25f;
			_shot.cast->box = {2.25f, 0.75f};
			_shot.cast->offset = {-0.35f, 0};
			// Comes last because it changes single members of the cast and pierce set before, and
			// leaves box and offset as they are.
			LetBlowFly();
		}
	}
};

const Content<DefaultSpearItem> spears[] = {
	{"WoodenSpearItem", 130, "wooden_spear", {.cooldown = 1, .hit = {3, 8.5f, 5}}},
	{"IronSpearItem", 131, "iron_spear", {.cooldown = 1, .hit = {5, 9.5f, 5.5f}}},
	{"GoldSpearItem", 132, "gold_spear", {.cooldown = 1, .hit = {8, 12.5f, 4.5f}}},
	{"CobaltSpearItem", 133, "cobalt_spear", {.cooldown = 0.85f, .hit = {10, 12.5f, 8.5f, 6}}},
	{"StarlementSpearItem", 142, "starlement_spear",
		{.cooldown = 1.25f,
			.hit = {19, 20, 14.5f, 12},
			.largeThrust = "Content/Items/Childs/s_starlement_spear_projectile"}},
};

// Sends out a copy of itself that seeks a creature and flies through everybody.
class DoubleBlessingSwordItem : public ItemCombatProjectileSpawnerItem {
public:
	DoubleBlessingSwordItem() : ItemCombatProjectileSpawnerItem(2, {9, 5, 5, 13}, ItemAnimationStyle::Swing, "swing") {
		allowBatchCrafting = false;
		showItemDefaultDescription = false;
		_manaCost = 10;
		// Has to come before EnlargeLook, since assigning the whole shot would wipe out the
		// enlargement. The kill delay of 3.5 s includes the second in which the projectile hovers,
		// so lowering it to 1 or less would leave no time for the flight.
		_shot = {.kind = "double_blessing_sword_ranged_item_projectile",
			.offset = 0.05f,
			.look = ProjectileLook{"Content/Items/Childs/s_double_blessing_sword_projectile"},
			.cast = ProjectileCast{.box = {0.75f, 0.25f}},
			.pierce = {.count = endless, .frameTime = 0.5f},
			.body = ProjectileBody{.size = {}, .passesTiles = true, .colliderCheckSize = 0},
			.speed = 15,
			.killDelay = 3.5f};
		MakeLarge(true);
		EnlargeLook();
	}
};

const Content<DoubleBlessingSwordItem> doubleBlessingSword{"DoubleBlessingSwordItem", 94, "double_blessing_sword"};

} // namespace

} // namespace tolvaren
