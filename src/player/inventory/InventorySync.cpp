/*
 * Applies the host's announcements about an inventory to the guest's copy. A message names its
 * kind first, and Receive passes the rest to the held item, the slots, the equipment, the pick-up,
 * the recipes or the stats. Most kinds are replayed by calling a method with the values from the
 * message, so the parameters of such a method must agree in type and order with what the host
 * announces.
 */
#include "player/inventory/InventorySync.h"

#include "model/actors/CompleteStats.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerSync.h"
#include "player/inventory/Crafting.h"
#include "player/inventory/Equipment.h"
#include "player/inventory/HeldItem.h"
#include "player/inventory/ItemPickup.h"
#include "player/inventory/ItemSlots.h"
#include "player/inventory/PlayerInventory.h"

namespace tolvaren {

// Addresses the message to this player's inventory; Announce then adds the kind, which is the
// first thing that Receive reads.
Sync InventorySync::ToGuests() const {
	return Sync({ClientActions::SyncPlayers, _inventory.player.id, SyncMessageType::PlayerInventory});
}

void InventorySync::Receive(IDataContainer &message) {
	HeldItem &held = _inventory.Held();
	Equipment &worn = _inventory.Worn();
	switch (message.Read<InventorySyncMessage>()) {
		using enum InventorySyncMessage;
	case ActiveSlotUpdate:
		return Replay(message, held, &HeldItem::SetActiveSlot);
	case SlotUpdate:
		return Replay(message, _inventory.Slots(), &ItemSlots::SetItem);
	case ItemUse:
		return Replay(message, held, &HeldItem::ClientUseItem);
	case AddItem:
		return Replay(message, _inventory.Pickup(), &ItemPickup::TriggerOnAdd);
	case RemoveItem: // SlotUpdate has already changed the slots
		return;
	case CraftItem:
		return Replay(message, _inventory.Recipes(), &Crafting::TriggerOnCraft);
	case HelmetSlotUpdate:
		// The kind already names the slot, so the message holds only the stack. Accessories have
		// several slots and therefore send an index too.
		return worn.Set(SlotId::helmet, message.Read<ItemInfo>());
	case ChestplateSlotUpdate:
		return worn.Set(SlotId::chestplate, message.Read<ItemInfo>());
	case AccesoriesSlotUpdate:
		return Replay(message, worn, &Equipment::SetAccessory);
	case PowerupSlotUpdate:
		return worn.Set(SlotId::powerup, message.Read<ItemInfo>());
	case ItemOptionSync:
		return Replay(message, held, &HeldItem::SetOption);
	// The stats read their own values straight from the message, so what they write and read must
	// change together.
	case StatsSync:
		return _inventory.Stats().ReadData(message);
	case PostItemUse:
		return Replay(message, held, &HeldItem::ClientPostUseItem);
	case ActiveSlotItemDataChange:
		return Replay(message, held, &HeldItem::ChangeActiveItem);
	case PickItem:
		return Replay(message, _inventory.Pickup(), &ItemPickup::TriggerOnPicked);
	case PreUseItem:
		return Replay(message, held, &HeldItem::ClientPreUseItem);
	case HoldItem:
		return Replay(message, held, &HeldItem::ClientHoldUseItem);
	case CancelHoldItem:
		return held.ClientCancelUseItem();
	case SetupHoldData:
		return Replay(message, held, &HeldItem::BeginHold);
	case UpdateHoldData:
		return Replay(message, held, &HeldItem::UpdateHold);
	}
}

} // namespace tolvaren
