#pragma once

#include "foundation/Format.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace tolvaren {

// Helpers for texts that are put together line by line.
struct StringUtility {
	// On an empty base the line stands alone.
	static void AppendEndLine(std::string &baseString, std::string_view append) {
		if (!baseString.empty())
			baseString += '\n';
		baseString += append;
	}
	// In front of the others.
	static void AppendStartEndLine(std::string &baseString, std::string_view append) {
		std::string first(append);
		if (!baseString.empty())
			AppendEndLine(first, baseString);
		baseString = std::move(first);
	}

	// The parts between the single spaces; two spaces have an empty part between them.
	static std::vector<std::string> GetTokens(std::string_view command);

	// With its sign, also when it is positive.
	static std::string ToStringNumber(float value) { return (value > 0 ? "+" : "") + ToText(value); }
	static std::string ToStringNumber(std::int32_t value) { return (value > 0 ? "+" : "") + ToText(value); }
};

} // namespace tolvaren
