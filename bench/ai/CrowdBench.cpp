// Steps of a host with five guests among hundreds of creatures.
#include "ai/TargetedMovingCombatControllerEntityAI.h"
#include "bench/Allocations.h"
#include "bench/Bench.h"
#include "bench/app/BenchGame.h"
#include "engine/Clock.h"
#include "engine/physics/PhysicsWorld.h"
#include "player/PlayerMovement.h"
#include "player/WorldPlayer.h"

#include "tests/entities/combat/Arena.h"

namespace {

using namespace tolvaren;
using test::Arena;

// Also the size of the sample: sorted times are read at 250 / 2 = 125 and 250 * 19 / 20 = 237, and
// MeasureCrowd reports the allocations against this number.
constexpr int timedSteps = 250;

// Times in milliseconds: medians unless noted, so that a few steps slowed by other programs hardly count.
struct StepCost {
	double rules = 0;
	double physics = 0;
	double slowRules = 0;        // the 95th percentile
	std::size_t allocations = 0; // of all timed steps
};

// Takes `between` by value, so a callable with its own counter starts afresh in every call. The
// vectors get their full size before the loop, which keeps their memory out of the allocation
// count.
template<class Between> StepCost TimeSteps(World &world, Between between) {
	std::vector<double> rules(timedSteps), physics(timedSteps);
	StepCost cost;
	for (int step = 0; step < timedSteps; step++) {
		// Runs before the count is read and the clocks start, so its cost is in none of the
		// figures.
		between();
		const std::size_t before = bench::AllocationsSoFar();
		rules[step] = bench::BestOf(1, [&] { world.FixedUpdate(); });
		physics[step] = bench::BestOf(1, [] { engine::PhysicsWorld::Step(engine::Clock::fixedStep); });
		cost.allocations += bench::AllocationsSoFar() - before;
	}
	std::ranges::sort(rules);
	std::ranges::sort(physics);
	cost.rules = rules[timedSteps / 2];
	cost.slowRules = rules[timedSteps * 19 / 20];
	cost.physics = physics[timedSteps / 2];
	return cost;
}

// With {44, 44} and a stride of {10, 10} the guests stand at 44, 54, 64, 74 and 84 on the
// diagonal, right across the crowd.
void SeatFiveGuests(Arena &play, Vector2 first, Vector2 stride) {
	play.FirstGuest().Player().movement.SetPosition(first);
	for (int i = 1; i < 5; i++)
		play.SeatGuest().Player().movement.SetPosition(first + stride * static_cast<float>(i));
}

CombatEntity &Queue(World &world, std::string_view kind, Vector2 place) {
	return *world.Entities().ServerQueueSpawnEntity<CombatEntity>(EntityContent::GetID(kind), place);
}

// Creatures that walk to and fro between scattered rocks, without targets or paths.
StepCost TimeCrowd(int count, float side) {
	// Declared before the arena and so destroyed after it: the data folder outlasts the world.
	const bench::BenchGame game;
	Arena play({.mode = hosting});
	World &world = play.GetWorld();
	SeatFiveGuests(play, {44, 44}, {10, 10});
	TolvarenRandom random(1);
	const auto anywhere = [&] {
		return Vector2{64 + random.NextFloat(-side, side) / 2, 64 + random.NextFloat(-side, side) / 2};
	};
	for (int i = 0; i < count / 3; i++)
		play.Place("stone", World::GetWorldPositionIndex(anywhere()));

	std::vector<CombatEntity *> crowd;
	for (int i = 0; i < count; i++) {
		CombatEntity &creature = *crowd.emplace_back(&Queue(world, "skeleton", anywhere()));
		creature.GetAI<TargeterCombatControllerEntityAI>().SetActive(false);
		creature.GetAI<TargeterCombatControllerEntityAI>().targetFamily.clear();
		creature.GetAI<TargetedMovingCombatControllerEntityAI>().SetActive(false);
		// Nothing but `turn` changes this afterwards, and it flips the sign only.
		creature.entityVelocity = random.NextNormVec2() * 2;
	}
	// Messages are still written, but not sent.
	Message::route = nullptr;
	// TimeSteps copies this with `step` at 0, so both runs flip the crowd before their steps 50,
	// 100, 150, 200 and 250.
	const auto turn = [&, step = 0]() mutable {
		if (++step % 50 == 0)
			for (CombatEntity *creature : crowd)
				creature->entityVelocity *= -1;
	};
	// A run whose result is dropped, so that one-time work, such as handling the queued spawns,
	// stays out of the figures.
	TimeSteps(world, turn);
	return TimeSteps(world, turn);
}

void MeasureCrowd() {
	// 70.7 is about 50 times the root of 2, so twice the creatures and rocks share twice the area
	// at the same density. Cost that grows in step with the count gives a ratio near 2.
	const StepCost few = TimeCrowd(300, 50), many = TimeCrowd(600, 70.7f);
	bench::Report("a step with 300 walkers", few.rules + few.physics, "its physics", few.physics, 8);
	bench::Report("600 on twice the area", many.rules + many.physics, "300", few.rules + few.physics, 2.3);
	bench::Report("allocations", static_cast<double>(few.allocations), "steps", timedSteps, 0, "  ");
}

// The player stands in a small hut; the guests stand so far away that hardly any creature hunts them.
void MeasureSiege() {
	const bench::BenchGame game;
	Arena play({.mode = hosting});
	World &world = play.GetWorld();
	SeatFiveGuests(play, {56, 30}, {4, 0});
	play.Wall({62, 62}, {66, 62}).Wall({62, 66}, {66, 66}).Wall({62, 62}, {62, 66}).Wall({66, 62}, {66, 66});

	TolvarenRandom random(1);
	const char *kinds[] = {"skeleton", "elf_zombie", "spider", "troll_warrior", "mummy", "troll_archer", "rock_golem"};
	// Spawns in a ring from 4.5 to 10 around the hut's middle. The hut's corners are about 2.8
	// away, so nothing starts inside.
	for (int i = 0; i < 300; i++)
		Queue(world, kinds[i % std::size(kinds)], Vector2{64, 64} + random.NextNormVec2() * random.NextFloat(4.5f, 10));

	// Both phases run on the same world: the second measures steps 251 to 500.
	for (const char *phase : {"a step while 300 close in", "a step when most have given up"}) {
		const StepCost cost = TimeSteps(world, [] {});
		bench::Report(phase, cost.rules + cost.physics, "the time of a step", 20, 0.5);
		bench::Report("  one in twenty", cost.slowRules + cost.physics, "the time of a step", 20);
	}
}

const bench::Benchmark crowd{"crowd", MeasureCrowd};
const bench::Benchmark siege{"siege", MeasureSiege};

} // namespace
