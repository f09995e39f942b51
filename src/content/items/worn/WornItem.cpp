/*
 * Walks one list of bonuses twice over, as description lines and as stat changes, in the same
 * order.
 */
#include "content/items/worn/WornItem.h"

namespace tolvaren {

WornItem::WornItem(const Values &values) : _bonuses(values.bonuses) {
	maxStack = 1;
	if (!values.tag.empty())
		AddTag(std::string(values.tag));
}

// Bonus lines are collected first and then handed to Describe, which builds the final list from
// them.
std::vector<DescriptionItem> WornItem::GetDisplayPreDescription(const ItemInfo &info, const CallerWorld &caller) const {
	std::vector<DescriptionItem> lines;
	for (const StatBonus &bonus : _bonuses)
		lines.push_back(DescribeBonus(bonus));
	return Describe(std::move(lines), info, caller);
}

void WornItem::ApplyBonuses(CompleteStats &stats) const {
	for (const StatBonus &bonus : _bonuses)
		bonus.ApplyTo(stats);
}

} // namespace tolvaren
