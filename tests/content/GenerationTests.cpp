/*
 * Makes worlds from given seeds and judges them by what lies in their cells, by their saved bytes
 * or by their digests. Several cases stop after a set number of generation passes, so that what
 * later passes build cannot disturb the counts. Census sweeps a world once and keeps the counts by
 * name, which the cases then compare with exact numbers or with ranges.
 */
#include "components/ChestWorldComponent.h"
#include "components/TileGrowthWorldComponent.h"
#include "content/worldgen/BaseTileWorldGeneration.h"
#include "content/worldgen/Terrain.h"
#include "model/items/Item.h"
#include "world/WorldGenerationConfig.h"
#include "world/tiles/CellSquare.h"

#include "tests/Play.h"

#include <doctest/doctest.h>

#include <map>
#include <set>

using namespace tolvaren;

namespace {

constexpr std::size_t landPasses = 7; // those before the villages are built

// A snapshot: the whole sweep happens in the constructor, so a later change to the world does not
// show here. A name that was not met reads as 0 through the map's operator[], which is why the
// maps cannot be const. In slots each chest slot adds one, whatever the size of its stack.
struct Census {
	std::map<std::string, int> floors, blocks, objects, slots;

	explicit Census(World &world) {
		Terrain(world).Sweep([&](int x, int y) {
			floors[world.GetTileAsset(x, y, 0).idName]++;
			blocks[world.GetTileAsset(x, y, 1).idName]++;
			const std::string &object = world.GetTileAsset(x, y, 2).idName;
			objects[object]++;
			if (object == "wooden_chest")
				for (const ItemInfo &slot : world.GetComponent<ChestWorldComponent>().ReadChestItems(x, y))
					slots[slot.GetItem().idName]++;
		});
	}
};

} // namespace

TEST_CASE("Generation: the hills of a seed stay what they are") {
	Play play({.width = 64});
	World &world = play.FreshWorld();
	world.Create({1024, 1024, "abc", "Hills"});
	const Terrain terrain(world);
	Reference<std::string> progress;
	BaseTileWorldGeneration::RaiseHills(terrain, progress);

	int blocks = 0;
	terrain.Sweep([&](int x, int y) { blocks += terrain.Block(x, y) != 0; });
	CHECK(blocks == 294877);
	// The next random number tells how many were drawn before it. One draw more or less while the
	// hills are raised would change it, even if the number of blocks came out the same.
	CHECK(world.Random().NextInt() == 484354872);
	CHECK(progress.Get().ends_with(" (6)"));
}

TEST_CASE("Generation: one seed gives one world, byte for byte") {
	Play play({.width = 64});
	// All three worlds are made in the same Play, so the last comparison also shows that nothing
	// of an earlier world leaks into a later one.
	const auto make = [&](const char *seed) {
		play.Generate(256, seed);
		return play.SavedBytes();
	};
	const std::vector<std::uint8_t> first = make("Home");
	// The inner parentheses reduce the comparison to a bool, so doctest need not print two long
	// byte vectors.
	CHECK((make("home") != first));
	CHECK((make("Home") == first));
}

