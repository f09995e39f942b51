#pragma once

#include "content/items/PlainItem.h"
#include "player/StatBonus.h"

namespace tolvaren {

// The base of helmets, chestplates and accessories.
class WornItem : public PlainItem {
public:
	struct Values {
		std::vector<StatBonus> bonuses = {}; // in the order of the description
		std::string_view tag = {};           // only one accessory of each tag can be worn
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
