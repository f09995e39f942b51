/*
 * Checks runners that keep one thread and give it a job at a time: Run starts a job, Wait blocks
 * until it is over, Cancel interrupts it and Stop ends the thread. Most cases aim at the moments
 * where these calls meet, such as a cancel after the job is done or several threads using one
 * runner.
 */
#include "foundation/Errors.h"
#include "foundation/threads/FixedThreadRunner.h"
#include "foundation/threads/ThreadRunner.h"

#include <doctest/doctest.h>

#include <atomic>
#include <memory>
#include <string>
#include <thread>
#include <vector>

using namespace tolvaren;
using engine::ThreadPriority;

namespace {

// Has no way out of its own; only an interruption during the sleep ends it.
void RunForever() {
	for (;;)
		engine::ThisThread::Sleep(1000);
}

// Gives the message of an Error, or an empty text if none was thrown. Exceptions of other kinds
// pass through.
template<class Call> std::string TextOfError(Call &&call) {
	try {
		call();
	} catch (const Error &error) {
		return error.what();
	}
	return "";
}

} // namespace

TEST_CASE("thread runner: one job after another") {
	ThreadRunner runner;
	// Without a job there is nothing to wait for, so this returns at once.
	runner.Wait();
	const auto count = std::make_shared<int>(0);
	for (int i = 0; i < 1000; i++) {
		// The counter needs no lock, because each Wait ends before the next job starts.
		runner.Run([count] { ++*count; });
		runner.Wait();
	}
	CHECK(*count == 1000);
	CHECK(count.use_count() == 1); // the finished job holds nothing any more
	// An idle runner accepts an empty job. While another job is running, the same call is refused,
	// as seen below.
	runner.Run(nullptr);
	runner.Wait();

	runner.Run(RunForever);
	CHECK(TextOfError([&] { runner.Run(nullptr); }) == "Thread is currently running, cannot run again!");
	// True if a job was there to cancel, so a second call gives false.
	CHECK(runner.Cancel());
	CHECK_FALSE(runner.IsRunning());
	CHECK_FALSE(runner.Cancel());
}

TEST_CASE("thread runner: a late cancel never hits the next job") {
	ThreadRunner runner;
	int finished = 0;
	for (int i = 0; i < 500; i++) {
		runner.Run([] {});
		runner.Cancel();
		runner.Run([&] {
			// Would throw if the cancel meant for the previous job were still pending, and
			// finished would stay below 500.
			engine::ThisThread::ThrowIfInterrupted();
			finished++;
		});
		runner.Wait();
	}
	CHECK(finished == 500);
}

TEST_CASE("thread runner: stopping ends it for good") {
	for (const bool isBusy : {false, true}) {
		FixedThreadRunner runner(RunForever, ThreadPriority::Lowest);
		if (isBusy)
			runner.Run();
		runner.Stop();
		// Stopping twice is allowed.
		runner.Stop();
		CHECK_FALSE(runner.IsAlive());
		CHECK(TextOfError([&] { runner.Run(); }) == "Thread is currently not alive, cannot run method!");
	}
	// Stop waits for a job that never asks whether it is interrupted.
	ThreadRunner busy;
	std::atomic<bool> isStopping = false;
	busy.Run([&] {
		while (!isStopping)
			std::this_thread::yield();
	});
	// Has to come before Stop, which would otherwise wait for ever.
	isStopping = true;
	busy.Stop();
}

TEST_CASE("thread runner: a failed job ends the thread and releases who waits") {
	FixedThreadRunner runner(
		7,
		[](int value) {
			// Gives the main thread time to be waiting already when the job fails.
			engine::ThisThread::Sleep(5);
			throw Error(std::to_string(value));
		},
		ThreadPriority::Normal);
	runner.Run();
	runner.Wait();
	CHECK_FALSE(runner.IsAlive());
	CHECK_THROWS_AS(runner.Run(), Error);
	CHECK(TextOfError([] { FixedThreadRunner(nullptr, ThreadPriority::Normal); }) ==
		"Error creating fixed thread, method cannot be null!");
}

TEST_CASE("thread runner: one thread can wait, and may be interrupted itself") {
	ThreadRunner worker, waiters[2];
	worker.Run(RunForever);
	// The second waiter gets an error, which also shows that the first one is waiting.
	std::string refusal;
	engine::Semaphore refused(0, 1);
	for (ThreadRunner &waiter : waiters)
		waiter.Run([&] {
			refusal = TextOfError([&] { worker.Wait(); });
			refused.Release();
		});
	// Holds until one waiter has been refused, so the text is written before it is read.
	refused.Wait();
	CHECK(refusal == "Cannot wait thread, Only one thread can wait!");
	for (ThreadRunner &waiter : waiters)
		waiter.Cancel();
	// Still true: cancelling the waiters has interrupted their waiting, not the job they waited
	// for.
	CHECK(worker.Cancel());

	std::atomic<bool> isOver = false;
	worker.Run([&] {
		engine::ThisThread::Sleep(5);
		isOver = true;
	});
	worker.Wait();
	CHECK(isOver); // the interrupted wait has not ended this one early
}

TEST_CASE("thread runner: whoever waits sees the end of his own job, also when others start the next one at once") {
	ThreadRunner runner;
	std::atomic<int> tooEarly = 0;
	std::vector<std::thread> threads;
	for (int i = 0; i < 3; i++)
		threads.emplace_back([&] {
			for (int turn = 0; turn < 1000; turn++)
				TextOfError([&] {
					// Shared with the job, which may outlive this turn if the wait is refused.
					const auto isDone = std::make_shared<std::atomic<bool>>(false);
					runner.Run([isDone] { *isDone = true; });
					runner.Wait();
					tooEarly += !*isDone;
				});
		});
	for (std::thread &thread : threads)
		thread.join();
	CHECK(tooEarly == 0);
}
