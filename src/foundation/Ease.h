#pragma once

#include "foundation/Types.h"

#include <algorithm>

namespace tolvaren {

// The share of the remaining distance that a value with an ease-out covers in the given time. At most 1, so that a long
// frame does not overshoot.
constexpr float EaseShare(float rate, float seconds) {
	return std::min(rate * seconds, 1.f);
}

constexpr Vector2 Ease(Vector2 value, Vector2 goal, float rate, float seconds) {
	return Lerp(value, goal, EaseShare(rate, seconds));
}

} // namespace tolvaren
