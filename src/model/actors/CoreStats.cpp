/*
 * Works out how stats change a hit or a heal, and sends the stats through messages, where writing
 * and reading must keep the same field order. Both calculations change and return their own copy
 * of the argument.
 */
#include "model/actors/CoreStats.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "io/IDataContainer.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

// Casting NaN or a float beyond the int32 range is undefined, so NaN becomes 0 and the rest is
// limited to two billion either way. Negative values round away from zero: -0.5 gives -1.
std::int32_t CoreStats::RoundDown(float value) {
	return std::isnan(value) ? 0 : static_cast<std::int32_t>(std::clamp(std::floor(value), -2e9f, 2e9f));
}

DamageProperties CoreStats::CalculateHitDamage(DamageProperties hit) const {
	if (hit.damageType == DamageType::TrueDamage)
		return hit;
	// Some weapons have an armorPenetrationPercentage above 1, which would turn a negative defense into armour.
	const float pierced = defense * std::clamp(hit.armorPenetrationPercentage, 0.f, 1.f);
	const float armour = std::max(std::floor(defense - pierced) - static_cast<float>(hit.armorPenetration), 0.f);
	// Defense 20 with a percentage of 0.25 leaves 15, and an armorPenetration of 5 leaves 10.
	// Damage 50 at a multiplier of 0.5 then gives (50 - 10) * 0.5 = 20. Armour above the damage
	// still lets 1 through.
	hit.damage = std::max(RoundDown((static_cast<float>(hit.damage) - armour) * incomingDamageMultiplier), 1);
	return hit;
}

HealProperties CoreStats::CalculateHealAmount(HealProperties amount) const {
	// There is no minimum as for damage: a heal of 1 at 0.5 becomes 0.
	amount.heal = RoundDown(incomingHealMultiplier * static_cast<float>(amount.heal));
	return amount;
}

void CoreStats::WriteData(IDataContainer &message) const {
	message.Write(incomingKnockbackMultiplier, defense, incomingHealMultiplier, regenerationMultiplier,
		incomingDamageMultiplier, incomingKnockDropoffMultiplier, maxHealth, speed, imunityFramesMultiplier);
}

// The range test is negated so that NaN, which fails every "less than", is refused too. The fields
// are already overwritten when it throws.
void CoreStats::ReadData(IDataContainer &message) {
	message.ReadInto(incomingKnockbackMultiplier, defense, incomingHealMultiplier, regenerationMultiplier,
		incomingDamageMultiplier, incomingKnockDropoffMultiplier, maxHealth, speed, imunityFramesMultiplier);
	// A body's velocity is calculated from these two, so absurd values are refused.
	if (!(std::abs(speed) < 1e5f && std::abs(incomingKnockDropoffMultiplier) < 1e5f))
		throw Error(
			Format("Speed or knockback drop-off out of range: {0}, {1}", speed, incomingKnockDropoffMultiplier));
}

} // namespace tolvaren
