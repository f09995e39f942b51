/*
 * Answers questions about nearby colliders and about tiles. The Closest functions and
 * SeparationPush share the buffer _found and overwrite it, so they must not run at the same time.
 * The tile queries leave that buffer alone and only read the world. CanStep builds on CanEnter to
 * judge diagonal moves.
 */
#include "entities/PhysicsQueries.h"

#include "foundation/Layer.h"
#include "model/actors/FamilyId.h"
#include "model/tiles/Tile.h"
#include "physics/ActorPart.h"
#include "world/World.h"

namespace tolvaren {

namespace {

// If no family matches, the layer mask is 0 as well, which leaves the query no layer to search.
engine::Sieve HitboxesOf(WorldEntity::Families families) {
	const std::uint32_t bits = FamilyId::BitsWhere(
		[=](std::string_view family) { return std::ranges::find(families, family) != families.end(); });
	return {bits != 0 ? Layer::humanoidHitboxLayerMask : 0u, bits};
}

} // namespace

// Measures to the position of each collider, not to its edge, so a large box that reaches closer
// can lose to a small one. Returns null if nothing was found.
engine::BoxCollider *PhysicsQueries::ClosestFound(Vector2 position) const {
	const auto closest = std::ranges::min_element(
		_found, {}, [=](const engine::BoxCollider *collider) { return Distance(position, collider->Position()); });
	return closest == _found.end() ? nullptr : *closest;
}

engine::BoxCollider *PhysicsQueries::Closest(Vector2 position, float radius, std::int32_t layerMask) {
	engine::Physics::OverlapCircle(position, radius, layerMask, _found);
	return ClosestFound(position);
}

engine::BoxCollider *PhysicsQueries::ClosestOfFamilies(Vector2 position, float radius, WorldEntity::Families families) {
	engine::Physics::OverlapCircle(position, radius, HitboxesOf(families), _found);
	return ClosestFound(position);
}

int PhysicsQueries::CastForFamilies(std::vector<engine::Hit> &hits, Vector2 position, float radius, Vector2 direction,
	float distance, WorldEntity::Families families) {
	return engine::Physics::CircleCast(position, radius, direction, distance, HitboxesOf(families), hits);
}

Vector2 PhysicsQueries::SeparationPush(std::int32_t ownId, Vector2 position, float radius) {
	constexpr int mostNeighbours = 6;
	// Asks for one more, because the creature may find its own box, too.
	engine::Physics::OverlapCircle(position, radius, Layer::entityAlwaysActiveLayerMask, _found, mostNeighbours + 1);
	Vector2 push;
	int neighbours = 0;
	for (const engine::BoxCollider *box : _found) {
		const Actor *other = ActorPart::OwnerOf(*box);
		if (!other || other->GetCallerId() == ownId)
			continue;
		const Vector2 way = box->Position() - position;
		// The push fades linearly with distance: in a radius of 4, a neighbour at 1 adds 0.75 and
		// one at 3 adds 0.25. The pushes are summed, not averaged.
		push -= (1 - way.Length() / radius) * way.Normalized();
		if (++neighbours == mostNeighbours)
			break;
	}
	return push;
}

template<class Test> bool PhysicsQueries::AnyTileAround(Vector2Int center, int size, Test test) const {
	// Clamping would turn a single cell outside the map into a border cell and test that instead.
	// Larger areas are cut off at the edge; a size of 1 covers 3 by 3 cells.
	if (size == 0 && !_world.WithinBounds(center.x, center.y))
		return false;
	for (int x = _world.WorldClampWidth(center.x - size); x <= _world.WorldClampWidth(center.x + size); x++)
		for (int y = _world.WorldClampHeight(center.y - size); y <= _world.WorldClampHeight(center.y + size); y++)
			for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++)
				if (test(_world.GetTileAsset(x, y, layer), x, y))
					return true;
	return false;
}

bool PhysicsQueries::HasCollider(Vector2Int center, int size) const {
	return AnyTileAround(center, size, [](const Tile &tile, int, int) { return tile.isHasCollider; });
}

bool PhysicsQueries::HasLight(Vector2Int center, int size) const {
	return AnyTileAround(center, size, [](const Tile &tile, int x, int y) { return tile.IsEmitLight(x, y); });
}

bool PhysicsQueries::HasSolidTile(Vector2Int center, int size) const {
	return AnyTileAround(center, size, [](const Tile &tile, int x, int y) { return tile.IsSolidTile(x, y); });
}

bool PhysicsQueries::CanEnter(const TagCompound *data, Vector2Int from, Vector2Int to, std::int32_t &penalty) const {
	penalty = 0;
	if (!_world.WithinBounds(to.x, to.y))
		return false;
	bool isWalkable = true;
	for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++) {
		std::int32_t ofLayer = 0;
		// Every layer has to agree. The loop goes on after a refusal, so the penalty is the sum
		// over all layers even then.
		isWalkable &= _world.GetTileAsset(to.x, to.y, layer).IsWalkableFrom(data, from.x, from.y, to.x, to.y, ofLayer);
		penalty += ofLayer;
	}
	return isWalkable;
}

bool PhysicsQueries::CanStep(const TagCompound *data, Vector2Int from, Vector2Int to, std::int32_t &penalty) const {
	constexpr std::int32_t cornerPenalty = 20;
	if (!CanEnter(data, from, to, penalty))
		return false;
	if (from.x == to.x || from.y == to.y)
		return true;

	// A diagonal step passes between these two cells.
	const Vector2Int sideways{from.x + (to.x > from.x ? 1 : -1), from.y},
		upright{from.x, from.y + (to.y > from.y ? 1 : -1)};
	std::int32_t first, second;
	// The addition calls CanEnter for both sides, so both penalties are set before they are read.
	const int freeSides = CanEnter(data, from, sideways, first) + CanEnter(data, from, upright, second);
	// With one side blocked, the step has to squeeze round a corner and costs more: 5 for the
	// target, 0 and 3 for the sides make 28. With both blocked it is refused.
	if (freeSides == 1)
		penalty += first + second + cornerPenalty;
	return freeSides > 0;
}

} // namespace tolvaren
