#pragma once

#include "foundation/Format.h"

#include <string>
#include <vector>

namespace tolvaren {

// One line of a description, with "{0}", "{1}"... for its values.
struct DescriptionItem {
	std::string key; // what the line is, such as "cooldown"
	std::string item;
	std::vector<FormatArgument> objectItems = {};

	// Drops empty lines at the start.
	static std::string GetDescription(const std::vector<DescriptionItem> &items);
};

} // namespace tolvaren
