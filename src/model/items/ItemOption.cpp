/*
 * Keeps the chosen mode between 0 and maxOptionValue - 1, or at 0 without modes.
 */
#include "model/items/ItemOption.h"

#include <algorithm>

namespace tolvaren {

void ItemOption::IncrementOption(std::int32_t incrementValue) {
	optionSettingsId += incrementValue;
	// A step past one end lands on the other, however large it is.
	if (optionSettingsId < 0)
		optionSettingsId = std::max(maxOptionValue - 1, 0);
	if (optionSettingsId >= maxOptionValue)
		optionSettingsId = 0;
}

void ItemOption::SetOption(std::int32_t option) {
	optionSettingsId = std::max(std::min(option, maxOptionValue - 1), 0);
}

} // namespace tolvaren
