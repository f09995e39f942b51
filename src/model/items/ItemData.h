#pragma once

#include <cstdint>
#include <string_view>

namespace tolvaren {

class IDataContainer;
class Item;

// Which item, by its id; 0 is no item.
struct ItemData {
	std::uint16_t id = 0;

	static const ItemData empty;

	constexpr ItemData() = default;
	constexpr explicit ItemData(std::uint16_t id) : id(id) {}
	static ItemData Create(std::string_view idName);

	constexpr bool operator==(const ItemData &) const = default;
	constexpr bool IsValid() const { return id != 0; }
	constexpr bool IsEmpty() const { return id == 0; }
	void Clear() { id = 0; }

	// Throws for an unknown id; 0 gives the item "none".
	const Item &GetItem() const;

	void WriteData(IDataContainer &container) const;
	void ReadData(IDataContainer &container);
};

inline constexpr ItemData ItemData::empty;

} // namespace tolvaren
