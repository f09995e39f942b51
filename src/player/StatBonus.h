#pragma once

#include <cstdint>
#include <string>

namespace tolvaren {

class CompleteStats;

// A bonus multiplies the stats named ...Multiplier, and adds to the others.
enum class Stat : std::uint8_t {
	IncomingKnockDropoffMultiplier,
	Defense,
	IncomingKnockbackMultiplier,
	IncomingHealMultiplier,
	RegenerationMultiplier,
	IncomingDamageMultiplier,
	ImunityFramesMultiplier,
	MaxHealth,
	Speed,
	ItemCooldownMultiplier,
	ItemDamageMultiplier,
	ItemKnockbackMultiplier,
	ItemCriticalChanceMultiplier,
	TileReach,
	ItemArmorPenetrationAdd,
	ItemArmorPenetrationMultiplier,
	ItemArmorPenetrationPercentageAdd,
	ItemArmorPenetrationPercentageMultiplier,
	AddTemperature,
	AutoWarmingTemperature,
	AutoFreezingTemperature,
	AutoTemperature,
	MaxHungerPoint,
	MaxThirstPoint,
	ThirstReducingDelayMultiplier,
	HungerReducingDelayMultiplier,
	MaxMana,
	IncomingGainManaMultiplier,
	ManaRegenerationMultiplier,
	ManaUseMultiplier,
};

// What a level or a worn item does to one stat of a player: {Stat::Defense, 3}.
struct StatBonus {
	Stat stat;
	float value;

	void ApplyTo(CompleteStats &stats) const;
	std::string GetDescription() const;
};

} // namespace tolvaren
