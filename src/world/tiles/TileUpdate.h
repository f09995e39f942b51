#pragma once

#include "model/tiles/ObjectTileOffset.h"
#include "model/tiles/TilePosition.h"

namespace tolvaren {

class IDataContainer;
class WorldTilemap;

enum class TileUpdateMode : std::uint8_t {
	Default,
	Limited, // only the hooks run: no loot, sounds, particles or quests
};

// How the host's message about a cell begins. Then follows the caller, except in an Update; a Hit ends with its damage
// and power.
struct TileUpdate {
	enum class Kind : std::uint8_t {
		Place,   // sent after the Updates of the cells around it
		Destroy, // sent before those Updates, with the tile that is destroyed
		Update,  // only what the cell holds now
		Hit,
	};

	Kind kind = Kind::Update;
	TilePosition cell;
	TileUpdateMode mode = TileUpdateMode::Default;
	ObjectTileOffset offset = {}; // sent for objects only
	std::uint16_t id = 0;
	std::uint8_t textureId = 0;

	static TileUpdate Of(const WorldTilemap &tilemap, Kind kind, TilePosition cell, TileUpdateMode mode);
	// A cell outside of the map throws before anything is stored.
	void StoreIn(WorldTilemap &tilemap) const;

	void WriteData(IDataContainer &message) const;
	void ReadData(IDataContainer &message);
};

} // namespace tolvaren
