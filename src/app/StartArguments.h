#pragma once

#include <string>

namespace tolvaren {

// What the program was told when it was started:
//     ./play --developer --scene BatcherTest
struct StartArguments {
	static inline bool isDeveloper = false; // opens the tools that players never meet by accident
	static inline std::string scene;        // to start with in place of the game

	// False when there is one that it does not know; the log then says how it is done.
	static bool Read(int count, const char *const *arguments);
};

} // namespace tolvaren
