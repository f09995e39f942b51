/*
 * Defines the plants that grow over time: seedlings that are replaced by another object, and
 * plants that bear fruit, are harvested and start again. The timer and growth points of a cell
 * live in TileGrowthWorldComponent, while the objects here hold only what their table rows say.
 * Placing a plant registers its cell, random updates start or prolong the timer, OnGrow acts on
 * its end, and breaking the plant removes the entry. The shared base judges whether a place suits
 * the plant and runs the timer, and the two derived classes decide what growing means. Guests
 * leave the growth data alone when they place, break or tap a plant.
 */
#include "components/ComponentTiles.h"
#include "components/TileGrowthWorldComponent.h"
#include "content/tiles/DefaultObject.h"
#include "entities/WorldEntity.h"
#include "model/Content.h"
#include "model/ContentId.h"
#include "model/items/LootTableMaster.h"
#include "model/tiles/ObjectContent.h"
#include "model/world/BiomeContent.h"
#include "player/PlayerCharacter.h"
#include "world/World.h"
#include "world/WorldBiome.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

using Colors = ParticleColors;

const ContentId<BiomeContent> snowBiome{"snow"};

struct Growth {
	MinMax<float> seconds; // real seconds
	std::vector<std::string_view> biomes;
	std::vector<std::string> grounds; // the floor, or the block on it if there is one, needs one of these tags
};

// Grows when its timer ends. A new plant's timer starts once the place suits it. A bad place prolongs the timer.
class GrowableObject : public DefaultObject, public IGrowableTile {
public:
	// Turns the biome names into ids once, so that the growth check can use them directly as
	// indices. A plant with no biomes in its row could never grow, because the check needs at
	// least one match.
	void OnLoadPhaseOne() override {
		DefaultObject::OnLoadPhaseOne();
		for (const std::string_view biome : _growth.biomes)
			_targetBiomes.push_back(BiomeContent::GetID(biome));
	}

	// The cell is registered before its timer starts, since the timer belongs to that entry. In a
	// bad place the entry stays without a target time, and ServerRandomUpdate starts the timer
	// later.
	bool OnPlaced(int x, int y, const CallerWorld &) const override {
		if (IsGuest())
			return true;
		Component().ServerRegisterTileGrowth(CellAt(x, y));
		if (IsValidGrowthCondition(x, y))
			StartGrowing(x, y);
		return true;
	}

	bool OnBreaking(int x, int y, const CallerWorld &) const override {
		if (!IsGuest())
			Component().ServerRemoveTileGrowth(CellAt(x, y));
		return true;
	}

	// Guests always answer true. Elsewhere a caller tagged with "ignore_drop" suppresses the loot.
	bool OnDrop(int, int, const CallerWorld &caller) const override { return IsGuest() || !IgnoresDrop(caller); }

	// Acts in two of four cases: no timer in a good place starts one, and a running timer in a bad
	// place is prolonged. A running timer in a good place is left alone, and so is a plant that
	// waits in a bad one.
	void ServerRandomUpdate(int x, int y) const override {
		const std::optional<double> target = Component().TryGetGrowthTargetTime(CellAt(x, y));
		const bool thrives = IsValidGrowthCondition(x, y);
		if (!target && thrives)
			StartGrowing(x, y);
		else if (target && !thrives) {
			constexpr float penalty = WorldTime::ScaleTime(0.25f);
			const double now = World::MainTime().second;
			// The time left grows by a quarter of a real second, but is then forced into the
			// plant's normal range. In real seconds, a sapling (1000 to 2000) with 1500 left gets
			// 1500.25, while one with 300 left is thrown back to 1000. The upper limit keeps a
			// long stay in a bad place from adding up without end.
			const double left = std::clamp<double>(*target - now + penalty, _duration.min, _duration.max);
			Component().ServerUpdateTileGrowthDuration(CellAt(x, y), now + left);
		}
	}

protected:
	// Table rows give real seconds, but target times are compared with the world's clock, so the
	// range is converted once here.
	GrowableObject(const DefaultObject::Values &object, const Growth &growth)
		: DefaultObject(object), _growth(growth), _duration{WorldTime::ScaleTime(growth.seconds.min),
													  WorldTime::ScaleTime(growth.seconds.max)} {}

