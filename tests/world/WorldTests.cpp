/*
 * Checks the world as a whole: digging, creation from a seed, coordinates, active chunks, pauses,
 * failed steps, requests to worker threads and short-lived buffers. A Play drives the world step
 * by step in game time. Jobs on a worker run in real time instead, so the cases that need their
 * results step until the callback has come, or use semaphores to know how far a job is.
 */
#include "tests/Play.h"

#include "engine/system/Thread.h"
#include "foundation/Format.h"
#include "tests/Patience.h"
#include "tests/world/ClosingView.h"
#include "world/ActiveChunks.h"
#include "world/ThreadRequests.h"
#include "world/WorldBuffer.h"
#include "world/WorldGenerationConfig.h"
#include "world/WorldTime.h"
#include "world/tiles/CellSquare.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Unlike Play::Until, has its limit in real time, because a worker's job takes real time.
void StepUntilReal(Play &play, const std::function<bool()> &condition) {
	// The condition is asked before each step, so no further step is made once it holds.
	Await([&] { return condition() || (play.Steps(), false); }, "the end of a job");
}

} // namespace

TEST_CASE("world: a stone is dug up, for the host, for a guest and after a load") {
	Play play({.mode = hosting});
	play.Give("iron_pickaxe").Place("stone", {65, 64}).Press({65, 64}).Seconds(6);
	CHECK(play.Tile({65, 64}) == "air");
	// The block may still lie on the ground or be picked up already; together there must be
	// exactly one.
	CHECK(play.Count("stone_block") + play.Lying("stone_block") == 1);
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
	const Digest loaded = play.SaveAndLoad();
	CHECK(loaded.tiles == host.tiles);
	CHECK(loaded.inventories == host.inventories);
}

TEST_CASE("world: a seed gives its hash and its random") {
	Play play;
	const auto create = [&](const std::string &seed) -> World & {
		World &world = play.FreshWorld();
		world.Create({64, 64, seed, "Home"});
		return world;
	};
	// Two sums start at 5381, and the characters go to them in turn, each sum being multiplied by
	// 33 and then xored. Here one takes a and c and ends at 5860903, the other takes b and ends at
	// 177607; 5860903 + 177607 * 1566083941 is 1099313834 in 32 bits.
	CHECK(create("abc").SeedHash() == 1099313834);
	// The first number must match, so creating the world may not draw from this random.
	CHECK(play.GetWorld().Random().NextInt() == TolvarenRandom(1099313834).NextInt());
	// U+1F332 counts as its two UTF-16 units.
	CHECK(create("\U0001F332").SeedHash() == std::int32_t((5381u * 33 ^ 0xd83c) + (5381u * 33 ^ 0xdf32) * 1566083941));
	CHECK(create("").seed.size() == 12);
	// The size is a good one; what is refused is a second Create on the same world.
	CHECK_THROWS(play.GetWorld().Create({64, 64}));
	// A side must be a positive multiple of 64, and 4160, which is 65 chunks, is already too long.
	for (const int side : {0, -64, 100, 4160})
		CHECK_THROWS_AS(play.FreshWorld().Create({64, side}), OutOfRangeError);
}

TEST_CASE("world: points lie in cells and chunks") {
	// Halves go to the even neighbour: 0.5 and -0.5 to 0, but 1.5 and 2.5 both to 2.
	CHECK(World::GetWorldPositionIndex({0.5f, -0.5f}) == Vector2Int{0, 0});
	CHECK(World::GetWorldPositionIndex({1.5f, 2.5f}) == Vector2Int{2, 2});
	CHECK(World::GetWorldPositionIndex({-1.5f, 0.49f}) == Vector2Int{-2, 0});
	CHECK(World::GetChunkIndexPosition(63, 64) == Vector2Int{0, 1});
	// A point finds its chunk by rounding down, without going through its cell: 63.6 lies in cell
	// 64 but still in chunk 0, and -0.1 in chunk -1.
	CHECK(World::GetChunkIndexPosition({-0.1f, 63.6f}) == Vector2Int{-1, 0});

	const Play play;
	const World &world = play.GetWorld();
	CHECK(world.GetChunkIndexPositionClamped({-0.1f, 500}) == Vector2Int{0, 1});
	// Such values do not fit an int, for which a plain cast has no defined result, so they must
	// end in a cell outside the world.
	for (const float absurd : {NAN, INFINITY, -INFINITY, 1e30f}) {
		const Vector2Int cell = World::GetWorldPositionIndex({absurd, 5});
		CHECK_FALSE(world.WithinBounds(cell.x, cell.y));
	}
}

