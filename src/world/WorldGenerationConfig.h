#pragma once

#include <cstdint>
#include <string>

namespace tolvaren {

// What a player chooses for a new world.
struct WorldGenerationConfig {
	std::int32_t width = 0; // in cells, a multiple of the chunk size
	std::int32_t height = 0;
	std::string seed = {}; // empty for a random one
	std::string name = {};
};

} // namespace tolvaren
