#pragma once

namespace tolvaren {

// A colour without transparency; each channel runs from 0 to 1.
struct RGBColor {
	float r = 0;
	float g = 0;
	float b = 0;

	static const RGBColor red;
	static const RGBColor white;

	constexpr void Set(float red, float green, float blue) { *this = {red, green, blue}; }
	constexpr bool operator==(const RGBColor &) const = default;
};

inline constexpr RGBColor RGBColor::red{1, 0, 0};
inline constexpr RGBColor RGBColor::white{1, 1, 1};

} // namespace tolvaren
