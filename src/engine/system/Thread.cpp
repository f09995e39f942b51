#include "engine/system/Thread.h"

#include "engine/base/Log.h"

#include <atomic>
#include <chrono>
#include <exception>
#include <string>
#include <utility>

#ifdef __linux__
#include <sys/resource.h>
#include <unistd.h>
#endif

namespace engine {

// What the thread and its Thread object share.
struct Thread::State {
	std::atomic<bool> isInterrupted = false;
	std::mutex lock; // guards the pointers below; taken before *waitLock
	std::mutex *waitLock = nullptr;
	std::condition_variable *waitChanged = nullptr;
};

namespace {

thread_local Thread::State *threadState = nullptr;

// While this object exists, an interruption wakes the thread that waits on the condition.
class InterruptibleWait {
public:
	InterruptibleWait(std::mutex &lock, std::condition_variable &changed) { Set(&lock, &changed); }
	~InterruptibleWait() { Set(nullptr, nullptr); }

private:
	static void Set(std::mutex *lock, std::condition_variable *changed) {
		if (!threadState)
			return;
		const std::lock_guard guard(threadState->lock);
		threadState->waitLock = lock;
		threadState->waitChanged = changed;
	}
};

void SetNice(ThreadPriority priority) {
#ifdef __linux__
	// Lowest has niceness 10, not 19, because others may wait for a lock that such a thread holds. The system may
	// refuse to raise a priority.
	constexpr int nice[] = {10, 5, 0, -5, -10};
	if (priority != ThreadPriority::Normal)
		setpriority(PRIO_PROCESS, static_cast<id_t>(gettid()), nice[static_cast<int>(priority)]);
#else
	(void)priority;
#endif
}

} // namespace

Thread::Thread(std::function<void()> function, ThreadPriority priority)
	: _state(std::make_shared<State>()), _thread([state = _state, function = std::move(function), priority]() mutable {
		  threadState = state.get();
		  SetNice(priority);
		  try {
			  std::exchange(function, nullptr)();
		  } catch (const ThreadInterrupted &) {
		  } catch (const std::exception &error) {
			  Log::Warning(std::string("a thread ended by an error: ") + error.what());
		  } catch (...) {
			  Log::Warning("a thread ended by an unknown error");
		  }
	  }) {}

Thread::~Thread() {
	Interrupt();
	Join();
}

void Thread::Interrupt() {
	_state->isInterrupted = true;
	const std::lock_guard guard(_state->lock);
	if (!_state->waitLock)
		return;
	// The thread holds this lock from its look at the flag until it sleeps: in between, it would miss the notification.
	{ const std::lock_guard waitGuard(*_state->waitLock); }
	_state->waitChanged->notify_all();
}

void Thread::Join() {
	const std::lock_guard guard(_joinLock);
	if (_thread.joinable())
		_thread.join();
}

Semaphore::Semaphore(int initial, int maximum) : _permits(initial), _maximum(maximum) {}

void Semaphore::Release() {
	const std::lock_guard guard(_lock);
	if (_permits < _maximum)
		_permits++;
	// Still under the lock: the waiting thread may destroy the semaphore as soon as it is awake.
	_changed.notify_one();
}

void Semaphore::Wait() {
	const InterruptibleWait interruptible(_lock, _changed);
	std::unique_lock guard(_lock);
	_changed.wait(guard, [this] { return _permits > 0 || ThisThread::Interrupted(); });
	if (_permits == 0)
		throw ThreadInterrupted();
	_permits--;
}

void ThisThread::Sleep(int milliseconds) {
	std::mutex lock;
	std::condition_variable changed;
	const InterruptibleWait interruptible(lock, changed);
	std::unique_lock guard(lock);
	if (changed.wait_for(guard, std::chrono::milliseconds(milliseconds), Interrupted))
		throw ThreadInterrupted();
}

bool ThisThread::Interrupted() {
	return threadState && threadState->isInterrupted;
}

void ThisThread::ThrowIfInterrupted() {
	if (Interrupted())
		throw ThreadInterrupted();
}

void ThisThread::ClearInterrupt() {
	if (threadState)
		threadState->isInterrupted = false;
}

} // namespace engine