TEST_CASE("world: the chunks around the players are active") {
	Play play({.width = 320, .mode = hosting});
	const auto nameOf = [](Vector2Int chunk) { return Format("{0}{1} ", chunk.x, chunk.y); };
	const auto active = [&] {
		std::string names;
		// Walks the chunks in a fixed order, so the text does not depend on the order in which the
		// active ones are kept.
		for (const Vector2Int chunk : CellSquare({2, 2}, 3))
			if (play.GetWorld().Chunks().All().Contains(chunk))
				names += nameOf(chunk);
		return names;
	};
	std::string raised;
	play.GetWorld().onChunkActivate.Add([&](Vector2Int chunk) { raised += nameOf(chunk); });

	// The guest stays in chunk (2, 2), and keeps the chunks around it active.
	play.Teleport({200, 160}).Steps(2);
	// The player now stands in chunk (3, 2). Its neighbours in columns 2 and 3 were active for the
	// guest already, so only column 4 is raised.
	CHECK(std::exchange(raised, "") == "41 42 43 ");
	CHECK(active() == "11 12 13 21 22 23 31 32 33 41 42 43 ");
	play.Leave(play.FirstGuest()).Steps(2);
	CHECK(active() == "21 22 23 31 32 33 41 42 43 ");
	play.Teleport({-0.3f, 5}).Steps();
	// The player is just outside, in chunk (-1, 0), and of the chunks around that one only these
	// two are in the world.
	CHECK(raised == "00 01 ");
	CHECK(active() == raised);
}

TEST_CASE("world: in a pause requests go on, but neither the clock nor quick saves") {
	Play play;
	World &world = play.GetWorld();
	world.isPaused = true;
	const double second = world.Time().second;
	bool succeeded = false;
	REQUIRE(world.RequestOnThread(
		"job", [] {}, [&] { succeeded = true; }, {}, 5));
	StepUntilReal(play, [&] { return succeeded; });
	// Longer than the minute after which a running world makes a quick save.
	play.Seconds(61);
	CHECK(world.Time().second == second);
	CHECK(play.quickSaves == 0);
}

TEST_CASE("world: after a step has failed there is no other, and it closes once") {
	Play play({.width = 256});
	World &world = play.GetWorld();
	world.onChunkActivate.Add([](Vector2Int) { throw Error("Broken"); });
	CHECK_THROWS_WITH(play.Teleport({5, 5}).Steps(), doctest::Contains("Broken"));
	const double second = world.Time().second;
	// These steps neither throw nor move the clock: the world stands still after the failure.
	play.Steps(3);
	CHECK(world.Time().second == second);

	int closed = 0;
	ClosingView view([&] { closed++; });
	world.view = &view;
	world.Close();
	world.Close();
	CHECK(closed == 1);
	CHECK_THROWS(World::Main());
}

TEST_CASE("world: every request ends in one callback") {
	std::string told;
	// Declared before the play, as told is, so that they outlive the world whose jobs and
	// callbacks use them.
	engine::Semaphore started(0, 1), mayEnd(0, 1);
	Play play;
	World &world = play.GetWorld();
	const auto ask = [&](const std::string &key, std::function<void()> job, float timeOut = 1e6f) {
		return world.RequestOnThread(
			key, std::move(job), [&told, key] { told += "+" + key; }, [&told, key] { told += "-" + key; }, timeOut);
	};

	SUBCASE("in the order of asking; a failure and a long wait cost only themselves") {
		CHECK(ask(
			"a", [&] { mayEnd.Wait(); }, 0.1f));
		// The key is still taken by the first request, so this one is refused and gets no
		// callback.
		CHECK_FALSE(ask("a", [] {}));
		ask(
			"b", [] {}, 0.5f);
		ask("c", [] { throw Error("No path"); });
		ask("d", [] {});
		ask("e", [] {});
		world.RequestCancelMethod("d");
		play.Seconds(1);
		// By now b has waited too long and d is cancelled, but both are reported only after a,
		// which was asked for first.
		CHECK(told == "");
		mayEnd.Release();
		StepUntilReal(play, [&] { return told.size() == 10; });
		CHECK(told == "+a-b-c-d+e");
	}
	SUBCASE("a running job is interrupted") {
		ask("a", [&] {
			started.Release();
			engine::ThisThread::Sleep(1'000'000);
		});
		play.Steps();
		// Without this wait the cancel could come before the job has begun, and would not show
		// that a running one is interrupted.
		started.Wait();
		world.RequestCancelMethod("a");
		play.Steps();
		CHECK(told == "-a");
	}
	SUBCASE("but not when there are too many, or the world ends") {
		for (std::size_t i = 0; i < ThreadRequests::maxThreadRequest; i++)
			CHECK(ask(std::to_string(i), [] { engine::ThisThread::Sleep(1'000'000); }));
		CHECK_FALSE(ask("one more", [] {}));
		play.Steps().GetWorld().Close();
		// Neither the refused request nor those cut off by closing call back.
		CHECK(told == "");
	}
}

TEST_CASE("world: buffered bytes fade") {
	Play play;
	WorldBuffer &buffer = play.GetWorld().Buffer();
	buffer.WriteByteTickBuffer("short", 1, 5);
	// Replaces value and lifetime together: after one step the key is empty, and the 1 with its
	// five ticks does not come back.
	buffer.WriteByteTickBuffer("short", 2, 1);
	buffer.WriteByteTickBuffer("long", 3, 2);
	CHECK(buffer.GetByteTickBuffer("short", 9) == 2);
	play.Steps();
	CHECK(buffer.GetByteTickBuffer("short", 9) == 9);
	CHECK(buffer.GetByteTickBuffer("long", 9) == 3);
	play.Steps();
	CHECK(buffer.GetByteTickBuffer("long", 9) == 9);
}
