#pragma once

#include "foundation/Types.h"
#include "foundation/Vector2Int.h"

#include <cstdint>
#include <optional>
#include <string>

namespace tolvaren {

class World;

// Finds the nearest cell of a kind, up to searchSize cells to the left and down, and one less to the right and up. Of
// equally near cells the leftmost wins, then the lowest.
//     TileQueries(world).FindClosestTile(cell, 15, "tree", WorldTilemap::OBJECT_INDEX)
class TileQueries {
public:
	using Found = std::optional<Vector2Int>;

	explicit TileQueries(const World &world) : _world(world) {}

	Found FindClosestTile(Vector2Int around, int searchSize, std::uint16_t tileId, int layer) const;
	Found FindClosestTile(Vector2Int around, int searchSize, const std::string &tag, int layer) const;
	// Leaves out water, and floors under a block.
	Found FindClosestBreakableTile(Vector2Int around, int searchSize, int layer, std::int16_t damagePower) const;
	// Finds a cell without block or object that no tree hides, far enough from the position not to touch whoever stands
	// there.
	Found FindClosestFreeCell(Vector2 position, int searchSize) const;
	Found FindClosestGrowableTile(
		Vector2Int around, int searchSize, const std::string &tag, int layer, int minimumGrowthPoints) const;

private:
	template<class Test> Found FindClosest(Vector2Int around, int searchSize, int layer, Test &&test) const;

	const World &_world;
};

} // namespace tolvaren
