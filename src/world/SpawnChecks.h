#pragma once

#include "model/world/SpawnConditions.h"

namespace tolvaren {

class World;

// Whether the time of day fits and all required creatures have been defeated.
bool IsSpawnDue(const SpawnConditions &conditions, const World &world);
// Whether the cell lies in an allowed biome.
bool IsSpawnBiome(const SpawnConditions &conditions, const World &world, int x, int y);

} // namespace tolvaren
