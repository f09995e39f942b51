#pragma once

#include "model/world/SpawnConditions.h"

namespace tolvaren {

class World;

// Whether it is the time of day for what wants to come up, and all that it waits for are defeated.
bool IsSpawnDue(const SpawnConditions &conditions, const World &world);
// Whether the cell lies in one of its biomes.
bool IsSpawnBiome(const SpawnConditions &conditions, const World &world, int x, int y);

} // namespace tolvaren
