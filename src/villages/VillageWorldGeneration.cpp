/*
 * Places the villages of a new world. While content loads, it registers one loot table for each
 * list of treasures. During generation it draws random centres, creates a village wherever there
 * is room, and gives the tables to its builder. Once the centres are settled, a second pass
 * populates the first villages and ruins the rest.
 */
#include "model/Content.h"
#include "model/TranslationContainer.h"
#include "model/items/LootTable.h"
#include "model/world/WorldGeneration.h"
#include "villages/VillageBuilder.h"
#include "villages/VillageWorldComponent.h"
#include "world/tiles/CellSquare.h"

namespace tolvaren {

namespace {

const std::vector<LootTable::LootRow> elfTreasures[] = {
	{{"wooden_arrow", 16, 48}, {"wood", 1, 6, 1, 2}, {"rock", 1, 9, 1, 2}},
	{{"garuda_coin", 1, 3}, {"chili", 1, 3, 1, 3}, {"berry_seed", 1, 3, 1, 3}, {"corn_seed", 1, 3, 1, 2}},
	{{"garuda_coin", 1, 3}, {"berry", 1, 3, 1, 3}, {"chili_seed", 1, 3, 1, 3}, {"corn_seed", 1, 3, 1, 2}},
	{{"garuda_coin", 1, 3}, {"life_flower_seed", 1, 3, 1, 5}, {"pillaged_elf_remains", 1, 8, 1, 3, 3, 8}},
};

// Builds up to three villages in a small world and nine in a large one. About a third of them lie in ruins.
class VillageWorldGeneration : public WorldGeneration {
public:
	void OnLoadPhaseOne() override {
		for (const std::vector<LootTable::LootRow> &rows : elfTreasures) {
			// The number is the count of tables so far, so the keys run from treasure_elf_0 to
			// treasure_elf_3.
			LootTable &table = LootTable::Create("treasure_elf_" + std::to_string(_lootTables.size()));
			for (const LootTable::LootRow &row : rows)
				table.AddLootItem(row);
			_lootTables.push_back(&table);
		}
	}

	void OnGenerate(World &world, Reference<std::string> &progress) override {
		progress.Set(TranslationContainer::GetTranslation("tolvaren:generation#generating_structures"));
		std::vector<VillageBuilder> villages;
		// A world of 1024 by 1024 cells wants 2 + 1 = 3 villages, one of 2048 by 2048 wants 8 + 1
		// = 9.
		const int wanted = world.Width() * world.Height() / cellsForEach + 1;
		// The limit on tries ends the loop in a world with little room, which then gets fewer
		// villages.
		for (int tries = 0; tries < 100 && std::ssize(villages) < wanted; tries++) {
			const Vector2Int center{world.Random().NextInt(world.Width()), world.Random().NextInt(world.Height())};
			if (HasRoom(world, center))
				villages.emplace_back(world, center, _lootTables).CreateVillage();
		}

		// Of nine villages 9 / 2 - 1 = 3 are ruined, and of three villages one; a single village
		// is a ruin.
		const int count = static_cast<int>(villages.size()), ruins = std::max(count / 2 - 1, 1);
		for (int index = 0; index < count; index++)
			index < count - ruins ? villages[index].PopulateVillage() : villages[index].DestroyVillage();
	}

private:
	static constexpr int cellsForEach = 512 * 1024;

	static bool HasRoom(const World &world, Vector2Int center) {
		if (Distance(center, {world.Width() / 2, world.Height() / 2}) <= 100 || !CellSquare(center, 30).IsInside(world))
			return false;
		CellSquare neighbourhood = CellSquare(center, 70).Within(world);
		// Drops the last row and column: away from the edges, the square reaches 70 cells one way
		// but 69 the other.
		neighbourhood.last = neighbourhood.last - Vector2Int{1, 1};
		return !world.GetComponent<VillageWorldComponent>().FindClaimant(neighbourhood);
	}

	std::vector<const LootTable *> _lootTables;
};
const Content<VillageWorldGeneration> villagePass{"VillageWorldGeneration", 7, "village"};

} // namespace

} // namespace tolvaren
