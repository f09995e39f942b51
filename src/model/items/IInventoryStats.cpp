/*
 * Applies a user's multipliers and flat bonuses to an item's base values, and carries these stats
 * to and from a data container. The calculations only read the fields, so a result holds for the
 * stats at the moment of the call. Writing and reading both let CoreStats handle its part first
 * and then go through one shared order of fields.
 */
#include "model/items/IInventoryStats.h"

#include "io/IDataContainer.h"

namespace tolvaren {

std::int32_t IInventoryStats::CalculateItemDamage(std::int32_t damage) const {
	return RoundDown(itemDamageMultiplier * static_cast<float>(damage));
}

std::int32_t IInventoryStats::CalculateItemKnockback(float knockback) const {
	return RoundDown(itemKnockbackMultiplier * knockback);
}

std::int32_t IInventoryStats::CalculateItemArmorPenetration(std::int32_t penetration, bool addBonus) const {
	const float bonus = addBonus ? static_cast<float>(itemArmorPenetrationAdd) : 0;
	// The bonus joins after the multiplication but before the rounding, so the multiplier does not
	// scale it: penetration 5 with multiplier 1.5 and bonus 2 gives 7.5 + 2 = 9.5, thus 9.
	return RoundDown(itemArmorPenetrationMultiplier * static_cast<float>(penetration) + bonus);
}

float IInventoryStats::CalculateItemArmorPenetrationPercentage(float percentage, bool addBonus) const {
	return itemArmorPenetrationPercentageMultiplier * percentage + (addBonus ? itemArmorPenetrationPercentageAdd : 0);
}

std::int32_t IInventoryStats::MagicManaUse(std::int32_t mana) const {
	return RoundDown(manaUseMultiplier * static_cast<float>(mana));
}

void IInventoryStats::WriteData(IDataContainer &message) const {
	CoreStats::WriteData(message);
	message.Write(itemCooldownMultiplier, tileReach, itemDamageMultiplier, itemKnockbackMultiplier,
		itemCriticalChanceMultiplier, itemArmorPenetrationAdd, itemArmorPenetrationPercentageAdd,
		itemArmorPenetrationMultiplier, itemArmorPenetrationPercentageMultiplier, maxMana, incomingGainManaMultiplier,
		manaRegenerationMultiplier, manaUseMultiplier);
}

void IInventoryStats::ReadData(IDataContainer &message) {
	CoreStats::ReadData(message);
	// The order must match the list in WriteData; a new stat goes into the same place in both.
	message.ReadInto(itemCooldownMultiplier, tileReach, itemDamageMultiplier, itemKnockbackMultiplier,
		itemCriticalChanceMultiplier, itemArmorPenetrationAdd, itemArmorPenetrationPercentageAdd,
		itemArmorPenetrationMultiplier, itemArmorPenetrationPercentageMultiplier, maxMana, incomingGainManaMultiplier,
		manaRegenerationMultiplier, manaUseMultiplier);
}

} // namespace tolvaren
