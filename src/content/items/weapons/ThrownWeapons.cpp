/*
 * Builds weapons whose use sends out a projectile, either the item itself or a piece of
 * ammunition. The constructors fill in `_shot` once, loading turns the ammunition names into ids,
 * and after that an item does not change, so what varies from shot to shot is applied to the
 * projectile. A plain weapon is allowed by ServerCanUseLogic and pays afterwards in
 * ServerPostUseLogic. A charged one pays through Pay and shoots through Fire. The derived
 * constructors adjust what the base constructor has set, so they depend on its defaults.
 */
#include "content/items/ChargedItem.h"
#include "content/items/weapons/ItemCombatProjectileSpawnerItem.h"
#include "model/Content.h"
#include "model/items/IInventory.h"
#include "model/items/ItemContent.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/ItemAnimator.h"

namespace tolvaren {

namespace {

const ParticleId chargingWind{"item_wind_overtime"};

// A weapon that is itself thrown, or that launches ammunition.
class DefaultThrowItem : public ItemCombatProjectileSpawnerItem {
public:
	struct Values {
		float cooldown = 0.5f;
		Hit hit = {};
		float speed = 0;
		std::string_view picture = {};
		bool spins = false;
		std::string_view ammunition = {};
		std::string_view leftover = {}; // item that the ammunition leaves behind
		std::string_view sound = "swing";
	};

	// Ammunition decides between two kinds of item. Without it the item is its own missile, so it
	// stacks to 999 and is used up. With it the item is a launcher, which keeps the stack of 1 set
	// by WeaponItem and trades the swing for a squish.
	explicit DefaultThrowItem(const Values &values)
		: ItemCombatProjectileSpawnerItem(values.cooldown, values.hit, ItemAnimationStyle::Swing, values.sound),
		  _values(values) {
		_shot = {.offset = 0.15f,
			.look = Missile(values.picture),
			.cast = ProjectileCast{.radius = 0.5f},
			.pierce = {.frameTime = 0.5f},
			.body = ProjectileBody{.size = {0.35f, 0.35f}},
			.speed = values.speed,
			.killDelay = 1.5f};
		if (values.spins)
			_shot.kind = "rotating_item_combat_projectile";
		if (values.ammunition.empty()) {
			maxStack = 999;
			UseUp();
		} else {
			itemAnimationStyle = ItemAnimationStyle::Squish;
			itemAnimatorSettings.firstSquishRotationOffset = 35;
		}
	}

	// The names are looked up once, so that later checks work with ids. An optional that stays
	// empty means that nothing is needed, or that nothing is left behind.
	void OnLoadPhaseOne() override {
		ItemCombatProjectileSpawnerItem::OnLoadPhaseOne();
		if (!_values.ammunition.empty())
			_ammunition = ItemContent::GetID(_values.ammunition);
		if (!_values.leftover.empty())
			_leftover = ItemContent::GetID(_values.leftover);
	}

	// One piece is enough, because a shot takes one. A weapon without ammunition passes without a
	// look at the inventory.
	bool ServerCanUseLogic(const ItemUse &use, UseType) const override {
		return !_ammunition || UserOf(use).GetInventory().GetItemCount(*_ammunition) > 0;
	}

