#pragma once

#include "model/ContentLoader.h"
#include "model/tiles/GlobalTile.h"

namespace tolvaren {

// All definitions whose hooks are called for tiles of every kind.
class GlobalTileContent : public ContentTable<GlobalTileContent, GlobalTile> {
public:
	GlobalTileContent() : ContentTable("globalTile") {}
};

} // namespace tolvaren
