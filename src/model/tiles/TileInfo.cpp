/*
 * Finds the tile through Assets anew at each call.
 */
#include "model/tiles/TileInfo.h"

#include "model/Assets.h"

namespace tolvaren {

const Tile &TileInfo::GetTile() const {
	return Assets::GetTile(id, layer);
}

} // namespace tolvaren
