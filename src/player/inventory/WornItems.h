#pragma once

#include "model/items/ItemInfo.h"

namespace tolvaren {

class BatchTextureAtlas;
class CompleteStats;
class ProjectileEntity;
struct CallerWorld;

// An item that can be worn. IHelmetItem, IChestplateItem, IAccesoriesItem and IPowerupItem say in which slots.
class IWornItem {
public:
	// `slotIndex` is the index among the accessory slots, and 0 for other slots.
	virtual bool CanSetItemAtSlot(const CallerWorld & /*wearer*/, const ItemInfo &, std::int32_t /*slotIndex*/) const {
		return true;
	}
	// Called on the host whenever the wearer's stats are rebuilt.
	virtual void AddToStats(const CallerWorld &wearer, CompleteStats &stats) const = 0;

protected:
	~IWornItem() = default;
};

class IArmorItem : public IWornItem {
public:
	// A cell for standing and four for walking; a chestplate has five more for women.
	const BatchTextureAtlas *bodyTexture = nullptr;

protected:
	~IArmorItem() = default;
};

class IHelmetItem : public IArmorItem {
protected:
	~IHelmetItem() = default;
};

class IChestplateItem : public IArmorItem {
protected:
	~IChestplateItem() = default;
};

class IAccesoriesItem : public IWornItem {
protected:
	~IAccesoriesItem() = default;
};

class IPowerupItem : public IWornItem {
public:
	virtual void PowerupItemFixedUpdate(const CallerWorld & /*wearer*/) const {} // in every step, on every device
	virtual void ModifyOnProjectileSpawn(const CallerWorld & /*wearer*/, ProjectileEntity &) const {}

protected:
	~IPowerupItem() = default;
};

} // namespace tolvaren
