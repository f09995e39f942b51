/*
 * Four passes that fill forest, snow, stone fields and small patches of rock, all by way of
 * RegionGeneration. Forest and snow go by the climate of the base pass, the two rocky ones by
 * noise of their own. Each Cover tests the floor or the noise cell by cell, changes the ground,
 * then places an object. The stone fields take only grass, so desert and snow must have replaced
 * theirs before, or stone would spread into them.
 */
#include "content/worldgen/RegionGeneration.h"
#include "model/Content.h"
#include "world/tiles/CellSquare.h"

namespace tolvaren {

namespace {

const FloorId snowFloor{"snow"}, waterFloor{"water"}, iceFloor{"ice"};
const FloorId stoneFloor{"stone"}, graniteFloor{"granite"}, marbleFloor{"marble"};
const BlockId snowBlock{"snow"}, stoneBlock{"stone"}, graniteBlock{"granite"}, marbleBlock{"marble"};

// Keeps the grass of the mild climate.
class ForestBiomeWorldGeneration : public RegionGeneration {
public:
	using RegionGeneration::RegionGeneration;

private:
	void Cover(const Terrain &terrain) const override {
		const BaseTileWorldGeneration &base = BaseTileWorldGeneration::Get();
		terrain.Sweep([&](int x, int y) {
			// Only the floor is tested: lakes stay empty, while cells with a hill block get
			// objects too.
			if (base.ClimateAt(x, y) == Climate::forest && terrain.Floor(x, y) == grassFloor)
				PlaceObject(terrain, x, y, PickObject(terrain));
		});
	}
};
// The weights add up to 1594, so about 9 cells in 100 get a tree. A chest is picked once in 1594
// cells and kept one time in three, which leaves one in about 4800.
const Content<ForestBiomeWorldGeneration> forestPass{"ForestBiomeWorldGeneration", 1, "forest",
	{
		.progress = "tolvaren:generation#forestation",
		.treasureName = "forest",
		.objects = {{"air", 1000}, {"forest_grass", 300}, {"forest_tree", 146}, {"forest_berry_bush", 2},
			{"corn_plant", 2}, {"life_flower", 1}, {"chili_plant", 3}, {"rock", 60}, {"coal_ore", 34}, {"iron_ore", 28},
			{"gold_ore", 9}, {"cobalt_ore", 3}, {"sulfure_ore", 5}, {"wooden_chest", 1}},
		.treasures =
			{
				{{"wood", 1, 20}, {"iron_ore", 1, 6, 1, 4}, {"rock", 1, 9, 1, 2}, {"forest_gift", 1, 1, 1, 10}},
				{{"berry", 1, 6}, {"chili", 1, 3, 1, 3}, {"berry_seed", 1, 3, 1, 3}, {"corn_seed", 1, 3, 1, 2}},
				{{"chili", 1, 6}, {"berry", 1, 3, 1, 3}, {"chili_seed", 1, 3, 1, 3}, {"corn_seed", 1, 3, 1, 2}},
				{{"life_flower", 1, 3}, {"life_flower_seed", 1, 3, 1, 5}, {"pillaged_elf_remains", 1, 8, 1, 3, 3, 8}},
			},
	}};

// Covers the cold climate with snow, and freezes its lakes.
class SnowBiomeWorldGeneration : public RegionGeneration {
public:
	using RegionGeneration::RegionGeneration;

private:
	void Cover(const Terrain &terrain) const override {
		const BaseTileWorldGeneration &base = BaseTileWorldGeneration::Get();
		terrain.Sweep([&](int x, int y) {
			if (base.ClimateAt(x, y) != Climate::snow)
				return;
			if (terrain.Floor(x, y) == grassFloor) {
				// Must come before PlaceObject, so that the object is set on the finished ground.
				ReplaceGrass(terrain, x, y, snowFloor, snowBlock);
				// Frozen lakes get no objects, because only this branch places them.
				PlaceObject(terrain, x, y, PickObject(terrain));
			} else if (terrain.Floor(x, y) == waterFloor)
				terrain.SetFloor(x, y, iceFloor);
		});
	}
};
// The weights add up to 1473. Cobalt, with 27, turns up in nearly 2 cells of 100, about ten times
// as often as in the forest.
const Content<SnowBiomeWorldGeneration> snowPass{"SnowBiomeWorldGeneration", 3, "snow_biome",
	{
		.progress = "tolvaren:generation#snowing_the_area",
		.treasureName = "snow",
		.objects = {{"air", 1000}, {"snow_grass", 250}, {"snow_tree", 110}, {"snow_berry_bush", 5},
			{"ice_crystal_flower", 1}, {"rock", 54}, {"coal_ore", 12}, {"iron_ore", 8}, {"gold_ore", 3},
			{"cobalt_ore", 27}, {"sulfure_ore", 2}, {"wooden_chest", 1}},
		.treasures =
			{
				{{"wood", 1, 20}, {"iron_ore", 1, 4, 1, 3}, {"rock", 1, 9, 1, 3}, {"cobalt_ore", 1, 2, 1, 10}},
				{{"icy_essence", 1, 6}, {"berry", 1, 3, 1, 5}, {"berry_seed", 1, 3, 1, 3}},
				{{"ice", 1, 6}, {"berry", 1, 3, 1, 5}, {"berry_seed", 1, 3, 1, 3}},
				{{"ice_crystal_flower", 1, 3}, {"ice_crystal_flower_seed", 1, 3, 1, 5}},
			},
	}};

// All rocky regions hold the same ores and treasures.
RegionGeneration::Values RockValues(std::string_view progress, std::string_view treasureName) {
	// With a total weight of 1667 and no chest taken away, one cell in 1667 holds a chest, almost
	// three times as many as in the forest. The treasure name is a parameter because each pass
	// creates loot tables of its own under that name.
	return {
		.progress = progress,
		.treasureName = treasureName,
		.keepsEveryChest = true,
		.objects = {{"air", 1250}, {"rock", 220}, {"coal_ore", 40}, {"iron_ore", 36}, {"gold_ore", 24},
			{"cobalt_ore", 18}, {"sulfure_ore", 78}, {"wooden_chest", 1}},
		.treasures =
			{
				{{"iron_ore", 1, 10, 1, 2}, {"rock", 1, 15}, {"gold_ore", 1, 9, 1, 3}},
				{{"iron_ore", 1, 10, 1, 2}, {"rock", 1, 15}, {"sulfur_ore", 1, 3, 1, 15}},
				{{"iron_ore", 1, 10, 1, 2}, {"rock", 1, 15}, {"cobalt_ore", 1, 2, 1, 30}},
				{{"iron_ore", 1, 15, 1, 2}, {"rock", 1, 25}, {"gold_ore", 1, 12, 1, 2}, {"sulfur_ore", 1, 3, 1, 10},
					{"cobalt_ore", 1, 4, 1, 25}},
			},
	};
}

// Returns a function that tells whether a cell's grass turns to stone.
auto StonesOf(const Terrain &terrain) {
	// AcceptsSeed and Cover share this function, so the check at the start sees the same stones
	// that are later laid. Changing the noise or the limit here changes both. The noise is
	// captured by copy, as the local variable is gone when the function is called.
	const Noise2D rocky = terrain.Noise(2135235, 0.006f);
	return [rocky](Vector2Int cell) { return Terrain::Sample(rocky, cell.x, cell.y) < -0.765f; };
}

// Wide fields of stone, where the forest was.
class RockyBiomeWorldGeneration : public RegionGeneration {
public:
	using RegionGeneration::RegionGeneration;

