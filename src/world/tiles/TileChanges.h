#pragma once

#include "foundation/Vector2Int.h"

#include <cstdint>

namespace tolvaren {

// Counts, for each square of cells, how often the host has changed tiles or their states, but not their health. On a
// guest it counts nothing. What was worked out from the tiles around a place holds for as long as the count there stays
// the same. Some squares that lie far apart share a counter, which at worst causes needless work.
class TileChanges {
public:
	// Only for cells of the map.
	void Note(int x, int y) { _counts[x / squareSide % rounds][y / squareSide % rounds]++; }

	// Also counts some changes beyond the reach.
	std::uint32_t CountAround(Vector2Int cell, int reach) const {
		const auto first = [=](int middle) { return (middle > reach ? middle - reach : 0) / squareSide; };
		std::uint32_t sum = 0;
		for (int x = first(cell.x); x <= (cell.x + reach) / squareSide; x++)
			for (int y = first(cell.y); y <= (cell.y + reach) / squareSide; y++)
				sum += _counts[x % rounds][y % rounds];
		return sum;
	}

private:
	static constexpr int squareSide = 16;
	static constexpr int rounds = 32;

	std::uint32_t _counts[rounds][rounds] = {};
};

} // namespace tolvaren
