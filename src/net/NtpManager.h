#pragma once

#include "foundation/DateTime.h"

#include <string>

namespace tolvaren {

// Asks a public server for the time, which unlike the device's clock nobody can turn back.
struct NtpManager {
	// Without a server there is no time either: so it is in tests.
	static inline std::string server = "time.cloudflare.com";
	static inline int port = 123;

	// Blocks for seconds when nobody answers. Any failure is logged and gives the smallest date.
	static DateTime GetCurrentUTC();
};

} // namespace tolvaren
