/*
 * Builds the ground that the other passes work on. OnGenerate samples the noise for climate and
 * lakes on a second thread while RaiseHills lays the grass and grows the hills on the calling one,
 * then cuts the lakes into the result. LayOutClimate and AcceptsSeed both ask ClimateOf, so a seed
 * is judged by the same climate that is laid out later. ClimateAt reads _climate, which is empty
 * before OnGenerate and after ExitGenerate.
 */
#include "content/worldgen/BaseTileWorldGeneration.h"

#include "content/worldgen/Terrain.h"
#include "model/Content.h"
#include "model/TranslationContainer.h"
#include "model/world/WorldGenerationContent.h"
#include "world/tiles/CellSquare.h"

#include <future>

namespace tolvaren {

namespace {

constexpr std::uint16_t baseTilePassId = 0;
const Content<BaseTileWorldGeneration> baseTilePass{"BaseTileWorldGeneration", baseTilePassId, "base_tile"};

const FloorId meadowFloor{"grass"};
const FloorId lakeFloor{"water"};
const BlockId hillBlock{"grass"};

// Has a rim of empty cells, so that each cell of the map has eight neighbours.
class HillMap {
public:
	HillMap(int width, int height)
		: _stride(height + 2), _cells(static_cast<std::size_t>(width + 2) * static_cast<std::size_t>(_stride)) {}

	bool Has(int x, int y) const { return _cells[Index(x, y)]; }
	void Set(int x, int y, bool hasBlock) { _cells[Index(x, y)] = hasBlock; }

	// Blocks in the 3 x 3 cells around and including this cell.
	int CountAround(int x, int y) const { return CountColumn(x - 1, y) + CountColumn(x, y) + CountColumn(x + 1, y); }

private:
	// Columns lie one after another, each with a rim cell at both ends. For a height of 3 the
	// stride is 5, so (0, 0) is at 6 and the rim cell (-1, -1) at 0.
	std::size_t Index(int x, int y) const { return static_cast<std::size_t>((x + 1) * _stride + y + 1); }
	int CountColumn(int x, int y) const {
		const std::uint8_t *cell = &_cells[Index(x, y)];
		return cell[-1] + cell[0] + cell[1];
	}

	int _stride;
	std::vector<std::uint8_t> _cells;
};

std::vector<Vector2Int> FindLakes(const Terrain &terrain) {
	const Noise2D water = terrain.Noise(19234, 0.0215f);
	std::vector<Vector2Int> cells;
	terrain.Sweep([&](int x, int y) {
		if (Terrain::Sample(water, x, y) > 0.8f)
			cells.push_back({x, y});
	});
	return cells;
}

// Returns a function that gives the climate of a cell.
auto ClimateOf(const Terrain &terrain) {
	Noise2D cold = terrain.Noise(0, 0.00275f);
	cold.octaves = 2;
	cold.gain = 0.2f;
	cold.weightedStrength = -3.5f;
	return [cold](int x, int y) {
		using enum BaseTileWorldGeneration::Climate;
		const float value = Terrain::Sample(cold, x, y);
		// Exactly -0.5 or 0.5 is still forest.
		return value < -0.5f ? desert : value > 0.5f ? snow : forest;
	};
}

} // namespace

const BaseTileWorldGeneration &BaseTileWorldGeneration::Get() {
	return dynamic_cast<const BaseTileWorldGeneration &>(WorldGenerationContent::GetWorldGeneration(baseTilePassId));
}

bool BaseTileWorldGeneration::AcceptsSeed(World &world) const {
	const auto climateAt = ClimateOf(Terrain(world));
	const CellSquare start({world.Width() / 2, world.Height() / 2}, 30);
	return !start.Any([&](Vector2Int cell) { return climateAt(cell.x, cell.y) != Climate::forest; });
}

void BaseTileWorldGeneration::OnGenerate(World &world, Reference<std::string> &progress) {
	const Terrain terrain(world);
	// Sampling noise uses neither tiles nor the random generator, so another thread does it while RaiseHills runs.
	auto lakes = std::async(std::launch::async, [&] {
		LayOutClimate(terrain);
		return FindLakes(terrain);
	});
	RaiseHills(terrain, progress);

	progress.Set(TranslationContainer::GetTranslation("tolvaren:generation#generating_waters"));
	// get() waits for the other thread, so _climate is complete too when this loop starts. Lakes
	// come last because they must clear the hill blocks that stand in them.
	for (const Vector2Int cell : lakes.get()) {
		terrain.SetFloor(cell.x, cell.y, lakeFloor);
		terrain.SetBlock(cell.x, cell.y, 0);
	}
}

void BaseTileWorldGeneration::RaiseHills(const Terrain &terrain, Reference<std::string> &progress) {
	progress.Set(TranslationContainer::GetTranslation("tolvaren:generation#generating_floors"));
	terrain.Sweep([&](int x, int y) { terrain.SetFloor(x, y, meadowFloor); });

	progress.Set(TranslationContainer::GetTranslation("tolvaren:generation#generating_blocks"));
	HillMap hills(terrain.world.Width(), terrain.world.Height());
	terrain.Sweep([&](int x, int y) {
		if (terrain.random.NextInt(0, 100) < 45) {
			hills.Set(x, y, true);
			terrain.SetBlock(x, y, hillBlock);
		}
	});

	// Turns the scatter into round hills: each cell becomes like most cells around it.
	const std::string smoothing = TranslationContainer::GetTranslation("tolvaren:generation#smoothing_blocks");
	for (int step = 1; step <= 6; step++) {
		progress.Set(Format("{0} ({1})", smoothing, step));
		// Each step reads a copy: counting in `hills` itself would mix cells already smoothed with
		// cells not yet visited.
		const HillMap before = hills;
		terrain.Sweep([&](int x, int y) {
			// Five of nine cells decide: a block with four neighbours stays, one with three goes,
			// and an empty cell needs five to fill. The rim counts as empty, so a corner of the
			// map, with at most four cells, ends up bare.
			const bool hasBlock = before.CountAround(x, y) > 4;
			if (hasBlock == before.Has(x, y))
				return;
			hills.Set(x, y, hasBlock);
			terrain.SetBlock(x, y, hasBlock ? hillBlock.Id() : 0);
		});
	}
}

void BaseTileWorldGeneration::LayOutClimate(const Terrain &terrain) {
	const auto climateAt = ClimateOf(terrain);
	_height = terrain.world.Height();
	_climate.clear();
	_climate.reserve(static_cast<std::size_t>(terrain.world.Width()) * static_cast<std::size_t>(_height));
	// ClimateAt looks for a cell at x * _height + y, so this needs Sweep to go through whole
	// columns, with y changing fastest. With a height of 100, cell (2, 5) must be the 206th
	// pushed.
	terrain.Sweep([&](int x, int y) { _climate.push_back(climateAt(x, y)); });
}

} // namespace tolvaren
