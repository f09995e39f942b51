#pragma once

#include "entities/combat/CombatProjectileEntity.h"
#include "model/items/ItemInfo.h"

namespace tolvaren {

// An item that changes its projectiles, and so must tell the guests how.
class IEntitySyncronizerItem {
public:
	virtual ~IEntitySyncronizerItem() = default;

	virtual void OnServerSpawnWriteItemMessage(const ProjectileEntity &projectile, IDataContainer &message) const = 0;
	virtual void OnPreClientSpawnReadItemMessage(ProjectileEntity &projectile, IDataContainer &message) const = 0;
};

// The projectile of an item. OnCastHit gets whatever the cast has hit, even those whom the owner spares.
class ItemCombatProjectileEntity : public CombatProjectileEntity {
public:
	using CombatProjectileEntity::CombatProjectileEntity;

	ItemInfo callerItemInfoProjectile; // the weapon

	void OnServerSpawnWriteMessage(IDataContainer &message) override;
	void OnPreClientSpawn(IDataContainer &message) override;

protected:
	bool SkipsCastHit(const engine::Hit &) const override { return false; }

	// Writes a stack, and then what its item adds to the message.
	void WriteStack(const ItemInfo &stack, IDataContainer &message) const;
	void ReadStack(ItemInfo &stack, IDataContainer &message);
};

class ItemCombatProjectileRangedEntity : public ItemCombatProjectileEntity {
public:
	using ItemCombatProjectileEntity::ItemCombatProjectileEntity;

	ItemInfo callerItemInfoRangedProjectile; // the arrow or bullet that flies

	void OnServerSpawnWriteMessage(IDataContainer &message) override;
	void OnPreClientSpawn(IDataContainer &message) override;
};

} // namespace tolvaren
