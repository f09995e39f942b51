#pragma once

#include "foundation/containers/ReadSortedSet.h"
#include "model/items/ItemInfo.h"

#include <string_view>

namespace tolvaren {

class IInventoryStats;
struct TileInfo;

// A player's inventory as items, recipes and trades see it.
class IInventory {
public:
	virtual ~IInventory() = default;

	virtual std::int32_t GetAccesoriesSlotCount() const = 0;
	virtual ItemInfo GetAccesoriesSlotItem(std::int32_t slotIndex) const = 0;
	virtual std::int32_t GetActiveSlotIndex() const = 0;
	virtual ItemInfo GetItemInfo(std::uint8_t index) const = 0;
	// Whether such an item was ever in the player's bag in this world.
	virtual bool HadPickedItem(std::uint16_t itemId) const = 0;

	virtual std::int32_t GetItemCount(std::uint16_t itemId) const = 0;
	virtual std::int32_t GetItemCount(std::string_view itemTag) const = 0;
	// The slots that hold an item with the tag, as a view that follows later changes.
	virtual ReadSortedSet<std::uint8_t> GetIndexs(std::string_view itemTag) const = 0;

	// What does not fit is dropped at the player's feet. Here and below, `callUpdateInventory` raises
	// PlayerInventory::onInventoryUpdate. A caller that passes false has to raise it after all its changes.
	virtual void AddItem(ItemData data, std::int32_t itemCount, bool callUpdateInventory) = 0;
	// These three return how many items were missing.
	virtual std::int32_t RemoveItem(std::uint16_t itemId, std::int32_t reduceCount, bool callUpdateInventory) = 0;
	virtual std::int32_t RemoveItem(std::string_view tag, std::int32_t reduceCount, bool callUpdateInventory) = 0;
	virtual std::int32_t RemoveItemAt(std::int32_t index, std::int32_t reduceCount, bool callUpdateInventory) = 0;

	virtual bool NearbyTileContains(const TileInfo &info) const = 0;

	virtual void SetNeedRefreshStats() = 0;
	virtual IInventoryStats &GetInventoryStats() = 0;
};

} // namespace tolvaren
