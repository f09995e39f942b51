/*
 * Turns an attack's fixed numbers into one random hit and into tooltip lines. Roll does not carry
 * over knockback or inflicts, so whoever uses its result must take those from the attack itself.
 */
#include "entities/combat/Attack.h"

#include "foundation/Format.h"
#include "foundation/TolvarenRandom.h"
#include "model/IActiveWorld.h"
#include "model/TranslationContainer.h"

#include <cmath>

namespace tolvaren {

namespace {

std::string DescribeAttack(const std::string &key, const FormatArgument &value) {
	return Format(TranslationContainer::GetTranslation("tolvaren:item#variable." + key), value);
}

} // namespace

DamageProperties Attack::Roll() const {
	TolvarenRandom &random = IActiveWorld::Get().Random();
	const bool isCritical = random.NextBool100f(criticalChance);
	// The critical roll comes first because it picks the range: a damage of 20 gives 15 to 25
	// normally and 30 to 50 for a critical hit. lrint below rounds to the nearest whole number
	// instead of cutting off.
	const double spread = isCritical ? random.NextFloat(1.5f, 2.5f) : random.NextFloat(0.75f, 1.25f);
	return {.damage = static_cast<std::int32_t>(std::lrint(spread * damage)),
		.isCritical = isCritical,
		.damageType = damageType,
		.armorPenetration = armorPenetration,
		.armorPenetrationPercentage = armorPenetrationPercentage};
}

std::string Attack::GetDamageDescription() const {
	return DescribeAttack(damageType == DamageType::TrueDamage ? "true_damage" : "normal_damage", damage);
}

std::string Attack::GetArmorPenetrationDescription() const {
	return DescribeAttack("armor_penetration", armorPenetration);
}

std::string Attack::GetArmorPenetrationPercentageDescription() const {
	return DescribeAttack("armor_penetration_percentage", armorPenetrationPercentage);
}

} // namespace tolvaren
