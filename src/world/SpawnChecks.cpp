/*
 * Tests spawn conditions against the time of day, the defeated creatures and the biome around a
 * cell.
 */
#include "world/SpawnChecks.h"

#include "entities/WorldEntity.h"
#include "world/World.h"
#include "world/WorldBiome.h"
#include "world/WorldTime.h"

#include <algorithm>

namespace tolvaren {

bool IsSpawnDue(const SpawnConditions &conditions, const World &world) {
	const auto isDefeated = [&world](const std::string &idName) { return world.Entities().IsEntityDefeated(idName); };
	// all_of accepts an empty list, so without required creatures the time of day alone decides.
	return (world.Time().IsDay() ? conditions.spawnOnDay : conditions.spawnOnNight) &&
		std::ranges::all_of(conditions.defeatedEntityCheck, isDefeated);
}

bool IsSpawnBiome(const SpawnConditions &conditions, const World &world, int x, int y) {
	// An empty biomeCheck allows every biome and skips the analysis.
	return conditions.biomeCheck.IsEmpty() ||
		conditions.biomeCheck.Contains(
			world.Biomes().AnalyzeBiomeAt(x, y, conditions.biomeCheckSize, conditions.minimumBiomePoints));
}

} // namespace tolvaren
