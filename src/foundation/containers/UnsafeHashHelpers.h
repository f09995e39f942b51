#pragma once

#include <array>
#include <cstdint>

namespace tolvaren {

// How many slots a SlotTable allocates. Tile growth picks random slots, so these sizes affect how a world develops.
struct UnsafeHashHelpers {
	static const std::array<std::int32_t, 72> primes;
	static constexpr std::int32_t MaxPrimeArrayLength = 2146435069;

	static std::int32_t GetPrime(std::int32_t min);
	// About twice the size.
	static std::int32_t ExpandPrime(std::int32_t oldSize);
	static bool IsPrime(std::int32_t candidate);
	static std::int32_t GetMinPrime() { return primes.front(); }
};

} // namespace tolvaren
