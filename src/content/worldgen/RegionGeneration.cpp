/*
 * Prepares the objects and treasures of a region when loading, and places them during generation.
 * OnGenerate hands the map to the derived class's Cover, which draws with PickObject and passes
 * the result to PlaceObject; chests go on to FillChest. OnLoadPhaseOne must run first, because the
 * lists they draw from are empty until then.
 */
#include "content/worldgen/RegionGeneration.h"

#include "components/ChestWorldComponent.h"
#include "components/ComponentTiles.h"
#include "components/TileGrowthWorldComponent.h"
#include "model/TranslationContainer.h"

namespace tolvaren {

namespace {

const BlockId regionGrassBlock{"grass"};

} // namespace

void RegionGeneration::OnLoadPhaseOne() {
	for (const Weight &row : _values.objects) {
		const ObjectTile &object = ObjectContent::GetObjectTile(row.object);
		// Finds out once whether the object grows, which spares a cast for each cell.
		_objects.Add({object.id, dynamic_cast<const IGrowableTile *>(&object) != nullptr}, row.weight);
	}
	for (const Treasure &treasure : _values.treasures) {
		// Gives names such as treasure_desert_0, so two passes need different treasure names.
		LootTable &table = LootTable::Create(Format("treasure_{0}_{1}", _values.treasureName, _loots.size()));
		for (const LootTable::LootRow &row : treasure)
			table.AddLootItem(row);
		_loots.push_back(&table);
	}
}

void RegionGeneration::OnGenerate(World &world, Reference<std::string> &progress) {
	progress.Set(TranslationContainer::GetTranslation(_values.progress));
	Cover(Terrain(world));
}

void RegionGeneration::ReplaceGrass(const Terrain &terrain, int x, int y, std::uint16_t floor, std::uint16_t block) {
	terrain.SetFloor(x, y, floor);
	if (terrain.Block(x, y) == regionGrassBlock)
		terrain.SetBlock(x, y, block);
}

RegionGeneration::Pick RegionGeneration::PickObject(const Terrain &terrain) const {
	return _objects.Get(terrain.random.NextInt(0, _objects.WeightCount()));
}

void RegionGeneration::PlaceObject(const Terrain &terrain, int x, int y, Pick object) const {
	// Air leaves whatever object stands there, so passes that cover older ground clear the cell
	// first.
	if (object.id == 0)
		return;
	terrain.SetObject(x, y, object.id);
	if (object.bearsFruit)
		terrain.world.GetComponent<TileGrowthWorldComponent>().ServerCallOnGrowLogic(
			{x, y, WorldTilemap::OBJECT_INDEX});
	if (object.id != chestObject)
		return;
	if (_values.keepsEveryChest || terrain.random.NextBool(3))
		FillChest(terrain, x, y);
	else
		terrain.DestroyObject(x, y);
}

void RegionGeneration::FillChest(const Terrain &terrain, int x, int y) const {
	// Each table is equally likely. There must be at least one.
	const LootTable &loot = *_loots[terrain.random.NextInt(0, static_cast<std::int32_t>(_loots.size()))];
	terrain.world.GetComponent<ChestWorldComponent>().SetLootChest(x, y, loot);
}

} // namespace tolvaren
