#pragma once

#include "content/ContentLoader.h"
#include "content/GlobalTile.h"

namespace tolvaren {

class GlobalTileContent : public ContentTable<GlobalTileContent, GlobalTile> {
public:
	GlobalTileContent() : ContentTable("Tolvaren.Content.GlobalTiles", "globalTile") {}
};

} // namespace tolvaren
