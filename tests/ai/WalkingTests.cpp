/*
 * Builds small mazes of walls, gaps and doors in an Arena and checks that creatures reach, flee or
 * fail to reach the player as the map allows. Most tests place the walls first, then the
 * creatures, and step until a hit or a position shows the outcome. The siege compares two whole
 * runs with each other instead, and the search in the background has to be awaited in each frame.
 */
#include "ai/ExpensiveTargeterCombatControllerEntityAI.h"
#include "ai/TargetedMovingCombatControllerEntityAI.h"
#include "components/ComponentTiles.h"
#include "io/TagCompound.h"
#include "model/tiles/Tile.h"
#include "world/ThreadRequests.h"

#include "tests/entities/combat/Arena.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

namespace {

TargeterCombatControllerEntityAI &MindOf(CombatEntity &creature) {
	return creature.GetAI<TargeterCombatControllerEntityAI>();
}

// Asks whether nobody in particular could walk within the cell, and ignores the penalty that the
// call also hands out. Whatever else blocks the cell would count as a shut door too.
bool DoorIsShut(Arena &play, Vector2Int cell) {
	std::int32_t penalty;
	return !play.GetWorld().Entities().IsWalkableFrom(nullptr, cell, cell, penalty);
}

// The world's next random number and the places of a crowd after a siege.
std::vector<float> EndOfSiege(bool searchesAnew) {
	Arena play;
	// Four walls enclose the player at (64, 64) in a square from 61 to 67. The piece of wall at
	// (67, 64) has to give way to air before the door can take its place.
	play.Wall({61, 61}, {67, 61}).Wall({61, 67}, {67, 67}).Wall({61, 61}, {61, 67}).Wall({67, 61}, {67, 67});
	play.Place("air", {67, 64}).Place("wooden_door", {67, 64});
	play.StandFirm();
	std::vector<std::shared_ptr<CombatEntity>> crowd;
	// Sixteen steps of 22.5 degrees make a full circle of radius 8. The creatures 0 and 8 are
	// banshees, the other 14 skeletons.
	for (int i = 0; i < 16; i++)
		crowd.push_back(
			play.Creature(i % 8 ? "skeleton" : "banshee", Vector2(64, 64) + Utility::GetDirection(22.5f * i) * 8));

	// A cast to a reference throws std::bad_cast if the cell holds no door, so the siege cannot go
	// on without one.
	const auto &door = dynamic_cast<const IDoorTile &>(play.GetWorld().GetTileAsset(67, 64, 2));
	// Keeps every compound alive to the end. Otherwise a new one could get the address of a freed
	// one and look like the same data.
	std::vector<std::shared_ptr<const TagCompound>> papers;
	for (int step = 0; step < 900; step++) {
		// Turns the door every 70 steps: where it cannot be opened, it is closed.
		if (step % 70 == 0 && !door.TryOpenDoor(67, 64))
			door.TryCloseDoor(67, 64);
		// Steps 0, 220, 440 and so on set stone into the wall, steps 110, 330 and so on break it
		// open. With the door this changes the ways in again and again, so that a kept path can go
		// out of date.
		if (step % 110 == 0)
			play.Place(step % 220 ? "air" : "stone", {61, 63});
		// A mover searches its path anew when it gets new pathfindingData.
		if (searchesAnew) {
			papers.push_back(std::make_shared<TagCompound>());
			for (const auto &hunter : crowd)
				MindOf(*hunter).pathfindingData = papers.back();
		}
		play.Steps();
	}

	// The random number reveals a run that drew more or fewer numbers, even if all creatures stand
	// in the same places.
	std::vector<float> end{play.GetWorld().Random().NextFloat01()};
	for (const auto &hunter : crowd)
		end.insert(end.end(), {hunter->position.x, hunter->position.y});
	return end;
}

} // namespace

