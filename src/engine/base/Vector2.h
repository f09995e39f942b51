/*
 * Calculates with points and directions in the plane. The free operators take their left side by
 * value and apply the member operators to that copy, so the operands stay unchanged. Nothing
 * checks a divisor for 0 except Normalized, which tests the length first.
 */
#pragma once

#include <cmath>

namespace engine {

struct Vector2 {
	float x = 0;
	float y = 0;

	constexpr Vector2() = default;
	constexpr Vector2(float x, float y) : x(x), y(y) {}

	constexpr bool operator==(const Vector2 &) const = default;
	constexpr Vector2 operator-() const { return {-x, -y}; }
	constexpr Vector2 &operator+=(Vector2 other) { return *this = {x + other.x, y + other.y}; }
	constexpr Vector2 &operator-=(Vector2 other) { return *this = {x - other.x, y - other.y}; }
	constexpr Vector2 &operator*=(float factor) { return *this = {x * factor, y * factor}; }
	constexpr Vector2 &operator/=(float divisor) { return *this = {x / divisor, y / divisor}; }

	// Spares the root when lengths are only compared; the limit must then be squared too: (3, 4)
	// gives 25, not 5.
	constexpr float SquaredLength() const { return x * x + y * y; }
	float Length() const { return std::sqrt(SquaredLength()); }
	// (0, 0) if the length is at most 0.00001.
	Vector2 Normalized() const {
		// (3, 4) has length 5 and becomes (0.6, 0.8).
		const float length = Length();
		return length > 1e-5f ? Vector2{x / length, y / length} : Vector2{};
	}
};

constexpr Vector2 operator+(Vector2 a, Vector2 b) {
	return a += b;
}
constexpr Vector2 operator-(Vector2 a, Vector2 b) {
	return a -= b;
}
constexpr Vector2 operator*(Vector2 a, float factor) {
	return a *= factor;
}
constexpr Vector2 operator*(float factor, Vector2 a) {
	return a *= factor;
}
constexpr Vector2 operator/(Vector2 a, float divisor) {
	return a /= divisor;
}
constexpr Vector2 Scale(Vector2 a, Vector2 b) {
	return {a.x * b.x, a.y * b.y};
}
constexpr float Dot(Vector2 a, Vector2 b) {
	return a.x * b.x + a.y * b.y;
}
inline float Distance(Vector2 a, Vector2 b) {
	return (a - b).Length();
}
// The share is not clamped: from 0 to 10, a share of 1.5 gives 15.
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float share) {
	return a + (b - a) * share;
}

// Counter-clockwise.
inline Vector2 Rotate(Vector2 a, float degrees) {
	// Radians per degree. With y up, (1, 0) turned by 90 becomes (0, 1), but for rounding.
	const float radians = degrees * 0.017453292f;
	const float sine = std::sin(radians), cosine = std::cos(radians);
	return {a.x * cosine - a.y * sine, a.x * sine + a.y * cosine};
}

} // namespace engine
