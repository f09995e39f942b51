/*
 * Finds the closest cell around a place whose tile meets a condition. Each public search only
 * supplies the condition, and FindClosest does the scanning. If no cell passes, the result is a
 * default Found.
 */
#include "world/tiles/TileQueries.h"

#include "components/TileGrowthWorldComponent.h"
#include "foundation/Utility.h"
#include "model/ContentId.h"
#include "model/tiles/FloorContent.h"
#include "world/World.h"

#include <limits>

namespace tolvaren {

namespace {

const ContentId<FloorContent> unbreakableWater{"water"};

} // namespace

// Scans the whole square and runs the test only on cells closer than the best so far, which spares
// costly tests. Of equally distant cells the first one stays: the lowest x, then the lowest y.
template<class Test>
TileQueries::Found TileQueries::FindClosest(Vector2Int around, int searchSize, int layer, Test &&test) const {
	// The end is excluded, so away from the map's edge a search of size 3 around x = 10 covers 7
	// to 12.
	const int endX = _world.WorldClampWidthLength(around.x + searchSize);
	const int endY = _world.WorldClampHeightLength(around.y + searchSize);
	Found closest;
	int closestSquare = std::numeric_limits<int>::max();
	for (int x = _world.WorldClampWidthLength(around.x - searchSize); x < endX; x++)
		for (int y = _world.WorldClampHeightLength(around.y - searchSize); y < endY; y++) {
			const Vector2Int way = Vector2Int{x, y} - around;
			// Squared distances order cells just as the distances do, without a root: 3 across and
			// 4 up count as 25.
			const int square = way.x * way.x + way.y * way.y;
			if (square < closestSquare && test(_world.GetTileAsset(x, y, layer), TilePosition{x, y, layer})) {
				closest = {x, y};
				closestSquare = square;
			}
		}
	return closest;
}

TileQueries::Found TileQueries::FindClosestTile(
	Vector2Int around, int searchSize, std::uint16_t tileId, int layer) const {
	return FindClosest(around, searchSize, layer, [&](const Tile &tile, TilePosition) { return tile.id == tileId; });
}

TileQueries::Found TileQueries::FindClosestTile(
	Vector2Int around, int searchSize, const std::string &tag, int layer) const {
	return FindClosest(around, searchSize, layer,
		[&](const Tile &tile, TilePosition) { return Utility::ContainsItem(tile.tag, tag); });
}

TileQueries::Found TileQueries::FindClosestBreakableTile(
	Vector2Int around, int searchSize, int layer, std::int16_t damagePower) const {
	return FindClosest(around, searchSize, layer, [&](const Tile &tile, TilePosition cell) {
		// On the floor layer, water does not count, nor does floor that lies under a block.
		if (layer == WorldTilemap::FLOOR_INDEX &&
			(tile.id == unbreakableWater || _world.GetTileAsset(cell.x, cell.y, WorldTilemap::BLOCK_INDEX).id != 0))
			return false;
		return tile.id != 0 && !tile.isUnbreakable && damagePower >= tile.minimumDamagePower;
	});
}

// The cell must be free on both the object and the block layer. It must also be more than 1.2 from
// the exact position: from (10, 10), cell (11, 10) fails with 1 against 1.44, while (11, 11)
// passes with 2. Closeness is still ranked from the cell that contains the position.
TileQueries::Found TileQueries::FindClosestFreeCell(Vector2 position, int searchSize) const {
	constexpr float elbowRoom = 1.2f;
	const Vector2Int around = World::GetWorldPositionIndex(position);
	return FindClosest(around, searchSize, WorldTilemap::OBJECT_INDEX, [&](const Tile &object, TilePosition cell) {
		const Vector2 way = Vector2(static_cast<float>(cell.x), static_cast<float>(cell.y)) - position;
		// Asked for three cells in the row beneath, so a tree below to the left or right also
		// rules the cell out.
		const auto isTreeBelow = [&](int x) { // its crown is two cells wide
			const Tile &below = _world.GetTile(_world.GetTileID(x, cell.y - 1, cell.layer), cell.layer);
			return Utility::ContainsItem(below.tag, "tree");
		};
		return object.id == 0 && _world.GetTileAsset(cell.x, cell.y, WorldTilemap::BLOCK_INDEX).id == 0 &&
			way.SquaredLength() > elbowRoom * elbowRoom && !isTreeBelow(cell.x - 1) && !isTreeBelow(cell.x) &&
			!isTreeBelow(cell.x + 1);
	});
}

TileQueries::Found TileQueries::FindClosestGrowableTile(
	Vector2Int around, int searchSize, const std::string &tag, int layer, int minimumGrowthPoints) const {
	// Fetched once, before the scan, as the condition may run for many cells.
	const auto &growth = _world.GetComponent<TileGrowthWorldComponent>();
	return FindClosest(around, searchSize, layer, [&](const Tile &tile, TilePosition cell) {
		// The tag is checked first, so growth points are looked up only for tiles that carry it.
		return Utility::ContainsItem(tile.tag, tag) && growth.TryGetGrowthPoint(cell) >= minimumGrowthPoints;
	});
}

} // namespace tolvaren
