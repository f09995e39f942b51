#pragma once

#include "foundation/Errors.h"
#include "foundation/Vector2Int.h"
#include "model/tiles/Tile.h"
#include "model/tiles/TilePosition.h"
#include "model/world/WorldComponent.h"
#include "net/Sync.h"

namespace tolvaren {

// Base of the components that store values for single cells, in a CellMap.
class CellComponent : public WorldComponent {
public:
	void OnMigrate(TagWorldSave &save) override { OnFixing(save); }

protected:
	// Whether the cell's chunk has arrived on a guest; false on the host.
	bool IsLoaded(int x, int y) const;

	// Also null outside of the world, and on a guest while the tile has not arrived.
	template<class Kind> const Kind *FindTile(TilePosition cell) const {
		return IsInWorld(cell) ? dynamic_cast<const Kind *>(&TileAt(cell)) : nullptr;
	}
	template<class Kind> const Kind &GetTile(TilePosition cell) const {
		if (const Kind *tile = FindTile<Kind>(cell))
			return *tile;
		FailTile(cell);
	}
	const Tile &TileAt(TilePosition cell) const;
	[[noreturn]] void FailTile(TilePosition cell) const;

private:
	bool IsInWorld(TilePosition cell) const;
};

} // namespace tolvaren
