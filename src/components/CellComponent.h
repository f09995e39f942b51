#pragma once

#include "foundation/Errors.h"
#include "foundation/Vector2Int.h"
#include "model/tiles/Tile.h"
#include "model/tiles/TilePosition.h"
#include "model/world/WorldComponent.h"
#include "net/Sync.h"

namespace tolvaren {

// Base of the components that store values for single cells, in a CellMap. Finds the tiles of the cells.
class CellComponent : public WorldComponent {
public:
	void OnMigrate(TagWorldSave &save) override { OnFixing(save); }

protected:
	// On a guest: whether the chunk of the cell has arrived.
	bool IsLoaded(int x, int y) const;

	// Null if the cell lies outside of the world or has no tile of that kind. On a guest, a message about a cell may
	// arrive before the tile does.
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
