#include "model/tiles/FloorTile.h"

#include "model/tiles/TileShapes.h"

namespace tolvaren {

std::uint8_t FloorTile::GetBitmapOutput(
	std::uint8_t mask, std::uint16_t previousTileId, std::uint8_t previousTextureId) const {
	// The plain texture, 13, comes twice as often.
	constexpr std::uint8_t surrounded[] = {13, 52, 53, 54, 55, 13};
	return TileShapes::PickTexture(*this, surrounded, mask, previousTileId, previousTextureId);
}

} // namespace tolvaren
