/*
 * Turns neighbour masks into atlas cells. PickTexture reads the shape from a table built at
 * compile time, and FrontOf goes back from a shape to its neighbours to choose the front.
 */
#include "model/tiles/TileShapes.h"

#include "foundation/TolvarenRandom.h"
#include "model/IActiveWorld.h"
#include "model/tiles/Tile.h"
#include "model/tiles/TileAtlas.h"

#include <algorithm>
#include <array>

namespace tolvaren {

namespace {

constexpr std::array<std::uint8_t, 256> shapeOfMask = [] {
	std::array<std::uint8_t, 256> shapes{};
	for (unsigned mask = 0; mask < 256; mask++)
		shapes[mask] = static_cast<std::uint8_t>(TileAtlas::ShapeOf(mask));
	return shapes;
}();
// ShapeOf gives 47 for neighbours that it cannot find, which would stop the build here.
static_assert(std::ranges::max(shapeOfMask) < TileAtlas::neighboursOfShape.size(), "Each mask has its shape.");

} // namespace

// Mask 1 has a corner without its sides, so it counts as 0 and gives shape 0. Mask 255 gives 13,
// the surrounded cell; only then are the variants used, and they must not be empty.
std::uint8_t TileShapes::PickTexture(const Tile &tile, std::span<const std::uint8_t> surroundedVariants,
	std::uint8_t mask, std::uint16_t previousTileId, std::uint8_t previousTextureId) {
	const std::uint8_t shape = shapeOfMask[mask];
	if (shape != TileAtlas::surroundedCell)
		return shape;
	if (previousTileId == tile.id &&
		std::ranges::find(surroundedVariants, previousTextureId) != surroundedVariants.end())
		return previousTextureId;
	const auto count = static_cast<std::int32_t>(surroundedVariants.size());
	return surroundedVariants[IActiveWorld::Get().Random().NextInt(0, count)];
}

std::uint8_t TileShapes::FrontOf(std::uint8_t topTextureId) {
	// Higher ids are variants of a surrounded block, or come from damaged worlds.
	if (topTextureId >= TileAtlas::neighboursOfShape.size())
		return 0;
	const std::uint8_t neighbours = TileAtlas::neighboursOfShape[topTextureId];
	// Shape 2 has neighbours 24, west and east, and gives 48 + 2 = 50. A neighbour to the south
	// gives 0.
	return neighbours & TileAtlas::south ? 0 : static_cast<std::uint8_t>(TileAtlas::FrontOf(neighbours));
}

} // namespace tolvaren
