#pragma once

#include "foundation/Format.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace tolvaren {

struct StringUtility {
	static void AppendEndLine(std::string &baseString, std::string_view append) {
		if (!baseString.empty())
			baseString += '\n';
		baseString += append;
	}
	// Adds the text as the first line.
	static void AppendStartEndLine(std::string &baseString, std::string_view append) {
		std::string first(append);
		if (!baseString.empty())
			AppendEndLine(first, baseString);
		baseString = std::move(first);
	}

	// Splits the text at each space; two in a row give an empty part.
	static std::vector<std::string> GetTokens(std::string_view command);

	static std::string ToStringNumber(float value) { return (value > 0 ? "+" : "") + ToText(value); }
	static std::string ToStringNumber(std::int32_t value) { return (value > 0 ? "+" : "") + ToText(value); }
};

} // namespace tolvaren
