#pragma once

#include "foundation/threads/ThreadRunner.h"

#include <functional>
#include <type_traits>
#include <utility>

namespace tolvaren {

// A ThreadRunner that always does the same job.
class FixedThreadRunner {
public:
	FixedThreadRunner(std::function<void()> method, engine::ThreadPriority priority);
	// Passes the value, such as a worker's number, to each run.
	template<class T>
	FixedThreadRunner(T value, std::type_identity_t<std::function<void(T)>> method, engine::ThreadPriority priority)
		: FixedThreadRunner(Bind(std::move(value), std::move(method)), priority) {}

	void Run() {
		_runner.Run([this] { _method(); });
	}
	void Wait() { _runner.Wait(); }
	bool Cancel() { return _runner.Cancel(); }
	void Stop() { _runner.Stop(); }
	bool IsRunning() const { return _runner.IsRunning(); }
	bool IsAlive() const { return _runner.IsAlive(); }

private:
	template<class T> static std::function<void()> Bind(T value, std::function<void(T)> method) {
		if (!method)
			return nullptr;
		return [value = std::move(value), method = std::move(method)] { method(value); };
	}

	std::function<void()> _method;
	ThreadRunner _runner;
};

} // namespace tolvaren
