#pragma once

#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>

namespace engine {

enum class ThreadPriority { Lowest, BelowNormal, Normal, AboveNormal, Highest };

// Thrown by an interrupted wait, to unwind the job around it. It is not derived from std::exception, so that handlers
// for errors let it pass.
struct ThreadInterrupted {};

// A thread that can be asked to stop, but not aborted: an interruption ends Semaphore::Wait and ThisThread::Sleep, and
// long jobs can check ThisThread::Interrupted. An error that leaves the function is logged and ends only this thread.
class Thread {
public:
	explicit Thread(std::function<void()> function, ThreadPriority priority = ThreadPriority::Normal);
	// Interrupts it and waits for its end.
	~Thread();
	Thread(const Thread &) = delete;
	Thread &operator=(const Thread &) = delete;

	void Interrupt();
	// Several threads may call this, even after the thread has ended.
	void Join();

	struct State;

private:
	std::shared_ptr<State> _state;
	std::mutex _joinLock;
	std::thread _thread;
};

class Semaphore {
public:
	Semaphore(int initial, int maximum);

	// Adds a permit, up to the maximum.
	void Release();
	// Throws ThreadInterrupted when there is no permit and the thread is interrupted.
	void Wait();

private:
	std::mutex _lock;
	std::condition_variable _changed;
	int _permits;
	int _maximum;
};

// Threads not made by Thread, such as the main one, are never interrupted.
namespace ThisThread {

void Sleep(int milliseconds); // throws ThreadInterrupted when interrupted
bool Interrupted();
void ThrowIfInterrupted();
void ClearInterrupt();

} // namespace ThisThread

} // namespace engine
