#pragma once

#include "foundation/Types.h"
#include "model/actors/DamageProperties.h"
#include "model/actors/HealProperties.h"

namespace tolvaren {

// The stats that every fighter has; creatures have no others. Current stats are a copy of the base stats, changed by
// effects, gear and levels.
class CoreStats {
public:
	CoreStats() = default;
	CoreStats(const CoreStats &) = default;
	CoreStats &operator=(const CoreStats &) = default;
	virtual ~CoreStats() = default;

	std::int32_t maxHealth = 0;
	float speed = 0;
	float defense = 0;
	float regenerationMultiplier = 0;
	float imunityFramesMultiplier = 1;
	float incomingDamageMultiplier = 1;
	float incomingHealMultiplier = 1;
	float incomingKnockbackMultiplier = 1;
	float incomingKnockDropoffMultiplier = 0.1f; // share of a knock left after each step

	// The hit after armour and incomingDamageMultiplier: at least 1 damage. True damage stays as it is.
	DamageProperties CalculateHitDamage(DamageProperties hit) const;
	Vector2 CalculateKnockImpulse(Vector2 impulse) const { return impulse * incomingKnockbackMultiplier; }
	HealProperties CalculateHealAmount(HealProperties amount) const;

	// Reader and writer must be of the same class.
	virtual void WriteData(IDataContainer &message) const;
	virtual void ReadData(IDataContainer &message);

protected:
	// Limits the result to -2e9 to 2e9; NaN gives 0.
	static std::int32_t RoundDown(float value);
};

} // namespace tolvaren
