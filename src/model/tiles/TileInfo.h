#pragma once

#include "foundation/containers/Hash.h"

#include <cstdint>

namespace tolvaren {

class Tile;

// A kind of tile. Tiles of different layers can have the same id.
struct TileInfo {
	std::int32_t layer = 0;
	std::uint16_t id = 0;

	constexpr bool operator==(const TileInfo &) const = default;

	const Tile &GetTile() const;
};

constexpr std::uint32_t HashOf(const TileInfo &info) {
	return HashNumbers(info.layer, info.id);
}

} // namespace tolvaren