	// Refuses stone around the middle of the map: players begin there, and first need grass and trees.
	bool AcceptsSeed(World &world) const override {
		// A single stony cell in the square refuses the seed.
		return !CellSquare({world.Width() / 2, world.Height() / 2}, 15).Any(StonesOf(Terrain(world)));
	}

private:
	void Cover(const Terrain &terrain) const override {
		const auto isStony = StonesOf(terrain);
		terrain.Sweep([&](int x, int y) {
			// The floor comes first, so noise is sampled only for grass. Lakes, sand and snow
			// stay.
			if (terrain.Floor(x, y) == grassFloor && isStony({x, y})) {
				ReplaceGrass(terrain, x, y, stoneFloor, stoneBlock);
				// Removes what the forest pass put here. PlaceObject does nothing for air, so
				// without this most trees would be left standing on the stone.
				terrain.DestroyObject(x, y);
				PlaceObject(terrain, x, y, PickObject(terrain));
			}
		});
	}
};
const Content<RockyBiomeWorldGeneration> rockyPass{
	"RockyBiomeWorldGeneration", 4, "rocky", RockValues("tolvaren:generation#rockyfying", "rocky")};

// Small patches of granite and marble, on any ground and in lakes.
class OtherRocksWorldGeneration : public RegionGeneration {
public:
	using RegionGeneration::RegionGeneration;

private:
	void Cover(const Terrain &terrain) const override {
		// The frequency is almost three times that of the stone fields and the limit is stricter,
		// which makes the patches small and rare.
		const Noise2D granite = terrain.Noise(294324, 0.0175f), marble = terrain.Noise(112440, 0.0175f);
		terrain.Sweep([&](int x, int y) {
			// Granite goes first: where both noises are low enough, the cell becomes granite and
			// marble is not sampled.
			if (Terrain::Sample(granite, x, y) <= -0.925f)
				Petrify(terrain, x, y, graniteFloor, graniteBlock);
			else if (Terrain::Sample(marble, x, y) <= -0.925f)
				Petrify(terrain, x, y, marbleFloor, marbleBlock);
		});
	}

	// Unlike ReplaceGrass, this changes blocks of any kind, so hills of snow or sand turn to rock
	// too. Cells without a block stay open, and a lake becomes a flat stone floor.
	void Petrify(const Terrain &terrain, int x, int y, std::uint16_t floor, std::uint16_t block) const {
		const Pick object = PickObject(terrain);
		terrain.SetFloor(x, y, floor);
		if (terrain.Block(x, y) != 0)
			terrain.SetBlock(x, y, block);
		// As with the stone fields, the old object has to go even if the new one is air.
		terrain.DestroyObject(x, y);
		PlaceObject(terrain, x, y, object);
	}
};
const Content<OtherRocksWorldGeneration> otherRocksPass{
	"OtherRocksWorldGeneration", 6, "other_rocks", RockValues("tolvaren:generation#rockyshining", "other_rocks")};

} // namespace

} // namespace tolvaren