	static TileGrowthWorldComponent &Component() { return World::Main().GetComponent<TileGrowthWorldComponent>(); }
	static bool IgnoresDrop(const CallerWorld &caller) { return HasFlag(caller.callerTag.get(), "ignore_drop"); }

	// Both ground and biome must suit. A block in the cell hides the floor, so a plant on a block
	// is judged by the block's tag alone.
	bool IsValidGrowthCondition(int x, int y) const {
		const World &world = World::Main();
		const bool isOnBlock = world.GetTileID(x, y, WorldTilemap::BLOCK_INDEX) != 0;
		const Tile &ground =
			world.GetTileAsset(x, y, isOnBlock ? WorldTilemap::BLOCK_INDEX : WorldTilemap::FLOOR_INDEX);
		if (!Utility::ContainsItem(ground.tag, _growth.grounds))
			return false;
		const std::span<const std::int32_t> points = world.Biomes().GetBiomePoints(x, y, 7);
		// One point for any of the listed biomes is enough; the biome need not be the strongest
		// one around.
		return std::ranges::any_of(_targetBiomes, [&](std::uint16_t biome) { return points[biome] > 0; });
	}

	// Stores a point in time, not a duration: at second 5000, a draw of 1500 gives the target
	// 6500. The place is not checked here, so callers do that first or leave it to the next random
	// update.
	void StartGrowing(int x, int y) const {
		World &world = World::Main();
		const double target = world.Time().second + world.Random().NextFloat(_duration);
		Component().ServerStartTileGrowthDuration(CellAt(x, y), target);
	}

private:
	const Growth _growth;
	const MinMax<float> _duration; // in seconds of the world's clock
	std::vector<std::uint16_t> _targetBiomes;
};

// A seedling, which turns into another object.
class CropGrowableObject : public GrowableObject {
public:
	// The two names are looked up as objects at the moment of growing, so they must match
	// registered object names.
	struct Grown {
		std::string_view into;
		std::string_view inSnow = {}; // what it becomes in the snow, if that differs
		bool needsItsGround = true;   // checks its place again when the timer ends
		bool isAlwaysHeard = false;   // makes its sound even if it grows late
	};
	struct Values {
		TileValues tile;
		ObjectLook look;
		Growth growth;
		Grown grown;
	};

	explicit CropGrowableObject(const Values &values)
		: GrowableObject({values.tile, values.look}, values.growth), _grown(values.grown) {}

	std::int32_t GetGrowthPoint(int, int) const override { return World::Main().Random().NextInt(1, 1); }
	void OnReadingPoint(int, int) const override {}

	// If the place no longer suits a plant that needs its ground, the timer is cancelled and the
	// seedling stays. Otherwise the grown object is set in the same cell and layer.
	void OnGrow(int x, int y) const override {
		if (_grown.needsItsGround && !IsValidGrowthCondition(x, y))
			return Component().ServerCancelTileGrowth(CellAt(x, y));

		// Most plants that were due while nobody was near grow silently, as if they had grown long ago.
		World &world = World::Main();
		// Late means more than 10 seconds of the world's clock past the target: with a target of
		// 5000, 5008 is on time and 5011 is late. The call to value() throws if there is no
		// target, so this must only run while the cell still has one.
		const bool isLate = world.Time().second - Component().TryGetGrowthTargetTime(CellAt(x, y)).value() > 10;
		const CallerWorld caller = LootTableMaster::CreateIgnoreDropCaller(CallerWorld::empty, false);
		if (isLate && !_grown.isAlwaysHeard)
			world.LimitedServerSetTile(x, y, layer, GrownAt(x, y), caller);
		else
			world.ServerSetTile(x, y, layer, GrownAt(x, y), caller);
	}

private:
	// Without a snow form the biome is not analysed at all. This test asks which biome the
	// surroundings belong to, unlike the growth check, so a sapling that grew thanks to a few snow
	// points can still become a forest tree.
	std::uint16_t GrownAt(int x, int y) const {
		const bool isSnowy = !_grown.inSnow.empty() &&
			World::Main().Biomes().AnalyzeBiomeAt(x, y, WorldBiome::analyzeHalfSize, WorldBiome::ownMinimum) ==
				snowBiome;
		return ObjectContent::GetID(isSnowy ? _grown.inSnow : _grown.into);
	}

