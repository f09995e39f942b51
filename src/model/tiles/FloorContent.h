/*
 * Sets up the table of FloorTile content, with lookups by id or by name, and assigns it layer 0.
 */
#pragma once

#include "model/tiles/FloorTile.h"
#include "model/tiles/TileContent.h"

namespace tolvaren {

class FloorContent : public ContentTable<FloorContent, FloorTile, TileContent> {
public:
	FloorContent() : ContentTable("floor") { layerIndex = 0; }

	static const FloorTile &GetFloorTile(std::int32_t id) { return At(id); }
	static const FloorTile &GetFloorTile(std::string_view idName) { return At(idName); }
};

} // namespace tolvaren
