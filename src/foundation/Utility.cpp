/*
 * Converts between directions and angles in degrees, and computes launch speeds for lobs.
 */
#include "foundation/Utility.h"

#include <cmath>

namespace tolvaren {

float Utility::GetAngle(Vector2 direction) {
	return std::atan2(direction.y, direction.x) * 57.29578f;
}

Vector2 Utility::GetDirection(float angle) {
	const float radians = angle * 0.017453292f;
	return {std::cos(radians), std::sin(radians)};
}

float Utility::CalculateSmoothParabola(
	Vector2 fromPosition, Vector2 targetPosition, float maxDistance, float speed, float gravity) {
	const float time = std::min(maxDistance, Distance(fromPosition, targetPosition)) / speed;
	// With distance 20, speed 10 and gravity 10, time is 2 and the result (20 - 0.15) / 2 = 9.925.
	return (time * (gravity * 0.5f * time) - 0.15f) / time;
}

} // namespace tolvaren
