/*
 * Checks a queue that many threads fill and one empties through a callback. Each TakeAll hands
 * over what was there when it began; additions made meanwhile wait for the next call, and order
 * within a thread is kept.
 */
#include "foundation/threads/HandOverQueue.h"

#include <doctest/doctest.h>

#include <stdexcept>
#include <string>
#include <thread>

using tolvaren::HandOverQueue;

TEST_CASE("hand-over queue: what is added while the rest is taken waits for the next turn") {
	HandOverQueue<char> queue;
	std::string taken;
	const auto take = [&](char letter) {
		taken += letter;
		if (letter == 'a')
			queue.Add('c');
		if (letter == '!')
			throw std::runtime_error("a faulty one");
	};
	queue.Add('a');
	queue.Add('b');
	queue.TakeAll(take);
	CHECK(taken == "ab");
	queue.TakeAll(take);
	// Finds nothing left, which shows that c was handed over only once.
	queue.TakeAll(take);
	CHECK(taken == "abc");

	queue.Add('!');
	queue.Add('d');
	// The error reaches the caller, and d, queued behind the faulty item, is not handed over
	// later. The queue itself goes on working.
	CHECK_THROWS(queue.TakeAll(take));
	queue.Add('e');
	queue.TakeAll(take);
	CHECK(taken == "abc!e");
}

TEST_CASE("hand-over queue: nothing that other threads add is lost or out of order") {
	struct Number {
		int thread, value;
	};
	constexpr int count = 20000;
	HandOverQueue<Number> queue;
	std::vector<int> last(4), inOrder(4);
	std::vector<std::thread> threads;
	for (int thread = 0; thread < 4; thread++)
		threads.emplace_back([&queue, thread] {
			for (int i = 1; i <= count; i++)
				queue.Add({thread, i});
		});
	// Ends once the last number of every thread has arrived. Only this thread touches last and
	// inOrder, so they need no lock.
	while (last != std::vector<int>(4, count))
		queue.TakeAll([&](const Number &number) {
			// Counts a number only if it directly follows the one before it from the same thread,
			// so a gap or a swap leaves the total below 20000.
			inOrder[number.thread] += number.value == last[number.thread] + 1;
			last[number.thread] = number.value;
		});
	for (std::thread &thread : threads)
		thread.join();
	CHECK(inOrder == std::vector<int>(4, count));
}
