#pragma once

#include "foundation/containers/ReadSortedSet.h"
#include "model/items/ItemInfo.h"
#include "player/inventory/SlotId.h"

#include <array>
#include <map>
#include <span>
#include <string>

namespace tolvaren {

class PlayerInventory;

// Tops up the stacks of `data`, then fills empty slots. Each changed stack goes to `write` with its index. Returns
// how many did not fit.
template<class Write>
std::int32_t SpreadOverSlots(std::span<const ItemInfo> slots, ItemData data, std::int32_t count, Write &&write) {
	for (const ItemData wanted : {data, ItemData::empty})
		for (std::size_t index = 0; index < slots.size() && count > 0; index++) {
			ItemInfo stack = slots[index];
			if (stack.data != wanted)
				continue;
			const std::int32_t rest = stack.AddItem(data, count);
			if (rest != count)
				write(static_cast<std::int32_t>(index), stack);
			count = rest;
		}
	return count;
}

// The 40 slots of hand and bag. Counts the items by kind and by tag, because the crafting window needs these counts for
// every recipe. Announces each change after the spawn.
class ItemSlots {
public:
	explicit ItemSlots(PlayerInventory &inventory) : _inventory(inventory) {}

	std::span<const ItemInfo> All() const { return _items; }
	// Throws for an unknown slot.
	ItemInfo Get(std::int32_t index) const;

	std::int32_t GetItemCount(std::uint16_t itemId) const;
	std::int32_t GetItemCount(std::string_view tag) const { return Tagged(tag).count; }
	ReadSortedSet<std::uint8_t> GetIndexs(std::string_view tag) const { return ReadSortedSet(Tagged(tag).slots); }
	// Whether at least one such item fits.
	bool HasRoomFor(ItemData data) const;

	void OnSpawnSetItem(std::int32_t index, ItemInfo info); // sends no message, raises no event
	void SetItem(std::int32_t index, ItemInfo info);

	// These return how many items could not be added or removed.
	std::int32_t Add(ItemData data, std::int32_t count, bool raiseUpdate, bool shouldNotify);
	std::int32_t Remove(std::uint16_t itemId, std::int32_t count, bool raiseUpdate);
	std::int32_t Remove(std::string_view tag, std::int32_t count, bool raiseUpdate);
	std::int32_t RemoveAt(std::int32_t index, std::int32_t count, bool raiseUpdate);

private:
	struct TaggedItems {
		std::int32_t count = 0;
		std::set<std::uint8_t> slots;
	};

	TaggedItems &Tagged(std::string_view tag) const;
	void Tally(std::int32_t index, std::int32_t sign);
	void Write(std::int32_t index, ItemInfo info);
	std::int32_t Reduce(std::int32_t index, std::uint16_t itemId, std::int32_t count);
	void AfterRemoving(std::uint16_t itemId, std::int32_t removed, bool raiseUpdate);

	PlayerInventory &_inventory;
	std::array<ItemInfo, SlotId::bagCount> _items;
	std::map<std::uint16_t, std::int32_t> _counts;
	// Entries are never removed, so that views of them remain valid.
	mutable std::map<std::string, TaggedItems, std::less<>> _tagged;
};

} // namespace tolvaren