TEST_CASE("walking: hunters find their way round corners and through gaps") {
	// Each wall is given by two opposite corners and fills the cells between them. The tunnel, for
	// example, leaves only the row y = 65 open from x = 66 to 70.
	struct Course {
		const char *name;
		std::vector<std::pair<Vector2Int, Vector2Int>> walls;
		Vector2 start;
	};
	const Course courses[] = {
		{"round the end of an upright wall", {{{67, 61}, {67, 67}}}, {70, 64}},
		{"round the end of a lying wall", {{{61, 67}, {67, 67}}}, {64, 70}},
		{"out of a corner", {{{67, 64}, {67, 67}}, {{67, 64}, {70, 64}}}, {68.2f, 65.2f}},
		{"leftwards through a gap", {{{67, 50}, {67, 65}}, {{67, 67}, {67, 80}}}, {71, 62.6f}},
		{"rightwards through a gap", {{{61, 50}, {61, 61}}, {{61, 63}, {61, 80}}}, {57, 65.4f}},
		{"down through a gap", {{{50, 67}, {65, 67}}, {{67, 67}, {80, 67}}}, {62.6f, 70}},
		{"up through a gap", {{{50, 61}, {61, 61}}, {{63, 61}, {80, 61}}}, {65.4f, 58}},
		{"along a tunnel", {{{66, 50}, {70, 64}}, {{66, 66}, {70, 80}}}, {73, 63}},
	};
	for (const char *kind : {"skeleton", "spider", "moving_ice"})
		for (const Course &course : courses) {
			CAPTURE(kind);
			CAPTURE(course.name);
			// Each of the 24 pairs of creature and course gets its own arena, so that no walls or
			// hits carry over.
			Arena play;
			for (const auto &[from, to] : course.walls)
				play.Wall(from, to);
			play.StandFirm().Creature(kind, course.start);
			CHECK(play.Until([&] { return play.hitsTaken > 0; }, 15));
		}
}

TEST_CASE("walking: a walled-in player is safe from all but ghosts") {
	Arena play;
	play.Wall({62, 62}, {66, 62}).Wall({62, 66}, {66, 66}).Wall({62, 62}, {62, 66}).Wall({66, 62}, {66, 66});
	play.StandFirm();
	for (const char *kind : {"skeleton", "troll_archer", "solar_spitter", "troll_assasin", "dense_rock_golem"})
		play.Creature(kind, {68, 64});
	play.Seconds(15);
	CHECK(play.hitsTaken == 0);

	// Shows that the player could be hurt all along, so that the zero above is owed to the walls.
	play.Creature("banshee", {69, 64});
	CHECK(play.Until([&] { return play.hitsTaken > 0; }, 5));
}

TEST_CASE("walking: a hunter takes a way that opens while it waits") {
	Arena play;
	play.Wall({66, 40}, {66, 90}).StandFirm();
	const auto skeleton = play.Creature("skeleton", {67, 64});
	// Without wandering the skeleton really waits at the wall. A wandering target that is already
	// chosen has to go too, or it could still walk there.
	MindOf(*skeleton).enableWandering = false;
	MindOf(*skeleton).targetWanderingPosition.reset();
	play.Seconds(12).Place("air", {66, 65});
	CHECK(play.Until([&] { return play.hitsTaken > 0; }, 5));
}

TEST_CASE("walking: a path that is kept leads to the same place as one that is searched in every step") {
	// The comparison is exact, over 33 numbers: the random one and two coordinates for each of 16
	// creatures. Keeping a path may save work, but must not change the outcome at all.
	CHECK(EndOfSiege(false) == EndOfSiege(true));
}

TEST_CASE("walking: zombies are twice as fast by night") {
	Arena play;
	const auto zombie = play.Creature("elf_zombie", {78, 64});
	play.SetHour(12).Steps(2);
	// Compares with the creature's own speed, so the test stays valid when that value is tuned.
	CHECK(zombie->GetVelocity().Length() == doctest::Approx(zombie->stats.speed));
	play.SetHour(23).Steps(2);
	CHECK(zombie->GetVelocity().Length() == doctest::Approx(2 * zombie->stats.speed));
	CHECK(zombie->flipX);
}

TEST_CASE("walking: the timid flee what can get at them, also at the edge of the map") {
	Arena play;
	play.Wall({5, 0}, {5, 12}).Teleport({3, 3});
	// Both are about equally near to the player, 3 and 2.83 away. What differs is the wall at x =
	// 5, which shields only the first.
	const auto safe = play.Dummy("skeleton", {6, 3}), cornered = play.Dummy("skeleton", {1, 1});
	MindOf(*safe).fleeingFamily = MindOf(*cornered).fleeingFamily = {FamilyId::player};
	play.Steps();
	CHECK(MindOf(*cornered).targetFleeingPosition);
	play.Seconds(10);
	CHECK(safe->GetPosition() == Vector2(6, 3));
	CHECK(cornered->GetPosition() != Vector2(1, 1));
}

