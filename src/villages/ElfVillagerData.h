#pragma once

#include "foundation/Vector2Int.h"

namespace tolvaren {

struct ElfVillagerData {
	Vector2Int currentHouse;        // a key of VillageHouses::All; any other cell means no house
	double currentHouseTimeout = 0; // until when the villager keeps it, by engine::Clock::FixedTime
};

} // namespace tolvaren
