/*
 * Sets up the grids and drawing depths of a map, and checks world sizes in a step apart from the
 * constructor.
 */
#include "model/tiles/WorldTilemap.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"

namespace tolvaren {

void FailCell(int x, int y) {
	throw OutOfRangeError(Format("There is no cell {0}, {1} on the map", x, y));
}

WorldTilemap::WorldTilemap(int width, int height)
	: width(width), height(height), tileObjectOffset(width, height),
	  floorDepthYMultiplier(5 / static_cast<float>(height)), floorDepthXMultiplier(0.2f / static_cast<float>(height)),
	  highestFloorDepth(20 + 5 * static_cast<float>(width + 20) / static_cast<float>(height) + 0.2f),
	  tileDepthMultiplier(17 / static_cast<float>(height)) {
	for (WorldTilemapData &layer : tilemapLayer)
		layer = {{width, height}, {width, height}, {width, height}};
}

void WorldTilemap::CheckSize(int width, int height) {
	for (const int side : {width, height})
		if (side < CHUNK_SIZE || side > LONGEST_SIDE || side % CHUNK_SIZE != 0)
			throw OutOfRangeError(Format("The world has an impossible size: {0} x {1}", width, height));
}

} // namespace tolvaren
