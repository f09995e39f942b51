#include "components/CellComponent.h"

#include "world/World.h"

namespace tolvaren {

bool CellComponent::IsLoaded(int x, int y) const {
	return _world->IsChunkLoadedOnTilePosition(x, y);
}

const Tile &CellComponent::TileAt(TilePosition cell) const {
	return _world->GetTileAsset(cell.x, cell.y, cell.layer);
}

bool CellComponent::IsEmptyCell(TilePosition cell) const {
	return _world->GetTileID(cell.x, cell.y, cell.layer) == 0;
}

bool CellComponent::IsEmptyCell(Vector2Int objectCell) const {
	return IsEmptyCell({objectCell.x, objectCell.y, WorldTilemap::OBJECT_INDEX});
}

} // namespace tolvaren
