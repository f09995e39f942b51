#pragma once

#include "model/items/ItemInfo.h"

#include <vector>

namespace tolvaren {

class CompleteStats;
class IPowerupItem;
class PlayerInventory;
struct PlayerInfo;

// What a player wears. Each slot (see SlotId.h) takes only items of its own family (see WornItems.h).
class Equipment {
public:
	struct Slot {
		std::int32_t id;
		ItemInfo stack;
	};

	explicit Equipment(PlayerInventory &inventory) : _inventory(inventory) {}

	void OnSpawn(const PlayerInfo &info);
	void WritePlayerInfo(PlayerInfo &info) const;

	// In this order: helmet, chestplate, accessories, power-up.
	const std::vector<Slot> &All() const { return _slots; }
	std::int32_t AccessoryCount() const { return _accessoryCount; }
	bool Has(std::int32_t slotId) const;
	// Empty for an unknown slot.
	ItemInfo Get(std::int32_t slotId) const;
	const IPowerupItem *Powerup() const;

	// Always false while the player is dead.
	bool CanSet(std::int32_t slotId, ItemInfo info) const;
	// These do nothing when CanSet is false.
	void Set(std::int32_t slotId, ItemInfo info);
	void SetAccessory(ItemInfo info, std::int32_t index);

	void AddToStats(CompleteStats &stats) const;

private:
	void Announce(std::int32_t slotId, ItemInfo info) const;

	PlayerInventory &_inventory;
	std::vector<Slot> _slots;
	std::int32_t _accessoryCount = 0;
};

} // namespace tolvaren
