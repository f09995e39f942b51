/*
 * Founds villages in small worlds and follows them through claiming land, finding houses, taking
 * in villagers, saving and loading. Most tests set up land and houses with `Hamlet` and then call
 * the village directly, or step the whole world where elves have to move. A claim reaches 35 cells
 * to each side of the statue, and many coordinates below follow from that. After a load, villages
 * are looked up again by the statue's cell, and references from before are left alone.
 */
#include "components/TileValueComponent.h"
#include "engine/Clock.h"
#include "entities/WorldEntity.h"
#include "io/DataContainer.h"
#include "io/TagCompound.h"
#include "model/actors/CallerWorld.h"
#include "model/items/LootTable.h"
#include "villages/VillageBuilder.h"
#include "world/ThreadRequests.h"

#include "tests/villages/Hamlet.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <array>

using namespace tolvaren;

namespace {

int LookOfStatue(const Hamlet &play, Vector2Int cell) {
	// Starts at a value that no test expects, so a statue that leaves the look untouched is
	// noticed.
	std::uint8_t look = 99;
	play.GetWorld().GetTileAsset(cell.x, cell.y, 2).AnimationModifyDrawSettings(cell.x, cell.y, look);
	return look;
}

// Updates this village alone, without stepping the world, until the condition holds or 500,000
// updates have passed. The condition is tested before each update, so one that holds already costs
// none, while expecting `false` takes the full count.
bool Grows(ElfVillage &village, const std::function<bool()> &condition) {
	for (int step = 0; step < 500'000 && !condition(); step++)
		village.FixedUpdate();
	return condition();
}

} // namespace

TEST_CASE("villages: a statue beside a player's houses claims land, finds them and brings villagers") {
	Hamlet play({.mode = hosting});
	play.BuildHouse({72, 60}, {7, 7});
	play.Place("stone", {59, 69}).Give("elf_statue").Tap({64, 66});
	REQUIRE(play.Tile({64, 66}) == "elf_statue");
	ElfVillage &village = *play.Villages().TryGetVillage({64, 66});
	CHECK_FALSE(village.ValidateSurrounding());
	CHECK(LookOfStatue(play, {64, 66}) == 0);

	play.Place("air", {59, 69}, 1);
	REQUIRE(Grows(village, [&] { return village.currentlyValid; }));
	CHECK(LookOfStatue(play, {64, 66}) == 6);
	play.GetWorld().Entities().spawnCycleChanceMultiplier = 0.01f;
	REQUIRE(Grows(village, [&] { return village.villagers.Count() == 2; }));
	// The statue's own cell and 35 on either side make 71 each way.
	CHECK(village.claimedTile.Count() == 71 * 71);
	CHECK(village.houses.Claims().Count() == 49);
	// The single house of 49 cells has room for two, so a third must not come however long it
	// takes.
	CHECK_FALSE(Grows(village, [&] { return village.villagers.Count() == 3; }));

	play.GetWorld().Entities().spawnCycleChanceMultiplier = 0;
	REQUIRE(play.Steps(2).Entities("elf").size() == 2);
	dynamic_cast<ElfEntity &>(*play.Entities("elf")[0]).Kill(CallerWorld::empty);
	play.Steps(2);
	CHECK(village.villagers.Count() == 1);

	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
	CHECK(LookOfStatue(play, {64, 66}) == 7);
	CHECK_FALSE(play.Villages().GetVillageClaimParent({64, 66}));
	// Removes the village, as if the guest had received only its statue so far.
	play.Hand(ClientActions::ComponentSync, std::uint16_t{5}, std::uint8_t{1}, Vector2Int{64, 66}).Steps();
	CHECK(LookOfStatue(play, {64, 66}) == 0);
}

TEST_CASE("villages: what makes a room a house") {
	// The floor starts at {20, 20} with the door at {20, 19}. The dark room has 33 cells, a number
	// within the limits, but its torch stands at x = 25, five cells from either end.
	const struct {
		const char *what;
		Vector2Int size;
		const char *tile; // put into the finished house
		Vector2Int cell;
		bool isHouse;
	} rooms[] = {
		{"ten cells", {5, 2}, "", {}, false},
		{"twelve", {4, 3}, "", {}, true},
		{"seventy-two", {9, 8}, "", {}, true},
		{"eighty-one", {9, 9}, "", {}, false},
		{"a dark end", {11, 3}, "", {}, false},
		{"no door", {4, 3}, "wood", {20, 19}, false},
		{"a gap", {4, 3}, "air", {22, 19}, false},
	};
	for (const auto &room : rooms) {
		CAPTURE(std::string(room.what));
		Hamlet play({.width = 64});
		play.BuildHouse({20, 20}, room.size);
		if (*room.tile)
			play.Place(room.tile, room.cell, 1);
		VillageHouses houses(play.GetWorld());
		CHECK(houses.CreateHousing({21, 21}) == room.isHouse);
		// Fails for every room: either there is no house here, or the cell belongs to the one just
		// made, and a floor cannot be claimed twice.
		CHECK_FALSE(houses.CreateHousing({22, 21}));
		if (!room.isHouse)
			continue;
		play.Place("wood", {23, 20});
		houses.ValidateHousing({21, 21});
		// The wood stands on a floor cell, so the house is measured anew and goes on with one cell
		// less, such as 11 of 12.
		CHECK(houses.Claims().Count() == room.size.x * room.size.y - 1);
		play.Place("air", {20, 19}, 2);
		houses.ValidateHousing({21, 21});
		CHECK(houses.All().IsEmpty());
		CHECK(houses.Claims().IsEmpty());
	}
}

TEST_CASE("villages: land has one owner, keeps monsters off, and is free again with the statue") {
	Hamlet play({.width = 192});
	play.Found({40, 40});
	ElfVillage &second = play.Found({110, 40});
	// The first village holds x from 5 to 75 and this one would need 75 to 145. The one shared
	// column is enough to leave it without land.
	CHECK(second.level == 0);
	CHECK(second.claimedTile.IsEmpty());

	DataContainer landWithoutStatue;
	play.Villages().ServerWriteChunkMessage(1, 1, landWithoutStatue);
	CHECK(std::ranges::equal(landWithoutStatue.ToArraySegment(), std::array{1, 0, 0, 0, 0}));

	play.Place("wooden_torch", {70, 70});
	const auto spawns = [&](Vector2Int cell) {
		int count = 0;
		for (int tries = 0; tries < 2000; tries++)
			count += play.Villages().CanSpawnNatural(cell);
		return count;
	};
	CHECK(spawns({55, 40}) == 0);
	CHECK(spawns({70, 62}) == 0);
	// Ten cells past the edge of the land a spawn still succeeds only about once in a hundred
	// tries, and one cell further it is free. With this epsilon, counts from 8 to 51 pass.
	CHECK(spawns({85, 40}) == doctest::Approx(20).epsilon(0.6));
	CHECK(spawns({86, 40}) == 2000);

	play.Place("air", {40, 40}, 2);
	CHECK_FALSE(play.Villages().GetVillageClaimParent({5, 5}));
	CHECK(second.UpgradeClaim());
	play.SaveAndLoad();
	CHECK_FALSE(play.Villages().TryGetVillage({40, 40}));
	// This is the lower left corner of the second claim, in the column that both villages wanted.
	CHECK(play.Villages().GetVillageClaimParent({75, 5}) == Vector2Int{110, 40});
}

TEST_CASE("villages: an elf joins, is the same after a save, goes home at night and out again by day") {
	Hamlet play;
	play.BuildHouse({80, 70}, {5, 5});
	REQUIRE(play.Found({60, 58}).houses.CreateHousing({82, 72}));
	// Must be able to walk, unlike most elves here, and has a job other than the default, so that
	// a job lost in the save would show.
	const Guid guid = play.Elf({66, 80}, ElfEntityJob::Miner, false)->persistGuid;
	ElfVillage *village = play.Villages().TryGetVillage({60, 58});
	REQUIRE(village->villagers.ContainsKey(guid));
	village->villagers.At(guid).currentHouseTimeout = 1e6; // as if the program had run for days
	play.Interfaces().TryGetInterfaceNode(guid)->entityTrades[0].stock.currentAvalaibleBought = 1;

	const std::string components = play.Digest().components;
	CHECK(play.SaveAndLoad().components == components);
	village = play.Villages().TryGetVillage({60, 58});
	// The saved time belongs to the clock of an earlier run. Kept as it was, it would lie far
	// ahead of the present one, so the load limits it.
	CHECK(village->villagers.At(guid).currentHouseTimeout <= engine::Clock::FixedTime() + 25);
	const auto elf = std::dynamic_pointer_cast<ElfEntity>(play.Steps(2).Entities("elf").at(0));
	CHECK(elf->GetJob() == ElfEntityJob::Miner);

	const auto isHome = [&] {
		return village->houses.Claims().ContainsKey(World::GetWorldPositionIndex(elf->position));
	};
	// Each frame waits for the thread that searches the elf's path, so that every run takes the same course.
	const Subscription patience = play.onFrame.Listen([&] { play.GetWorld().Requests().AwaitJob(); });
	play.SetHour(19.5);
	REQUIRE(play.Until(isHome, 200));
	play.Seconds(10);
	CHECK(isHome());
	CHECK(play.GetWorld().GetComponent<DoorWorldComponent>().TryGetValue({80, 69, 2}) == 2); // shut again
	play.SetHour(5.5);
	CHECK(play.Until([&] { return !isHome(); }, 400));
}

TEST_CASE("villages: what a damaged save says is checked") {
	Hamlet play({.width = 64});
	ElfVillage &village = play.Found({20, 20});
	SUBCASE("a level that there is not, and no land") {
		village.level = 250;
		village.claimedTile.Clear();
		play.SaveAndLoad();
		play.Seconds(10);
		CHECK(LookOfStatue(play, {20, 20}) == 7);
	}
	SUBCASE("land outside of the map") {
		// The map is 64 wide, so x ends at 63 and this cell is just outside in both directions.
		village.claimedTile.Add({64, -1});
		const std::vector<std::uint8_t> bytes = play.SavedBytes();
		CHECK_THROWS_AS(play.Load(bytes), OutOfRangeError);
	}
	SUBCASE("a house outside of the map") {
		UnsafeDictionary<Vector2Int, VillageHouses::Floor> houses;
		houses.Add({-5, 3}, {}).Add({-5, 3});
		TagCompound data;
		data.SetSerialize("houses", houses);
		CHECK_THROWS_AS(village.Read(data), OutOfRangeError);
	}
}

TEST_CASE("villages: a new world has two that live, and a ruin") {
	Hamlet play({.width = 64});
	play.Generate(1024, "abc");
	// What is counted below has also gone through a save and a load.
	play.Load(play.SavedBytes());

	int statues = 0, remains = 0;
	for (const Vector2Int cell : CellSquare({512, 512}, 512).Within(play.GetWorld())) {
		const std::string &object = play.GetWorld().GetTileAsset(cell.x, cell.y, 2).idName;
		remains += object == "pillaged_elf_remains";
		if (object != "elf_statue")
			continue;
		statues++;
		const ElfVillage &village = *play.Villages().TryGetVillage(cell);
		CHECK(Distance(cell, {512, 512}) > 100);
		CHECK(village.houses.All().Count() >= 5);
		CHECK(village.villagers.Count() == village.GetMaxVillagers());
		for (const auto &[guid, villager] : village.villagers)
			CHECK(play.Interfaces().TryGetInterfaceNode(guid));
	}
	// The ruin has no statue left and shows only by its remains.
	CHECK(statues == 2);
	CHECK(remains > 50);
}

TEST_CASE("villages: one whose statue a later road has taken is passed over") {
	Hamlet play;
	const LootTable nothing, *const treasures[] = {&nothing};
	VillageBuilder builder(play.GetWorld(), {40, 40}, treasures);
	builder.CreateVillage();
	// Taken after the statue is gone, so that the two calls below must leave every tile as it is.
	const std::string tiles = play.Place("air", {40, 40}, 2).Digest().tiles;
	builder.PopulateVillage();
	builder.DestroyVillage();
	CHECK(play.Digest().tiles == tiles);
	CHECK(play.Steps(2).Entities("elf").empty());
}
