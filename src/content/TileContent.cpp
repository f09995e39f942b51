/*
 * Supplies tile data for two uses: daily quests and random spawning. The quest rows are a fixed
 * table with one list per layer, and LoadPhaseOne copies into each TileContent the rows whose
 * tiles it can find. The spawn entries start empty and are registered from elsewhere into one list
 * at file scope, which is read by reference and emptied as a whole.
 */
#include "content/TileContent.h"

#include "content/Assets.h"
#include "content/MissingContent.h"

namespace tolvaren {

namespace {

// These short names keep the table readable and tie its rewards to the ranges in Assets. The tiers
// follow progress: rows of tier one have no defeatedEntityCheck, rows of tier two name
// "desert_rogue", and rows of tier three name "didedodez". Keep the pair together when you add a
// row.
constexpr MinMax<std::int32_t> tileTierOne = Assets::tierOneDailyQuestReward;
constexpr MinMax<std::int32_t> tileTierTwo = Assets::tierTwoDailyQuestReward;
constexpr MinMax<std::int32_t> tileTierThree = Assets::tierThreeDailyQuestReward;

// What daily quests may ask for, by layer.
const std::vector<TileContent::TileQuestData> tileQuests[] = {
	{
		{.tileIdName = "grass",
			.maxCount = {70, 90},
			.elementalRuneReward = tileTierOne,
			.canPlace = true,
			.canBreak = true},
		{.tileIdName = "stone",
			.maxCount = {40, 60},
			.elementalRuneReward = tileTierOne,
			.canPlace = true,
			.canBreak = true},
		{.tileIdName = "sand",
			.maxCount = {70, 90},
			.elementalRuneReward = tileTierOne,
			.canPlace = true,
			.canBreak = true},
		{.tileIdName = "snow",
			.maxCount = {70, 90},
			.elementalRuneReward = tileTierOne,
			.canPlace = true,
			.canBreak = true},
	},
	{
		{.tileIdName = "grass",
			.maxCount = {70, 90},
			.elementalRuneReward = tileTierOne,
			.canPlace = true,
			.canBreak = true},
		{.tileIdName = "stone",
			.maxCount = {40, 60},
			.elementalRuneReward = tileTierOne,
			.canPlace = true,
			.canBreak = true},
		{.tileIdName = "sand",
			.maxCount = {70, 90},
			.elementalRuneReward = tileTierOne,
			.canPlace = true,
			.canBreak = true},
		{.tileIdName = "snow",
			.maxCount = {70, 90},
			.elementalRuneReward = tileTierOne,
			.canPlace = true,
			.canBreak = true},
	},
	{
		{.tileIdName = "berry_bush_crop", .maxCount = {3, 8}, .elementalRuneReward = tileTierOne, .canPlace = true},
		{.tileIdName = "chili_plant_crop", .maxCount = {3, 8}, .elementalRuneReward = tileTierOne, .canPlace = true},
		{.tileIdName = "corn_plant_crop", .maxCount = {3, 8}, .elementalRuneReward = tileTierOne, .canPlace = true},
		{.tileIdName = "sapling", .maxCount = {15, 25}, .elementalRuneReward = tileTierOne, .canPlace = true},
		{.tileIdName = "frostle_the_snowman", .maxCount = {1, 2}, .elementalRuneReward = tileTierOne, .canPlace = true},
		{.tileIdName = "chili_plant", .maxCount = {10, 15}, .elementalRuneReward = tileTierOne, .harvest = true},
		{.tileIdName = "forest_berry_bush", .maxCount = {10, 15}, .elementalRuneReward = tileTierOne, .harvest = true},
		{.tileIdName = "snow_berry_bush", .maxCount = {10, 15}, .elementalRuneReward = tileTierOne, .harvest = true},
		{.tileIdName = "corn_plant", .maxCount = {10, 15}, .elementalRuneReward = tileTierOne, .harvest = true},
		{.tileIdName = "symbrum_sprout",
			.maxCount = {5, 10},
			.elementalRuneReward = tileTierThree,
			.defeatedEntityCheck = {"didedodez"},
			.harvest = true},
		{.tileIdName = "life_flower", .maxCount = {5, 10}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "ice_crystal_flower", .maxCount = {5, 10}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "soul_flower_crop",
			.maxCount = {5, 10},
			.elementalRuneReward = tileTierTwo,
			.defeatedEntityCheck = {"desert_rogue"},
			.canBreak = true},
		{.tileIdName = "rock", .maxCount = {15, 20}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "coal_ore", .maxCount = {9, 14}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "iron_ore", .maxCount = {8, 12}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "gold_ore", .maxCount = {6, 10}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "cobalt_ore",
			.maxCount = {3, 8},
			.elementalRuneReward = tileTierTwo,
			.defeatedEntityCheck = {"desert_rogue"},
			.canBreak = true},
		{.tileIdName = "sulfure_ore",
			.maxCount = {5, 10},
			.elementalRuneReward = tileTierTwo,
			.defeatedEntityCheck = {"desert_rogue"},
			.canBreak = true},
		{.tileIdName = "cryo_scrap",
			.maxCount = {3, 8},
			.elementalRuneReward = tileTierThree,
			.defeatedEntityCheck = {"didedodez"},
			.canBreak = true},
		{.tileIdName = "forest_tree", .maxCount = {15, 20}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "snow_tree", .maxCount = {15, 20}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "dead_bush", .maxCount = {20, 30}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "tree_branch", .maxCount = {10, 20}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "fossil", .maxCount = {8, 15}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "forest_grass", .maxCount = {20, 30}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "snow_grass", .maxCount = {20, 30}, .elementalRuneReward = tileTierOne, .canBreak = true},
		{.tileIdName = "pillaged_elf_remains",
			.maxCount = {5, 10},
			.elementalRuneReward = tileTierOne,
			.canBreak = true},
	},
};

// There is one list for the whole program, not one per TileContent, so what is registered or
// cleared through one layer is seen by the others.
std::vector<TileContent::TileRandomSpawnData> tileRandomSpawnData;

} // namespace

// Takes the entry by value, so the caller may pass a temporary or move its own in. Entries are
// appended without a look for duplicates.
void TileContent::RegisterTileRandomSpawnData(TileRandomSpawnData spawnData) {
	// Refusing an empty method here means that readers of the list can call onSpawnMethod without
	// testing it. The throw comes before the push, so a refused entry leaves the list as it was.
	if (!spawnData.onSpawnMethod)
		throw Error("A tile cannot spawn without its onSpawnMethod: " + spawnData.spawnName);
	tileRandomSpawnData.push_back(std::move(spawnData));
}

// Hands out the live list, not a copy. A later registration may move the elements and a clear
// destroys them, so don't keep references or iterators to entries across either.
const std::vector<TileContent::TileRandomSpawnData> &TileContent::GetTileRandomSpawnData() {
	return tileRandomSpawnData;
}

// Call this before registering the same entries again, or each would be in the list twice.
void TileContent::ClearTileRandomSpawnData() {
	tileRandomSpawnData.clear();
}

// The base phase must stay first, because the loop below can only find tiles that have their ids
// by then.
void TileContent::LoadPhaseOne() {
	ContentLoader::LoadPhaseOne();
	// The table has three lists, so layerIndex must be 0, 1 or 2. Layers 0 and 1 have equal rows,
	// written out twice so that each can change alone.
	for (const TileQuestData &row : tileQuests[layerIndex]) {
		std::uint16_t id;
		// The id only answers whether the tile exists; the stored row goes on naming its tile by
		// tileIdName. A row without a tile is reported and left out while loading goes on. If
		// "fossil" were missing, the report would be keyName followed by " fossil", and no quest
		// row would ask for it.
		if (TryFindID(row.tileIdName, id))
			_dailyTileQuestData.push_back(row);
		else
			MissingContent::Report(keyName + " " + row.tileIdName);
	}
}

} // namespace tolvaren
