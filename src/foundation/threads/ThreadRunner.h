#pragma once

#include "engine/system/Thread.h"

#include <atomic>
#include <functional>
#include <mutex>

namespace tolvaren {

// A thread for work that would stall a frame. It does one job after another, which saves making a thread for each. Any
// thread may call these functions.
class ThreadRunner {
public:
	explicit ThreadRunner(engine::ThreadPriority priority = engine::ThreadPriority::Normal);
	~ThreadRunner() { Stop(); }

	// Starts a job. Throws while another one runs and when the thread has ended.
	void Run(std::function<void()> method);

	// Returns at once when no job runs. Only one thread can wait, here or in Cancel; a second one throws.
	void Wait();

	// Interrupts the job and waits for its end; false when none runs. The job notices the interruption when it waits or
	// asks engine::ThisThread.
	bool Cancel();

	// Ends the job and the thread for good.
	void Stop();

	bool IsRunning() const { return _isRunning; }
	// False once stopped, or after a job ended with an exception other than ThreadInterrupted.
	bool IsAlive() const { return _isAlive; }

private:
	void Work();
	void FinishJob(bool hasFailed);

	std::mutex _runningLock; // guards the flags and _waiter; the two atomics may be read without it
	std::function<void()> _executingMethod;
	std::atomic<bool> _isRunning = false;
	std::atomic<bool> _isAlive = true;
	bool _isStopping = false;
	engine::Semaphore *_waiter = nullptr; // of the thread that waits

	engine::Semaphore _mainSemaphore{0, 1}; // one permit for each job
	engine::Thread _thread;                 // declared last, because it uses all the others
};

} // namespace tolvaren
