/*
 * Makes arrows and bullets and the weapons that shoot them. On a use, a weapon looks up the first
 * inventory slot with its ammunition tag, lets the ammunition item create its own projectile, then
 * turns it and adds the weapon's speed and attack. Derived weapons add shots through FireExtra,
 * which runs before the main shot. One piece of ammunition is removed at the end, however many
 * projectiles were made. Bows and guns meet their ammunition only through the tag, so the strings
 * on both sides must be equal.
 */
#include "content/ProjectileParts.h"
#include "content/items/weapons/ItemCombatProjectileSpawnerItem.h"
#include "content/items/weapons/ItemProjectiles.h"
#include "foundation/StringUtility.h"
#include "foundation/Utility.h"
#include "model/Content.h"
#include "model/items/IInventory.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"

namespace tolvaren {

namespace {

using namespace projectile;

// Arrows and bullets. Only bows and guns shoot them, and find them by their tag.
class AmmunitionItem : public ItemCombatProjectileSpawnerItem {
public:
	struct Values {
		std::int32_t damage = 0;
		float speed = 0;
		float killDelay = 0;
		std::string_view picture = {};
		Color32 killColor = {};
		std::vector<EffectInflicts> inflicts = {};
		bool glows = false;
	};

	// None keeps ammunition from being used from the hand. Weapons are not affected, because they
	// call CreateProjectile directly.
	UseType ServerPreUseLogic(const ItemUse &) const override { return UseType::None; }

protected:
	explicit AmmunitionItem(const Values &values)
		: ItemCombatProjectileSpawnerItem(0.1f, {values.damage}, ItemAnimationStyle::None, {}) {
		maxStack = 999;
		showItemDefaultDescription = false;
		_attack.inflicts = values.inflicts;
		_shot = {.look = Missile(values.picture),
			.cast = ProjectileCast{.box = dart},
			.body = ProjectileBody{.size = dart},
			.speed = values.speed,
			.killDelay = values.killDelay};
		// The colour and the light go into the look that Missile has just made, so they must
		// follow the assignment of _shot.
		_shot.look->killColor = values.killColor;
		if (values.glows)
			_shot.look->light = ember;
	}
};

class DefaultArrowItem : public AmmunitionItem {
public:
	// The tag must equal the one that DefaultBowItem passes on. The kind must be an
	// ItemCombatProjectileRangedEntity, or the cast in RangedItem::Shoot throws.
	explicit DefaultArrowItem(const Values &values) : AmmunitionItem(values) {
		AddTag("arrow");
		_shot.kind = "wooden_ranged_projectile";
	}
};

const Content<DefaultArrowItem> arrows[] = {
	{"WoodenArrowItem", 39, "wooden_arrow",
		{.damage = 1,
			.speed = 7,
			.killDelay = 1,
			.picture = "Content/Items/Childs/s_wooden_arrow_projectile",
			.killColor = {204, 51, 51, 255}}},
	{"FireArrowItem", 72, "fire_arrow",
		{.damage = 1,
			.speed = 7,
			.killDelay = 1,
			.picture = "Content/Items/Childs/s_fire_arrow_projectile",
			.killColor = {204, 178, 51, 255},
			.inflicts = {{"on_fire", 3}},
			.glows = true}},
	{"IceArrowItem", 78, "ice_arrow",
		{.damage = 2,
			.speed = 6,
			.killDelay = 1,
			.picture = "Content/Items/Childs/s_ice_arrow_projectile",
			.killColor = {51, 51, 204, 255},
			.inflicts = {{"frostburn", 5}}}},
	{"BacteriumArrowItem", 70, "bacterium_arrow",
		{.damage = 0,
			.speed = 5,
			.killDelay = 2,
			.picture = "Content/Items/Childs/s_bacterium_arrow_projectile",
			.killColor = {51, 178, 51, 255},
			.inflicts = {{"poison", 5}}}},
	{"StarlementArrowItem", 200, "starlement_arrow",
		{.damage = 3,
			.speed = 12,
			.killDelay = 1,
			.picture = "Content/Items/Childs/s_starlement_arrow_projectile",
			.killColor = {204, 51, 51, 255}}},
};

class DefaultBulletItem : public AmmunitionItem {
public:
	// Bullets glow whatever `glows` says, and their own particle and sound replace those from
	// Missile.
	explicit DefaultBulletItem(const Values &values) : AmmunitionItem(values) {
		AddTag("bullet");
		_shot.kind = "bullet_ranged_projectile";
		_shot.look->light = ember;
		_shot.look->killParticle = drops;
		_shot.look->killSound = "bullet_impact";
	}
};

const Content<DefaultBulletItem> bullets[] = {
	{"BulletItem", 41, "bullet",
		{.damage = 1,
			.speed = 18,
			.killDelay = 0.5f,
			.picture = "Content/Items/Childs/s_bullet_projectile",
			.killColor = {232, 158, 65, 255}}},
	{"BacteriumBulletItem", 71, "bacterium_bullet",
		{.damage = 0,
			.speed = 14,
			.killDelay = 0.75f,
			.picture = "Content/Items/Childs/s_bacterium_bullet_projectile",
			.killColor = {70, 130, 50, 255},
			.inflicts = {{"poison", 5}}}},
	{"StarlementBulletItem", 201, "starlement_bullet",
		{.damage = 2,
			.speed = 28,
			.killDelay = 0.5f,
			.picture = "Content/Items/Childs/s_starlement_bullet_projectile",
			.killColor = {232, 158, 65, 255}}},
};

// A bow or gun: shoots the first fitting ammunition in the inventory, and adds its own hit to the ammunition's.
class RangedItem : public WeaponItem {
public:
	struct Values {
		float cooldown = 0;
		Hit hit = {};
		float speedIncrease = 0;
		float recoil = 0;               // to either side
		std::string_view shootsAs = {}; // item that it shoots, whatever the ammunition
		bool isLarge = false;
		Vector3 grip = {}; // moves the held weapon, so that its barrel is level with the hand
	};

