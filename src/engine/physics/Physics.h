#pragma once

#include "engine/base/Vector2.h"

#include <cstdint>
#include <vector>

namespace engine {

class BoxCollider;

// `own` belongs to the object whose components are told of the contact.
struct Contact {
	BoxCollider *own;
	BoxCollider *other;
};

struct Hit {
	BoxCollider *collider = nullptr;
	Vector2 point; // the collider's point nearest to the centroid; its centre if the centroid lies inside
	Vector2 normal;
	Vector2 centroid; // of the cast shape at the hit
	float distance = 0;
	float fraction = 0;

	explicit operator bool() const { return collider != nullptr; }
};

// Which colliders a query finds. When hundreds are near, this is much cheaper than filtering the results.
struct Sieve {
	Sieve(std::uint32_t mask, std::uint32_t groups = 0) : mask(mask), groups(groups) {}

	std::uint32_t mask;
	std::uint32_t groups; // only colliders with one of these bits; 0 for all
};

// Queries for colliders, triggers included. Colliders that have just changed are found as they are now. Masks have a
// bit for each layer. Touching counts as overlapping. Lists of results are overwritten. Colliders are sorted by order
// of creation, hits by distance and then by that order. Angles are counter-clockwise.
struct Physics {
	static constexpr std::uint32_t allLayers = 0xffffffff;

	// Makes two layers collide; bodies pass through all others. Call it before there are solid colliders on them. It
	// holds until the process ends.
	static void LetCollide(int layer, int other);

	static BoxCollider *OverlapCircle(Vector2 center, float radius, std::uint32_t mask); // any one, or none
	// Finds all, or the first `most` of them, and returns their number.
	static int OverlapCircle(
		Vector2 center, float radius, Sieve sieve, std::vector<BoxCollider *> &found, std::size_t most = SIZE_MAX);
	static BoxCollider *OverlapBox(Vector2 center, Vector2 size, float degrees, std::uint32_t mask);
	static int OverlapBox(
		Vector2 center, Vector2 size, float degrees, std::uint32_t mask, std::vector<BoxCollider *> &found);

	// A cast that starts in a collider reports it with distance 0.
	static Hit LineCast(Vector2 from, Vector2 to, std::uint32_t mask); // the nearest hit
	static int CircleCast(
		Vector2 center, float radius, Vector2 direction, float distance, Sieve sieve, std::vector<Hit> &hits);
	static int BoxCast(Vector2 center, Vector2 size, float degrees, Vector2 direction, float distance,
		std::uint32_t mask, std::vector<Hit> &hits);
};

} // namespace engine
