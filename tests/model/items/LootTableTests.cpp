/*
 * Checks loot tables: how drops and experience are rolled, how stacks are split, which entries are
 * refused, and how a caller is marked to drop nothing. The rolling case repeats the expected draws
 * by hand on a second generator with the same seed. The order and number of draws are therefore
 * part of what is tested, and a change to either in the tables fails here.
 */
#include "foundation/TolvarenRandom.h"
#include "io/TagCompound.h"
#include "model/items/LootTableMaster.h"

#include "tests/model/TestCatalogue.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

namespace {

std::vector<int> CountsOf(const std::vector<ItemInfo> &drops) {
	std::vector<int> counts;
	for (const ItemInfo &drop : drops)
		counts.push_back(drop.count);
	return counts;
}

} // namespace

TEST_CASE("loot: rolled draw by draw") {
	LoadTestCatalogue();
	LootTable &table = LootTable::Create("tile_tree")
						   .AddLootItem({"wood", 2, 8, 1, 1, 1, 2})
						   .AddLootItem({"glass", 1, 1, 1, 5})
						   .AddExperience({.minExperience = 6, .maxExperience = 14, .outOfChance = 2});
	CHECK(LootTableMaster::GetLootTable("tile_tree") == &table);

	for (int seed = 0; seed < 50; seed++) {
		TolvarenRandom random(seed), same(seed);
		std::vector<ItemInfo> drops;
		std::vector<std::int32_t> experiences;
		table.GetLootItemInfo(drops, random);
		table.GetExperience(experiences, random);

		std::vector<int> expected;
		// The chance of 1 in 1 is certain, yet it uses up a draw, which has to be repeated here to
		// stay in step.
		same.NextInt(0, 1);
		// The upper bound is not included, so 2 to 8 pieces need a 9.
		int left = same.NextInt(2, 9);
		// Parts of 1 or 2 are split off while at least one piece stays behind. With 3 left, a part
		// of 2 leaves 1; the next part drawn would leave none, so it is discarded and the 1
		// becomes the last stack.
		for (int part = same.NextInt(1, 3); left - part >= 1; part = same.NextInt(1, 3)) {
			expected.push_back(part);
			left -= part;
		}
		expected.push_back(left);
		if (same.NextInt(0, 5) == 0)
			expected.push_back(same.NextInt(1, 2));
		CHECK(CountsOf(drops) == expected);
		if (same.NextInt(0, 2) == 0)
			CHECK(experiences == std::vector{same.NextInt(6, 14)});
		else
			CHECK(experiences.empty());
		// Equal states show that the table made no draw more or less than the ones repeated here.
		CHECK(random.GetState() == same.GetState());
	}
}

TEST_CASE("loot: scattered stacks") {
	LoadTestCatalogue();
	TolvarenRandom random(1);
	std::vector<ItemInfo> drops;
	LootTable()
		.AddLootItem({"wood", 10, 10, 1, 1, 3, 3})
		.AddLootItem({"wood", 4, 4, 1, 1, 4, 4})
		.GetLootItemInfo(drops, random);
	// Ten in parts of three give 3, 3, 3 and the remaining 1. In the second entry a part of 4
	// would leave nothing behind, so the 4 stay together.
	CHECK(CountsOf(drops) == std::vector{3, 3, 3, 1, 4});
}

TEST_CASE("loot: mistakes are refused") {
	LoadTestCatalogue();
	LootTable &table = LootTable::Create("tile_tree");
	CHECK_THROWS_WITH(LootTable::Create("tile_tree"), "Loot table already contains tile_tree");
	CHECK_THROWS_WITH(LootTableMaster::SetLootTable("new", nullptr), "Value cannot be null!");
	CHECK(LootTableMaster::GetLootTable("new") == nullptr);
	CHECK_THROWS_WITH(table.AddLootItem({"none"}), "ItemData is not valid!");
	// The minimum of 2 is refused because a clock stacks no higher than 1.
	CHECK_THROWS_WITH(table.AddLootItem({"clock", 2, 2}),
		"Min drop cannot be zero or lower and mindrop cannot be higher than maxStack");
	CHECK_THROWS_WITH(table.AddLootItem({"wood", 3, 2}), doctest::Contains("Max drop cannot be zero"));
	// The smallest part of 3 exceeds the largest drop of 2; in the next check the largest part is
	// below the smallest.
	CHECK_THROWS_WITH(table.AddLootItem({"wood", 1, 2, 1, 1, 3, 3}), "scatter drop min is not valid!");
	CHECK_THROWS_WITH(table.AddLootItem({"wood", 1, 2, 1, 1, 2, 1}), "scatter drop max is not valid!wood");
	CHECK_THROWS_WITH(
		table.AddLootItem({"wood", 1, 2, 3, 2}), "drop out of chance cannot be higher than chance itself");
	CHECK_THROWS_WITH(table.AddLootItem({"wood", 1, 2, 0, 2}), "dropchance cannot be zero");
	// A refused entry must leave nothing behind in the table.
	CHECK(table.dropGroups.empty());
}

TEST_CASE("loot: growing plants tell tiles to drop nothing") {
	LoadTestCatalogue();
	const CallerWorld player(CallerWorldType::Player, 3, std::make_shared<TagCompound>(), true);
	// The type and id of the player carry over, but whether the tag is synced follows the
	// argument: false here, although the player was made with true.
	const CallerWorld caller = LootTableMaster::CreateIgnoreDropCaller(player, false);
	CHECK(caller.callerType == CallerWorldType::Player);
	CHECK(caller.callerId == 3);
	CHECK_FALSE(caller.syncCallerTag);
	CHECK(caller.callerTag->GetDeserialize<bool>("ignore_drop"));
}
