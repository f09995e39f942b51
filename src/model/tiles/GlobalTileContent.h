/*
 * Sets up the table of GlobalTile content, which, unlike the tile tables, sets no layer.
 */
#pragma once

#include "model/ContentLoader.h"
#include "model/tiles/GlobalTile.h"

namespace tolvaren {

class GlobalTileContent : public ContentTable<GlobalTileContent, GlobalTile> {
public:
	GlobalTileContent() : ContentTable("globalTile") {}
};

} // namespace tolvaren
