/*
 * Decides in each step, player by player, whether a creature spawns and where. Run takes a budget
 * from the biome, damps it by the place and the weight already present, and rolls once. Only a won
 * roll leads to TrySpawnNear, which tests several random rules at one place until Allows accepts
 * one. Creatures missing from `weights` add nothing to the sum.
 */
#include "entities/NaturalSpawning.h"

#include "foundation/Layer.h"
#include "foundation/Utility.h"
#include "model/actors/EntityContent.h"
#include "model/world/BiomeContent.h"
#include "physics/ActorPart.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerMovement.h"
#include "player/WorldPlayer.h"
#include "world/SpawnChecks.h"
#include "world/World.h"
#include "world/WorldBiome.h"

namespace tolvaren {

namespace {

constexpr NaturalSpawning::Budget defaultSpawnBudget{800, 8};
constexpr float playerSpawnRadius = 35; // fewer creatures come to players this near to the middle of the map
constexpr float entityWeightCheckRadius = 40;
constexpr MinMax<float> spawnRing{17.5f, 27.5f};
constexpr int placesToTry = 5;
constexpr int rulesToTry = 5; // for each place

std::int32_t ScaleChance(std::int32_t chance, float factor) {
	constexpr float never = 1e9f; // a larger number might not fit an int
	const float scaled = std::rint(static_cast<float>(chance) * factor);
	return scaled > 0 ? static_cast<std::int32_t>(std::min(scaled, never)) : 0;
}

} // namespace

// Near the start the limit shrinks first, and the percentage refers to the smaller limit. There
// {800, 8} becomes a limit of 2.8 and a chance of one in 1080, or one in 1242 while at most 35
// percent is used. Elsewhere, present weights of 2, 4 and 6 give one in 280, 600 and 800.
NaturalSpawning::Budget NaturalSpawning::Budget::Damped(bool isNearStart, float presentWeight) const {
	const float maximum = isNearStart ? maximumWeight * 0.35f : maximumWeight;
	const float percent = Utility::Percentage(presentWeight, 0, maximum);
	if (isNearStart)
		return {ScaleChance(ScaleChance(chance, 1.35f), percent <= 35 ? 1.15f : 1), maximum};
	return {ScaleChance(chance, percent <= 25 ? 0.35f : percent <= 65 ? 0.75f : 1), maximum};
}

void NaturalSpawning::Run() {
	if (EntityContent::GetEntitySpawnDataAssets().empty())
		return;
	const Vector2 start = _world.Players().GetDefaultSpawnPosition();
	for (const std::shared_ptr<PlayerCharacter> &player : _world.Players().GetPlayers()) {
		const Vector2 position = player->GetPosition();
		const float present = WeightAround(position);
		const Budget budget = GetBudget(*player).Damped(Distance(position, start) < playerSpawnRadius, present);
		// With a maximum of 0 this skips the player even if no creature is around. No random
		// number is drawn once the limit is reached.
		if (present >= budget.maximumWeight || !_world.Random().NextBool(budget.chance))
			continue;
		for (int i = 0; i < placesToTry; i++)
			if (TrySpawnNear(*player))
				break;
	}
}

NaturalSpawning::Budget NaturalSpawning::GetBudget(PlayerCharacter &player) const {
	Budget budget{0, 0};
	const Biome &biome = BiomeContent::GetBiome(_world.Biomes().GetPlayerBiome(player.id));
	// If the biome returns true, its values are offsets to the defaults. If it returns false, they
	// stand alone, and zeros left untouched mean no spawning.
	if (biome.ModifySpawningProperties(player, budget.chance, budget.maximumWeight)) {
		budget.chance += defaultSpawnBudget.chance;
		budget.maximumWeight += defaultSpawnBudget.maximumWeight;
	}
	budget.chance = ScaleChance(budget.chance, _world.Entities().spawnCycleChanceMultiplier);
	return budget;
}

float NaturalSpawning::WeightAround(Vector2 position) {
	if (weights.IsEmpty())
		return 0;
	engine::Physics::OverlapCircle(position, entityWeightCheckRadius, Layer::entityAlwaysActiveLayerMask, _found);
	float sum = 0;
	for (const engine::BoxCollider *box : _found)
		if (const Actor *creature = ActorPart::OwnerOf(*box))
			sum += weights.GetValueOrDefault(creature->GetCallerId());
	return sum;
}

bool NaturalSpawning::TrySpawnNear(PlayerCharacter &player) {
	TolvarenRandom &random = _world.Random();
	const float distance = random.NextFloat(spawnRing);
	Vector2 direction = random.NextNormVec2();
	// Spawns ahead of a player who moves.
	if (const Vector2 velocity = player.movement.calculatedVelocity; velocity.SquaredLength() > 1)
		direction = (velocity.Normalized() + direction).Normalized();

	const Vector2 position = player.GetPosition() + distance * direction;
	const Vector2Int cell = World::GetWorldPositionIndex(position);
	// The ring keeps its distance only from this player; the circle test also keeps the place away
	// from others.
	if (!_world.WithinBounds(cell.x, cell.y) ||
		WorldEntity::CircleOverlapPlayerAlwaysActiveBox(position, spawnRing.min))
		return false;
	for (int i = 0; i < rulesToTry; i++) {
		const EntitySpawnData &rule = EntityContent::GetRandomEntitySpawnData(random);
		if (Allows(rule, position, random.NextFloat(100))) {
			rule.onSpawnAction(cell.x, cell.y);
			return true;
		}
	}
	return false;
}

// One roll serves whichever chance applies: spawnChance in the default tests, or the delegate's
// result. A rule that uses neither is not rolled for and depends on the gates and canSpawnAction
// alone.
bool NaturalSpawning::Allows(const EntitySpawnData &rule, Vector2 position, float roll) const {
	const Vector2Int cell = World::GetWorldPositionIndex(position);
	for (const auto &gate : _world.Entities().spawnGates)
		if (!gate(cell, rule))
			return false;
	if (rule.includeDefaultCalculate && !PassesDefaultTests(rule, position, roll))
		return false;
	if (rule.useDelegateSpawnChance && roll > rule.onSpawnChanceAction(cell.x, cell.y))
		return false;
	return !rule.canSpawnAction || rule.canSpawnAction(cell.x, cell.y);
}

bool NaturalSpawning::PassesDefaultTests(const EntitySpawnData &rule, Vector2 position, float roll) const {
	const auto [x, y] = World::GetWorldPositionIndex(position);
	if (Distance(position, _world.Players().GetDefaultSpawnPosition()) < rule.minimumDistanceFromSpawn)
		return false;
	// A roll above the chance fails: 30 does not pass a spawnChance of 25.
	if (!rule.useDelegateSpawnChance && roll > rule.spawnChance)
		return false;
	if (rule.checkForCollider && _world.Entities().IsHasColliderNeighbour(x, y, rule.colliderCheckSize))
		return false;
	return IsSpawnBiome(rule.conditions, _world, x, y) && IsSpawnDue(rule.conditions, _world);
}

} // namespace tolvaren
