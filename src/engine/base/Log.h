#pragma once

#include <string_view>

namespace engine {

// Writes lines to the standard error stream. Any thread may do so, even before App::Start.
struct Log {
	static void Info(std::string_view text);
	static void Warning(std::string_view text);

	// For benchmarks and tools. Set it before starting other threads.
	static inline bool isSilent = false;
};

} // namespace engine
