#pragma once

namespace tolvaren {

// Nothing checks that min is the smaller one. Random draws of whole numbers exclude max, unless both are the same.
template<class T> struct MinMax {
	T min{};
	T max{};

	constexpr MinMax() = default;
	constexpr MinMax(T min, T max) : min(min), max(max) {}
	constexpr explicit MinMax(T both) : min(both), max(both) {}

	constexpr bool operator==(const MinMax &) const = default;
};

} // namespace tolvaren
