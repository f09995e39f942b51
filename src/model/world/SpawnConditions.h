#pragma once

#include "foundation/containers/OrderedSet.h"

#include <cstdint>
#include <string>

namespace tolvaren {

// When and where a creature or a tile may spawn naturally. The checks are in world/SpawnChecks.h.
struct SpawnConditions {
	bool spawnOnDay = false;
	bool spawnOnNight = true;
	OrderedSet<std::string> defeatedEntityCheck = {}; // creatures that must have been defeated in this world

	OrderedSet<std::uint16_t> biomeCheck = {}; // empty: any
	std::int32_t biomeCheckSize = 2;           // half the side of the square that is looked at
	std::int32_t minimumBiomePoints = 10;      // see WorldBiome::AnalyzeBiomeAt
};

} // namespace tolvaren
