/*
 * Checks the order in which the dictionary and the set built like it are walked, and their
 * behaviour while being changed. Entries sit in numbered slots: a removal frees its slot, and the
 * next new key takes the slot freed last before an unused one. The tests follow this through
 * worked examples, then compare thousands of random steps with std::map and check the sizes of the
 * table.
 */
#include "foundation/Vector3Int.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <doctest/doctest.h>

#include <array>
#include <map>
#include <memory>
#include <random>
#include <string>

using namespace tolvaren;

namespace {

// Joins the keys in walking order, so one comparison checks both content and order.
template<class Table> std::string KeysOf(const Table &table) {
	std::string keys;
	for (const auto &item : table)
		keys += item.key;
	return keys;
}

} // namespace

TEST_CASE("dictionary: walked by slots, the one freed last is taken first") {
	UnsafeDictionary<std::string, int> map;
	map.Add("a", 1);
	map.Add("b", 2);
	map.Add("c", 3);
	CHECK(KeysOf(map) == "abc");
	CHECK(map.Remove("b"));
	CHECK_FALSE(map.Remove("b"));
	map.Add("d", 4);
	CHECK(KeysOf(map) == "adc");
	map.Remove("c");
	map.Remove("a");
	// c freed slot 2 and then a freed slot 0, so x gets slot 0 and y gets slot 2.
	map.Add("x", 5);
	map.Add("y", 6);
	CHECK(KeysOf(map) == "xdy");
	// A key that is already there keeps its slot and only gets the new value.
	map.Add("d", 7);
	// A fourth entry does not fit into three slots, so the table grows to seven.
	map.Add("z", 8);
	CHECK(KeysOf(map) == "xdyz");
	CHECK(map.Slots().size() == 7);
	CHECK((map.ElementAt(1).value == 7 && map.Count() == 4));

	map.Remove("x");
	// A freed slot is marked with -1 and its key is reset, so it no longer holds on to the old
	// text.
	CHECK((map.Slots()[0].hashCode == -1 && map.Slots()[0].item.key.empty()));
	CHECK(map.ElementAt(0).key == "d");
	// Copying closes the gap: d moves from slot 1 to slot 0.
	const UnsafeDictionary<std::string, int> copy = map;
	CHECK((KeysOf(copy) == "dyz" && copy.Slots()[0].item.key == "d"));

	map.Clear();
	// Clearing resets the entries but keeps the seven slots for reuse.
	CHECK((map.Count() == 0 && map.Slots().size() == 7 && map.Slots()[1].item.value == 0));
	CHECK(KeysOf(map) == "");
	CHECK_FALSE(map.ContainsKey("d"));
}

TEST_CASE("dictionary: what a missing key gives") {
	UnsafeDictionary<int, std::shared_ptr<int>> map(200);
	CHECK(map.Slots().size() == 239);
	std::shared_ptr<int> value = std::make_shared<int>(1);
	CHECK(map.GetValueOrDefault(1) == nullptr);
	// A failed lookup overwrites the caller's value with null instead of leaving it.
	CHECK((!map.TryGetValue(1, value) && value == nullptr));
	CHECK(map.Find(1) == nullptr);
	CHECK_THROWS_WITH_AS(map.At(1), "There is no entry for the key 1", KeyNotFoundError);
	CHECK(map.Count() == 0);
	map.AddNew(1, value);
	CHECK_THROWS_AS(map.AddNew(1, value), DuplicateKeyError);
	CHECK_THROWS_AS(map.ElementAt(1), OutOfRangeError);
}

TEST_CASE("dictionary: may change while it is walked") {
	UnsafeDictionary<int, int> map;
	for (int i = 0; i < 3; i++)
		map.Add(i, i);
	std::string walked;
	for (const auto &[key, value] : map) {
		// Copied first, because key refers into the slot, which Remove resets and a growing table
		// may move.
		const int number = key;
		walked += std::to_string(number);
		if (number % 2 == 0)
			map.Remove(number);
		if (number == 1) {
			map.Add(4, 4); // in the slot of 0, which the loop has passed
			map.Add(5, 5); // behind all others, so the loop reaches it
		}
	}
	CHECK(walked == "0125");
	// The loop has to end by itself after its entries are gone.
	for ([[maybe_unused]] const auto &item : map)
		map.Clear();
	CHECK(map.IsEmpty());
}

TEST_CASE("dictionary: holds what an ordinary map holds") {
	std::mt19937 random(1);
	UnsafeDictionary<Vector3Int, int> map;
	std::map<std::array<int, 3>, int> expected;
	for (int i = 0; i < 20000; i++) {
		// Only 4800 different keys are possible, so 20000 steps replace, remove and add the same
		// ones again and again.
		const Vector3Int key{
			static_cast<int>(random() % 40) - 20, static_cast<int>(random() % 40), static_cast<int>(random() % 3)};
		if (random() % 3 == 0) {
			CHECK(map.Remove(key) == (expected.erase({key.x, key.y, key.z}) == 1));
		} else {
			map.Add(key, i);
			expected[{key.x, key.y, key.z}] = i;
		}
	}
	CHECK(map.Count() == static_cast<int>(expected.size()));
	// This direction finds wrong or surplus entries, the loop below finds missing ones.
	for (const auto &[key, value] : map)
		CHECK(expected.at({key.x, key.y, key.z}) == value);
	for (const auto &[key, value] : expected)
		CHECK(map.At({key[0], key[1], key[2]}) == value);
}

TEST_CASE("ordered set: walks like the dictionary") {
	OrderedSet<std::string> set;
	CHECK((set.Add("b") && set.Add("a") && !set.Add("b")));
	set.Remove("b");
	set.Add("c");
	std::string items;
	for (const std::string &item : set)
		items += item;
	// c has taken the slot freed by b, ahead of a.
	CHECK(items == "ca");
	CHECK((set.ElementAt(1) == "a" && set.Contains("c") && !set.Contains("b")));
}

TEST_CASE("table sizes") {
	const struct { int min, prime; } cases[] = {{0, 3}, {3, 3}, {4, 7}, {7199369, 7199369}, {7199370, 7199371}};
	for (const auto &[min, prime] : cases)
		CHECK(UnsafeHashHelpers::GetPrime(min) == prime);
	CHECK_THROWS_AS(UnsafeHashHelpers::GetPrime(-1), OutOfRangeError);
	CHECK(UnsafeHashHelpers::ExpandPrime(3) == 7);
	// Growing doubles the size and takes a prime from there: 11998942 leads to 11998949.
	CHECK(UnsafeHashHelpers::ExpandPrime(5999471) == 11998949);
	// Doubling this would exceed 32 bits, so the size stops at a fixed largest prime.
	CHECK(UnsafeHashHelpers::ExpandPrime(1535867969) == 2146435069);
}
