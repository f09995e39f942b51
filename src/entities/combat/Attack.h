#pragma once

#include "model/actors/DamageProperties.h"
#include "model/actors/EffectInflicts.h"

namespace tolvaren {

struct Attack {
	std::int32_t damage = 0;
	DamageType damageType = DamageType::NormalDamage;
	float criticalChance = 0; // percent
	float knockback = 0;
	std::int32_t armorPenetration = 0;
	float armorPenetrationPercentage = 0; // a share; 1 or more pierces all armor
	std::vector<EffectInflicts> inflicts = {};

	// Random damage: 0.75 to 1.25 times the attack's, or 1.5 to 2.5 times for a critical hit.
	DamageProperties Roll() const;

	// The attack's lines in a tooltip.
	std::string GetDamageDescription() const;
	std::string GetArmorPenetrationDescription() const;
	std::string GetArmorPenetrationPercentageDescription() const;
};

} // namespace tolvaren
