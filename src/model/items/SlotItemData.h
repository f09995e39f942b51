#pragma once

#include "model/items/ItemData.h"

namespace tolvaren {

// Which item lies in which slot of an inventory.
struct SlotItemData {
	ItemData data;
	std::int32_t slotId = 0;

	constexpr SlotItemData() = default;
	constexpr SlotItemData(std::int32_t slotId, ItemData data) : data(data), slotId(slotId) {}

	constexpr bool operator==(const SlotItemData &) const = default;

	void WriteData(IDataContainer &container) const;
	void ReadData(IDataContainer &container);
};

} // namespace tolvaren
