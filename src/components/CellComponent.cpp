/*
 * Answers questions about tiles for the cell components by asking the world.
 */
#include "components/CellComponent.h"

#include "world/World.h"

namespace tolvaren {

bool CellComponent::IsLoaded(int x, int y) const {
	return _world->IsChunkLoadedOnTilePosition(x, y);
}

const Tile &CellComponent::TileAt(TilePosition cell) const {
	return _world->GetTileAsset(cell.x, cell.y, cell.layer);
}

void CellComponent::FailTile(TilePosition cell) const {
	throw BadCastError("The tile at " + cell.ToText() + " does not belong to the component " + idName);
}

bool CellComponent::IsInWorld(TilePosition cell) const {
	// FindTile tests this before it calls TileAt, so a cell with a negative or too large
	// coordinate or layer gives null there and makes GetTile throw.
	return _world->WithinBounds(cell.x, cell.y) && cell.layer >= 0 && cell.layer < WorldTilemap::LAYER_LENGTH;
}

} // namespace tolvaren
