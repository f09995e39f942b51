#pragma once

#include "foundation/containers/OrderedSet.h"

#include <cstdint>
#include <functional>
#include <string>

namespace tolvaren {

// When and where a kind of creature comes up by itself. Cells are given by x and y.
struct EntitySpawnData {
	std::string spawnName = {};                        // unique
	std::function<bool(int, int)> canSpawnAction = {}; // a last test of the cell; may be missing
	std::function<void(int, int)> onSpawnAction = {};
	std::function<float(int, int)> onSpawnChanceAction = {}; // in percent

	bool includeDefaultCalculate = true; // false skips all tests below but the chance by function
	bool useDelegateSpawnChance = false; // onSpawnChanceAction instead of spawnChance
	float spawnChance = 100;             // percent

	std::int32_t biomeCheckSize = 2; // half the side of the square that is looked at
	std::int32_t minimumBiomePoints = 10;
	OrderedSet<std::uint16_t> biomeCheck = {}; // empty: any

	OrderedSet<std::string> defeatedEntityCheck = {}; // creatures that must have been defeated in this world

	bool checkForCollider = true; // no solid tile within colliderCheckSize
	std::int32_t colliderCheckSize = 0;

	bool checkTime = true; // both or neither of the two: at any time
	bool spawnOnDay = false;
	bool spawnOnNight = true;

	float minimumDistanceFromSpawn = 0; // from where players begin
};

} // namespace tolvaren
