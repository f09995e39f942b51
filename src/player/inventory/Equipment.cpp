/*
 * Holds the stacks a player wears, in a list of slots built from the saved record, and lets them
 * change the player's stats. Set is the way in during play: it checks the stack against slot and
 * player, stores it, announces it and asks for fresh stats. Loading skips those checks, so each
 * use of a stack tests again whether its item belongs to the slot.
 */
#include "player/inventory/Equipment.h"

#include "model/actors/CallerWorld.h"
#include "model/items/Item.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInfo.h"
#include "player/inventory/InventorySync.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotId.h"
#include "player/inventory/WornItems.h"

#include <algorithm>

namespace tolvaren {

namespace {

// The item of the stack, if it is of the slot's family.
const IWornItem *WornItemFor(std::int32_t slotId, ItemInfo stack) {
	// Null stands for an empty slot as well as for an item of another family; CanSet has to tell
	// the two apart.
	if (!stack.IsValid())
		return nullptr;
	const Item *item = &stack.GetItem();
	switch (slotId) {
	case SlotId::helmet:
		return dynamic_cast<const IHelmetItem *>(item);
	case SlotId::chestplate:
		return dynamic_cast<const IChestplateItem *>(item);
	case SlotId::powerup:
		return dynamic_cast<const IPowerupItem *>(item);
	default:
		return dynamic_cast<const IAccesoriesItem *>(item);
	}
}

} // namespace

void Equipment::OnSpawn(const PlayerInfo &info) {
	_slots = {{SlotId::helmet, info.helmetItem}, {SlotId::chestplate, info.chestplateItem}};
	// Counts up from zero again, so the record's list decides how many accessory slots there are.
	_accessoryCount = 0;
	for (const ItemInfo &accessory : info.accesoriesItems)
		_slots.push_back({SlotId::Accessory(_accessoryCount++), accessory});
	_slots.push_back({SlotId::powerup, info.powerupItem});
}

void Equipment::WritePlayerInfo(PlayerInfo &info) const {
	info.helmetItem = Get(SlotId::helmet);
	info.chestplateItem = Get(SlotId::chestplate);
	// Empty accessory slots are written too: they keep the others in place and preserve the number
	// of slots for the next OnSpawn.
	info.accesoriesItems.clear();
	for (std::int32_t index = 0; index < _accessoryCount; index++)
		info.accesoriesItems.push_back(Get(SlotId::Accessory(index)));
	info.powerupItem = Get(SlotId::powerup);
}

bool Equipment::Has(std::int32_t slotId) const {
	return std::ranges::find(_slots, slotId, &Slot::id) != _slots.end();
}

// A slot that doesn't exist looks like an empty one; ask Has to tell them apart.
ItemInfo Equipment::Get(std::int32_t slotId) const {
	const auto slot = std::ranges::find(_slots, slotId, &Slot::id);
	return slot == _slots.end() ? ItemInfo::empty : slot->stack;
}

const IPowerupItem *Equipment::Powerup() const {
	// The static_cast holds because, for this slot, WornItemFor returns only null or what its own
	// cast to IPowerupItem has accepted.
	return static_cast<const IPowerupItem *>(WornItemFor(SlotId::powerup, Get(SlotId::powerup)));
}

bool Equipment::CanSet(std::int32_t slotId, ItemInfo info) const {
	if (_inventory.player.IsDead() || !Has(slotId))
		return false;
	const IWornItem *item = WornItemFor(slotId, info);
	// An empty stack is allowed, as that is how a slot is cleared; any other stack without a
	// fitting item is refused.
	if (!item)
		return info.IsEmpty();
	// The item is given an accessory index even for other slots; a negative one becomes 0.
	return item->CanSetItemAtSlot(_inventory.Caller(), info, std::max(SlotId::AccessoryIndex(slotId), 0));
}

// A refused stack is ignored silently. An accepted one overwrites the former stack, so a caller
// who wants to keep that must Get it first.
void Equipment::Set(std::int32_t slotId, ItemInfo info) {
	if (!CanSet(slotId, info))
		return;
	// The search can't fail, since CanSet has checked that the slot exists.
	std::ranges::find(_slots, slotId, &Slot::id)->stack = info;
	Announce(slotId, info);
	_inventory.SetNeedRefreshStats();
}

void Equipment::SetAccessory(ItemInfo info, std::int32_t index) {
	if (index >= 0 && index < _accessoryCount)
		Set(SlotId::Accessory(index), info);
}

void Equipment::AddToStats(CompleteStats &stats) const {
	// A stack in the wrong slot, as a loaded record may contain, adds nothing.
	for (const Slot &slot : _slots)
		if (const IWornItem *item = WornItemFor(slot.id, slot.stack))
			item->AddToStats(_inventory.Caller(), stats);
}

void Equipment::Announce(std::int32_t slotId, ItemInfo info) const {
	const InventorySync &sync = _inventory.Messages();
	switch (slotId) {
	case SlotId::helmet:
		return sync.Announce(InventorySyncMessage::HelmetSlotUpdate, info);
	case SlotId::chestplate:
		return sync.Announce(InventorySyncMessage::ChestplateSlotUpdate, info);
	case SlotId::powerup:
		return sync.Announce(InventorySyncMessage::PowerupSlotUpdate, info);
	// All accessory slots share one kind of message, so the index goes along.
	default:
		return sync.Announce(InventorySyncMessage::AccesoriesSlotUpdate, info, SlotId::AccessoryIndex(slotId));
	}
}

} // namespace tolvaren
