#pragma once

#include "content/worldgen/BaseTileWorldGeneration.h"
#include "content/worldgen/Terrain.h"
#include "foundation/containers/WeightedList.h"
#include "model/items/LootTable.h"

namespace tolvaren {

// A pass that scatters objects over a region, chests with treasure among them. Derived classes decide in Cover where
// the region is, and may change its ground.
class RegionGeneration : public WorldGeneration {
public:
	struct Weight {
		std::string_view object; // "air" for none
		std::int32_t weight;
	};
	using Treasure = std::vector<LootTable::LootRow>;

	struct Values {
		std::string_view progress; // translation key of the loading screen's text
		std::string_view treasureName;
		bool keepsEveryChest = false; // false: only one in three
		std::vector<Weight> objects;
		std::vector<Treasure> treasures;
	};

	explicit RegionGeneration(const Values &values) : _values(values) {}

	void OnLoadPhaseOne() override;
	void OnGenerate(World &world, Reference<std::string> &progress) override;

protected:
	using Climate = BaseTileWorldGeneration::Climate;

	struct Pick {
		std::uint16_t id;
		bool bearsFruit;
	};

	static inline const FloorId grassFloor{"grass"};
	static inline const ObjectId chestObject{"wooden_chest"};

	virtual void Cover(const Terrain &terrain) const = 0;

	// Call it for cells with a grass floor. Also replaces a grass block on it.
	static void ReplaceGrass(const Terrain &terrain, int x, int y, std::uint16_t floor, std::uint16_t block);
	Pick PickObject(const Terrain &terrain) const;
	// A plant gets its first fruits, a chest its treasure. Leaves out most chests, unless `keepsEveryChest` is set.
	void PlaceObject(const Terrain &terrain, int x, int y, Pick object) const;
	void FillChest(const Terrain &terrain, int x, int y) const;

private:
	const Values _values;
	WeightedList<Pick> _objects;
	std::vector<const LootTable *> _loots;
};

} // namespace tolvaren
