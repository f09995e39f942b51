/*
 * Turns the command line into static settings, from left to right after the program's name, and
 * stops at the first unusable argument; settings read before it stay set.
 */
#include "app/StartArguments.h"

#include "engine/base/Log.h"

namespace tolvaren {

bool StartArguments::Read(int count, const char *const *arguments) {
	for (int i = 1; i < count; i++) {
		const std::string argument = arguments[i];
		if (argument == "--developer") {
			isDeveloper = true;
		} else if (argument == "--scene" && i + 1 < count) {
			scene = arguments[++i];
		} else {
			engine::Log::Warning("Cannot start with " + argument + ". There are: --developer, --scene NAME");
			return false;
		}
	}
	return true;
}

} // namespace tolvaren
