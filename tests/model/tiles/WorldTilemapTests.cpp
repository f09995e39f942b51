/*
 * Pins the bounds of the grid, its zero default and the depths derived from its size.
 */
#include "model/tiles/WorldTilemap.h"

#include "model/tiles/TilePosition.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("tilemaps: cells are there and nothing beyond") {
	WorldTilemap map(4, 2);
	map.tilemapLayer[WorldTilemap::OBJECT_INDEX].tileID.At(3, 1) = 7;
	CHECK(map.GetTileID(3, 1, WorldTilemap::OBJECT_INDEX) == 7);
	CHECK(map.GetTileID(3, 1, WorldTilemap::FLOOR_INDEX) == 0);
	for (const auto &[x, y] : {std::pair{-1, 0}, {4, 0}, {0, 2}, {0, -1}})
		CHECK_THROWS_AS(map.tileObjectOffset.At(x, y), OutOfRangeError);
	// A fresh cell is not the same as NoOffset: its stored offset already shifts x by -0.125.
	CHECK(ObjectTileOffset::NoOffset.ToVector() == Vector2());
	CHECK(map.GetObjectOffset(0, 0).x == -0.125f);

	const WorldTilemap big(1024, 1024);
	CHECK(big.tileDepthMultiplier == 17.f / 1024);
	// 1044 is the size plus 20, so the depth comes to about 25.298.
	CHECK(big.highestFloorDepth == doctest::Approx(20 + 5 * 1044 / 1024.f + 0.2f));
}
