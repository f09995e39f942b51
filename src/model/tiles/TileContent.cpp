#include "model/tiles/TileContent.h"

#include "model/Assets.h"

namespace tolvaren {

namespace {

enum TileQuestAction { harvesting = 1, placing = 2, breaking = 4 };

struct TileQuestRow {
	int actions;
	const char *tile;
	MinMax<std::int32_t> count;
	MinMax<std::int32_t> reward = Assets::tierOneDailyQuestReward;
	const char *defeatedBoss = nullptr; // that must have been defeated before
};

// What daily quests may ask for, by layer.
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
		{harvesting, "symbrum_sprout", {5, 10}, Assets::tierThreeDailyQuestReward, "didedodez"},
		{breaking, "life_flower", {5, 10}},
		{breaking, "ice_crystal_flower", {5, 10}},
		{breaking, "soul_flower_crop", {5, 10}, Assets::tierTwoDailyQuestReward, "desert_rogue"},
		{breaking, "rock", {15, 20}},
		{breaking, "coal_ore", {9, 14}},
		{breaking, "iron_ore", {8, 12}},
		{breaking, "gold_ore", {6, 10}},
		{breaking, "cobalt_ore", {3, 8}, Assets::tierTwoDailyQuestReward, "desert_rogue"},
		{breaking, "sulfure_ore", {5, 10}, Assets::tierTwoDailyQuestReward, "desert_rogue"},
		{breaking, "cryo_scrap", {3, 8}, Assets::tierThreeDailyQuestReward, "didedodez"},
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

std::vector<TileContent::TileRandomSpawnData> tileRandomSpawnData;

} // namespace

void TileContent::RegisterTileRandomSpawnData(TileRandomSpawnData spawnData) {
	if (!spawnData.onSpawnMethod)
		throw Error("A tile cannot spawn without its onSpawnMethod: " + spawnData.spawnName);
	tileRandomSpawnData.push_back(std::move(spawnData));
}

const std::vector<TileContent::TileRandomSpawnData> &TileContent::GetTileRandomSpawnData() {
	return tileRandomSpawnData;
}

void TileContent::ClearTileRandomSpawnData() {
	tileRandomSpawnData.clear();
}

void TileContent::LoadPhaseOne() {
	ContentLoader::LoadPhaseOne();
	for (const TileQuestRow &row : tileQuests[layerIndex]) {
		std::uint16_t id;
		if (!TryFindID(row.tile, id))
			continue;
		TileQuestData quest{row.tile, row.count, row.reward};
		if (row.defeatedBoss)
			quest.defeatedEntityCheck.push_back(row.defeatedBoss);
		quest.harvest = row.actions & harvesting;
		quest.canPlace = row.actions & placing;
		quest.canBreak = row.actions & breaking;
		_dailyTileQuestData.push_back(std::move(quest));
	}
}

} // namespace tolvaren
