#include "components/CellComponent.h"

#include "world/World.h"

namespace tolvaren {

bool CellComponent::IsLoaded(int x, int y) const {
	return _world->IsChunkLoadedOnTilePosition(x, y);
}

const Tile &CellComponent::TileAt(TilePosition cell) const {
	return _world->GetTileAsset(cell.x, cell.y, cell.layer);
}

} // namespace tolvaren
