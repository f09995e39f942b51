#pragma once

#include <atomic>
#include <mutex>
#include <utility>
#include <vector>

namespace tolvaren {

// Values that any thread leaves for the main thread, such as actions to run or messages to handle.
template<class T> class HandOverQueue {
public:
	// Any thread may call this.
	void Add(T value) {
		const std::lock_guard guard(_lock);
		_waiting.push_back(std::move(value));
		_isAnyWaiting = true;
	}

	// Passes all waiting values to the function, in the order of adding. Values added meanwhile wait for the
	// next call. An exception drops the rest.
	template<class Take> void TakeAll(Take &&take) {
		if (!_isAnyWaiting)
			return;
		_taken.clear();
		{
			const std::lock_guard guard(_lock);
			_taken.swap(_waiting);
			_isAnyWaiting = false;
		}
		for (T &value : _taken)
			take(value);
		_taken.clear();
	}

private:
	std::mutex _lock; // never held while `take` runs
	std::vector<T> _waiting;
	std::atomic<bool> _isAnyWaiting = false; // spares the lock when nothing waits
	std::vector<T> _taken;                   // main thread only; reused, to save allocations
};

} // namespace tolvaren
