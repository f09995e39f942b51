#pragma once

#include "entities/WorldEntity.h"

namespace tolvaren {

// Answers queries for WorldEntity. Any thread may ask about tiles.
class PhysicsQueries {
public:
	explicit PhysicsQueries(World &world) : _world(world) {}

	engine::BoxCollider *Closest(Vector2 position, float radius, std::int32_t layerMask);
	engine::BoxCollider *ClosestOfFamilies(Vector2 position, float radius, WorldEntity::Families families);
	static int CastForFamilies(std::vector<engine::Hit> &hits, Vector2 position, float radius, Vector2 direction,
		float distance, WorldEntity::Families families);
	// A push away from a few creatures in the circle, stronger the nearer they are.
	Vector2 SeparationPush(std::int32_t ownId, Vector2 position, float radius);

	bool HasCollider(Vector2Int center, int size) const;
	bool HasLight(Vector2Int center, int size) const;
	bool HasSolidTile(Vector2Int center, int size) const;
	bool CanEnter(const TagCompound *data, Vector2Int from, Vector2Int to, std::int32_t &penalty) const;
	bool CanStep(const TagCompound *data, Vector2Int from, Vector2Int to, std::int32_t &penalty) const;

private:
	engine::BoxCollider *ClosestFound(Vector2 position) const;
	template<class Test> bool AnyTileAround(Vector2Int center, int size, Test test) const;

	World &_world;
	WorldEntity::Colliders _found; // reused, to save allocations
};

} // namespace tolvaren
