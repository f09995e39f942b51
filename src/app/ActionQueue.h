#pragma once

#include <atomic>
#include <functional>
#include <mutex>
#include <vector>

namespace tolvaren {

// Hands work from any thread to the main one, which does it at a fixed place of its loop.
class ActionQueue {
public:
	using Action = std::function<void()>;

	// Any thread.
	void Add(Action action);
	// Drops what waits.
	void Clear();

	// Runs all that waits, in the order of adding. One that throws is logged and costs only itself; what
	// they add waits for the next call.
	void Execute();

private:
	std::mutex _lock; // never held while an action runs
	std::vector<Action> _waiting;
	std::atomic<bool> _executeNow = false; // spares the lock while there is nothing to do
	std::vector<Action> _executing;        // main thread only; kept for its memory
};

} // namespace tolvaren
