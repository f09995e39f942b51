#pragma once

#include "content/items/weapons/WeaponItem.h"
#include "entities/combat/ItemCombatProjectileEntity.h"

namespace tolvaren {

// An item that describes the projectile which it makes: a swing, a thrust, a thrown thing, a spell, an arrow. The
// host makes it just in front of the user; a guest is told which item it came from, and takes the look from there.
class ItemCombatProjectileSpawnerItem : public WeaponItem, public IEntitySyncronizerItem {
public:
	// The pierce of what hits all that it meets.
	static constexpr std::int32_t endless = -1;

	void OnLoadPhaseOne() override;
	std::vector<DescriptionItem> GetDisplayPreDescription(
		const ItemInfo &info, const CallerWorld &caller) const override;

	bool ServerCanUseLogic(const ItemUse &use, UseType type) const override;
	bool ServerUseLogic(const ItemUse &use, UseType type) const override;

	void OnServerSpawnWriteItemMessage(const ProjectileEntity &projectile, IDataContainer &message) const override;
	void OnPreClientSpawnReadItemMessage(ProjectileEntity &projectile, IDataContainer &message) const override;

	// Queues one on the host, with all that this item gives it in the user's hands, but not yet placed.
	ItemCombatProjectileEntity &CreateProjectile(const ItemUse &use) const;

protected:
	// The groups that are left out stay as the projectile's kind has them.
	struct Shot {
		std::string_view kind = "default_item_combat_projectile";
		float offset = 0; // from the user towards the pointer
		std::optional<ProjectileLook> look = {};
		std::optional<ProjectileCast> cast = {};
		ProjectilePierce pierce = {};
		std::optional<ProjectileBody> body = {};
		float speed = 0;             // only with a body...
		float killDelay = forever;   // ...and this too
		bool knocksFromUser = false; // instead of away from the projectile
		float dashDamageMultiplier = 1;
	};

	using WeaponItem::WeaponItem;

	// The three frames of a blade's way through the air.
	static ProjectileLook Swoosh(std::string_view picture, float frameDelay = 0.1f);
	// Of what flies, and falls to pieces where it hits.
	static ProjectileLook Missile(std::string_view picture);

	// What one use makes: a projectile that is placed and aimed.
	virtual void Fire(const ItemUse &use) const { CreateAimedProjectile(use); }
	ItemCombatProjectileEntity &CreateAimedProjectile(const ItemUse &use) const;

	// The picture of its projectile is two tiles wide.
	void EnlargeLook();

	Shot _shot;
	std::int32_t _manaCost = 0;

private:
	void Dress(ProjectileEntity &projectile) const;

	std::uint16_t _kind = 0; // of its projectile
};

} // namespace tolvaren
