/*
 * Extends the plane vectors by a depth, with operators built in the same way on copies of the left
 * side.
 */
#pragma once

#include "engine/base/Vector2.h"

namespace engine {

// x points right and y up; a smaller z is nearer.
struct Vector3 {
	float x = 0;
	float y = 0;
	float z = 0;

	constexpr Vector3() = default;
	constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
	// Converts without a cast, so a Vector2 can be added directly and leaves the depth alone: (1,
	// 2, 5) plus (1, 1) gives (2, 3, 5).
	constexpr Vector3(Vector2 plane, float z = 0) : x(plane.x), y(plane.y), z(z) {}

	constexpr bool operator==(const Vector3 &) const = default;
	constexpr Vector3 operator-() const { return {-x, -y, -z}; }
	constexpr Vector3 &operator+=(Vector3 other) { return *this = {x + other.x, y + other.y, z + other.z}; }
	constexpr Vector3 &operator-=(Vector3 other) { return *this = {x - other.x, y - other.y, z - other.z}; }
	constexpr Vector3 &operator*=(float factor) { return *this = {x * factor, y * factor, z * factor}; }

	// The way back drops z, and therefore has to be asked for.
	constexpr Vector2 Plane() const { return {x, y}; }
};

constexpr Vector3 operator+(Vector3 a, Vector3 b) {
	return a += b;
}
constexpr Vector3 operator-(Vector3 a, Vector3 b) {
	return a -= b;
}
constexpr Vector3 operator*(Vector3 a, float factor) {
	return a *= factor;
}

} // namespace engine
