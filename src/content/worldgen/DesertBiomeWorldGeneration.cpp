/*
 * Covers the hot climate with sand and desert objects through Cover, which the base class calls
 * from OnGenerate. PostGenerate then collects the chests that stand in that climate, lets
 * AddChests raise their number towards 25, and hands the same set to AddRareItems. That order lets
 * the added chests receive rare items too.
 */
#include "components/ChestWorldComponent.h"
#include "content/worldgen/RegionGeneration.h"
#include "foundation/Utility.h"
#include "model/Content.h"
#include "model/items/ItemContent.h"
#include "model/world/BiomeContent.h"
#include "world/WorldBiome.h"

#include <array>

namespace tolvaren {

namespace {

const FloorId sandFloor{"sand"};
const BlockId sandBlock{"sand"};
const ContentId<BiomeContent> desertBiome{"desert"};
// `found` in AddRareItems is indexed like this array and takes its size from it.
const ContentId<ItemContent> rareItems[] = {"lost_necklace", "dune_tome", "ancient_basher"};

// Turns the hot climate into sand. At the end, adds chests if there are few, and rare items up to two of each kind.
class DesertBiomeWorldGeneration : public RegionGeneration {
public:
	using RegionGeneration::RegionGeneration;

	void PostGenerate(World &world, Reference<std::string> &) override {
		const Terrain terrain(world);
		const BaseTileWorldGeneration &base = BaseTileWorldGeneration::Get();
		OrderedSet<Vector2Int> chests;
		terrain.Sweep([&](int x, int y) {
			// Tests the climate and not the floor, so a chest on a patch of granite within the
			// desert counts too.
			if (base.ClimateAt(x, y) == Climate::desert && terrain.Object(x, y) == chestObject)
				chests.Add({x, y});
		});
		AddChests(terrain, chests);
		AddRareItems(terrain, chests);
	}

private:
	void Cover(const Terrain &terrain) const override {
		const BaseTileWorldGeneration &base = BaseTileWorldGeneration::Get();
		terrain.Sweep([&](int x, int y) {
			// Lakes have no grass floor, so they stay as they are.
			if (base.ClimateAt(x, y) == Climate::desert && terrain.Floor(x, y) == grassFloor) {
				ReplaceGrass(terrain, x, y, sandFloor, sandBlock);
				PlaceObject(terrain, x, y, PickObject(terrain));
			}
		});
	}

	void AddChests(const Terrain &terrain, OrderedSet<Vector2Int> &chests) const {
		// The limit on attempts ends the search on maps with little free desert, which may then
		// keep fewer than 25 chests.
		constexpr int enough = 25, attempts = 1000, distanceFromCenter = 25;
		World &world = terrain.world;
		for (int attempt = 0; attempt < attempts && chests.Count() < enough; attempt++) {
			const int x = terrain.random.NextInt(world.Width());
			const int y = terrain.random.NextInt(world.Height());
			const int awayX = x - world.Width() / 2, awayY = y - world.Height() / 2;
			// Compares squares to avoid a root. A cell 15 and 20 away gives 625 and is refused; 16
			// and 20 gives 656 and passes.
			if (awayX * awayX + awayY * awayY <= distanceFromCenter * distanceFromCenter ||
				world.Biomes().AnalyzeBiomeAt(x, y, 10, 25) != desertBiome || terrain.Object(x, y) != 0)
				continue;
			terrain.SetObject(x, y, chestObject);
			// Not PlaceObject, which would take away about two of three chests in this pass.
			FillChest(terrain, x, y);
			chests.Add({x, y});
		}
	}

	// Puts rare items only into chests that hold none yet.
	static void AddRareItems(const Terrain &terrain, const OrderedSet<Vector2Int> &chests) {
		auto &component = terrain.world.GetComponent<ChestWorldComponent>();
		std::array<int, std::size(rareItems)> found{};
		// A copy, because chests are taken out of it while the loop goes through `chests`.
		OrderedSet<Vector2Int> plainChests = chests;
		for (const Vector2Int chest : chests)
			for (const ItemInfo &slot : component.ReadChestItems(chest.x, chest.y))
				for (std::size_t rare = 0; rare < found.size(); rare++)
					if (slot.IsValid() && slot.data.id == rareItems[rare]) {
						// Counts slots, whatever amount they hold.
						found[rare]++;
						plainChests.Remove(chest);
					}

		for (std::size_t rare = 0; rare < found.size(); rare++)
			while (found[rare] < 2 && !plainChests.IsEmpty()) {
				const Vector2Int chest = Utility::GetRandomElement(terrain.random, plainChests);
				// The chest leaves the set even if adding the item fails, so each round shrinks
				// the set and the loop ends. With one necklace found, one more is tried for; with
				// three, none.
				plainChests.Remove(chest);
				if (component.AddLootChest(chest.x, chest.y, {ItemData(rareItems[rare]), 1}))
					found[rare]++;
			}
	}
};
// The weights add up to 1829, so a chest is picked for about one cell in 915, and PlaceObject
// keeps one in three of those.
const Content<DesertBiomeWorldGeneration> desertPass{"DesertBiomeWorldGeneration", 2, "desert",
	{
		.progress = "tolvaren:generation#deserting_the_area",
		.treasureName = "desert",
		.objects = {{"air", 1250}, {"dead_bush", 300}, {"fossil", 23}, {"tree_branch", 70}, {"rock", 60},
			{"coal_ore", 42}, {"iron_ore", 12}, {"gold_ore", 27}, {"cobalt_ore", 3}, {"sulfure_ore", 40},
			{"wooden_chest", 2}},
		.treasures =
			{
				{{"iron_ore", 1, 4, 1, 5}, {"rock", 1, 9}, {"gold_ore", 1, 5, 1, 2}},
				{{"bone", 1, 20}, {"forgotten_ash", 1, 3, 1, 3}, {"ancient_sharpened_plate", 24, 60}},
				{{"sulfur_ore", 1, 3, 1, 10}, {"bone", 1, 8}, {"gold_ore", 1, 5, 1, 2}},
				{{"wood", 1, 5}, {"bone", 1, 9, 1, 2}, {"ancient_basher", 1, 1, 1, 8}},
				{{"wood", 1, 5}, {"bone", 1, 9, 1, 2}, {"iron_ore", 1, 3, 1, 4}, {"soul_javelin", 17, 60}},
				{{"rock", 4, 12}, {"bone", 4, 9, 1, 2}, {"iron_ore", 2, 3, 1, 4}, {"dune_tome", 1, 1, 1, 8}},
				{{"rock", 4, 12}, {"bone", 4, 9, 1, 2}, {"iron_ore", 2, 3, 1, 4}, {"lost_necklace", 1, 1, 1, 8}},
			},
	}};

} // namespace

} // namespace tolvaren
