#pragma once

namespace tolvaren {

// A pair of bounds. Nothing keeps them in order: each user decides how it reads them,
// and random draws of whole numbers leave the maximum out.
template<class T> struct MinMax {
	T min{};
	T max{};

	constexpr MinMax() = default;
	constexpr MinMax(T min, T max) : min(min), max(max) {}
	constexpr explicit MinMax(T both) : min(both), max(both) {}

	constexpr bool operator==(const MinMax &) const = default;
};

} // namespace tolvaren
