#include "model/ResourceInitializer.h"
#include "model/items/LootTable.h"

namespace tolvaren {

namespace {

struct LootTableResourceInitializer : ResourceInitializer {
	void InitializerIdSetup() override { idName = "loot_table"; }

	void OnPreContentLoadPhaseOneLoad() override {
		// No tree uses this table: each kind of tree has its own.
		LootTable::Create("tile_global_tree_object")
			.AddLootItem({.item = "wood", .minDrop = 2, .maxDrop = 8, .scatterDropMin = 1, .scatterDropMax = 2})
			.AddLootItem({"sapling", 1, 2});
	}
};
const ContentClass<LootTableResourceInitializer> lootTableInitializer{
	"Tolvaren.Loader.ResourceInitializers.LootTableResourceInitializer"};

} // namespace

} // namespace tolvaren
