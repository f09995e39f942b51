#pragma once

#include <functional>

namespace tolvaren {

// Lets workers hand over work that only the main thread may do.
struct MainThread {
	// Any thread may call this. Actions run in the next RunPosted, in the order of posting.
	static void Post(std::function<void()> action);
	// Called once a frame after the start-up. An exception ends only its own action and is logged.
	static void RunPosted();
};

} // namespace tolvaren
