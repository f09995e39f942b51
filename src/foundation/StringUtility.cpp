/*
 * Cuts a command at its spaces; even an empty text gives one empty token, so tokens[0] exists.
 */
#include "foundation/StringUtility.h"

namespace tolvaren {

std::vector<std::string> StringUtility::GetTokens(std::string_view command) {
	std::vector<std::string> tokens;
	for (;;) {
		const std::size_t space = command.find(' ');
		tokens.emplace_back(command.substr(0, space));
		if (space == std::string_view::npos)
			return tokens;
		command.remove_prefix(space + 1);
	}
}

} // namespace tolvaren
