/*
 * Chooses table sizes: the smallest listed prime that is large enough, or beyond the list a prime
 * found by trial division. ExpandPrime doubles the old size and leaves the rounding up to
 * GetPrime, so a table of 3 grows to 7 and then to 17.
 */
#include "foundation/containers/UnsafeHashHelpers.h"

#include "foundation/Errors.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace tolvaren {

const std::array<std::int32_t, 72> UnsafeHashHelpers::primes = {3, 7, 11, 17, 23, 29, 37, 47, 59, 71, 89, 107, 131, 163,
	197, 239, 293, 353, 431, 521, 631, 761, 919, 1103, 1327, 1597, 1931, 2333, 2801, 3371, 4049, 4861, 5839, 7013, 8419,
	10103, 12143, 14591, 17519, 21023, 25229, 30293, 36353, 43627, 52361, 62851, 75431, 90523, 108631, 130363, 156437,
	187751, 225307, 270371, 324449, 389357, 467237, 560689, 672827, 807403, 968897, 1162687, 1395263, 1674319, 2009191,
	2411033, 2893249, 3471899, 4166287, 4999559, 5999471, 7199369};

std::int32_t UnsafeHashHelpers::GetPrime(std::int32_t min) {
	if (min < 0)
		throw OutOfRangeError("Arg_HTCapacityOverflow");
	// The binary search relies on the primes being in ascending order.
	if (const auto found = std::lower_bound(primes.begin(), primes.end(), min); found != primes.end())
		return *found;
	for (std::int32_t candidate = min | 1; candidate < std::numeric_limits<std::int32_t>::max(); candidate += 2)
		if (IsPrime(candidate) && (candidate - 1) % 101 != 0)
			return candidate;
	return min;
}

std::int32_t UnsafeHashHelpers::ExpandPrime(std::int32_t oldSize) {
	const std::uint32_t newSize = 2 * static_cast<std::uint32_t>(oldSize);
	// Doubling in unsigned arithmetic avoids signed overflow, so large sizes are capped here. At
	// the maximum itself the doubled size turns negative in the cast below, and GetPrime throws.
	if (newSize > static_cast<std::uint32_t>(MaxPrimeArrayLength) && oldSize < MaxPrimeArrayLength)
		return MaxPrimeArrayLength;
	return GetPrime(static_cast<std::int32_t>(newSize));
}

bool UnsafeHashHelpers::IsPrime(std::int32_t candidate) {
	if (candidate % 2 == 0)
		return candidate == 2;
	// A composite number has a divisor no greater than its square root.
	const std::int32_t limit = static_cast<std::int32_t>(std::sqrt(static_cast<double>(candidate)));
	for (std::int32_t divisor = 3; divisor <= limit; divisor += 2)
		if (candidate % divisor == 0)
			return false;
	return true;
}

} // namespace tolvaren
