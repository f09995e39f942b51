#pragma once

#include "model/ContentLoader.h"
#include "model/tiles/GlobalTile.h"

namespace tolvaren {

// All that hear what happens to tiles of any kind.
class GlobalTileContent : public ContentTable<GlobalTileContent, GlobalTile> {
public:
	GlobalTileContent() : ContentTable("globalTile") {}
};

} // namespace tolvaren
