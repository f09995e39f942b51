#pragma once

#include <string>

namespace tolvaren {

// The program's command line:
//     ./play --developer --scene BatcherTest
struct StartArguments {
	static inline bool isDeveloper = false; // enables the developers' keys
	static inline std::string scene;        // the scene to start with; empty for the game

	// False for an unknown or incomplete argument; the log then lists the valid ones.
	static bool Read(int count, const char *const *arguments);
};

} // namespace tolvaren
