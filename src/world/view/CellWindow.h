#pragma once

#include "world/World.h"

namespace tolvaren {

// The cells of the map around a centre: halfSize to the left and down, one less to the right and up.
struct CellWindow {
	int left, right; // right and top are exclusive
	int bottom, top;

	CellWindow(const World &world, Vector2Int center, Vector2Int halfSize)
		: left(world.WorldClampWidthLength(center.x - halfSize.x)),
		  right(world.WorldClampWidthLength(center.x + halfSize.x)),
		  bottom(world.WorldClampHeightLength(center.y - halfSize.y)),
		  top(world.WorldClampHeightLength(center.y + halfSize.y)) {}

	template<class Visit> void ForEachCell(Visit &&visit) const {
		for (int x = left; x < right; x++)
			for (int y = bottom; y < top; y++)
				visit(x, y);
	}
};

} // namespace tolvaren
