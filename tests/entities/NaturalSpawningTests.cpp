/*
 * Checks how often, where and which creatures appear by themselves. The first test works on the
 * budget of chance and weight alone, and the others step a real world at night and look at who has
 * appeared. A small chance multiplier makes spawning frequent enough for 300 steps to show the
 * rules.
 */
#include "entities/NaturalSpawning.h"
#include "model/actors/EntityContent.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerMovement.h"
#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("natural spawning: is rare where players begin, and quick where it is empty") {
	const struct {
		bool isNearStart;
		float present;
		// A larger chance number means rarer spawning. Away from the start, 800 drops to 280 while
		// a weight of 2 out of 8 is present, is 600 at 3, and stays whole at 6.
		int chance;
	} cases[] = {{true, 0, 1242}, {true, 1, 1080}, {false, 2, 280}, {false, 3, 600}, {false, 6, 800}};
	for (const auto &[isNearStart, present, chance] : cases) {
		const NaturalSpawning::Budget budget = NaturalSpawning::Budget{800, 8}.Damped(isNearStart, present);
		CHECK(budget.chance == chance);
		// Near the start the weight limit is 0.35 of the usual: 8 * 0.35 = 2.8.
		CHECK(budget.maximumWeight == doctest::Approx(isNearStart ? 2.8 : 8));
	}
}

TEST_CASE("natural spawning: fills a ring around the player, as far as rules and gates allow") {
	Play play({.width = 256, .floor = "grass"});
	WorldEntity &entities = play.GetWorld().Entities();
	const Vector2 player{60, 60};
	play.Teleport(player).SetHour(23).Steps();
	entities.spawnCycleChanceMultiplier = 0.005f;
	// The gate lets through the cells right of the player, which the check on the x position below
	// relies on.
	entities.spawnGates.push_back([&](Vector2Int cell, const EntitySpawnData &) { return cell.x > player.x; });

	std::int32_t newest = -1;
	int spawned = 0;
	// The range of the inner loop is evaluated once a round, so the world takes one step and then
	// its entities are looked through.
	for (int step = 0; step < 300; step++)
		for (const auto &[id, entity] : play.Steps().GetWorld().Entities().All()) {
			// Ids grow, so taking those above the highest seen counts a creature once although it
			// is met again in later steps. Entities without a rule of that name are passed over.
			if (id <= newest || !EntityContent::EntitySpawnDataContainsKey("single_" + entity->idName))
				continue;
			newest = id;
			spawned++;
			const EntitySpawnData &rule = EntityContent::GetEntitySpawnData("single_" + entity->idName);
			CAPTURE(entity->idName);
			CHECK(rule.conditions.defeatedEntityCheck.IsEmpty());
			CHECK(rule.conditions.spawnOnNight);
			CHECK(entity->position.x > player.x);
			// The ring reaches from 16.5 to 28.5 around the player.
			CHECK(std::abs(Distance(entity->position, player) - 22.5f) < 6);
		}
	// The limit for creatures is soon reached.
	CHECK(spawned >= 3);
	CHECK(spawned <= 20);
}

TEST_CASE("natural spawning: never inside rock, nor right beside anybody") {
	Play play({.width = 256, .mode = hosting, .floor = "grass"});
	WorldEntity &entities = play.GetWorld().Entities();
	// Stone in every second column leaves the odd ones free, and both players stand in such a gap.
	for (int x = 20; x < 130; x += 2)
		play.Fill("stone", {x, 20}, {x, 100}, WorldTilemap::BLOCK_INDEX);
	const Vector2 player{61, 60}, guest{81, 60};
	play.Teleport(player).SetHour(23).FirstGuest().Player().movement.SetPosition(guest);
	play.Steps();
	entities.spawnCycleChanceMultiplier = 0.005f;

	int spawned = 0;
	for (int step = 0; step < 300; step++)
		for (const auto &[id, entity] : play.Steps().GetWorld().Entities().All()) {
			spawned++;
			CAPTURE(entity->idName);
			CHECK(play.Tile(World::GetWorldPositionIndex(entity->position)) == "air");
			CHECK(Distance(entity->position, player) > 16.5f);
			// The guest is 20 from the player and so within the player's ring, where creatures
			// would appear beside the guest if distance were kept from one player alone.
			CHECK(Distance(entity->position, guest) > 16.5f);
			entity->Destroy(); // so that the limit for creatures is not reached
		}
	CHECK(spawned > 20);
}
