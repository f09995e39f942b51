#pragma once

#include "net/Sync.h"
#include "world/tiles/TileChanges.h"
#include "world/tiles/TileUpdate.h"

namespace tolvaren {

class World;

// Writes cells, without calling OnPlaced and the like; for that see TileEdits. Whatever it changes is marked for the
// next save, and on a host each texture that it sets is sent to the guests. Must be fast for world generation.
class TileWriter {
public:
	explicit TileWriter(World &world) : _world(world) {}

	TileChanges changes;

	// Sets the tile with its full health and, for an object, a new offset. Also fits the textures of the three by three
	// cells around it. Id 0 clears the cell. Any call may use up random numbers.
	void SetTile(TilePosition cell, std::uint16_t id);
	void SetTexture(TilePosition cell, std::uint8_t textureId);
	void SetHealth(TilePosition cell, std::int16_t health);

	// Tells the guests what the cell holds now, followed by the given values.
	template<class... Values>
	void Announce(TileUpdate::Kind kind, TilePosition cell, TileUpdateMode mode, const Values &...values) const {
		if (IsHost())
			Sync(ClientActions::TileUpdate).Announce(Describe(kind, cell, mode), values...);
	}

private:
	TileUpdate Describe(TileUpdate::Kind kind, TilePosition cell, TileUpdateMode mode) const;
	void FitTextures(TilePosition center, std::uint16_t lastCenterId);
	void OnTextureChanged(TilePosition cell);

	World &_world;
};

} // namespace tolvaren
