#pragma once

#include "model/world/SpawnConditions.h"

#include <cstdint>
#include <functional>
#include <string>

namespace tolvaren {

// When and where a kind of creature spawns naturally. The functions get the x and y of a cell.
struct EntitySpawnData {
	std::string spawnName = {};                        // unique
	std::function<bool(int, int)> canSpawnAction = {}; // an extra check of the cell; may be empty
	std::function<void(int, int)> onSpawnAction = {};
	std::function<float(int, int)> onSpawnChanceAction = {}; // in percent

	bool includeDefaultCalculate = true; // false: spawnChance and all fields below it are ignored
	bool useDelegateSpawnChance = false; // true: onSpawnChanceAction replaces spawnChance
	float spawnChance = 100;             // percent

	SpawnConditions conditions = {};

	bool checkForCollider = true; // true: no tile within colliderCheckSize may have a collider
	std::int32_t colliderCheckSize = 0;

	float minimumDistanceFromSpawn = 0; // from the middle of the map, where players start
};

} // namespace tolvaren
