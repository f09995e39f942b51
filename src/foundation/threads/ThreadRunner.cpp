#include "foundation/threads/ThreadRunner.h"

#include "engine/base/Log.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"

#include <exception>
#include <utility>

namespace tolvaren {

ThreadRunner::ThreadRunner(engine::ThreadPriority priority) : _thread([this] { Work(); }, priority) {}

void ThreadRunner::Run(std::function<void()> method) {
	const std::lock_guard guard(_runningLock);
	if (!_isAlive || _isStopping)
		throw Error("Thread is currently not alive, cannot run method!");
	if (_isRunning)
		throw Error("Thread is currently running, cannot run again!");
	_executingMethod = std::move(method);
	_isRunning = true;
	_mainSemaphore.Release();
}

void ThreadRunner::Wait() {
	// Each wait has a semaphore of its own, so that the next waiter cannot take the permit of one slow to wake up.
	engine::Semaphore jobEnded(0, 1);
	{
		const std::lock_guard guard(_runningLock);
		if (!_isRunning)
			return;
		if (_waiter)
			throw Error("Cannot wait thread, Only one thread can wait!");
		_waiter = &jobEnded;
	}
	try {
		jobEnded.Wait();
	} catch (const engine::ThreadInterrupted &) {
		// The waiting thread is a worker itself and was interrupted.
		const std::lock_guard guard(_runningLock);
		if (_waiter == &jobEnded)
			_waiter = nullptr;
		throw;
	}
}

bool ThreadRunner::Cancel() {
	{
		const std::lock_guard guard(_runningLock);
		if (!_isRunning)
			return false;
		_thread.Interrupt();
	}
	Wait();
	return true;
}

void ThreadRunner::Stop() {
	{
		const std::lock_guard guard(_runningLock);
		_isStopping = true;
		_thread.Interrupt();
	}
	_thread.Join();
}

void ThreadRunner::Work() {
	while (_isAlive) {
		std::string error;
		try {
			_mainSemaphore.Wait();
			engine::ThisThread::ThrowIfInterrupted();
			if (_executingMethod)
				_executingMethod();
		} catch (const engine::ThreadInterrupted &) {
		} catch (const std::exception &exception) {
			error = exception.what();
			error = error.empty() ? "unknown" : error;
		} catch (...) {
			error = "unknown";
		}
		FinishJob(!error.empty());
		if (!error.empty())
			engine::Log::Warning(Format("ThreadRunner stopped, ex {0}", error));
	}
}

void ThreadRunner::FinishJob(bool hasFailed) {
	// Releases what the job held, outside the lock and before the waiting thread wakes up.
	if (_isRunning)
		_executingMethod = nullptr;
	const std::lock_guard guard(_runningLock);
	if (hasFailed || _isStopping)
		_isAlive = false;
	_isRunning = false;
	// A cancel of this job must not hit the next one, too.
	engine::ThisThread::ClearInterrupt();
	if (_waiter)
		std::exchange(_waiter, nullptr)->Release();
}

} // namespace tolvaren