TEST_CASE("Generation: a world has its share of every region, and a square to wake up in") {
	Play play({.width = 64});
	World &world = play.Generate(1024, "abc", landPasses);
	Census census(world);

	// Both limits are exclusive. One percent of 1024 x 1024 cells is about 10486 cells.
	const struct {
		const char *floor;
		double least, most; // percent
	} shares[] = {{"grass", 44, 57}, {"sand", 12, 22}, {"snow", 13, 22}, {"stone", 3, 7}, {"water", 4.5, 6.5},
		{"ice", 0.5, 2.5}, {"granite", 0.5, 1.5}, {"marble", 0.5, 1.5}};
	const auto percent = [](int cells) { return cells * 100.0 / (1024 * 1024); };
	for (const auto &[floor, least, most] : shares) {
		CAPTURE(std::string(floor));
		CHECK(percent(census.floors[floor]) > least);
		CHECK(percent(census.floors[floor]) < most);
	}
	// The share of cells with a block. doctest's epsilon is relative, so 0.03 allows about 0.8
	// either way, roughly 25.2 to 26.8 percent.
	CHECK(100 - percent(census.blocks["air"]) == doctest::Approx(26).epsilon(0.03));
	CHECK(census.objects["wooden_chest"] >= 230);
	CHECK(census.objects["wooden_chest"] <= 310);

	CHECK(census.floors["atomic_dense_stone"] == 25);
	CHECK(census.blocks["atomic_dense_air"] == 25);
	// One less than the 25 floors and blocks, because the torch checked below takes the centre
	// cell.
	CHECK(census.objects["atomic_dense_debris"] == 24);
	CHECK(play.Tile({512, 512}) == "atomic_dense_torch");

	int barePlants = 0, thingsInLakes = 0;
	Terrain(world).Sweep([&](int x, int y) {
		const auto fruits = world.GetComponent<TileGrowthWorldComponent>().TryGetGrowthPoint({x, y, 2});
		// Cells without a growth point do not count. A plant is wrong if its point is below 1 or
		// differs from its picture: point 2 with picture 1 adds one.
		barePlants += fruits && (fruits < 1 || fruits != world.GetTileTextureIDUnchecked(x, y, 2));
		const std::string &floor = world.GetTileAsset(x, y, 0).idName;
		thingsInLakes += (floor == "water" || floor == "ice") && play.Tile({x, y}) != "air";
	});
	CHECK(census.objects["snow_berry_bush"] > 0);
	CHECK(barePlants == 0);
	CHECK(thingsInLakes == 0);
}

TEST_CASE("Generation: a world with a random seed begins in mild land, away from stone") {
	constexpr std::size_t groundPasses = 5; // up to the stone
	// The inner square allows no stone, the wider one does. Sand or snow in either fails the test.
	const struct {
		int reach;
		std::set<std::string> floors;
	} surroundings[] = {{15, {"grass", "water"}}, {30, {"grass", "water", "stone"}}};
	Play play({.width = 64});
	for (int round = 0; round < 20; round++) {
		const World &world = play.Generate(256, "", groundPasses);
		// The test does not choose the seed, so a failure has to name it before that world can be
		// made again.
		CAPTURE(world.seed);
		for (const auto &[reach, floors] : surroundings)
			for (const Vector2Int cell : CellSquare({128, 128}, reach)) {
				const std::string &floor = world.GetTileAsset(cell.x, cell.y, 0).idName;
				REQUIRE_MESSAGE(floors.contains(floor), floor);
			}
	}
}

TEST_CASE("Generation: a small desert gets more chests, and two of each rare thing") {
	Play play({.width = 64});
	// Looks for a desert, so that the test does not depend on the shape of the noise.
	for (int seed = 0; seed < 50; seed++) {
		// 4000 of the 128 x 128 = 16384 cells is nearly a quarter of the world.
		Census census(play.Generate(128, std::to_string(seed), landPasses));
		// Skips a desert in the centre, where the starting square could replace a chest.
		if (census.floors["sand"] < 4000 || play.Tile({64, 67}, 0) == "sand")
			continue;
		CHECK(census.objects["wooden_chest"] >= 25);
		for (const char *rare : {"lost_necklace", "dune_tome", "ancient_basher"})
			CHECK_MESSAGE(census.slots[rare] >= 2, std::string(rare));
		// The first world that fits is enough. If no seed fits, the loop runs out and the test
		// fails, so it cannot pass without having checked a desert.
		return;
	}
	FAIL("None of these worlds has a desert.");
}

TEST_CASE("Generation: a new world is loaded and streamed as it was made") {
	Play play({.width = 64, .mode = hosting});
	play.Generate(192, "abc", landPasses);
	// Taken before the load, which replaces the world. The tiles are then compared across all
	// three stages, the components between host and guest.
	const std::string tiles = play.Digest().tiles;
	const Digest host = play.Load(play.SavedBytes());
	CHECK(host.tiles == tiles);
	const Digest guest = play.ReplayAsGuest();
	CHECK(guest.tiles == tiles);
	CHECK(guest.components == host.components);
}
