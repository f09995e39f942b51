/*
 * Clamps a square of cells to the map or tests whether it fits. Checking two opposite corners is
 * enough, as all other cells lie between them.
 */
#include "world/tiles/CellSquare.h"

#include "world/World.h"

namespace tolvaren {

CellSquare CellSquare::Within(const World &world) const {
	CellSquare clamped = *this;
	for (Vector2Int *corner : {&clamped.first, &clamped.last})
		*corner = {world.WorldClampWidth(corner->x), world.WorldClampHeight(corner->y)};
	return clamped;
}

bool CellSquare::IsInside(const World &world) const {
	return world.WithinBounds(first.x, first.y) && world.WithinBounds(last.x, last.y);
}

} // namespace tolvaren
