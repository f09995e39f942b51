/*
 * Describes an upright rectangle by a corner and its size, and derives its other points from them.
 */
#pragma once

#include "engine/base/Vector2.h"

namespace engine {

// x and y are the lower left corner.
struct RectF {
	float x = 0;
	float y = 0;
	float width = 0;
	float height = 0;

	constexpr bool operator==(const RectF &) const = default;
	constexpr Vector2 Min() const { return {x, y}; }
	constexpr Vector2 Max() const { return {x + width, y + height}; }
	constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
	constexpr Vector2 Size() const { return {width, height}; }
	// The left and lower edges belong to it, the right and upper ones do not, so rectangles side
	// by side share no point.
	constexpr bool Contains(Vector2 point) const {
		return point.x >= x && point.y >= y && point.x < x + width && point.y < y + height;
	}
};

} // namespace engine
