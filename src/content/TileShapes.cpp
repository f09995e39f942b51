#include "content/TileShapes.h"

#include "content/Tile.h"
#include "foundation/TolvarenRandom.h"

#include <algorithm>
#include <array>

namespace tolvaren {

namespace {

enum TileNeighbour : std::uint8_t {
	northWest = 1,
	north = 2,
	northEast = 4,
	west = 8,
	east = 16,
	southWest = 32,
	south = 64,
	southEast = 128,
};

// The neighbours that each shape joins, in the order of the shapes in the atlases.
constexpr std::array<std::uint8_t, 47> neighboursOfShape = {0, 16, 24, 8, 208, 248, 104, 64, 80, 72, 127, 223, 214, 255,
	107, 66, 18, 10, 251, 254, 22, 31, 11, 2, 82, 74, 90, 122, 218, 88, 26, 123, 86, 75, 95, 91, 94, 120, 216, 222, 210,
	106, 250, 219, 126, 27, 30};
constexpr std::uint8_t surroundedShape = 13;

// A corner shows only where the tile goes on to both sides of it.
constexpr std::uint8_t WithoutLooseCorners(std::uint8_t mask) {
	constexpr std::array<std::array<std::uint8_t, 2>, 4> corners = {
		{{northWest, north | west}, {northEast, north | east}, {southWest, south | west}, {southEast, south | east}}};
	for (const auto &[corner, sides] : corners)
		if ((mask & sides) != sides)
			mask &= ~corner;
	return mask;
}

constexpr std::array<std::uint8_t, 256> shapeOfMask = [] {
	std::array<std::uint8_t, 256> shapes{};
	for (int mask = 0; mask < 256; mask++)
		shapes[mask] = static_cast<std::uint8_t>(
			std::ranges::find(neighboursOfShape, WithoutLooseCorners(static_cast<std::uint8_t>(mask))) -
			neighboursOfShape.begin());
	return shapes;
}();
static_assert(std::ranges::max(shapeOfMask) < neighboursOfShape.size(), "Each mask has its shape.");

} // namespace

std::uint8_t TileShapes::PickTexture(const Tile &tile, std::span<const std::uint8_t> surroundedVariants,
	std::uint8_t mask, std::uint16_t previousTileId, std::uint8_t previousTextureId) {
	const std::uint8_t shape = shapeOfMask[mask];
	if (shape != surroundedShape)
		return shape;
	if (previousTileId == tile.id &&
		std::ranges::find(surroundedVariants, previousTextureId) != surroundedVariants.end())
		return previousTextureId;
	const auto count = static_cast<std::int32_t>(surroundedVariants.size());
	return surroundedVariants[TolvarenRandom::WorldRandom().NextInt(0, count)];
}

std::uint8_t TileShapes::FrontOf(std::uint8_t topTextureId) {
	// Ids from damaged worlds may lie beyond the shapes; they have no front either.
	if (topTextureId >= neighboursOfShape.size())
		return 0;
	switch (neighboursOfShape[topTextureId] & (south | west | east)) {
	case 0:
		return 48;
	case east:
		return 49;
	case west | east:
		return 50;
	case west:
		return 51;
	default:
		return 0;
	}
}

} // namespace tolvaren
