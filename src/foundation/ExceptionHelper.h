#pragma once

#include "foundation/Errors.h"

#include <string>

namespace tolvaren {

struct ExceptionHelper {
	// The name of the error's class, such as "OutOfRangeError".
	static std::string KindOf(const std::exception &error);

	[[noreturn]] static void ThrowMultiplayerUnAuthorizedException(const char *methodName) {
		throw Error(
			"Unauthorized call! client is not a host! caller : " + std::string(methodName ? methodName : "unknown"));
	}
};

} // namespace tolvaren
