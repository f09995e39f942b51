/*
 * Formats each item with its own values and joins the results with line breaks.
 */
#include "model/DescriptionItem.h"

namespace tolvaren {

std::string DescriptionItem::GetDescription(const std::vector<DescriptionItem> &items) {
	std::string text;
	for (const DescriptionItem &line : items) {
		// Tests the text, not the position, so an empty item after the first text still leaves an
		// empty line.
		if (!text.empty())
			text += '\n';
		text += Format(line.item, line.objectItems);
	}
	return text;
}

} // namespace tolvaren
