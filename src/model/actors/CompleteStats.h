#pragma once

#include "model/items/IInventoryStats.h"

namespace tolvaren {

// All stats of a player. The defaults are the values without gear, effects and levels.
class CompleteStats : public IInventoryStats {
public:
	CompleteStats();

	float addTemperature = 0;          // added to the temperature around the player
	float autoWarmingTemperature = 0;  // added when it is too cold, at most up to normal
	float autoFreezingTemperature = 0; // taken off when it is too hot, at most down to normal
	float autoTemperature = 0;         // warms or cools, at most to normal
	std::int32_t maxHungerPoint = 100;
	std::int32_t maxThirstPoint = 100;
	float hungerReducingDelayMultiplier = 1;     // above 1, food runs out faster
	float thirstReducingDelayMultiplier = 1.45f; // the same for water

	void WriteData(IDataContainer &message) const override;
	void ReadData(IDataContainer &message) override;
};

} // namespace tolvaren
