/*
 * Now and then puts a registered tile on a random cell. A step that passes the guest check and the
 * chance roll picks one rule, then calls its onSpawnMethod on the first random cell that suits. If
 * no rule or cell is found, the attempt is dropped, not carried into the next step.
 */
#include "world/tiles/TileSpawning.h"

#include "net/NetworkMode.h"
#include "world/SpawnChecks.h"
#include "world/World.h"

#include <algorithm>
#include <array>

namespace tolvaren {

void TileSpawning::RunTileSpawning() const {
	constexpr int cellsToTry = 10;
	TolvarenRandom &random = _world.Random();
	if (IsGuest() || !random.NextBool(randomTileSpawnChance))
		return;
	const Rule *rule = PickRule();
	for (int tried = 0; rule && tried < cellsToTry; tried++) {
		const int x = random.NextInt(_world.Width());
		const int y = random.NextInt(_world.Height());
		if (Suits(*rule, x, y))
			return rule->onSpawnMethod(x, y);
	}
}

// A rule enters tried before its roll, so drawing it again uses up a pick without a second chance.
// With a single rule, only the first of the five picks can succeed.
const TileSpawning::Rule *TileSpawning::PickRule() const {
	constexpr int picks = 5;
	const std::vector<Rule> &rules = TileContent::GetTileRandomSpawnData();
	std::array<const Rule *, picks> tried{};
	for (int pick = 0; pick < picks && !rules.empty(); pick++) {
		const Rule &rule = rules[_world.Random().NextInt(static_cast<int>(rules.size()))];
		const bool isNew = std::ranges::find(tried, &rule) == tried.end();
		tried[pick] = &rule;
		if (isNew && _world.Random().NextBool100f(rule.spawnChance) && IsSpawnDue(rule.conditions, _world))
			return &rule;
	}
	return nullptr;
}

// A checkLayer of -1 demands that every layer holds 0.
bool TileSpawning::IsEmpty(const Rule &rule, int x, int y) const {
	for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++)
		if ((rule.checkLayer == layer || rule.checkLayer == -1) && _world.GetTileID(x, y, layer) != 0)
			return false;
	return true;
}

// Asks canSpawnMethod only about cells that IsEmpty has passed. Cell (515, 516) is hypot(3, 4) = 5
// away from the middle and passes a minimum of 5.
bool TileSpawning::Suits(const Rule &rule, int x, int y) const {
	constexpr int spawn = 512; // x and y of the middle of a small map, but used on all maps
	return IsEmpty(rule, x, y) && rule.canSpawnMethod(x, y) && IsSpawnBiome(rule.conditions, _world, x, y) &&
		std::hypot(x - spawn, y - spawn) >= rule.minimumDistanceFromSpawn;
}

} // namespace tolvaren
