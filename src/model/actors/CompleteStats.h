#pragma once

#include "model/items/IInventoryStats.h"

namespace tolvaren {

// All stats of a player: those of an item user, and what survival needs. A new one holds the values of a
// player without gear, effects and levels.
class CompleteStats : public IInventoryStats {
public:
	CompleteStats();

	float addTemperature = 0;
	float autoWarmingTemperature = 0;
	float autoFreezingTemperature = 0;
	float autoTemperature = 0;
	std::int32_t maxHungerPoint = 100;
	std::int32_t maxThirstPoint = 100;
	float hungerReducingDelayMultiplier = 1;
	float thirstReducingDelayMultiplier = 1.45f;

	void WriteData(IDataContainer &message) const override;
	void ReadData(IDataContainer &message) override;
};

} // namespace tolvaren
