/*
 * Tests interruption, joining and semaphore limits with real threads. Semaphores and atomic
 * counters keep both sides in step, and checks on the totals follow once the thread has ended or
 * been given time to go too far.
 */
#include "engine/system/Thread.h"

#include <doctest/doctest.h>

#include <atomic>
#include <chrono>
#include <stdexcept>

using namespace engine;

TEST_CASE("thread: an interruption ends every wait, and only what it hits") {
	Semaphore never(0, 1), started(0, 1);
	std::atomic<int> woken = 0;
	Thread thread([&] {
		for (const bool sleeps : {true, false}) {
			// The interruption may come before the wait begins, and must still end it. It stays
			// set after the exception until it is cleared, so the last call does not throw: two
			// catches and the final line make 3.
			started.Release();
			try {
				sleeps ? ThisThread::Sleep(60'000) : never.Wait();
			} catch (const ThreadInterrupted &) {
				woken++;
			}
			CHECK(ThisThread::Interrupted());
			ThisThread::ClearInterrupt();
		}
		ThisThread::ThrowIfInterrupted();
		woken++;
	});
	for (int i = 0; i < 2; i++) {
		started.Wait();
		thread.Interrupt();
	}
	thread.Join();
	thread.Join();
	CHECK(woken == 3);
	CHECK_FALSE(ThisThread::Interrupted());
}

TEST_CASE("thread: an error ends only the thread that it left") {
	Thread failing([] { throw std::runtime_error("as the test wants it"); }, ThreadPriority::Lowest);
	failing.Join();
}

TEST_CASE("semaphore: holds permits up to its maximum") {
	Semaphore semaphore(1, 2);
	// One permit and three releases would make four, but the maximum leaves 2. The pause below
	// gives a third Wait time to succeed wrongly.
	for (int i = 0; i < 3; i++)
		semaphore.Release();
	std::atomic<int> taken = 0;
	Thread thread([&] {
		for (;; taken++)
			semaphore.Wait();
	});
	while (taken < 2)
		ThisThread::Sleep(1);
	ThisThread::Sleep(5);
	CHECK(taken == 2);
}
