#pragma once

#include "content/items/weapons/WeaponItem.h"
#include "entities/combat/ItemCombatProjectileEntity.h"

namespace tolvaren {

// An item that describes the projectile which it makes: a swing, a thrown thing, a spell, an arrow. The host makes the
// projectile; a guest takes the projectile's look from the item.
class ItemCombatProjectileSpawnerItem : public WeaponItem, public IEntitySyncronizerItem {
public:
	// Pierce count of projectiles that pierce everybody.
	static constexpr std::int32_t endless = -1;

	void OnLoadPhaseOne() override;
	std::vector<DescriptionItem> GetDisplayPreDescription(
		const ItemInfo &info, const CallerWorld &caller) const override;

	bool ServerCanUseLogic(const ItemUse &use, UseType type) const override;
	bool ServerUseLogic(const ItemUse &use, UseType type) const override;

	void OnServerSpawnWriteItemMessage(const ProjectileEntity &projectile, IDataContainer &message) const override;
	void OnPreClientSpawnReadItemMessage(ProjectileEntity &projectile, IDataContainer &message) const override;

	// Queues a projectile at the user, with this item's values and the user's bonuses. The caller places and turns it.
	// Throws on a guest.
	ItemCombatProjectileEntity &CreateProjectile(const ItemUse &use) const;

protected:
	// Optional members that are not set keep the values of the projectile's kind.
	struct Shot {
		std::string_view kind = "default_item_combat_projectile";
		float offset = 0; // from the user towards the pointer
		std::optional<ProjectileLook> look = {};
		std::optional<ProjectileCast> cast = {};
		ProjectilePierce pierce = {};
		std::optional<ProjectileBody> body = {};
		float speed = 0;             // if `body` is not set, only shown in the tooltip
		float killDelay = forever;   // ignored if `body` is not set
		bool knocksFromUser = false; // targets are pushed away from the user, not from the projectile
		float dashDamageMultiplier = 1;
	};

	using WeaponItem::WeaponItem;

	// The trail of a swing or a thrust, in three frames.
	static ProjectileLook Swoosh(std::string_view picture, float frameDelay = 0.1f);
	// An arrow or the like, which splinters at its end.
	static ProjectileLook Missile(std::string_view picture);

	// Makes the projectiles of one use.
	virtual void Fire(const ItemUse &use) const { CreateAimedProjectile(use); }
	ItemCombatProjectileEntity &CreateAimedProjectile(const ItemUse &use) const;

	// For a picture two tiles wide. Call it after _shot.look is set.
	void EnlargeLook();

	Shot _shot;
	std::int32_t _manaCost = 0;

private:
	void Dress(ProjectileEntity &projectile) const;

	std::uint16_t _kind = 0;
};

} // namespace tolvaren