	const Grown _grown;
};

// A plant that bears fruit again and again. Its growth points and its texture id are the number of fruits.
class GrowingGrowableObject : public GrowableObject {
public:
	// The limit `most` also bounds the texture id: a plant with 3 needs pictures 0 to 3, and one
	// with 1 needs pictures 0 and 1.
	struct Fruit {
		std::string_view item;
		std::int32_t most;
		std::string_view seed;
		float seedChance; // percent of harvests
	};
	struct Values {
		TileValues tile;
		ObjectLook look;
		Growth growth;
		Fruit fruit;
	};

	explicit GrowingGrowableObject(const Values &values)
		: GrowableObject({values.tile, values.look}, values.growth), _fruit(values.fruit) {}

	void OnLoadPhaseOne() override {
		GrowableObject::OnLoadPhaseOne();
		_fruitItem = ItemData::Create(_fruit.item);
		_seedItem = ItemData::Create(_fruit.seed);
	}

	std::int32_t GetGrowthPoint(int, int) const override { return World::Main().Random().NextInt(1, _fruit.most + 1); }
	void OnReadingPoint(int x, int y) const override { UpdateTexture(x, y); }

	// A plant with fruit is left alone, so no new timer starts until the harvest and a place that
	// turns bad does not cost the fruit.
	void ServerRandomUpdate(int x, int y) const override {
		if (CountFruits(x, y) == 0)
			GrowableObject::ServerRandomUpdate(x, y);
	}

	// Only reads the growth points, which must be in the component by now. In a bad place they are
	// set to 0, so the plant counts as empty and random updates take care of it again. The timer
	// is cancelled in both cases, because a plant with fruit must not keep one running.
	void OnGrow(int x, int y) const override {
		if (IsValidGrowthCondition(x, y))
			UpdateTexture(x, y);
		else
			Component().ServerUpdateTileGrowthPoint(CellAt(x, y), 0);
		Component().ServerCancelTileGrowth(CellAt(x, y));
	}

	// Harvests within 45 percent of the player's reach, so a reach of 8 allows 3.6. It returns
	// true whether or not anything was harvested.
	bool OnPointerHitboxDown(int x, int y, const CallerWorld &caller) const override {
		auto *player = IsGuest() ? nullptr : dynamic_cast<PlayerCharacter *>(caller.TryGetOwner());
		if (player && CountFruits(x, y) > 0 &&
			Distance(GetHitboxPosition(x, y), player->GetPosition()) <= 0.45f * ReachOf(*player))
			Harvest(x, y, *player);
		return true;
	}

	// The fruits are counted and dropped before the base removes the cell's entry. The other way
	// round the count would be 0 and the fruits would be lost. World generation and callers that
	// ignore drops yield no fruits.
	bool OnBreaking(int x, int y, const CallerWorld &caller) const override {
		if (!IsGuest() && !World::Main().isGenerating && !IgnoresDrop(caller))
			Drop(x, y, _fruitItem, CountFruits(x, y));
		return GrowableObject::OnBreaking(x, y, caller);
	}

private:
	// A cell without growth points counts as 0, and a stored number above the limit is cut: 5
	// points on a plant with a limit of 3 are 3 fruits.
	std::int32_t CountFruits(int x, int y) const {
		return std::clamp(Component().TryGetGrowthPoint(CellAt(x, y)).value_or(0), 0, _fruit.most);
	}

