/*
 * Checks that queued actions run in order, one turn per Execute, and that a failing action or
 * adding threads do not disturb the others.
 */
#include "app/ActionQueue.h"

#include "engine/App.h"

#include <doctest/doctest.h>

#include <string>
#include <thread>

using namespace tolvaren;

TEST_CASE("action queue: one that throws costs only itself, and new ones wait for the next turn") {
	ActionQueue queue;
	std::string ran;
	// The list of errors belongs to the whole process, so only its growth counts.
	const std::size_t errors = engine::App::CaughtErrors().size();
	queue.Add([&] {
		ran += "a";
		queue.Add([&] { ran += "d"; });
	});
	queue.Add([] { throw std::runtime_error("a faulty action"); });
	queue.Add([&] { ran += "c"; });
	queue.Execute();
	CHECK(ran == "ac");
	CHECK(engine::App::CaughtErrors().size() == errors + 1);
	queue.Execute();
	// A third turn shows that "d" does not run twice.
	queue.Execute();
	CHECK(ran == "acd");

	queue.Add([&] { ran += "e"; });
	queue.Clear();
	queue.Execute();
	CHECK(ran == "acd");
}

TEST_CASE("action queue: nothing that other threads add is lost or out of order") {
	constexpr int count = 20000;
	ActionQueue queue;
	std::vector<int> last(4), done(4);
	std::vector<std::thread> threads;
	for (int thread = 0; thread < 4; thread++)
		threads.emplace_back([&, thread] {
			for (int i = 1; i <= count; i++)
				queue.Add([&, thread, i] {
					// Runs inside Execute, so only the main thread touches both vectors and they
					// need no lock. An action counts as done only if it directly follows the one
					// before it from the same thread.
					done[thread] += i == last[thread] + 1;
					last[thread] = i;
				});
		});
	// Executes while the threads are still adding; joining them first would leave nothing to
	// collide.
	while (last != std::vector<int>(4, count))
		queue.Execute();
	for (std::thread &thread : threads)
		thread.join();
	CHECK(done == std::vector<int>(4, count));
}
