#pragma once

#include "foundation/Noise2D.h"
#include "model/ContentId.h"
#include "model/actors/CallerWorld.h"
#include "model/tiles/BlockContent.h"
#include "model/tiles/FloorContent.h"
#include "model/tiles/ObjectContent.h"
#include "world/World.h"

namespace tolvaren {

using FloorId = ContentId<FloorContent>;
using BlockId = ContentId<BlockContent>;
using ObjectId = ContentId<ObjectContent>;

// A world as the passes of generation see it. Setting a tile may draw from the world's random generator, so the
// order in which tiles are set decides which world a seed gives.
class Terrain {
public:
	explicit Terrain(World &world) : world(world), random(world.Random()) {}

	World &world;
	TolvarenRandom &random;

	// Calls visit(x, y), column by column.
	template<class Visit> void Sweep(Visit visit) const {
		const int width = world.Width(), height = world.Height();
		for (int x = 0; x < width; x++)
			for (int y = 0; y < height; y++)
				visit(x, y);
	}

	// Each use needs its own `seedOffset`, so that the patterns differ.
	Noise2D Noise(std::uint32_t seedOffset, float frequency) const {
		return {static_cast<std::int32_t>(static_cast<std::uint32_t>(world.SeedHash()) + seedOffset), frequency};
	}
	static float Sample(const Noise2D &noise, int x, int y) {
		return noise.Get(static_cast<float>(x), static_cast<float>(y));
	}

	// Reading or setting a tile outside of the map throws.
	std::uint16_t Floor(int x, int y) const { return world.GetTileIDUnchecked(x, y, WorldTilemap::FLOOR_INDEX); }
	std::uint16_t Block(int x, int y) const { return world.GetTileIDUnchecked(x, y, WorldTilemap::BLOCK_INDEX); }
	std::uint16_t Object(int x, int y) const { return world.GetTileIDUnchecked(x, y, WorldTilemap::OBJECT_INDEX); }

	void SetFloor(int x, int y, std::uint16_t id) const { Set(x, y, WorldTilemap::FLOOR_INDEX, id); }
	void SetBlock(int x, int y, std::uint16_t id) const { Set(x, y, WorldTilemap::BLOCK_INDEX, id); }
	void SetObject(int x, int y, std::uint16_t id) const { Set(x, y, WorldTilemap::OBJECT_INDEX, id); }
	// Unlike SetObject with id 0, draws from the random generator even if the cell is already empty.
	void DestroyObject(int x, int y) const {
		world.LimitedDestroyTileUnchecked(x, y, WorldTilemap::OBJECT_INDEX, CallerWorld::empty);
	}

private:
	void Set(int x, int y, int layer, std::uint16_t id) const {
		world.LimitedServerSetTileUnchecked(x, y, layer, id, CallerWorld::empty);
	}
};

} // namespace tolvaren
