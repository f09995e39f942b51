/*
 * Holds the stacks of the bag, with a count for each item and, for each tag, a count and the slots
 * that have it. Changes go through OnSpawnSetItem, which takes the old stack off these counts and
 * adds the new one, so they stay in step with the slots. Write also tells guests, and the public
 * methods raise the update event once, after their last change.
 */
#include "player/inventory/ItemSlots.h"

#include "foundation/Errors.h"
#include "model/items/Item.h"
#include "player/inventory/Crafting.h"
#include "player/inventory/InventorySync.h"
#include "player/inventory/ItemPickup.h"
#include "player/inventory/PlayerInventory.h"

#include <algorithm>

namespace tolvaren {

ItemInfo ItemSlots::Get(std::int32_t index) const {
	if (!SlotId::IsBag(index))
		throw OutOfRangeError("There is no inventory slot " + std::to_string(index));
	return _items[static_cast<std::size_t>(index)];
}

std::int32_t ItemSlots::GetItemCount(std::uint16_t itemId) const {
	const auto entry = _counts.find(itemId);
	return entry == _counts.end() ? 0 : entry->second;
}

// One free place is enough: a stack of the same data below its maximum, or an empty slot. It does
// not promise room for a whole stack.
bool ItemSlots::HasRoomFor(ItemData data) const {
	const std::int16_t maxStack = data.GetItem().maxStack;
	return std::ranges::any_of(_items,
		[&](const ItemInfo &stack) { return stack.IsEmpty() || (stack.data == data && stack.count < maxStack); });
}

void ItemSlots::OnSpawnSetItem(std::int32_t index, ItemInfo info) {
	info.GetItem(); // throws for an unknown item, before anything has changed
	// Also checks the index, by way of Get, before the unchecked access below.
	Tally(index, -1);
	// A stack that is not valid is stored as the empty one, so that the slot counts as free.
	_items[static_cast<std::size_t>(index)] = info.IsValid() ? info : ItemInfo::empty;
	Tally(index, 1);
	_inventory.Recipes().LearnRecipe(info.data.id);
}

void ItemSlots::SetItem(std::int32_t index, ItemInfo info) {
	Write(index, info);
	_inventory.onInventoryUpdate.Raise();
}

// Returns what did not fit: adding 10 with room for 7 returns 3 and reports 7 as gained. If
// nothing fits, there is neither an event nor a notice.
std::int32_t ItemSlots::Add(ItemData data, std::int32_t count, bool raiseUpdate, bool shouldNotify) {
	if (data.IsEmpty())
		return 0;
	const std::int32_t rest =
		SpreadOverSlots(_items, data, count, [this](std::int32_t index, ItemInfo stack) { Write(index, stack); });
	if (rest == count)
		return rest;
	if (raiseUpdate)
		_inventory.onInventoryUpdate.Raise();
	_inventory.Pickup().TriggerOnAdd(data, count - rest, shouldNotify);
	return rest;
}

// Takes from the lowest slots first. Removing 10 from stacks of 4 and 8 empties the first and
// leaves 2 in the second; the result is what could not be removed, here 0.
std::int32_t ItemSlots::Remove(std::uint16_t itemId, std::int32_t count, bool raiseUpdate) {
	std::int32_t rest = count;
	for (std::int32_t index = 0; index < SlotId::bagCount; index++)
		rest = Reduce(index, itemId, rest);
	AfterRemoving(itemId, count - rest, raiseUpdate);
	return rest;
}

std::int32_t ItemSlots::Remove(std::string_view tag, std::int32_t count, bool raiseUpdate) {
	// A reference to the live set, not a copy: the loop below relies on seeing it shrink.
	const std::set<std::uint8_t> &slots = Tagged(tag).slots;
	std::int32_t rest = count;
	// This loop ends: a slot that RemoveAt has emptied is no longer in `slots`.
	while (rest > 0 && !slots.empty())
		rest = RemoveAt(*slots.begin(), rest, false);
	if (rest != count && raiseUpdate)
		_inventory.onInventoryUpdate.Raise();
	return rest;
}

std::int32_t ItemSlots::RemoveAt(std::int32_t index, std::int32_t count, bool raiseUpdate) {
	const std::uint16_t itemId = Get(index).data.id;
	const std::int32_t rest = Reduce(index, itemId, count);
	AfterRemoving(itemId, count - rest, raiseUpdate);
	return rest;
}

// Creates an empty entry for a tag not met before, so callers get a reference in either case.
ItemSlots::TaggedItems &ItemSlots::Tagged(std::string_view tag) const {
	const auto entry = _tagged.find(tag);
	return entry != _tagged.end() ? entry->second : _tagged[std::string(tag)];
}

// Adds the slot's stack to the counts (sign 1), or takes it off (-1).
void ItemSlots::Tally(std::int32_t index, std::int32_t sign) {
	const ItemInfo stack = Get(index);
	if (stack.IsEmpty())
		return;
	_counts[stack.data.id] += sign * stack.count;
	for (const std::string &tag : stack.GetItem().tag) {
		TaggedItems &tagged = Tagged(tag);
		tagged.count += sign * stack.count;
		if (sign > 0)
			tagged.slots.insert(static_cast<std::uint8_t>(index));
		else
			tagged.slots.erase(static_cast<std::uint8_t>(index));
	}
}

void ItemSlots::Write(std::int32_t index, ItemInfo info) {
	OnSpawnSetItem(index, info);
	// Sends what the slot now holds and not `info`, since an invalid stack has become the empty
	// one.
	_inventory.Messages().Announce(InventorySyncMessage::SlotUpdate, index, Get(index));
}

std::int32_t ItemSlots::Reduce(std::int32_t index, std::uint16_t itemId, std::int32_t count) {
	ItemInfo stack = Get(index);
	// Returning `count` unchanged lets Remove pass over slots with other items, and over the
	// remaining ones once nothing is left to take.
	if (count < 1 || stack.IsEmpty() || stack.data.id != itemId)
		return count;
	const std::int32_t rest = stack.ReduceItem(itemId, count);
	Write(index, stack);
	return rest;
}

void ItemSlots::AfterRemoving(std::uint16_t itemId, std::int32_t removed, bool raiseUpdate) {
	// Nothing was taken, so listeners and guests hear nothing.
	if (removed == 0)
		return;
	if (raiseUpdate)
		_inventory.onInventoryUpdate.Raise();
	_inventory.Messages().Announce(InventorySyncMessage::RemoveItem, itemId, removed);
}

} // namespace tolvaren
