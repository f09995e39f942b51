#pragma once

#include <cstdint>
#include <string>

namespace tolvaren {

struct WorldGenerationConfig {
	// Width and height are multiples of the chunk size.
	std::int32_t width = 0;
	std::int32_t height = 0;
	std::string seed = {}; // empty for a random one
	std::string name = {};
};

} // namespace tolvaren
