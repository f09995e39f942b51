#pragma once

#include "entities/WorldEntity.h"

namespace tolvaren {

class PlayerCharacter;

// Spawns creatures in a ring around each player, mostly out of sight. They have weights, and the sum around a player is
// limited. Fewer come near the middle of the map, where players start; elsewhere, the smaller the sum, the sooner the
// next one comes.
class NaturalSpawning {
public:
	struct Budget {
		std::int32_t chance; // a spawn is tried once in that many steps, on average; 0: never
		float maximumWeight;

		Budget Damped(bool isNearStart, float presentWeight) const;
	};

	explicit NaturalSpawning(World &world) : _world(world) {}

	UnsafeDictionary<std::int32_t, float> weights; // of the creatures that count towards the limit, by their worldId

	// Called in every step on the host.
	void Run();
	// `roll`, from 0 to 100, is compared with the rule's chance.
	bool Allows(const EntitySpawnData &rule, Vector2 position, float roll) const;

private:
	Budget GetBudget(PlayerCharacter &player) const;
	float WeightAround(Vector2 position);
	bool TrySpawnNear(PlayerCharacter &player);
	bool PassesDefaultTests(const EntitySpawnData &rule, Vector2 position, float roll) const;

	World &_world;
	WorldEntity::Colliders _found; // reused, to save allocations
};

} // namespace tolvaren
