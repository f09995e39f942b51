#pragma once

#include "components/CellMap.h"
#include "model/items/ItemInfo.h"

#include <span>

namespace tolvaren {

class TagWorldSave;

// The slots of the chests, and how they are saved and sent. ChestWorldComponent decides who may change them.
class ChestStore {
public:
	static constexpr std::int32_t MaxSlotCount = 40;

	void Attach(const World &world) { _chests.Attach(world); }

	// Throws if the cell has a chest or lies outside of the world, and for a count outside of 1 to MaxSlotCount.
	void Create(Vector2Int cell, std::int32_t slotCount);
	void Remove(Vector2Int cell) { _chests.Remove(cell); }
	bool Contains(Vector2Int cell) const { return _chests.Contains(cell); }
	std::vector<Vector2Int> Cells() const;

	// None if there is no such chest or slot.
	std::span<const ItemInfo> SlotsAt(Vector2Int cell) const;
	ItemInfo *FindSlot(Vector2Int cell, std::int32_t slotId);
	// For items from a save or from the host: throws if the slot or the item does not exist.
	void FillSlot(Vector2Int cell, std::int32_t slotId, ItemInfo item);

	void OnSaving(TagWorldSave &save) const;
	void OnReading(const TagWorldSave &save);
	// Drops the chests that have lost their tile, and the items that OnReading would refuse.
	static void OnFixing(TagWorldSave &save, const std::function<bool(Vector2Int)> &hasItsTile);

	void WriteChunk(int x, int y, IDataContainer &message) const;
	void ReadChunk(int x, int y, IDataContainer &message);
	Vector2Int ReadCell(IDataContainer &message) const { return _chests.ReadChecked<Vector2Int>(message); }

private:
	CellMap<std::vector<ItemInfo>, Vector2Int> _chests;
};

} // namespace tolvaren
