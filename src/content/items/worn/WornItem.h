#pragma once

#include "content/items/PlainItem.h"
#include "player/StatBonus.h"

namespace tolvaren {

// What helmets, chestplates and accessories share: they do not stack, change their wearer's stats, and describe how.
class WornItem : public PlainItem {
public:
	struct Values {
		std::vector<StatBonus> bonuses = {}; // in the order in which they are described
		std::string_view tag = {};           // of accessories with the same tag, only one can be worn
	};

	explicit WornItem(const Values &values);

	std::vector<DescriptionItem> GetDisplayPreDescription(
		const ItemInfo &info, const CallerWorld &caller) const override;

protected:
	void ApplyBonuses(CompleteStats &stats) const;
	virtual DescriptionItem DescribeBonus(const StatBonus &bonus) const { return {"stat", bonus.GetDescription()}; }

private:
	const std::vector<StatBonus> _bonuses;
};

} // namespace tolvaren
