/*
 * Sets up the table of ObjectTile content, with lookups by id or by name, and assigns it layer 2.
 */
#pragma once

#include "model/tiles/ObjectTile.h"
#include "model/tiles/TileContent.h"

namespace tolvaren {

class ObjectContent : public ContentTable<ObjectContent, ObjectTile, TileContent> {
public:
	ObjectContent() : ContentTable("object") { layerIndex = 2; }

	static const ObjectTile &GetObjectTile(std::int32_t id) { return At(id); }
	static const ObjectTile &GetObjectTile(std::string_view idName) { return At(idName); }
};

} // namespace tolvaren
