/*
 * Answers overlap and cast queries for circles and boxes. The templates work with a probe, which
 * supplies a center, an extent and the exact tests, so both shapes share one path:
 * PhysicsWorld::VisitNear offers colliders near the probe's bounds, the sieve drops unwanted
 * groups, and the probe tests the turned box itself. Results that fill a list are then sorted,
 * since the visiting order means nothing to the caller.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/PhysicsWorld.h"

#include <algorithm>

namespace engine {

namespace {

constexpr float longestCast = 1e5f;

// What the templates need from a probe: a center, Extent for the bounds, Overlaps for a probe at
// rest and Meet for a moving one.
struct CircleProbe {
	Vector2 center;
	float radius;

	Vector2 Extent() const { return {radius, radius}; }
	bool Overlaps(const TurnedBox &box) const { return box.Overlaps(center, radius); }
	std::optional<float> Meet(const TurnedBox &box, Vector2 direction, float distance) const {
		return box.Meet(center, radius, direction, distance);
	}
};

// Center and Extent come from TurnedBox.
struct BoxProbe : TurnedBox {
	using TurnedBox::TurnedBox;

	bool Overlaps(const TurnedBox &box) const { return box.Overlaps(*this); }
	std::optional<float> Meet(const TurnedBox &box, Vector2 direction, float distance) const {
		return box.Meet(*this, direction, distance);
	}
};

template<class Probe> BoxCollider *FindAny(const Probe &probe, std::uint32_t mask) {
	BoxCollider *found = nullptr;
	const Vector2 extent = probe.Extent();
	PhysicsWorld::VisitNear(
		probe.center - extent, probe.center + extent, mask, [&](BoxCollider &collider, const TurnedBox &box) {
			// Being near is not enough, as a turned box does not fill its bounds. Returning false
			// ends the search at the first match.
			if (probe.Overlaps(box))
				found = &collider;
			return found == nullptr;
		});
	return found;
}

bool Passes(const BoxCollider &collider, Sieve sieve) {
	return sieve.groups == 0 || (collider.groups & sieve.groups) != 0;
}

template<class Probe>
int FindAll(const Probe &probe, Sieve sieve, std::vector<BoxCollider *> &found, std::size_t most = SIZE_MAX) {
	found.clear();
	const Vector2 extent = probe.Extent();
	PhysicsWorld::VisitNear(
		probe.center - extent, probe.center + extent, sieve.mask, [&](BoxCollider &collider, const TurnedBox &box) {
			if (Passes(collider, sieve) && probe.Overlaps(box))
				found.push_back(&collider);
			return true;
		});
	const auto order = [](const BoxCollider *collider) { return PhysicsWorld::OrderOf(*collider); };
	// Only the part that is kept gets sorted: of 300 found with a limit of 8, the 8 created first
	// are put in order and the rest cut off.
	if (found.size() > most) {
		std::ranges::partial_sort(found, found.begin() + static_cast<std::ptrdiff_t>(most), {}, order);
		found.resize(most);
	} else
		std::ranges::sort(found, {}, order);
	return static_cast<int>(found.size());
}

template<class Probe>
std::optional<Hit> Cast(
	const Probe &probe, BoxCollider &collider, const TurnedBox &box, Vector2 direction, float distance) {
	Hit hit;
	hit.collider = &collider;
	hit.centroid = probe.center;
	// The probe overlaps before it moves, so distance and fraction stay 0 and the direction does
	// not matter.
	if (probe.Overlaps(box)) {
		hit.point = box.Contains(probe.center) ? box.center : box.Nearest(probe.center);
		hit.normal = box.NormalToward(probe.center);
		return hit;
	}
	const std::optional<float> at = probe.Meet(box, direction, distance);
	if (!at)
		return std::nullopt;
	hit.distance = *at;
	// A hit at 3 of 12 units has fraction 0.25. The check avoids dividing by zero when the cast
	// has no length.
	hit.fraction = distance > 0 ? *at / distance : 0;
	hit.centroid = probe.center + direction * *at;
	hit.point = box.Nearest(hit.centroid);
	hit.normal = box.NormalToward(hit.centroid);
	return hit;
}

template<class Probe, class Found>
void CastAll(const Probe &probe, Vector2 direction, float distance, Sieve sieve, Found &&found) {
	direction = direction.Normalized();
	// Without a direction the cast becomes an overlap test at the start. The limit also turns an
	// infinite distance into a finite one, so that the bounds below stay finite.
	distance = direction == Vector2{} ? 0 : std::clamp(distance, 0.0f, longestCast);
	const Vector2 extent = probe.Extent(), end = probe.center + direction * distance;
	// Bounds of the whole sweep: a circle of radius 1 going from (0, 0) to (5, 0) searches from
	// (-1, -1) to (6, 1).
	const Vector2 min{std::min(probe.center.x, end.x), std::min(probe.center.y, end.y)};
	const Vector2 max{std::max(probe.center.x, end.x), std::max(probe.center.y, end.y)};
	PhysicsWorld::VisitNear(min - extent, max + extent, sieve.mask, [&](BoxCollider &collider, const TurnedBox &box) {
		if (!Passes(collider, sieve))
			return true;
		if (const std::optional<Hit> hit = Cast(probe, collider, box, direction, distance))
			found(*hit);
		return true;
	});
}

// Equal distances are decided by creation order, so that the result does not depend on the order
// in which colliders are visited.
bool IsNearer(const Hit &a, const Hit &b) {
	return a.distance != b.distance ? a.distance < b.distance
									: PhysicsWorld::OrderOf(*a.collider) < PhysicsWorld::OrderOf(*b.collider);
}

template<class Probe>
int CastAll(const Probe &probe, Vector2 direction, float distance, Sieve sieve, std::vector<Hit> &hits) {
	hits.clear();
	CastAll(probe, direction, distance, sieve, [&](const Hit &hit) { hits.push_back(hit); });
	std::sort(hits.begin(), hits.end(), IsNearer);
	return static_cast<int>(hits.size());
}

} // namespace

// Both directions are set, because the contact filter looks up the mask of just one of the two
// shapes. For layers 3 and 5, layer 3 gets bit 5 and layer 5 gets bit 3.
void Physics::LetCollide(int layer, int other) {
	PhysicsWorld::collisions.at(layer) |= 1u << other;
	PhysicsWorld::collisions.at(other) |= 1u << layer;
}

BoxCollider *Physics::OverlapCircle(Vector2 center, float radius, std::uint32_t mask) {
	return FindAny(CircleProbe{center, radius}, mask);
}

int Physics::OverlapCircle(
	Vector2 center, float radius, Sieve sieve, std::vector<BoxCollider *> &found, std::size_t most) {
	return FindAll(CircleProbe{center, radius}, sieve, found, most);
}

BoxCollider *Physics::OverlapBox(Vector2 center, Vector2 size, float degrees, std::uint32_t mask) {
	return FindAny(BoxProbe(center, size, degrees), mask);
}

int Physics::OverlapBox(
	Vector2 center, Vector2 size, float degrees, std::uint32_t mask, std::vector<BoxCollider *> &found) {
	return FindAll(BoxProbe(center, size, degrees), mask, found);
}

// A circle of radius 0 serves as the moving point. With no hit, the returned Hit has no collider
// and converts to false.
Hit Physics::LineCast(Vector2 from, Vector2 to, std::uint32_t mask) {
	Hit nearest;
	CastAll(CircleProbe{from, 0}, to - from, Distance(from, to), mask, [&](const Hit &hit) {
		if (!nearest || IsNearer(hit, nearest))
			nearest = hit;
	});
	return nearest;
}

int Physics::CircleCast(
	Vector2 center, float radius, Vector2 direction, float distance, Sieve sieve, std::vector<Hit> &hits) {
	return CastAll(CircleProbe{center, radius}, direction, distance, sieve, hits);
}

int Physics::BoxCast(Vector2 center, Vector2 size, float degrees, Vector2 direction, float distance, std::uint32_t mask,
	std::vector<Hit> &hits) {
	return CastAll(BoxProbe(center, size, degrees), direction, distance, mask, hits);
}

} // namespace engine
