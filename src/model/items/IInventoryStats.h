#pragma once

#include "model/actors/CoreStats.h"

namespace tolvaren {

// The stats of a fighter, and what changes how well items and magic work.
class IInventoryStats : public CoreStats {
public:
	float itemCooldownMultiplier = 1;
	float tileReach = 3;
	float itemDamageMultiplier = 1;
	float itemKnockbackMultiplier = 1;
	float itemCriticalChanceMultiplier = 1;
	std::int32_t itemArmorPenetrationAdd = 0;
	float itemArmorPenetrationPercentageAdd = 0;
	float itemArmorPenetrationMultiplier = 1;
	float itemArmorPenetrationPercentageMultiplier = 1;

	std::int32_t maxMana = 20;
	float incomingGainManaMultiplier = 1;
	float manaRegenerationMultiplier = 1;
	float manaUseMultiplier = 1;

	// An item's value, changed by these stats. Integer results are rounded down.
	std::int32_t CalculateItemDamage(std::int32_t damage) const;
	std::int32_t CalculateItemKnockback(float knockback) const;
	float CalculateItemCriticalChance(float chance) const { return itemCriticalChanceMultiplier * chance; }
	// `addBonus` adds the user's flat bonus. A shot, which sums up weapon and ammunition, passes true for only one of
	// them.
	std::int32_t CalculateItemArmorPenetration(std::int32_t penetration, bool addBonus) const;
	float CalculateItemArmorPenetrationPercentage(float percentage, bool addBonus) const;
	std::int32_t MagicManaUse(std::int32_t mana) const;

	void WriteData(IDataContainer &message) const override;
	void ReadData(IDataContainer &message) override;
};

} // namespace tolvaren
