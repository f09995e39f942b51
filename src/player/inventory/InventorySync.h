#pragma once

#include "net/Sync.h"

namespace tolvaren {

class PlayerInventory;

// What the host sends about an inventory, after the player's id and SyncMessageType::PlayerInventory. "Use" stands for
// a stack and its i32 option settings.
enum class InventorySyncMessage : std::uint8_t {
	ActiveSlotUpdate,         // i32 slot
	SlotUpdate,               // i32 slot, stack
	ItemUse,                  // use, u8 type, bool whether it happened
	AddItem,                  // u16 item, i32 count, bool whether the player is to see it
	RemoveItem,               // u16 item, i32 count
	CraftItem,                // i32 recipe, i32 count
	HelmetSlotUpdate,         // stack
	ChestplateSlotUpdate,     // stack
	AccesoriesSlotUpdate,     // stack, i32 index
	PowerupSlotUpdate,        // stack
	ItemOptionSync,           // u16 option, i32 settings
	StatsSync,                // the stats
	PostItemUse,              // use, u8 type, u8 slot, bool whether it happened
	ActiveSlotItemDataChange, // item and slot before the change, then after it
	PickItem,                 // stack
	PreUseItem,               // use, u8 type
	HoldItem,                 // bool whether the hold is over
	CancelHoldItem,           // nothing
	SetupHoldData,            // use, i32 slot
	UpdateHoldData,           // stack, f32 seconds
};

// Carries the changes of an inventory from the host to its guests.
class InventorySync {
public:
	explicit InventorySync(PlayerInventory &inventory) : _inventory(inventory) {}

	template<class... Values> void Announce(InventorySyncMessage kind, const Values &...values) const {
		ToGuests().Announce(kind, values...);
	}

	// Ignores unknown kinds of message; throws for an unknown item or recipe.
	void Receive(IDataContainer &message);

private:
	Sync ToGuests() const;

	PlayerInventory &_inventory;
};

} // namespace tolvaren
