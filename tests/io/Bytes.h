#pragma once

#include "io/IDataContainer.h"

namespace tolvaren {

using Bytes = std::vector<std::uint8_t>;

inline Bytes Written(const IDataContainer &container) {
	const std::span<const std::uint8_t> bytes = container.ToArraySegment();
	return {bytes.begin(), bytes.end()};
}

// The bytes of a text such as "03 01 61" or, which is the same, "03 01 'a'".
inline Bytes FromHex(std::string_view text) {
	Bytes bytes;
	for (std::size_t i = 0; i < text.size(); i++) {
		if (text[i] == '\'')
			for (i++; text[i] != '\''; i++)
				bytes.push_back(static_cast<std::uint8_t>(text[i]));
		else if (text[i] != ' ')
			bytes.push_back(static_cast<std::uint8_t>(std::stoi(std::string(text.substr(i++, 2)), nullptr, 16)));
	}
	return bytes;
}

} // namespace tolvaren
