/*
 * Draws repeatable pseudo-random numbers from a table of 55 values and two indexes that circle
 * through it. The seed fills the table, and each raw NextInt replaces one entry. The other draws
 * scale that raw number, so every call moves the state on, and the order of calls decides the
 * results.
 */
#include "foundation/TolvarenRandom.h"

#include "engine/Clock.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace tolvaren {

namespace {

// Wraps around on overflow, where plain signed subtraction would be undefined.
std::int32_t Subtract(std::int32_t a, std::int32_t b) {
	return static_cast<std::int32_t>(static_cast<std::uint32_t>(a) - static_cast<std::uint32_t>(b));
}

} // namespace

TolvarenRandom TolvarenRandom::instanceRandom;

TolvarenRandom::TolvarenRandom() : TolvarenRandom(static_cast<std::int32_t>(engine::Clock::TickMs())) {}

TolvarenRandom::TolvarenRandom(std::int32_t seed) {
	// The smallest int has no positive counterpart, so it is replaced before abs. Seeds 5 and -5
	// give the same sequence.
	const std::int32_t subtraction = seed == -MBIG - 1 ? MBIG : std::abs(seed);
	std::int32_t previous = MSEED - subtraction;
	_seedArray[55] = previous;
	std::int32_t next = 1;
	for (int i = 1; i < 55; i++) {
		// 21 and 55 share no factor, so the steps 21, 42, 8... reach each place from 1 to 54 once.
		std::int32_t &element = _seedArray[21 * i % 55];
		element = next;
		next = Subtract(previous, next);
		if (next < 0)
			next += MBIG;
		previous = element;
	}
	for (int pass = 0; pass < 4; pass++)
		for (int i = 1; i < 56; i++) {
			_seedArray[i] = Subtract(_seedArray[i], _seedArray[1 + (i + 30) % 55]);
			if (_seedArray[i] < 0)
				_seedArray[i] += MBIG;
		}
}

std::vector<std::int32_t> TolvarenRandom::GetState() const {
	std::vector<std::int32_t> state(_seedArray.begin(), _seedArray.end());
	state.push_back(_inext);
	state.push_back(_inextp);
	return state;
}

void TolvarenRandom::RestoreState(std::span<const std::int32_t> stateData) {
	// Negative numbers would give indexes outside the array, and random numbers outside their ranges.
	const auto isNegative = [](std::int32_t number) { return number < 0; };
	// Checked before anything is written. The first entry is skipped because no draw reads it.
	if (stateData.size() < seedLength || std::ranges::any_of(stateData.subspan(1, seedLength - 1), isNegative))
		throw Error("State data is curropted, cannot restore state");
	std::copy_n(stateData.begin(), _seedArray.size(), _seedArray.begin());
	// NextInt treats 55 and above alike, going on to 1, so the cap changes no later draw.
	_inext = std::min(stateData[56], 55);
	_inextp = std::min(stateData[57], 55);
}

std::int32_t TolvarenRandom::NextInt() {
	_inext = _inext >= 55 ? 1 : _inext + 1;
	_inextp = _inextp >= 55 ? 1 : _inextp + 1;
	std::int32_t result = Subtract(_seedArray[_inext], _seedArray[_inextp]);
	// Keeps the result below MBIG, and so NextDouble below 1. A negative difference such as 5 - 9
	// = -4 becomes 2147483643.
	if (result == MBIG)
		result--;
	if (result < 0)
		result += MBIG;
	_seedArray[_inext] = result;
	return result;
}

std::int32_t TolvarenRandom::NextInt(std::int32_t maxValue) {
	return static_cast<std::int32_t>(NextDouble() * maxValue);
}

std::int32_t TolvarenRandom::NextInt(std::int32_t minValue, std::int32_t maxValue) {
	// In 64 bits, since the distance between two ints may not fit into 32. Equal bounds give 0 and
	// return minValue, yet still use up a draw.
	const std::int64_t range = std::int64_t{maxValue} - minValue;
	std::int32_t number = NextInt();
	double sample = number * (1.0 / MBIG);
	if (range > MBIG) {
		// One raw number has too few values for so wide a range, so a second one decides its sign.
		if (NextInt() % 2 == 0)
			number = -number;
		// Shifts -2147483646..2147483646 to 0..4294967292, so the quotient stays below 1.
		sample = (number + 2147483646.0) / 4294967293.0;
	}
	return static_cast<std::int32_t>(minValue + static_cast<std::int64_t>(sample * static_cast<double>(range)));
}

std::uint8_t TolvarenRandom::NextByte(std::uint8_t min, std::uint8_t max) {
	return static_cast<std::uint8_t>(min + static_cast<int>(NextDouble() * (max - min)));
}

bool TolvarenRandom::NextBool(std::int32_t range) {
	// For a range of 4 the scaled draw is 0 to 3, and 3 counts as a hit. A range of 1 is always
	// true, 0 or less always false.
	return static_cast<std::int32_t>(NextDouble() * range) == std::int64_t{range} - 1;
}

double TolvarenRandom::NextDouble() {
	return NextInt() * (1.0 / MBIG);
}

float TolvarenRandom::NextFloat01() {
	// Converting to float rounds the highest draws up to 2^31, which is how exactly 1 can come
	// out.
	return static_cast<float>(NextInt()) * 0x1p-31f;
}

Vector2 TolvarenRandom::NextNormVec2() {
	// Separate statements fix which draw becomes x; as two arguments of one call their order would
	// be open.
	const float x = 2 * NextFloat01() - 1;
	const float y = 2 * NextFloat01() - 1;
	return Vector2(x, y).Normalized();
}

} // namespace tolvaren
