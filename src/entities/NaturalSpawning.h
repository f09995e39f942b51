#pragma once

#include "entities/WorldEntity.h"

namespace tolvaren {

class PlayerCharacter;

// Brings up creatures in a ring around each player, just out of sight. Each has a weight, and a player has only so
// much of it around; the less there is, the sooner the next one comes. Where players begin, it stays quiet.
class NaturalSpawning {
public:
	// How crowded it may get around a player.
	struct Budget {
		std::int32_t chance; // of a try: once in so many steps
		float maximumWeight;

		// For the place and for the weight that is there already.
		Budget Damped(bool isNearStart, float presentWeight) const;
	};

	explicit NaturalSpawning(World &world) : _world(world) {}

	UnsafeDictionary<std::int32_t, float> weights; // by world id, of those that count

	// In every step of the host.
	void Run();
	// Whether that kind may come up there now. The roll, from 0 to 100, is held against its chance.
	bool Allows(const EntitySpawnData &rule, Vector2 position, float roll) const;

private:
	Budget GetBudget(PlayerCharacter &player) const;
	float WeightAround(Vector2 position);
	bool TrySpawnNear(PlayerCharacter &player);
	bool PassesDefaultTests(const EntitySpawnData &rule, Vector2 position, float roll) const;

	World &_world;
	WorldEntity::Colliders _found; // kept for its memory
};

} // namespace tolvaren