	// Looks the name up once. _shootsAs stays empty for weapons that shoot whatever they find.
	void OnLoadPhaseOne() override {
		WeaponItem::OnLoadPhaseOne();
		if (!_values.shootsAs.empty())
			_shootsAs = ItemData::Create(_values.shootsAs);
	}

	std::vector<DescriptionItem> GetDisplayPreDescription(
		const ItemInfo &info, const CallerWorld &caller) const override {
		std::vector<DescriptionItem> lines = DescribeAttack(caller, false);
		// Weapons without a speed bonus, such as the guns here, get no line for it.
		if (_values.speedIncrease != 0)
			lines.push_back(Line("add_projectile_velocity", {StringUtility::ToStringNumber(_values.speedIncrease)}));
		return Describe(std::move(lines), info, caller);
	}

	// Returns false without shooting if no slot holds fitting ammunition. That check also protects
	// the dereference of begin() below, which needs a set that is not empty.
	bool ServerUseLogic(const ItemUse &use, UseType) const override {
		IInventory &inventory = UserOf(use).GetInventory();
		const ReadSortedSet<std::uint8_t> slots = inventory.GetIndexs(_ammunitionTag);
		if (slots.Count() == 0)
			return false;
		// The set is sorted, so this is the lowest fitting slot.
		const std::uint8_t slot = *slots.begin();
		ItemInfo ammunition = inventory.GetItemInfo(slot);
		// Swaps the item data in the local copy only. The ice bow therefore accepts any arrow and
		// shoots an ice arrow, while the arrow in the slot is the one used up.
		ammunition.data = _shootsAs.value_or(ammunition.data);
		FireExtra(use, ammunition);
		Shoot(use, ammunition);
		// Runs once per use, so a starlement rifle that fires two bullets still spends one.
		inventory.RemoveItemAt(slot, 1, true);
		return true;
	}

protected:
	RangedItem(const Values &values, std::string_view ammunitionTag, std::string_view sound)
		: WeaponItem(values.cooldown, values.hit, ItemAnimationStyle::Squish, sound), _values(values),
		  _ammunitionTag(ammunitionTag) {
		itemAnimatorSettings.anchorDrawOffset += values.grip;
		if (values.isLarge)
			MakeLarge(false);
	}

	// Fires shots that cost no ammunition.
	virtual void FireExtra(const ItemUse &, const ItemInfo & /*ammunition*/) const {}

