/*
 * Finds overlaps, nearest points and first contacts for boxes at any angle. The tests turn their
 * input into a box's own frame, where its sides lie along the axes and can be compared with
 * `half`. Both Meet methods narrow one OverlapSpan axis by axis, and the overlap of two boxes is a
 * Meet without movement.
 */
#include "engine/physics/TurnedBox.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

Vector2 Absolute(Vector2 a) {
	return {std::abs(a.x), std::abs(a.y)};
}

// The part of a path on which two shapes overlap, narrowed axis by axis.
struct OverlapSpan {
	float enter = 0;
	float exit;

	// For one axis: `gap` is the way from the moving shape's centre to the other's, `reach` the distance at which they
	// touch, and `speed` the moving shape's speed. False when they miss each other.
	bool Narrow(float gap, float reach, float speed) {
		// Without movement along this axis the gap never changes, so the axis either rules out any
		// overlap or leaves the span as it is.
		if (speed == 0)
			return std::abs(gap) <= reach;
		const float first = (gap - reach) / speed, last = (gap + reach) / speed;
		// A negative speed swaps the two ends. Gap 5, reach 2 and speed 1 give 3 to 7; speed -1
		// gives -7 to -3, which ends before `enter`, so the shapes miss.
		enter = std::max(enter, std::min(first, last));
		exit = std::min(exit, std::max(first, last));
		return enter <= exit;
	}
};

} // namespace

Vector2 DirectionOf(float degrees) {
	// Only the rest, at most about 45 degrees either way, goes through sine and cosine; whole
	// quarters swap and negate coordinates, which keeps them exact. For -90, `quarters` is -1, and
	// -1 & 3 picks case 3: {0, -1}.
	const float quarters = std::nearbyint(degrees / 90);
	const float rest = (degrees - quarters * 90) * 0.017453292f;
	const Vector2 direction{std::cos(rest), std::sin(rest)};
	switch (static_cast<int>(std::fmod(quarters, 4.0f)) & 3) {
	case 1:
		return {-direction.y, direction.x};
	case 2:
		return {-direction.x, -direction.y};
	case 3:
		return {direction.y, -direction.x};
	default:
		return direction;
	}
}

// A negative size gives the same box as a positive one; the comparisons with `half` need it to be
// non-negative.
TurnedBox::TurnedBox(Vector2 center, Vector2 size, float degrees)
	: center(center), half(Absolute(size) / 2), axis(degrees == 0 ? Vector2{1, 0} : DirectionOf(degrees)) {}

Vector2 TurnedBox::Extent() const {
	const Vector2 turned = Absolute(axis);
	return {turned.x * half.x + turned.y * half.y, turned.y * half.x + turned.x * half.y};
}

bool TurnedBox::Contains(Vector2 point) const {
	const Vector2 local = Absolute(ToLocal(point - center));
	return local.x <= half.x && local.y <= half.y;
}

Vector2 TurnedBox::Nearest(Vector2 point) const {
	const Vector2 local = ToLocal(point - center);
	return center + FromLocal({std::clamp(local.x, -half.x, half.x), std::clamp(local.y, -half.y, half.y)});
}

Vector2 TurnedBox::NormalToward(Vector2 point) const {
	// The side that the point is furthest beyond wins. With `half` {2, 1}, the local point {3,
	// 1.5} is outside by {1, 0.5}, so the normal lies along x.
	const Vector2 local = ToLocal(point - center), outside = Absolute(local) - half;
	return outside.x > outside.y ? FromLocal({std::copysign(1.0f, local.x), 0})
								 : FromLocal({0, std::copysign(1.0f, local.y)});
}

bool TurnedBox::Overlaps(Vector2 circleCenter, float radius) const {
	const Vector2 local = Absolute(ToLocal(circleCenter - center));
	const Vector2 outside{std::max(local.x - half.x, 0.0f), std::max(local.y - half.y, 0.0f)};
	return outside.SquaredLength() <= radius * radius;
}

bool TurnedBox::Overlaps(const TurnedBox &other) const {
	return !other.half.x && !other.half.y ? Contains(other.center) : Meet(other, {}, 0).has_value();
}

std::optional<float> TurnedBox::Meet(Vector2 circleCenter, float radius, Vector2 direction, float distance) const {
	// Treats the circle as a point, and the box as larger by the radius, with round corners.
	const Vector2 start = ToLocal(circleCenter - center), way = ToLocal(direction);
	OverlapSpan span{.exit = distance};
	if (!span.Narrow(-start.x, half.x + radius, way.x) || !span.Narrow(-start.y, half.y + radius, way.y))
		return std::nullopt;
	const Vector2 entry = start + way * span.enter;
	if (radius == 0 || std::abs(entry.x) <= half.x || std::abs(entry.y) <= half.y)
		return span.enter;

	// The path enters beyond both sides, where the enlarged box is round. Missing the circle about
	// this corner means missing the box, since the way to either flat side leads through that
	// circle.
	const Vector2 corner{std::copysign(half.x, entry.x), std::copysign(half.y, entry.y)};
	// With `half` {1, 1}, radius 1, start {-3, 1.6} and way {1, 0}, the corner is {-1, 1},
	// `nearestAt` 2 and `depth` 1 - 0.36 = 0.64, so they touch at 2 - 0.8 = 1.2.
	const float nearestAt = Dot(corner - start, way);
	const float depth = radius * radius - (start + way * nearestAt - corner).SquaredLength();
	if (depth < 0)
		return std::nullopt;
	const float at = nearestAt - std::sqrt(depth);
	return at >= 0 && at <= distance ? std::optional(at) : std::nullopt;
}

std::optional<float> TurnedBox::Meet(const TurnedBox &moving, Vector2 direction, float distance) const {
	const Vector2 gap = center - moving.center;
	// The cosine and sine of the angle between the boxes, without signs, and so the same seen from
	// either box.
	const Vector2 turned = Absolute(ToLocal(moving.axis));
	// A box's size along the axes of the other box.
	const auto seen = [turned](Vector2 size) {
		return Vector2{turned.x * size.x + turned.y * size.y, turned.y * size.x + turned.x * size.y};
	};
	const Vector2 ownReach = half + seen(moving.half), itsReach = moving.half + seen(half);
	const Vector2 ownGap = ToLocal(gap), ownSpeed = ToLocal(direction);
	const Vector2 itsGap = moving.ToLocal(gap), itsSpeed = moving.ToLocal(direction);

	// Boxes overlap only while they do so along both axes of each, so all four narrow the same
	// span.
	OverlapSpan span{.exit = distance};
	const bool meets = span.Narrow(ownGap.x, ownReach.x, ownSpeed.x) && span.Narrow(ownGap.y, ownReach.y, ownSpeed.y) &&
		span.Narrow(itsGap.x, itsReach.x, itsSpeed.x) && span.Narrow(itsGap.y, itsReach.y, itsSpeed.y);
	return meets ? std::optional(span.enter) : std::nullopt;
}

} // namespace engine
