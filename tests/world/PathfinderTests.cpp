/*
 * Walls in small areas with stone and checks the paths, diagonal steps and closed rooms that the
 * search finds there. Paths run backwards, from the cell reached to the start, and include both
 * ends. When the goal is out of reach, the path leads to the nearest cell found instead.
 */
#include "entities/WorldEntity.h"
#include "tests/Play.h"
#include "world/Pathfinder.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Sets only the rim of a square: radius 2 takes 16 stones and leaves 3 by 3 cells free.
void WallIn(Play &play, Vector2Int center, int radius) {
	for (int x = -radius; x <= radius; x++)
		for (int y = -radius; y <= radius; y++)
			if (std::max(std::abs(x), std::abs(y)) == radius)
				play.Place("stone", center + Vector2Int{x, y});
}

} // namespace

TEST_CASE("Pathfinder: leads around walls, or as near as it gets") {
	Play play;
	Pathfinder finder;
	Pathfinder::Path path;
	WallIn(play, {20, 20}, 2);

	// Both positions round to the cell {10, 10}, so the path is that cell alone.
	finder.GetAstarPathfind(path, nullptr, {10.2f, 10}, {9.8f, 10}, 5, 75);
	CHECK(path == Pathfinder::Path{{10, 10}});
	finder.GetAstarPathfindIgnoreTile(path, {17, 18}, {20, 20}, 100, 100);
	CHECK(path.size() == 4);
	CHECK(path.front() == Vector2Int{20, 20});

	finder.GetAstarPathfind(path, nullptr, {14, 20}, {20, 20}, 150, 300);
	// The wall's left side is at x = 18, so this is the last free cell before it.
	CHECK(path.front() == Vector2Int{17, 20});

	play.Place("air", {22, 20});
	finder.GetAstarPathfind(path, nullptr, {14, 20}, {20, 20}, 150, 300);
	CHECK(path.front() == Vector2Int{20, 20});
	CHECK(path.back() == Vector2Int{14, 20});
	for (std::size_t i = 1; i < path.size(); i++) {
		CHECK(play.Tile(path[i]) == "air");
		CHECK(std::max(std::abs(path[i].x - path[i - 1].x), std::abs(path[i].y - path[i - 1].y)) == 1);
	}
	// The way round is too long for such a short search.
	finder.GetAstarPathfind(path, nullptr, {14, 20}, {20, 20}, 5, 75);
	CHECK(path.front() == Vector2Int{17, 20});
}

TEST_CASE("Pathfinder: cutting a corner costs more, and nobody squeezes between two") {
	Play play;
	std::int32_t penalty;
	// `penalty` has no value until the call sets it, so the checks read it after `canStep()`.
	const auto canStep = [&] { return World::MainEntity().IsWalkableNeighbour(nullptr, {10, 10}, {11, 11}, penalty); };
	CHECK((canStep() && penalty == 0));
	play.Place("stone", {11, 10});
	CHECK((canStep() && penalty == 20));
	play.Place("stone", {10, 11});
	CHECK_FALSE(canStep());
}

TEST_CASE("Pathfinder: a room is closed on all sides, and not too large") {
	Play play;
	Pathfinder finder;
	Pathfinder::Room room;
	WallIn(play, {20, 20}, 2);
	CHECK_FALSE(finder.SearchClaims({20, 20}, room, 8));
	CHECK_FALSE(finder.SearchClaims({22, 20}, room, 80));
	CHECK(finder.SearchClaims({20, 20}, room, 9));
	CHECK(room.claims.Count() == 9);
	// Three on each side: the four corners touch no floor cell directly and are not counted.
	CHECK(room.walls.Count() == 12);

	play.Place("air", {22, 20});
	CHECK_FALSE(finder.SearchClaims({20, 20}, room, 80));
	WallIn(play, {1, 50}, 1);
	play.Place("air", {0, 50});
	// Only two cells are free here, but the opening lies on the map's edge, which does not count
	// as a wall.
	CHECK_FALSE(finder.SearchClaims({1, 50}, room, 80));
}

TEST_CASE("Pathfinder: an obstacle in a room's wall is a hole, one inside is none") {
	Pathfinder::Room room;
	for (const Vector2Int cell : {Vector2Int{-1, 0}, {1, 0}, {0, 1}, {0, -1}})
		room.claims.Add(cell);
	room.obstacles.Add({0, 0});
	room.obstacles.Add({2, 0});
	OrderedSet<Vector2Int> holes;
	// {0, 0} has floor on all four sides, while {2, 0} touches it only at {1, 0}.
	CHECK(room.HolesCount(holes) == 1);
	CHECK(holes.Contains({2, 0}));
}
