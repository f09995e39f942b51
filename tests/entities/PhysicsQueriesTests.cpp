/*
 * Checks two questions put to the world's entities: who is nearest among some families, and how a
 * creature's velocity is bent away from its neighbours.
 */
#include "entities/WorldEntity.h"
#include "model/actors/Entity.h"
#include "physics/ActorPart.h"
#include "player/PlayerCharacter.h"
#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("queries: find the nearest of the families that are asked for") {
	Play play;
	const std::shared_ptr<Entity> far = play.Spawn("elf_zombie", {72, 64}), near = play.Spawn("elf_zombie", {68, 64});
	const auto closest = [&](std::vector<std::string> families, float radius) {
		const engine::BoxCollider *found =
			World::MainEntity().CircleOverlapClosestFamilyHitbox({65, 64}, radius, families);
		return found ? ActorPart::OwnerOf(*found) : nullptr;
	};
	// The nearer creature is 3 away and the other 7, so a radius of 2 finds neither. An empty list
	// of families matches nobody.
	CHECK(closest({"beast"}, 10) == near.get());
	CHECK(closest({"beast", "player"}, 10) == &play.Player());
	CHECK_FALSE(closest({"beast"}, 2));
	CHECK_FALSE(closest({}, 10));
}

TEST_CASE("queries: a creature is pushed away from others, within limits, but not from itself") {
	Play play;
	const std::shared_ptr<Entity> other = play.Spawn("elf_zombie", {90, 64});
	// Returns what was added to the x velocity. The id is that of the creature asking, and -1
	// stands for one that is not in the world.
	const auto push = [&](std::int32_t id, float distance) {
		const Vector2 velocity{0, 1}, place = other->position + Vector2{distance, 0};
		return (World::MainEntity().GetEntitySeperationSteeredVelocity(id, place, velocity, 2, 4, 1, 3) - velocity).x;
	};
	// The results fit 4 * (1 - distance / 2), held between 1 and 3: a distance of 1 gives 2, 0.1
	// would give 3.8 and is cut to 3, and 1.9 would give 0.2 and is raised to 1. Beyond the radius
	// of 2 there is no push.
	CHECK(push(-1, 1) == doctest::Approx(2));
	CHECK(push(-1, -0.1f) == doctest::Approx(-3));
	CHECK(push(-1, 1.9f) == doctest::Approx(1));
	CHECK(push(-1, 5) == 0);
	CHECK(push(other->worldId, 1) == 0);
}
