#pragma once

#include <cstdint>
#include <string>

namespace tolvaren {

// One world in the list of worlds.
struct WorldFileHeader {
	std::string name;
	std::string seed;
	std::int32_t width = 0;
	std::int32_t height = 0;
	std::string path;
	bool needFixing = false; // it failed to load recently and is offered for repair
	std::int32_t worldVersionId = 0;
};

} // namespace tolvaren
