/*
 * Sets a player's inherited base values and sends all stats through a message. Writing and reading
 * both begin with the inherited part and must list the fields in the same order, as these calls
 * name no field in the message.
 */
#include "model/actors/CompleteStats.h"

#include "io/IDataContainer.h"

namespace tolvaren {

CompleteStats::CompleteStats() {
	// Inherited fields cannot stand in the initializer list, hence the assignments.
	maxHealth = 100;
	speed = 4;
	regenerationMultiplier = 1;
	incomingKnockDropoffMultiplier = 0.5f;
}

void CompleteStats::WriteData(IDataContainer &message) const {
	IInventoryStats::WriteData(message);
	message.Write(addTemperature, autoWarmingTemperature, autoFreezingTemperature, autoTemperature, maxHungerPoint,
		maxThirstPoint, hungerReducingDelayMultiplier, thirstReducingDelayMultiplier);
}

void CompleteStats::ReadData(IDataContainer &message) {
	IInventoryStats::ReadData(message);
	message.ReadInto(addTemperature, autoWarmingTemperature, autoFreezingTemperature, autoTemperature, maxHungerPoint,
		maxThirstPoint, hungerReducingDelayMultiplier, thirstReducingDelayMultiplier);
}

} // namespace tolvaren
