/*
 * Defines the content table of the global tiles, under the name "globalTile".
 */
#pragma once

#include "content/ContentLoader.h"
#include "content/GlobalTile.h"

namespace tolvaren {

class GlobalTileContent : public ContentTable<GlobalTileContent, GlobalTile> {
public:
	GlobalTileContent() : ContentTable("globalTile") {}
};

} // namespace tolvaren
