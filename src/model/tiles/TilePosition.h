#pragma once

#include "foundation/containers/Hash.h"

#include <cstdint>
#include <string>

namespace tolvaren {

class IDataContainer;

// One cell of one layer.
struct TilePosition {
	std::int32_t x = 0;
	std::int32_t y = 0;
	std::int32_t layer = 0;

	constexpr bool operator==(const TilePosition &) const = default;

	std::string ToText() const { return std::to_string(x) + ", " + std::to_string(y) + ", " + std::to_string(layer); }

	// Reading does not check whether the cell lies in the world: the caller has to.
	void WriteData(IDataContainer &container) const;
	void ReadData(IDataContainer &container);
};

constexpr std::uint32_t HashOf(const TilePosition &position) {
	return HashNumbers(position.x, position.y, position.layer);
}

} // namespace tolvaren
