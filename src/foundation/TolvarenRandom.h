#pragma once

#include "foundation/MinMax.h"
#include "foundation/Types.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace tolvaren {

// The game's random generator (a lagged Fibonacci one). The same seed gives the same world, and a save keeps the
// generator's whole state, so no formula below may change, nor how many raw numbers it takes. One thread at a time may
// draw.
class TolvarenRandom {
public:
	// How many numbers a saved state has.
	static constexpr int seedLength = 58;

	// For effects that no world depends on, such as variants of a sound.
	static TolvarenRandom instanceRandom;

	// Seeds with the clock.
	TolvarenRandom();
	explicit TolvarenRandom(std::int32_t seed);

	std::vector<std::int32_t> GetState() const;
	// A state that is too short, or could give numbers out of range, throws and changes nothing.
	void RestoreState(std::span<const std::int32_t> stateData);

	// From 0 to 2147483646.
	std::int32_t NextInt();
	// For whole numbers the maximum is exclusive, unless it equals the minimum.
	std::int32_t NextInt(std::int32_t maxValue);
	std::int32_t NextInt(std::int32_t minValue, std::int32_t maxValue);
	std::int32_t NextInt(MinMax<std::int32_t> range) { return NextInt(range.min, range.max); }

	std::uint8_t NextByte() { return static_cast<std::uint8_t>(NextInt()); }
	std::uint8_t NextByte(std::uint8_t min, std::uint8_t max);
	std::uint8_t NextByte(MinMax<std::uint8_t> range) { return NextByte(range.min, range.max); }

	// True once in `range` calls on average.
	bool NextBool(std::int32_t range);
	// `probability` is in percent.
	bool NextBool100f(float probability) { return probability >= NextFloat01() * 100; }

	double NextDouble(); // from 0 to less than 1
	float NextFloat01(); // from 0 to 1, both included
	float NextFloat(float max) { return NextFloat01() * max; }
	float NextFloat(float min, float max) { return min + (max - min) * NextFloat01(); }
	float NextFloat(MinMax<float> range) { return NextFloat(range.min, range.max); }

	// Diagonal directions are twice as likely as those along an axis.
	Vector2 NextNormVec2();

private:
	static constexpr std::int32_t MBIG = 2147483647;
	static constexpr std::int32_t MSEED = 161803398;

	std::array<std::int32_t, 56> _seedArray{}; // the first is never drawn from
	std::int32_t _inext = 0;
	std::int32_t _inextp = 21;
};

} // namespace tolvaren
