#pragma once

#include "foundation/DateTime.h"

#include <string>

namespace tolvaren {

// Asks a public server for the time, because a player can change the device's clock.
struct NtpManager {
	// If it is empty, nobody is asked: the result is the smallest date.
	static inline std::string server = "time.cloudflare.com";
	static inline int port = 123;

	// Any thread. Blocks for seconds when nobody answers. Any failure is logged and gives the smallest date.
	static DateTime GetCurrentUTC();
};

} // namespace tolvaren
