/*
 * Carries the state of one cell on one layer between tilemaps. Of takes a snapshot, WriteData and
 * ReadData pass it through a message, and StoreIn puts it into a tilemap. Kind and mode travel
 * along but are not stored.
 */
#include "world/tiles/TileUpdate.h"

#include "io/IDataContainer.h"
#include "model/tiles/WorldTilemap.h"

namespace tolvaren {

TileUpdate TileUpdate::Of(const WorldTilemap &tilemap, Kind kind, TilePosition cell, TileUpdateMode mode) {
	const WorldTilemap::WorldTilemapData &layer = tilemap.Layer(cell.layer);
	return {kind, cell, mode, tilemap.tileObjectOffset.At(cell.x, cell.y), layer.tileID.At(cell.x, cell.y),
		layer.tileTextureID.At(cell.x, cell.y)};
}

void TileUpdate::StoreIn(WorldTilemap &tilemap) const {
	WorldTilemap::WorldTilemapData &layer = tilemap.Layer(cell.layer);
	layer.tileID.At(cell.x, cell.y) = id;
	layer.tileTextureID.At(cell.x, cell.y) = textureId;
	// The offset grid has one entry per x and y, whatever the layer, so storing a floor or block
	// must leave the object's offset alone.
	if (cell.layer == WorldTilemap::OBJECT_INDEX)
		tilemap.tileObjectOffset.At(cell.x, cell.y) = offset;
}

void TileUpdate::WriteData(IDataContainer &message) const {
	message.Write(kind, cell, mode);
	if (cell.layer == WorldTilemap::OBJECT_INDEX)
		message.Write(offset.x, offset.y);
	message.Write(id, textureId);
}

void TileUpdate::ReadData(IDataContainer &message) {
	kind = message.Read<Kind>();
	cell = message.Read<TilePosition>();
	mode = message.Read<TileUpdateMode>();
	// The layer, read just before, decides whether offset bytes follow, as in WriteData. The
	// braces guarantee that x is read before y.
	if (cell.layer == WorldTilemap::OBJECT_INDEX)
		offset = {message.ReadByte(), message.ReadByte()};
	id = message.ReadUShort();
	textureId = message.ReadByte();
}

} // namespace tolvaren
