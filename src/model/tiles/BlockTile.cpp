/*
 * Chooses the texture ids of a block's top and front faces, leaving the work to TileShapes.
 */
#include "model/tiles/BlockTile.h"

#include "model/tiles/TileShapes.h"

namespace tolvaren {

std::uint8_t BlockTile::GetBitmapOutput(
	std::uint8_t mask, std::uint16_t previousTileId, std::uint8_t previousTextureId) const {
	// Each texture is listed once, so the plain 13 gets no extra weight as it does in FloorTile.
	constexpr std::uint8_t surrounded[] = {13, 52, 53, 54, 55};
	return TileShapes::PickTexture(*this, surrounded, mask, previousTileId, previousTextureId);
}

std::uint8_t BlockTile::GetBottomBitmapOutput(std::uint8_t topTextureId) const {
	return TileShapes::FrontOf(topTextureId);
}

} // namespace tolvaren
