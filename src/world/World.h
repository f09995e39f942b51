#pragma once

#include "world/WorldTilemap.h"

namespace tolvaren {

// A world that is played. There is one at a time, which all content asks about its surroundings.
class World {
public:
	World(int width, int height);
	~World();
	World(const World &) = delete;
	World &operator=(const World &) = delete;

	// Throws while no world is played.
	static World &Main();

	WorldTilemap tilemap;

	// 0 for an empty cell, and for those outside of the map.
	std::uint16_t GetTileID(int x, int y, int layer) const;
	// How far the object of a cell stands from its centre, in tiles.
	Vector2 GetObjectOffset(int x, int y) const { return tilemap.tileObjectOffset.At(x, y).ToVector(); }

private:
	static inline World *_main = nullptr;
};

} // namespace tolvaren
