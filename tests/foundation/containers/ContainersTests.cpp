/*
 * Checks three containers against small worked cases, and the priority queue also against a plain
 * vector searched from end to end. The sorted set view is tested for following its owner.
 */
#include "foundation/Errors.h"
#include "foundation/containers/PriorityQueue.h"
#include "foundation/containers/ReadSortedSet.h"
#include "foundation/containers/WeightedList.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <random>
#include <string>

using namespace tolvaren;

TEST_CASE("priority queue: the smallest first") {
	PriorityQueue<int> queue(0);
	// Popping an empty queue is allowed, whereas looking at its top throws.
	queue.Pop();
	for (const int value : {5, 3, 8, 1})
		queue.Push(value);
	CHECK(queue.Top() == 1);
	queue.Pop();
	CHECK(queue.Top() == 3);
	queue.Clear();
	CHECK_THROWS_AS(queue.Top(), OutOfRangeError);

	// Fills the cleared queue with many equal values, then pushes and pops at random.
	std::mt19937 random(1);
	std::vector<int> expected;
	for (int i = 0; i < 2000; i++) {
		// The first 501 rounds only push. Afterwards about one round in three pops, so the queue
		// keeps growing and does not run empty. With values from 0 to 99, equal ones are certain.
		if (i > 500 && random() % 3 == 0) {
			const auto smallest = std::min_element(expected.begin(), expected.end());
			CHECK(queue.Top() == *smallest);
			expected.erase(smallest);
			queue.Pop();
		} else {
			expected.push_back(static_cast<int>(random() % 100));
			queue.Push(expected.back());
		}
	}
	CHECK(queue.Count() == static_cast<int>(expected.size()));
}

TEST_CASE("weighted list: an item owns as many numbers as it weighs") {
	WeightedList<std::string> list;
	list.Add("a", 1);
	list.Add("b", 3);
	list.Add("c", 6);
	std::string owners;
	// The item a owns number 0, b owns 1 to 3 and c owns 4 to 9.
	for (int i = 0; i < list.WeightCount(); i++)
		owners += list.Get(i);
	CHECK(owners == "abbbcccccc");
	for (const int index : {-1, 10})
		CHECK_THROWS_AS(list.Get(index), OutOfRangeError);
	CHECK_THROWS_AS(list.Add("d", 0), Error);

	CHECK((list.Remove("b") && !list.Remove("b")));
	// Without b, the numbers of c move down to 1 to 6, leaving no gap.
	CHECK((list.Get(1) == "c" && list.WeightCount() == 7));
	list.RemoveAt(0);
	list.RemoveAt(0);
	CHECK_THROWS_AS(list.Get(0), OutOfRangeError);
	list.Add("e", 2);
	CHECK(list.Get(1) == "e");
	CHECK_THROWS_AS(WeightedList<int *>().Add(nullptr, 1), Error);
}

TEST_CASE("sorted set view: shows what its owner changes") {
	std::set<std::uint8_t> slots;
	// The view refers to the set instead of copying it, so the set has to outlive it.
	const ReadSortedSet<std::uint8_t> view(slots);
	CHECK(view.Count() == 0);
	slots = {4, 1};
	CHECK((view.Count() == 2 && *view.begin() == 1 && view.Contains(4)));
}
