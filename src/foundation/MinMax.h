#pragma once

namespace tolvaren {

// A pair of bounds. Nothing keeps them in order: each user decides how it reads them,
// and for random draws of whole numbers the maximum is exclusive.
template<class T> struct MinMax {
	T min{};
	T max{};

	constexpr MinMax() = default;
	constexpr MinMax(T min, T max) : min(min), max(max) {}
	constexpr explicit MinMax(T both) : min(both), max(both) {}

	constexpr bool operator==(const MinMax &) const = default;
};

} // namespace tolvaren
