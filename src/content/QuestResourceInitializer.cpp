/*
 * Registers the daily quests for killing creatures and for harvesting, placing or breaking tiles.
 * The quests are rows in two tables, and OnPreContentLoadPhaseTwoLoad walks through both. Kill
 * rows go to EntityContent as they are, while tile rows pass through ToQuestData and then go to
 * the tile content of their layer. A new quest therefore needs only a new row.
 */
#include "model/Assets.h"
#include "model/ResourceInitializer.h"
#include "model/actors/EntityContent.h"
#include "model/tiles/TileContent.h"

#include <iterator>

namespace tolvaren {

namespace {

// The runes that a quest pays.
constexpr MinMax<std::int32_t> tierOne{15, 21}, tierTwo{21, 26}, tierThree{26, 31};

// Each row gives the creature's key, the range for the number of kills and the range of the runes
// paid. The last list holds the same boss keys that the tile rows use as defeatedBoss; a row
// without it leaves the list empty. So "troll_brute" asks for a number from the range 3 to 6 and
// pays from the range 26 to 31.
const EntityContent::KillEntityQuestData killQuests[] = {
	{"elf_zombie", {8, 13}, tierOne},
	{"troll_warrior", {8, 13}, tierOne},
	{"snowman", {8, 13}, tierOne},
	{"mummy", {8, 13}, tierOne},
	{"rock_golem", {5, 10}, tierOne},
	{"ent", {8, 13}, tierOne},
	{"ice_mage", {1, 2}, tierTwo},
	{"executioner", {3, 5}, tierOne},
	{"troll_archer", {8, 13}, tierOne},
	{"skeleton", {8, 13}, tierOne},
	{"skeleton_thrower", {8, 13}, tierOne},
	{"chupacabra", {5, 10}, tierOne},
	{"spider", {10, 15}, tierOne},
	{"banshee", {2, 4}, tierOne},
	{"merfolk", {4, 7}, tierOne},
	{"troll_cultist", {1, 1}, tierTwo},
	{"troll_gunner", {5, 8}, tierTwo, {"desert_rogue"}},
	{"troll_alchemist", {5, 8}, tierTwo, {"desert_rogue"}},
	{"mutated_elf_zombie", {2, 4}, tierTwo, {"desert_rogue"}},
	{"troll_assasin", {5, 8}, tierTwo, {"desert_rogue"}},
	{"ice_spirit", {2, 4}, tierTwo, {"desert_rogue"}},
	{"venus_spitter", {5, 7}, tierTwo, {"desert_rogue"}},
	{"dense_rock_golem", {4, 8}, tierTwo, {"desert_rogue"}},
	{"troll_brute", {3, 6}, tierThree, {"didedodez"}},
	{"mother_spider", {3, 6}, tierThree, {"didedodez"}},
	{"cryoed_spider", {1, 3}, tierThree, {"didedodez"}},
	{"symbrum_abomination", {1, 1}, tierThree, {"didedodez"}},
	{"solar_banshee", {1, 1}, tierThree, {"didedodez"}},
	{"solar_elemental", {1, 1}, tierThree, {"didedodez"}},
	{"solar_golem", {1, 1}, tierThree, {"didedodez"}},
	{"solar_spitter", {1, 1}, tierThree, {"didedodez"}},
};

// Each value is a bit of its own, so that a row can join several with |: breaking | placing is 6.
// A further action would have to take 8.
enum TileQuestAction { harvesting = 1, placing = 2, breaking = 4 };

// Rows are filled by position, so the order of the fields is the format of the table. The two
// fields with defaults stand last, which lets a row without a boss and with the lowest reward
// leave them out.
struct TileQuestRow {
	int actions;
	const char *tile;
	MinMax<std::int32_t> count;
	MinMax<std::int32_t> reward = tierOne;
	const char *defeatedBoss = nullptr; // key of a boss that must have been defeated first
};

// One list for each layer: floors, blocks, objects.
const std::vector<TileQuestRow> tileQuests[] = {
	{
		{breaking | placing, "grass", {70, 90}},
		{breaking | placing, "stone", {40, 60}},
		{breaking | placing, "sand", {70, 90}},
		{breaking | placing, "snow", {70, 90}},
	},
	{
		{breaking | placing, "grass", {70, 90}},
		{breaking | placing, "stone", {40, 60}},
		{breaking | placing, "sand", {70, 90}},
		{breaking | placing, "snow", {70, 90}},
	},
	{
		{placing, "berry_bush_crop", {3, 8}},
		{placing, "chili_plant_crop", {3, 8}},
		{placing, "corn_plant_crop", {3, 8}},
		{placing, "sapling", {15, 25}},
		{placing, "frostle_the_snowman", {1, 2}},
		{harvesting, "chili_plant", {10, 15}},
		{harvesting, "forest_berry_bush", {10, 15}},
		{harvesting, "snow_berry_bush", {10, 15}},
		{harvesting, "corn_plant", {10, 15}},
		{harvesting, "symbrum_sprout", {5, 10}, tierThree, "didedodez"},
		{breaking, "life_flower", {5, 10}},
		{breaking, "ice_crystal_flower", {5, 10}},
		{breaking, "soul_flower_crop", {5, 10}, tierTwo, "desert_rogue"},
		{breaking, "rock", {15, 20}},
		{breaking, "coal_ore", {9, 14}},
		{breaking, "iron_ore", {8, 12}},
		{breaking, "gold_ore", {6, 10}},
		{breaking, "cobalt_ore", {3, 8}, tierTwo, "desert_rogue"},
		{breaking, "sulfure_ore", {5, 10}, tierTwo, "desert_rogue"},
		{breaking, "cryo_scrap", {3, 8}, tierThree, "didedodez"},
		{breaking, "forest_tree", {15, 20}},
		{breaking, "snow_tree", {15, 20}},
		{breaking, "dead_bush", {20, 30}},
		{breaking, "tree_branch", {10, 20}},
		{breaking, "fossil", {8, 15}},
		{breaking, "forest_grass", {20, 30}},
		{breaking, "snow_grass", {20, 30}},
		{breaking, "pillaged_elf_remains", {5, 10}},
	},
};

TileContent::TileQuestData ToQuestData(const TileQuestRow &row) {
	TileContent::TileQuestData quest{row.tile, row.count, row.reward};
	// Null means that no boss is needed, and the list stays empty.
	if (row.defeatedBoss)
		quest.defeatedEntityCheck.push_back(row.defeatedBoss);
	// Takes the bits apart again, where any result but zero becomes true. With actions at 6, 6 & 1
	// is 0, 6 & 2 is 2 and 6 & 4 is 4, so the quest counts placing and breaking but not
	// harvesting.
	quest.harvest = row.actions & harvesting;
	quest.canPlace = row.actions & placing;
	quest.canBreak = row.actions & breaking;
	return quest;
}

struct QuestResourceInitializer : ResourceInitializer {
	void InitializerIdSetup() override { idName = "quest"; }

	void OnPreContentLoadPhaseTwoLoad() override {
		for (const EntityContent::KillEntityQuestData &row : killQuests)
			EntityContent::RegisterDailyQuest(row);
		// The position of a list is the layer number, so swapping two lists would send their
		// quests to the wrong tiles. The key "grass" stands in lists 0 and 1 and is looked up in a
		// different layer each time.
		for (int layer = 0; layer < std::ssize(tileQuests); layer++)
			for (const TileQuestRow &row : tileQuests[layer])
				Assets::GetTileContent(layer).RegisterDailyQuest(ToQuestData(row));
	}
};
// Nothing in this file calls the initializer; this object ties it to its class name.
const ContentClass<QuestResourceInitializer> questInitializer{
	"Tolvaren.Loader.ResourceInitializers.QuestResourceInitializer"};

} // namespace

} // namespace tolvaren
