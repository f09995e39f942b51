#pragma once

#include "foundation/DateTime.h"
#include "foundation/Types.h"

namespace tolvaren {

// The time of the network, which nobody can turn back.
class NetworkTime {
public:
	struct ReceivedTime {
		DateTime utc;      // the smallest one until a server has answered
		DateTime onDevice; // what the device's own clock showed then
	};

	// On the main thread, after each answer.
	static inline Event<DateTime> onReceivedCurrentUTC;

	// Asks a server, on a worker. An older question that is still open ends without effect.
	static void RequestNTPCurrentUTC();
	// Any thread.
	static ReceivedTime GetReceivedTime();
	// Ends the worker, also in the middle of a question.
	static void StopNTPRequest();

private:
	static void ThreadRequestNTPCurrentUTC();
};

} // namespace tolvaren