TEST_CASE("walking: two who use doors both get through, and shut it") {
	Arena play;
	play.Wall({68, 50}, {68, 63}).Wall({68, 65}, {68, 80}).Place("wooden_door", {68, 64});
	play.StandFirm();
	const auto key = std::make_shared<TagCompound>();
	key->SetSerialize("can_open_door", true);
	const auto walkers = {play.Creature("ent", {70, 64}), play.Creature("ent", {70.8f, 64})};
	// Without the key and usesDoors the door must stay shut; this gives the later passage its
	// meaning.
	play.Seconds(2);
	CHECK(DoorIsShut(play, {68, 64}));

	for (const auto &walker : walkers) {
		MindOf(*walker).pathfindingData = key;
		walker->GetAI<TargetedMovingCombatControllerEntityAI>().usesDoors = true;
	}
	// The door is at x = 68, so a position below 67 means that the walker has left its cell.
	CHECK(play.Until([&] { return std::ranges::all_of(walkers, [](auto &one) { return one->position.x < 67; }); }, 15));
	CHECK(DoorIsShut(play, {68, 64}));
}

TEST_CASE("walking: a long way is searched in the background, also for one who does not live to see it") {
	Arena play;
	play.Wall({70, 50}, {70, 78});
	const auto walker = play.Dummy("skeleton", {66, 66}), doomed = play.Dummy("skeleton", {60, 60});
	// The return type has to be a reference: plain auto would give a copy, which would not change
	// with the AI that the creature uses.
	const auto lead = [](CombatEntity & creature) -> auto & {
		auto &guide = creature.AddAI<ExpensiveTargeterCombatControllerEntityAI>();
		guide.expensivePathfindIsActive = true;
		guide.expensivePathfindPosition = {76, 64};
		return guide;
	};
	const auto &guide = lead(*walker);
	lead(*doomed);
	play.Steps();
	// Goes right after the step in which its search could begin, so that a result may arrive for a
	// creature that is already destroyed.
	doomed->Destroy();

	// The skeleton's own targeter is switched off, and only passes on where the guide leads.
	MindOf(*walker).SetActive(false);
	const Subscription follow =
		play.onFrame.Listen([&] { MindOf(*walker).targetMovePosition = guide.targetMovePosition; });
	// Waits for the background job in each frame, so that the outcome does not hang on how fast
	// the other thread is.
	const Subscription patience = play.onFrame.Listen([&] { play.GetWorld().Requests().AwaitJob(); });
	REQUIRE(play.Until([&] { return guide.IsLongPathCompleted(); }, 1));
	// The goal stands at the front of the path, not the next step.
	CHECK(guide.LongPath().front() == Vector2Int{76, 64});
	CHECK(play.Until([&] { return Distance(walker->position, {76, 64}) < 0.8f; }, 60));
}

TEST_CASE("walking: no leap, roll or teleport ends in a wall or off the map") {
	for (const char *kind : {"mother_spider", "troll_assasin", "solar_golem", "troll_cultist"}) {
		CAPTURE(kind);
		Arena play;
		play.Wall({5, 0}, {12, 9}).Teleport({4, 2});
		play.StandFirm();
		const auto creature = play.Creature(kind, {1, 2});
		int stepsInWall = 0;
		for (int step = 0; step < 1500; step++) {
			play.Steps();
			// Counts steps in a row and starts from zero as soon as the creature is out of the
			// wall, so that several short leaps do not add up.
			stepsInWall = play.IsInWall(*creature) ? stepsInWall + 1 : 0;
			REQUIRE(stepsInWall < 55); // a leap may cross a wall, but takes fewer steps
			REQUIRE(creature->position.x > -0.5f);
			REQUIRE(creature->position.y > -0.5f);
		}
		// A creature that never attacked would pass all the checks above, so it must have hit at
		// least once.
		CHECK(play.hitsTaken > 0);
	}
}