	void UpdateTexture(int x, int y) const {
		World::Main().ServerUpdateTile(x, y, layer, static_cast<std::uint8_t>(CountFruits(x, y)));
	}

	void Harvest(int x, int y, PlayerCharacter &player) const {
		// Must be read before the points are reset on the next line, or nothing would drop.
		const std::int32_t fruits = CountFruits(x, y);
		Component().ServerUpdateTileGrowthPoint(CellAt(x, y), 0);
		StartGrowing(x, y);
		// Needs the reset points, because it derives the picture from them: after a harvest the
		// plant shows picture 0.
		UpdateTexture(x, y);
		Drop(x, y, _fruitItem, fruits);
		// The seed is drawn once per harvest, whatever the number of fruits. A chance of 10 gives
		// one seed in ten harvests on average.
		if (World::Main().Random().NextBool100f(_fruit.seedChance))
			Drop(x, y, _seedItem, 1);
		Component().CallHarvest(id, layer, player.id);
		player.SetPointerBusy();
	}

	// An invalid item or a count of 0 spawns nothing, so callers need not check for an empty
	// plant.
	static void Drop(int x, int y, ItemData item, std::int32_t count) {
		if (item.IsValid() && count > 0)
			World::MainEntity().ServerSpawnItemEntity(item, count, CenterOf({x, y}),
				WorldEntity::defaultItemPickupDelay, World::Main().Random().NextNormVec2());
	}

	const Fruit _fruit;
	ItemData _fruitItem, _seedItem;
};

// The berry, chili and corn seedlings turn into plants of the next table, so renaming a row there
// means changing `into` or `inSnow` here.
const Content<CropGrowableObject> crops[] = {
	{"SaplingObject", 18, "sapling",
		{{.health = 15, .sounds = "wood", .particles = Colors::woodObjectParticleColor, .loot = {{"sapling"}}},
			{.variants = 2}, {.seconds = {1000, 2000}, .biomes = {"forest", "snow"}, .grounds = {"grass", "snow"}},
			{.into = "forest_tree", .inSnow = "snow_tree", .isAlwaysHeard = true}}},
	{"BerryBushCropObject", 19, "berry_bush_crop",
		{{.health = 15, .sounds = "grass", .particles = Colors::grassObjectParticleColor, .loot = {{"berry_seed"}}},
			{.variants = 2}, {.seconds = {840, 1200}, .biomes = {"forest", "snow"}, .grounds = {"grass", "snow"}},
			{.into = "forest_berry_bush", .inSnow = "snow_berry_bush", .needsItsGround = false}}},
	{"LifeFlowerCropObject", 25, "life_flower_crop",
		{{.health = 7,
			 .biome = "forest",
			 .sounds = "grass",
			 .particles = Colors::grassObjectParticleColor,
			 .loot = {{"life_flower_seed"}}},
			{}, {.seconds = {1200, 2400}, .biomes = {"forest"}, .grounds = {"grass"}}, {.into = "life_flower"}}},
	{"SoulFlowerCropObject", 27, "soul_flower_crop",
		{{.health = 7,
			 .biome = "desert",
			 .warmth = 0.015f,
			 .sounds = "grass",
			 .particles = Colors::soulFlowerParticleColor,
			 .loot = {{"soul_flower_seed"}}},
			{}, {.seconds = {1200, 2400}, .biomes = {"desert"}, .grounds = {"sand"}}, {.into = "soul_flower"}}},
	{"IceCrystalFlowerCropObject", 29, "ice_crystal_flower_crop",
		{{.health = 7,
			 .biome = "snow",
			 .warmth = -0.015f,
			 .sounds = "grass",
			 .particles = Colors::iceCrystalFlowerObjectParticleColor,
			 .loot = {{"ice_crystal_flower_seed"}}},
			{}, {.seconds = {1200, 2400}, .biomes = {"snow"}, .grounds = {"snow"}}, {.into = "ice_crystal_flower"}}},
	{"ChiliPlantCropObject", 34, "chili_plant_crop",
		{{.health = 15, .sounds = "grass", .particles = Colors::grassObjectParticleColor, .loot = {{"chili_seed"}}}, {},
			{.seconds = {1200, 1500}, .biomes = {"forest"}, .grounds = {"grass"}}, {.into = "chili_plant"}}},
	{"CornPlantCropObject", 43, "corn_plant_crop",
		{{.health = 15, .sounds = "grass", .particles = Colors::grassObjectParticleColor, .loot = {{"corn_seed"}}},
			{.variants = 2}, {.seconds = {840, 1200}, .biomes = {"forest"}, .grounds = {"grass"}},
			{.into = "corn_plant"}}},
};

