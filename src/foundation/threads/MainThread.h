#pragma once

#include <functional>

namespace tolvaren {

// Where workers leave what only the main thread may do.
struct MainThread {
	// Any thread: the main one runs the action in its next frame, after those posted before it.
	static void Post(std::function<void()> action);
	// Runs what waits. An action that fails costs only itself.
	static void RunPosted();
};

} // namespace tolvaren
