#pragma once

#include "foundation/DateTime.h"
#include "foundation/Types.h"

namespace tolvaren {

// The time from a public server, which players cannot turn back.
class NetworkTime {
public:
	struct ReceivedTime {
		DateTime utc;      // DateTime() until a server has answered
		DateTime onDevice; // what the device's clock showed then
	};

	// Raised on the main thread once GetReceivedTime gives a new time.
	static inline Event<DateTime> onReceivedCurrentUTC;

	// Asks a server, on a worker.
	static void RequestNTPCurrentUTC();
	// Callable from any thread.
	static ReceivedTime GetReceivedTime();
	// Ends the worker, also in the middle of a request.
	static void StopNTPRequest();

private:
	static void ThreadRequestNTPCurrentUTC();
};

} // namespace tolvaren
