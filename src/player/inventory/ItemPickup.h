#pragma once

#include "model/items/ItemInfo.h"

#include <vector>

namespace engine {
class BoxCollider;
}

namespace tolvaren {

class ItemEntity;
class PlayerInventory;

// Takes the stacks that reach a player's middle and attracts those nearby, as long as there is room for them.
class ItemPickup {
public:
	explicit ItemPickup(PlayerInventory &inventory) : _inventory(inventory) {}

	// Call it on the host, in each step.
	void PickItem();

	// The first shows what was gained, the second plays a sound. Both run on the host and on guests.
	void TriggerOnAdd(ItemData data, std::int32_t count, bool shouldNotify);
	void TriggerOnPicked(ItemInfo info) const;

private:
	template<class Visit> void ForEachStackWithin(float radius, Visit &&visit);
	void Take(ItemEntity &entity) const;

	PlayerInventory &_inventory;
	std::vector<engine::BoxCollider *> _found;
};

} // namespace tolvaren
