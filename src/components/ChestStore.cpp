/*
 * Stores each chest as a list of slots and converts it for saves and messages. A save holds two
 * maps, the slot counts by cell and the items by cell and slot, so reading creates the chests
 * first and fills them afterwards. Data from outside passes the same checks of count, slot and
 * item on both ways in.
 */
#include "components/ChestStore.h"

#include "foundation/Format.h"
#include "foundation/Vector3Int.h"
#include "io/TagWorldSave.h"
#include "model/items/ItemContent.h"

#include <algorithm>

namespace tolvaren {

namespace {

using ChestSlots = std::vector<ItemInfo>;
using SavedSlotCounts = UnsafeDictionary<Vector2Int, std::int32_t>;
using SavedChestItems = UnsafeDictionary<Vector3Int, ItemInfo>; // by cell and slot

constexpr const char *chestSlotCountsKey = "world_chest_slot";
constexpr const char *chestItemsKey = "world_chest_data";

// Both Create and ReadChestSlots come through here, so no chest gets fewer than 1 or more than
// MaxSlotCount slots.
ChestSlots EmptySlots(std::int32_t count) {
	if (count < 1)
		throw OutOfRangeError("Chest slot count cannot be zero or lower!");
	if (count > ChestStore::MaxSlotCount)
		throw OutOfRangeError(Format("A chest cannot have {0} slots", count));
	return ChestSlots(count);
}

// Takes null for a slot that was not found, so that callers can pass on a failed lookup and get
// the exception here.
void FillChecked(ItemInfo *slot, std::int32_t slotId, ItemInfo item) {
	if (!slot)
		throw OutOfRangeError(Format("There is no chest slot {0}", slotId));
	if (!ItemContent::Exists(item.data.id))
		throw OutOfRangeError(Format("Chest slot {0} holds item {1}, which does not exist", slotId, item.data.id));
	*slot = item;
}

// Sends only the filled slots, each with its index. A chest of 40 slots with items in 3 and 17
// becomes 40, 2, then 3 and its item, then 17 and its item.
void WriteChestSlots(IDataContainer &message, const ChestSlots &slots) {
	message.Write(static_cast<std::int32_t>(slots.size()),
		static_cast<std::uint8_t>(std::ranges::count_if(slots, &ItemInfo::IsValid)));
	// A byte is enough for the index as long as MaxSlotCount stays below 256.
	for (std::uint8_t i = 0; i < slots.size(); i++)
		if (slots[i].IsValid())
			message.Write(i, slots[i]);
}

ChestSlots ReadChestSlots(IDataContainer &message, Vector2Int) {
	ChestSlots slots = EmptySlots(message.ReadInt());
	for (int left = message.ReadByte(); left > 0; left--) {
		// Read in a statement of its own, so that the index surely leaves the message before the
		// item.
		const std::uint8_t index = message.ReadByte();
		FillChecked(index < slots.size() ? &slots[index] : nullptr, index, message.Read<ItemInfo>());
	}
	return slots;
}

} // namespace

void ChestStore::Create(Vector2Int cell, std::int32_t slotCount) {
	_chests.AddNew(cell, EmptySlots(slotCount));
}

std::vector<Vector2Int> ChestStore::Cells() const {
	std::vector<Vector2Int> cells;
	_chests.ForEach([&cells](Vector2Int cell, const ChestSlots &) { cells.push_back(cell); });
	return cells;
}

std::span<const ItemInfo> ChestStore::SlotsAt(Vector2Int cell) const {
	const ChestSlots *slots = _chests.Find(cell);
	// The view points into the chest, so it must not be kept after chests are added or removed.
	return slots ? std::span(*slots) : std::span<const ItemInfo>();
}

ItemInfo *ChestStore::FindSlot(Vector2Int cell, std::int32_t slotId) {
	ChestSlots *slots = _chests.Find(cell);
	// The cast turns a negative slot into a huge number, so one comparison refuses both -1 and a
	// slot past the end.
	return slots && static_cast<std::size_t>(slotId) < slots->size() ? &(*slots)[slotId] : nullptr;
}

void ChestStore::FillSlot(Vector2Int cell, std::int32_t slotId, ItemInfo item) {
	FillChecked(FindSlot(cell, slotId), slotId, item);
}

void ChestStore::OnSaving(TagWorldSave &save) const {
	SavedChestItems items;
	_chests.ForEach([&](Vector2Int cell, const ChestSlots &slots) {
		for (std::int32_t slot = 0; slot < std::ssize(slots); slot++)
			if (!slots[slot].IsEmpty())
				items.Add({cell.x, cell.y, slot}, slots[slot]);
	});
	save.PlaceHolder(chestSlotCountsKey,
		_chests.Convert([](const ChestSlots &slots) { return static_cast<std::int32_t>(slots.size()); }));
	save.PlaceHolder(chestItemsKey, std::move(items));
}

void ChestStore::OnReading(const TagWorldSave &save) {
	// The chests must exist before the items come, since FillSlot throws for a missing slot.
	for (const auto &[cell, count] : save.GetDeserializeCompound<SavedSlotCounts>(chestSlotCountsKey))
		Create(cell, count);
	for (const auto &[place, item] : save.GetDeserializeCompound<SavedChestItems>(chestItemsKey))
		FillSlot({place.x, place.y}, place.z, item);
}

void ChestStore::OnFixing(TagWorldSave &save, const std::function<bool(Vector2Int)> &hasItsTile) {
	auto chests = KeepCells(save.GetDeserializeCompound<SavedSlotCounts>(chestSlotCountsKey), hasItsTile);
	for (auto &&[cell, count] : chests)
		if (count < 1 || count > MaxSlotCount)
			count = MaxSlotCount; // so that no item is lost
	SavedChestItems items;
	// A cell without a chest counts as 0 slots, so the items of a dropped chest fail here too:
	// slot 2 is not below 0.
	for (const auto &[place, item] : save.GetDeserializeCompound<SavedChestItems>(chestItemsKey))
		if (place.z >= 0 && place.z < chests.GetValueOrDefault({place.x, place.y}) && ItemContent::Exists(item.data.id))
			items.Add(place, item);
	save.PlaceHolder(chestSlotCountsKey, chests);
	save.PlaceHolder(chestItemsKey, items);
}

void ChestStore::WriteChunk(int x, int y, IDataContainer &message) const {
	_chests.WriteChunk(x, y, message, WriteChestSlots);
}

// A guest gets the chests of a chunk this way. Those it already knows are replaced, not refused.
void ChestStore::ReadChunk(int x, int y, IDataContainer &message) {
	_chests.ReadChunk(x, y, message, ReadChestSlots);
}

} // namespace tolvaren
