/*
 * Pins down the number generator: the sequence of a seed, saving and restoring, the edges of each
 * range and the number of draws a call uses up. The draws matter because two generators stay in
 * step only while they have drawn equally often, which several tests use as their measure.
 */
#include "foundation/Errors.h"
#include "foundation/TolvarenRandom.h"
#include "foundation/Utility.h"

#include <doctest/doctest.h>

#include <limits>

using namespace tolvaren;

namespace {

constexpr std::int32_t smallest = std::numeric_limits<std::int32_t>::min();
constexpr std::int32_t largest = std::numeric_limits<std::int32_t>::max();

// Makes a generator whose next two draws are known, by writing them into slots 1 and 2 of an
// otherwise empty state. Slot 57 needs a valid value too, since RestoreState refuses some, such as
// -1.
TolvarenRandom RandomThatDraws(std::int32_t first, std::int32_t second = 0) {
	std::vector<std::int32_t> state(TolvarenRandom::seedLength);
	state[1] = first;
	state[2] = second;
	state[57] = 21;
	TolvarenRandom random(0);
	random.RestoreState(state);
	return random;
}

} // namespace

TEST_CASE("random: a seed gives the same numbers for ever") {
	TolvarenRandom zero(0);
	for (const std::int32_t number : {1559595546, 1755192844, 1649316166, 1198642031})
		CHECK(zero.NextInt() == number);
	// The sign of a seed does not count. The smallest integer has no positive counterpart and is
	// treated like the largest.
	TolvarenRandom a(5), b(-5), c(smallest), d(largest);
	for (int i = 0; i < 100; i++) {
		CHECK(a.NextInt() == b.NextInt());
		CHECK(c.NextInt() == d.NextInt());
	}
}

TEST_CASE("random: goes on where a saved one stood") {
	TolvarenRandom random(3), restored;
	for (int i = 0; i < 70; i++)
		random.NextInt();
	restored.RestoreState(random.GetState());
	for (int i = 0; i < 100; i++)
		CHECK(random.NextInt() == restored.NextInt());

	std::vector<std::int32_t> damaged = random.GetState();
	damaged[57] = -1;
	CHECK_THROWS_AS(restored.RestoreState(damaged), Error);
	damaged.pop_back();
	CHECK_THROWS_AS(restored.RestoreState(damaged), Error);
	// Both are still in step, so the two refused states have changed nothing in the generator.
	CHECK(restored.NextInt() == random.NextInt());
	// Takes the place of the -1 removed above. A value this large is accepted, and the next draw
	// has to cope with it.
	damaged.push_back(largest);
	restored.RestoreState(damaged);
	restored.NextInt();
}

TEST_CASE("random: the ends of the ranges") {
	TolvarenRandom random(1);
	bool hasFour = false, hasFive = false;
	for (int i = 0; i < 1000; i++) {
		CHECK(random.NextInt(1) == 0);
		CHECK(random.NextInt(3, 3) == 3);
		// With swapped bounds the first one can still be drawn and the second cannot, so 5 and 4
		// appear but never 3.
		const int swapped = random.NextInt(5, 3);
		hasFour |= swapped == 4;
		hasFive |= swapped == 5;
		CHECK((swapped == 4 || swapped == 5));
		CHECK(random.NextBool(1));
		CHECK_FALSE(random.NextBool(0));
		CHECK(random.NextBool100f(100));
		// The upper bound is excluded for bytes but may be reached by floats.
		const std::uint8_t byte = random.NextByte({250, 255});
		CHECK((byte >= 250 && byte < 255));
		const float number = random.NextFloat({-2, 3});
		CHECK((number >= -2 && number <= 3));
	}
	CHECK((hasFour && hasFive));

	// Floats just below 1 are about 0.00000006 apart. This draw divided by 2147483647 is closer to
	// 1 than to the float below and rounds up; one less rounds down.
	CHECK(RandomThatDraws(2147483584).NextFloat01() == 1);
	CHECK(RandomThatDraws(2147483583).NextFloat01() < 1);
	CHECK(RandomThatDraws(0).NextFloat01() == 0);
	// 1073741824 is half the range and maps to 0, while a draw of 0 maps to -1.
	CHECK(RandomThatDraws(1073741824, 1073741824).NextNormVec2() == Vector2());
	CHECK(RandomThatDraws(0, 1073741824).NextNormVec2() == Vector2(-1, 0));
}

TEST_CASE("random: a range wider than a draw takes two") {
	// An even second draw makes the first one negative.
	CHECK(RandomThatDraws(2147483646, 1).NextInt(smallest, largest) == 2147483646);
	// Negated, the largest draw is the lowest number there is; left positive, it gives the one
	// just below the excluded upper bound.
	CHECK(RandomThatDraws(2147483646, 2).NextInt(smallest, largest) == smallest);
	TolvarenRandom wide(9), narrow(9);
	wide.NextInt(smallest, largest);
	narrow.NextInt();
	narrow.NextInt();
	// The two agree only if the wide range has used exactly two draws.
	CHECK(wide.NextInt() == narrow.NextInt());
}

TEST_CASE("random: picks take one draw, also from nothing") {
	OrderedSet<int> set;
	UnsafeDictionary<int, int> map;
	TolvarenRandom picking(2), drawing(2);
	CHECK(Utility::GetRandomElement(picking, set) == 0);
	// Keeps in step with the pick above, which spent a draw although the set was empty.
	drawing.NextInt();
	for (int i = 10; i < 20; i++) {
		set.Add(i);
		map.Add(i, 0);
	}
	set.Remove(10);
	// Nine items are left, 11 to 19. The pick counts only these, so the slot freed by 10 is never
	// chosen.
	CHECK(Utility::GetRandomElement(picking, set) == 11 + drawing.NextInt(0, 9));
	CHECK(Utility::GetRandomKeyElement(picking, map) == 10 + drawing.NextInt(0, 10));
}
