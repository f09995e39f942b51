#pragma once

#include "foundation/Types.h"
#include "model/actors/DamageProperties.h"
#include "model/actors/HealProperties.h"

namespace tolvaren {

// What every fighter has; a creature has nothing else. The current stats are made anew by assigning the base
// stats and letting effects and gear change the copy.
class CoreStats {
public:
	CoreStats() = default;
	CoreStats(const CoreStats &) = default;
	CoreStats &operator=(const CoreStats &) = default;
	virtual ~CoreStats() = default;

	std::int32_t maxHealth = 0;
	float speed = 0; // tiles a second
	float defense = 0;
	float regenerationMultiplier = 0;
	float imunityFramesMultiplier = 1;
	float incomingDamageMultiplier = 1;
	float incomingHealMultiplier = 1;
	float incomingKnockbackMultiplier = 1;
	float incomingKnockDropoffMultiplier = 0.1f; // how a knock fades from step to step

	// What gets through the armour: at least 1, unless it is true damage, which stays as it is.
	DamageProperties CalculateHitDamage(DamageProperties hit) const;
	Vector2 CalculateKnockImpulse(Vector2 impulse) const { return impulse * incomingKnockbackMultiplier; }
	HealProperties CalculateHealAmount(HealProperties amount) const;

	// Reader and writer must be of the same class.
	virtual void WriteData(IDataContainer &message) const;
	virtual void ReadData(IDataContainer &message);

protected:
	// Also for values that no int holds.
	static std::int32_t RoundDown(float value);
};

} // namespace tolvaren
