/*
 * Resolves the stored id and layer to a tile through Assets.
 */
#include "world/TileInfo.h"

#include "content/Assets.h"

namespace tolvaren {

const Tile &TileInfo::GetTile() const {
	return Assets::GetTile(id, layer);
}

} // namespace tolvaren