	// Both casts are to references and throw std::bad_cast on a mismatch, so `shootsAs` must name
	// an AmmunitionItem whose kind is a ranged projectile. The result is a reference, so that
	// FireExtra can change the shot further.
	ItemCombatProjectileEntity &Shoot(const ItemUse &use, const ItemInfo &ammunition) const {
		const PlayerCharacter &user = UserOf(use);
		auto &shot = dynamic_cast<ItemCombatProjectileRangedEntity &>(
			dynamic_cast<const AmmunitionItem &>(ammunition.GetItem()).CreateProjectile(use));
		shot.callerItemInfoRangedProjectile = ammunition;

		const Vector2 direction = user.GetPointerPositionDirection();
		shot.position += direction * 0.25f;
		// Sets the rotation outright, because CreateProjectile leaves the turning to its caller. A
		// recoil of 25, as for the treasure bow, allows up to 25 degrees to either side.
		shot.rotation =
			Utility::GetAngle(direction) + World::Main().Random().NextFloat(-_values.recoil, _values.recoil);
		// The ammunition's speed is already in the shot: a wooden arrow's 7 and the wooden bow's
		// 1.25 make 8.25 before bonuses.
		shot.speed += _values.speedIncrease;

		// Adds to the attack that came with the ammunition, member by member. A wooden arrow's 1
		// and the wooden bow's 3 make a damage of 4 before bonuses.
		const Attack own = GetAttack(user.GetStats(), false);
		shot.attack.damage += own.damage;
		shot.attack.knockback += own.knockback;
		shot.attack.criticalChance += own.criticalChance;
		shot.attack.armorPenetration += own.armorPenetration;
		shot.attack.armorPenetrationPercentage += own.armorPenetrationPercentage;
		return shot;
	}

private:
	const Values _values;
	// A view that does not own its text, so constructors must pass something that outlives the
	// item, such as the literals used here.
	const std::string_view _ammunitionTag;
	std::optional<ItemData> _shootsAs;
};

class DefaultBowItem : public RangedItem {
public:
	explicit DefaultBowItem(const Values &values) : RangedItem(values, "arrow", "bow") {}
};

// .hit: damage, knockback, critical chance, armour penetration, share of armour pierced (1 or more: all).
const Content<DefaultBowItem> bows[] = {
	{"WoodenBowItem", 38, "wooden_bow", {.cooldown = 1.25f, .hit = {3, 2.5f, 1}, .speedIncrease = 1.25f}},
	{"IronBowItem", 73, "iron_bow", {.cooldown = 1.25f, .hit = {4, 3.5f, 1.5f}, .speedIncrease = 2}},
	{"GoldBowItem", 74, "gold_bow", {.cooldown = 1.25f, .hit = {6, 5, 2, 1}, .speedIncrease = 2.85f}},
	{"CobaltBowItem", 75, "cobalt_bow", {.cooldown = 0.8f, .hit = {5, 4.5f, 4.5f, 5}, .speedIncrease = 3.5f}},
	{"IceBowItem", 77, "ice_bow",
		{.cooldown = 1.35f, .hit = {9, 5, 6.5f, 6}, .speedIncrease = 4.5f, .shootsAs = "ice_arrow"}},
	{"TreasureBowItem", 85, "treasure_bow", {.cooldown = 1, .hit = {8, 5, 10, 9}, .speedIncrease = 5, .recoil = 25}},
};

class DefaultGunItem : public RangedItem {
public:
	explicit DefaultGunItem(const Values &values) : RangedItem(values, "bullet", "gunfire") {
		itemAnimatorSettings.firstSquishRotationOffset = 35;
	}
};

const Content<DefaultGunItem> guns[] = {
	{"PistolItem", 40, "pistol", {.cooldown = 1.5f, .hit = {15, 9.5f, 12.5f, 9}, .grip = {0.1f, -0.15f, 0}}},
	{"RifleItem", 42, "rifle", {.cooldown = 0.25f, .hit = {3, 2.5f, 8.5f, 7, 50}, .recoil = 7.5f}},
};

// A second, weaker arrow goes to the nearest beast, if one is near.
class StarlementBowItem : public DefaultBowItem {
public:
	using DefaultBowItem::DefaultBowItem;

private:
	// Searches around the user, not the pointer. With no beast within 5 units only the normal
	// arrow is shot.
	void FireExtra(const ItemUse &use, const ItemInfo &ammunition) const override {
		const std::optional<Vector2> beast = FindNearestBeast(UserOf(use).GetPosition(), 5);
		if (!beast)
			return;
		ItemCombatProjectileEntity &shot = Shoot(use, ammunition);
		// Shoot has already added the bow's damage, so this scales the sum: 10 for the bow and 1
		// for a wooden arrow give 7.15, cut to 7.
		shot.attack.damage = static_cast<std::int32_t>(0.65f * static_cast<float>(shot.attack.damage));
		// Overwrites the aim and recoil from Shoot. The angle is taken from the arrow's own
		// position, which is a little ahead of the user.
		shot.rotation = Utility::GetAngle(shot.position, *beast);
		// Also applies to the sum: a wooden arrow's 7 plus the bow's 12 give 19, slowed to 16.15.
		shot.speed *= 0.85f;
	}
};

// Half of the shots fire a second bullet.
class StarlementRifleItem : public DefaultGunItem {
public:
	using DefaultGunItem::DefaultGunItem;

private:
	void FireExtra(const ItemUse &use, const ItemInfo &ammunition) const override {
		TolvarenRandom &random = World::Main().Random();
		if (!random.NextBool(2))
			return;
		ItemCombatProjectileEntity &shot = Shoot(use, ammunition);
		// Comes on top of the recoil of 7.5 that Shoot has applied, so the second bullet can stray
		// up to 17.5 degrees. Unlike the bow's extra arrow, it keeps its full damage.
		shot.rotation += random.NextFloat(-10, 10);
	}
};

const Content<StarlementBowItem> starlementBow{"StarlementBowItem", 203, "starlement_bow",
	{.cooldown = 1.05f, .hit = {10, 7.5f, 8.5f, 14}, .speedIncrease = 12, .isLarge = true}};
const Content<StarlementRifleItem> starlementRifle{"StarlementRifleItem", 202, "starlement_rifle",
	{.cooldown = 0.325f, .hit = {4, 3.5f, 10, 10, 65}, .recoil = 7.5f, .isLarge = true, .grip = {0.5f, -0.05f, 0}}};

} // namespace

} // namespace tolvaren