	void ServerPostUseLogic(const ItemUse &use, UseType type, std::uint8_t, bool) const override {
		// A charged shot takes its ammunition when the charging begins.
		if (type == UseType::Default)
			SpendAmmunition(use);
	}

protected:
	// Shared by ServerPostUseLogic and Pay. Only one of them may call it for a shot, or the shot
	// would cost two pieces. A merpitter shot takes one water_bottle and hands back one bottle.
	void SpendAmmunition(const ItemUse &use) const {
		if (_ammunition)
			UserOf(use).GetInventory().RemoveItem(*_ammunition, 1, true);
		if (_leftover)
			HandOut(use.caller, *_leftover);
	}

private:
	// Kept after construction because OnLoadPhaseOne still needs the names. They are views, so the
	// text behind them must outlive the item, as the literals in the tables do.
	const Values _values;
	std::optional<std::uint16_t> _ammunition;
	std::optional<std::uint16_t> _leftover;
};

// .hit: damage, knockback, critical chance, armour penetration.
const Content<DefaultThrowItem> thrownWeapons[] = {
	{"AncientSharpenedPlateItem", 171, "ancient_sharpened_plate",
		{.hit = {4, 5.5f, 0, 2},
			.speed = 7.5f,
			.picture = "Content/Items/s_ancient_sharpened_plate_item",
			.spins = true}},
	{"SoulJavelinItem", 172, "soul_javelin",
		{.hit = {6, 10, 0, 3}, .speed = 8.5f, .picture = "Content/Items/Childs/s_soul_javelin_projectile"}},
	{"MerpitterItem", 173, "merpitter",
		{.cooldown = 0.765f,
			.hit = {7, 7.5f, 1.5f, 5},
			.speed = 7.5f,
			.picture = "Content/Items/Childs/s_merpitter_projectile",
			.ammunition = "water_bottle",
			.leftover = "bottle"}},
	{"BoneLauncherItem", 183, "bone_launcher",
		{.cooldown = 1,
			.hit = {13, 13.5f, 8.5f, 12},
			.speed = 8.5f,
			.picture = "Content/Items/Childs/s_bone_calling_wand_projectile",
			.spins = true,
			.ammunition = "bone",
			.sound = "gunfire"}},
};

// The longer the charge, the harder the projectile hits and the faster it flies.
class ChargedWeaponItem : public ChargedItem<DefaultThrowItem> {
public:
	// A charged weapon without ammunition, such as ancient_basher, has just been set up by the
	// base as a stack of 999 that is used up, so both settings are taken back here. The new sound
	// still counts, because `_useSound` is not read until loading.
	explicit ChargedWeaponItem(const Values &values) : ChargedItem(chargingWind, values) {
		maxStack = 1;
		removeOnUse = false;
		_useSound = "smash";
		_shot.look.reset();
		_shot.cast->needsSight = true;
		_shot.pierce.count = endless;
		_shot.knocksFromUser = true;
	}

private:
	void Pay(const ItemUse &use) const override { SpendAmmunition(use); }

	// Scales the new projectile and leaves `_shot` alone, which all uses share. Speed has a higher
	// floor than damage and knockback, so a hasty shot still flies. If a projectile starts with
	// damage 135, knockback 50 and speed 25, a charge of 0.5 gives 67 (the fraction is dropped),
	// 25 and 12.5, while a charge of 0.1 gives 20, 7.5 and 11.25.
	void Fire(const ItemUse &use) const override {
		const float charge = Charge(use), power = std::clamp(charge, 0.15f, 1.f);
		ItemCombatProjectileEntity &projectile = CreateAimedProjectile(use);
		projectile.attack.damage = static_cast<std::int32_t>(static_cast<float>(projectile.attack.damage) * power);
		projectile.attack.knockback *= power;
		projectile.speed *= std::clamp(charge, 0.45f, 1.f);
	}
};

// Rises while it is charged, then hits everybody around, except behind walls.
class AncientBasherItem : public ChargedWeaponItem {
public:
	// The blow has no body and replaces the cast radius of 0.5 with 2. Its table entry leaves the
	// speed at 0, so the speed factor in Fire changes nothing.
	explicit AncientBasherItem(const Values &values) : ChargedWeaponItem(values) {
		itemAnimationStyle = ItemAnimationStyle::Eat;
		itemAnimatorSettings.eatRotationDistance = -90;
		_shot.kind = "ancient_smasher_item_projectile";
		_shot.body.reset();
		_shot.cast->radius = 2;
		_shot.cast->time = 0;
	}

	// The charge itself is the height: at 0.6 the item is drawn 0.6 higher.
	bool Draw(const ItemUse &use, ItemAnimator &animator) const override {
		animator.anchorDrawOffset = {0, Charge(use), 0};
		return true;
	}
};

// A launcher whose rocket explodes at the first thing that it hits.
class HavocmakerItem : public ChargedWeaponItem {
public:
	explicit HavocmakerItem(const Values &values) : ChargedWeaponItem(values) {
		MakeLarge(false);
		// Replaces the whole offset, so it has to follow MakeLarge, which may add to it.
		itemAnimatorSettings.anchorDrawOffset = {1, -0.2f, 0}; // low, and further out, where the body hides less of it
		_shot.kind = "havocmaker_item_projectile";
		// Relies on the body that DefaultThrowItem created. AncientBasherItem drops its own, so
		// this line would not work there.
		_shot.body->size = {0.75f, 0.75f};
		_shot.cast->radius = 0.75f;
	}
};

const Content<AncientBasherItem> ancientBasher{
	"AncientBasherItem", 185, "ancient_basher", {.cooldown = 2, .hit = {20, 30, 5, 5}}};
const Content<HavocmakerItem> havocmaker{"HavocmakerItem", 186, "havocmaker",
	{.cooldown = 2.5f, .hit = {135, 50, 25}, .speed = 25, .ammunition = "havocmaker_rocket"}};

} // namespace

} // namespace tolvaren
