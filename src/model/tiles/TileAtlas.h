#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

namespace tolvaren {

// The order of the cells in the pictures of floors and blocks, for the game and for tools/forge, which draws them.
// Cells 0 to 46 are the shapes of a tile, one for each way to join its neighbours, 48 to 51 the fronts of blocks, and
// 52 to 55 more variants of a surrounded tile.
struct TileAtlas {
	enum Neighbour : std::uint8_t {
		northWest = 1,
		north = 2,
		northEast = 4,
		west = 8,
		east = 16,
		southWest = 32,
		south = 64,
		southEast = 128,
	};

	static constexpr int surroundedCell = 13;
	static constexpr int frontCell = 48; // the first of four: alone, left end, middle, right end
	static constexpr int variantCell = 52;
	static constexpr int cells = 56;

	static constexpr std::array<std::uint8_t, 47> neighboursOfShape = {0, 16, 24, 8, 208, 248, 104, 64, 80, 72, 127,
		223, 214, 255, 107, 66, 18, 10, 251, 254, 22, 31, 11, 2, 82, 74, 90, 122, 218, 88, 26, 123, 86, 75, 95, 91, 94,
		120, 216, 222, 210, 106, 250, 219, 126, 27, 30};

	static constexpr int ShapeOf(unsigned neighbours) {
		return static_cast<int>(
			std::ranges::find(neighboursOfShape, WithoutLooseCorners(neighbours)) - neighboursOfShape.begin());
	}

	static constexpr int FrontOf(unsigned neighbours) {
		const bool toWest = neighbours & west, toEast = neighbours & east;
		return frontCell + (toWest ? toEast ? 2 : 3 : toEast ? 1 : 0);
	}

private:
	// A corner is visible only if both sides next to it are joined.
	static constexpr unsigned WithoutLooseCorners(unsigned neighbours) {
		constexpr unsigned corners[][2] = {
			{northWest, north | west}, {northEast, north | east}, {southWest, south | west}, {southEast, south | east}};
		for (const auto &[corner, sides] : corners)
			if ((neighbours & sides) != sides)
				neighbours &= ~corner;
		return neighbours;
	}
};

} // namespace tolvaren
