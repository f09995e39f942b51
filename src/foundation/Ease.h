#pragma once

#include "foundation/Types.h"

#include <algorithm>

namespace tolvaren {

// For a value that nears its goal ever more slowly: the share of the remaining way that it covers in so many seconds.
// A long frame takes it to the goal, and never beyond.
constexpr float EaseShare(float rate, float seconds) {
	return std::min(rate * seconds, 1.f);
}

constexpr Vector2 Ease(Vector2 value, Vector2 goal, float rate, float seconds) {
	return Lerp(value, goal, EaseShare(rate, seconds));
}

} // namespace tolvaren
