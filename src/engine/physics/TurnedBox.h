#pragma once

#include "engine/base/Vector2.h"

#include <optional>

namespace engine {

// A box turned about its centre. Touching counts as overlapping.
struct TurnedBox {
	Vector2 center;
	Vector2 half;       // half its size
	Vector2 axis{1, 0}; // the direction of its own x

	TurnedBox() = default;
	TurnedBox(Vector2 center, Vector2 size, float degrees);

	bool operator==(const TurnedBox &) const = default;

	Vector2 ToLocal(Vector2 direction) const {
		return {Dot(direction, axis), axis.x * direction.y - axis.y * direction.x};
	}
	Vector2 FromLocal(Vector2 local) const {
		return {local.x * axis.x - local.y * axis.y, local.x * axis.y + local.y * axis.x};
	}

	Vector2 Extent() const; // half the size of the upright box around it
	bool Contains(Vector2 point) const;
	Vector2 Nearest(Vector2 point) const;
	Vector2 NormalToward(Vector2 point) const; // of the side that faces the point
	bool Overlaps(Vector2 circleCenter, float radius) const;
	bool Overlaps(const TurnedBox &other) const;

	// How far a shape outside this box travels along `direction`, a unit vector, until it touches the box; none if it
	// does not touch the box within `distance`.
	std::optional<float> Meet(Vector2 circleCenter, float radius, Vector2 direction, float distance) const;
	std::optional<float> Meet(const TurnedBox &moving, Vector2 direction, float distance) const;
};

// Exact for multiples of 90.
Vector2 DirectionOf(float degrees);

} // namespace engine
