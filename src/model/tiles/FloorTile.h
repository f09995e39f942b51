#pragma once

#include "model/tiles/Tile.h"

namespace tolvaren {

// Ground, such as grass or water.
class FloorTile : public Tile {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.Floors";

	const SoundGroup *stepSound = nullptr;

	std::uint8_t GetBitmapOutput(
		std::uint8_t mask, std::uint16_t previousTileId, std::uint8_t previousTextureId) const override;
};

} // namespace tolvaren
