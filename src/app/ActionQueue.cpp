/*
 * Collects actions under a lock and runs them in batches outside it, so an action may itself call
 * Add without a deadlock.
 */
#include "app/ActionQueue.h"

#include "engine/App.h"

namespace tolvaren {

void ActionQueue::Add(Action action) {
	const std::lock_guard guard(_lock);
	_waiting.push_back(std::move(action));
	_executeNow = true;
}

void ActionQueue::Clear() {
	const std::lock_guard guard(_lock);
	_waiting.clear();
	_executeNow = false;
}

void ActionQueue::Execute() {
	if (!_executeNow)
		return;
	{
		const std::lock_guard guard(_lock);
		// Trades the vectors, so the lock is held only briefly.
		_executing.swap(_waiting);
		_executeNow = false;
	}
	for (const Action &action : _executing)
		engine::App::Guard(action);
	_executing.clear();
}

} // namespace tolvaren
