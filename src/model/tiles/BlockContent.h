/*
 * Sets up the table of BlockTile content, with lookups by id or by name, and assigns it layer 1.
 */
#pragma once

#include "model/tiles/BlockTile.h"
#include "model/tiles/TileContent.h"

namespace tolvaren {

class BlockContent : public ContentTable<BlockContent, BlockTile, TileContent> {
public:
	// layerIndex is inherited, so it can only be set in the body.
	BlockContent() : ContentTable("block") { layerIndex = 1; }

	static const BlockTile &GetBlockTile(std::int32_t id) { return At(id); }
	static const BlockTile &GetBlockTile(std::string_view idName) { return At(idName); }
};

} // namespace tolvaren
