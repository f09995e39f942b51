/*
 * Holds colours in two forms, as bytes and as floats to calculate with, which convert into each
 * other without a cast. Sums and products are not clamped, so intermediate results may leave the
 * range until they become bytes.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

struct Color32 {
	std::uint8_t r = 0;
	std::uint8_t g = 0;
	std::uint8_t b = 0;
	std::uint8_t a = 255;

	constexpr bool operator==(const Color32 &) const = default;
};

// From 0 to 1. Other values are kept, and clamped when converted to bytes.
struct Color {
	float r = 0;
	float g = 0;
	float b = 0;
	float a = 1;

	constexpr Color() = default;
	constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
	constexpr Color(Color32 bytes) : r(bytes.r / 255.f), g(bytes.g / 255.f), b(bytes.b / 255.f), a(bytes.a / 255.f) {}

	constexpr bool operator==(const Color &) const = default;
	operator Color32() const {
		// Rounds to the nearest byte: 0.5 gives 127.5 and so 128, while 1.5 is clamped to 255.
		const auto byte = [](float value) {
			return static_cast<std::uint8_t>(std::nearbyint(std::clamp(value, 0.f, 1.f) * 255.f));
		};
		return {byte(r), byte(g), byte(b), byte(a)};
	}
};

constexpr Color operator+(Color x, Color y) {
	return {x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a};
}
constexpr Color operator*(Color x, Color y) {
	return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
}
// Scales alpha too, as Lerp needs.
constexpr Color operator*(Color x, float factor) {
	return {x.r * factor, x.g * factor, x.b * factor, x.a * factor};
}
// A share outside 0 to 1 goes beyond the two colours.
constexpr Color Lerp(Color x, Color y, float share) {
	return x * (1 - share) + y * share;
}

inline constexpr Color white{1, 1, 1, 1};
inline constexpr Color black{0, 0, 0, 1};
inline constexpr Color clear{0, 0, 0, 0};

} // namespace engine
