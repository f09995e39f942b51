#pragma once

#include "model/items/ItemData.h"

namespace tolvaren {

// A stack of items.
struct ItemInfo {
	ItemData data;
	std::int16_t count = 0;

	static const ItemInfo empty;

	constexpr ItemInfo() = default;
	constexpr ItemInfo(ItemData data, std::int16_t count) : data(data), count(count) {}
	ItemInfo(std::string_view idName, std::int16_t count) : data(ItemData::Create(idName)), count(count) {}

	constexpr bool operator==(const ItemInfo &) const = default;
	constexpr bool IsIdentical(const ItemInfo &other) const { return data == other.data; }
	constexpr bool IsValid() const { return data.IsValid() && count > 0; }
	constexpr bool IsEmpty() const { return data.IsEmpty() && count == 0; }
	void Clear() { *this = {}; }

	const Item &GetItem() const { return data.GetItem(); }

	// Returns how many did not fit: all of them when this is a stack of something else.
	std::int32_t AddItem(ItemData item, std::int32_t count);
	// Returns how many were missing.
	std::int32_t ReduceItem(std::uint16_t itemId, std::int32_t count);

	void WriteData(IDataContainer &container) const;
	void ReadData(IDataContainer &container);
};

inline constexpr ItemInfo ItemInfo::empty;

} // namespace tolvaren
