#include "content/worldgen/Terrain.h"
#include "model/Content.h"
#include "model/world/WorldGeneration.h"
#include "world/tiles/CellSquare.h"

namespace tolvaren {

namespace {

const FloorId denseFloor{"atomic_dense_stone"};
const BlockId denseAir{"atomic_dense_air"};
const ObjectId denseDebris{"atomic_dense_debris"};
const ObjectId denseTorch{"atomic_dense_torch"};

// The lit square in the centre of the map, where players start. Nothing can be broken or built there.
class AtomicDenseTileWorldGeneration : public WorldGeneration {
public:
	void PostGenerate(World &world, Reference<std::string> &) override {
		const Terrain terrain(world);
		const int centerX = world.Width() / 2, centerY = world.Height() / 2;
		for (const auto [x, y] : CellSquare({centerX, centerY}, 2)) {
			terrain.SetFloor(x, y, denseFloor);
			terrain.SetBlock(x, y, denseAir);
			terrain.SetObject(x, y, denseDebris);
		}
		terrain.SetObject(centerX, centerY, denseTorch);
	}
};
const Content<AtomicDenseTileWorldGeneration> densePass{"AtomicDenseTileWorldGeneration", 5, "atomic_dense_tile"};

} // namespace

} // namespace tolvaren
