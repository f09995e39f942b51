#pragma once

#include <cstdint>
#include <span>

namespace tolvaren {

class Tile;

// How floors and blocks join up with their neighbours (see TileAtlas).
struct TileShapes {
	// For Tile::GetBitmapOutput. A surrounded tile gets a random one of the variants, and keeps that as long as it is
	// surrounded.
	static std::uint8_t PickTexture(const Tile &tile, std::span<const std::uint8_t> surroundedVariants,
		std::uint8_t mask, std::uint16_t previousTileId, std::uint8_t previousTextureId);

	// See BlockTile::GetBottomBitmapOutput.
	static std::uint8_t FrontOf(std::uint8_t topTextureId);
};

} // namespace tolvaren
