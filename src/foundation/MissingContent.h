#pragma once

#include <string>
#include <vector>

namespace tolvaren {

// The content that is still to be written: free ids, and whatever recipes, loot tables or other code
// name in vain. All of it is listed in the log when the game starts.
//
// This lets many people add content at once, and play meanwhile. When all of it is there, isAllowed
// becomes false, and a missing piece stops the start.
struct MissingContent {
	static inline bool isAllowed = true;

	// What is missing begins with its kind: "item wood". Throws when nothing may be missing any more.
	static void Report(const std::string &what);
	static bool IsLoading();

	// Of the last loading.
	static const std::vector<std::string> &All();
	static void Log();

	// Lives while content is loaded.
	struct Loading {
		Loading();
		~Loading();
	};
};

} // namespace tolvaren
