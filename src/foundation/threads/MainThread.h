#pragma once

#include <functional>

namespace tolvaren {

// Lets workers hand over work that only the main thread may do.
struct MainThread {
	// Callable from any thread. The main thread runs the action at its next RunPosted, after those posted before it.
	static void Post(std::function<void()> action);
	// Runs the waiting actions. Called once a frame after the start-up. An exception ends only its own action and is
	// logged.
	static void RunPosted();
};

} // namespace tolvaren