// The `seed` of a row comes from harvesting, while `loot` comes from breaking the plant. Both name
// the same item in these rows, but they are rolled separately.
const Content<GrowingGrowableObject> fruitPlants[] = {
	{"ForestBerryBushObject", 2, "forest_berry_bush",
		{{.health = 20,
			 .biome = "forest",
			 .sounds = "grass",
			 .particles = Colors::grassObjectParticleColor,
			 .loot = {{"berry_seed"}},
			 .tag = "berry"},
			{.shadow = 1.2f}, {.seconds = {780, 1200}, .biomes = {"forest"}, .grounds = {"grass"}},
			{.item = "berry", .most = 3, .seed = "berry_seed", .seedChance = 10}}},
	{"SnowBerryBushObject", 13, "snow_berry_bush",
		{{.health = 20,
			 .biome = "snow",
			 .warmth = -0.015f,
			 .sounds = "grass",
			 .particles = Colors::grassObjectParticleColor,
			 .loot = {{"berry_seed"}},
			 .lootKey = "tile_global_berry_bush_object",
			 .tag = "berry"},
			{.shadow = 1.2f}, {.seconds = {780, 1200}, .biomes = {"snow"}, .grounds = {"snow"}},
			{.item = "berry", .most = 3, .seed = "berry_seed", .seedChance = 10}}},
	{"ChiliPlantObject", 33, "chili_plant",
		{{.health = 20, .sounds = "grass", .particles = Colors::grassObjectParticleColor, .loot = {{"chili_seed"}}},
			{.shadow = 1.2f}, {.seconds = {900, 1200}, .biomes = {"forest"}, .grounds = {"grass"}},
			{.item = "chili", .most = 3, .seed = "chili_seed", .seedChance = 10}}},
	{"SymbrumSproutObject", 40, "symbrum_sprout",
		{{.health = 20,
			 .sounds = "grass",
			 .particles = Colors::grassObjectParticleColor,
			 .loot = {{"symbrum_sprout"}},
			 .lootKey = "tile_symbrum_sprout"},
			{.shadow = 1.2f}, {.seconds = {3600, 4800}, .biomes = {"forest"}, .grounds = {"grass"}},
			{.item = "symbrum_goo", .most = 1, .seed = "symbrum_sprout", .seedChance = 30}}},
	{"CornPlantObject", 44, "corn_plant",
		{{.health = 20, .sounds = "grass", .particles = Colors::grassObjectParticleColor, .loot = {{"corn_seed"}}},
			{.shadow = 1.2f}, {.seconds = {900, 1200}, .biomes = {"forest"}, .grounds = {"grass"}},
			{.item = "corn", .most = 1, .seed = "corn_seed", .seedChance = 10}}},
};

} // namespace

} // namespace tolvaren
