#pragma once

#include <string_view>

namespace engine {

// Writes lines to standard error, from any thread.
struct Log {
	static void Info(std::string_view text);
	static void Warning(std::string_view text);

	// Set this before starting other threads.
	static inline bool isSilent = false;
};

} // namespace engine
