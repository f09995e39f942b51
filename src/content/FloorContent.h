/*
 * Holds the table of floor tiles, found by number or by name, on top of TileContent.
 */
#pragma once

#include "content/FloorTile.h"
#include "content/TileContent.h"

namespace tolvaren {

class FloorContent : public ContentTable<FloorContent, FloorTile, TileContent> {
public:
	// Floors are layer 0, ahead of blocks and objects.
	FloorContent() : ContentTable("floor") { layerIndex = 0; }

	static const FloorTile &GetFloorTile(std::int32_t id) { return At(id); }
	static const FloorTile &GetFloorTile(std::string_view idName) { return At(idName); }
};

} // namespace tolvaren
