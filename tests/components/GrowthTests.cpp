/*
 * Checks how plants grow, bear fruit and survive joining, saving and repair. A growing plant has a
 * due time on the world clock, so the tests move the clock instead of waiting, and then step the
 * world so that growth can run. An empty due time means that the plant is not growing, either
 * because its place is bad or because its fruits are waiting to be picked.
 */
#include "components/TileGrowthWorldComponent.h"
#include "io/TagWorldSave.h"
#include "model/actors/CallerWorld.h"
#include "model/tiles/TileContent.h"
#include "world/WorldTime.h"

#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

constexpr Vector2Int bed{65, 64}; // beside the player in most tests
constexpr TilePosition bedCell{bed.x, bed.y, WorldTilemap::OBJECT_INDEX};

TileGrowthWorldComponent &GrowthOf(const Play &play) {
	return play.GetWorld().GetComponent<TileGrowthWorldComponent>();
}

std::optional<double> DueAt(const Play &play) {
	return GrowthOf(play).TryGetGrowthTargetTime(bedCell);
}

// Needs a running timer: value() throws when the plant has none, which fails the test at that
// point.
void Ripen(Play &play, double overdue = 1) {
	play.GetWorld().Time().second = DueAt(play).value() + overdue;
	play.Steps(2);
}

// On a bearing plant the texture is the number of fruits, and it returns to 0 after the harvest.
int FruitsShown(const Play &play) {
	return play.GetWorld().GetTileTextureIDUnchecked(bed.x, bed.y, WorldTilemap::OBJECT_INDEX);
}

} // namespace

// The floor decides what a crop becomes; nullptr marks ground on which it must never start a
// timer.
TEST_CASE("Growth: seedlings become what their ground allows, and drop nothing by it") {
	const struct {
		const char *floor, *crop, *grown;
	} cases[] = {
		{"grass", "sapling", "forest_tree"},
		{"snow", "sapling", "snow_tree"},
		{"grass", "berry_bush_crop", "forest_berry_bush"},
		{"snow", "berry_bush_crop", "snow_berry_bush"},
		{"sand", "soul_flower_crop", "soul_flower"},
		{"grass", "corn_plant_crop", "corn_plant"},
		{"sand", "sapling", nullptr},
		{"grass", "ice_crystal_flower_crop", nullptr},
	};
	for (const auto &[floor, crop, grown] : cases) {
		CAPTURE(std::string(crop));
		Play play({.floor = floor});
		// The steps give the component time to settle whether the crop may grow here.
		play.Place(crop, bed).Steps(20);
		REQUIRE(DueAt(play).has_value() == (grown != nullptr));
		if (!grown)
			continue;
		Ripen(play);
		CHECK(play.Tile(bed) == grown);
		// No entities means that nothing was dropped when the seedling was replaced.
		CHECK(play.Digest().entities == "");
	}
}

TEST_CASE("Growth: a plant is harvested by a tap and bears again, for a guest and after a load") {
	Play play({.mode = hosting, .floor = "grass"});
	int harvests = 0;
	const Subscription quest = TileContent::harvestTileListener.Listen([&](auto...) { harvests++; });
	play.Place("chili_plant_crop", bed);
	// The first ripening turns the crop into a plant without fruits, so the tap gains nothing. The
	// second one brings the fruits.
	Ripen(play);
	play.Tap({65, 64});
	CHECK(harvests == 0);

	Ripen(play);
	const int fruits = FruitsShown(play);
	CHECK(fruits >= 1);
	CHECK_FALSE(DueAt(play));
	// Two cells away is too far to harvest.
	play.Teleport({67, 64}).Steps().Tap({65, 64});
	CHECK(harvests == 0);

	play.SaveAndLoad();
	CHECK(FruitsShown(play) == fruits);
	play.Tap({65, 64});
	CHECK(harvests == 1);
	CHECK(play.Lying("chili") == fruits);
	CHECK(FruitsShown(play) == 0);

	const double due = DueAt(play).value();
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
	CHECK(DueAt(play) == due);
	CHECK(harvests == 1); // a guest does not count the host's harvest
	play.SaveAndLoad();
	CHECK(DueAt(play) == due);

	Ripen(play);
	// Adds up fruits on the plant, on the ground and in the bag, because the player may pick some
	// up in between. Removing the plant must drop its fruits without losing or doubling any.
	const int more = FruitsShown(play) + play.Lying("chili") + play.Count("chili");
	play.GetWorld().ServerSetTile(bed.x, bed.y, bedCell.layer, 0, {});
	CHECK(play.Steps().Lying("chili") + play.Count("chili") == more);
	CHECK_FALSE(GrowthOf(play).TryGetGrowthPoint(bedCell));
}

TEST_CASE("Growth: waits while nobody is near, and then makes up for the time") {
	Play play({.width = 256, .floor = "grass"});
	// The plant is far from the player, so it stays a crop however late it is.
	play.Teleport({250, 250}).Place("corn_plant_crop", bed).Steps();
	const double due = DueAt(play).value();
	Ripen(play, 30000);
	CHECK(play.Tile(bed) == "corn_plant_crop");
	CHECK(play.Teleport({64, 64}).Steps(2).Tile(bed) == "corn_plant");
	// The next due time is counted from the old one and not from the player's return, with a
	// second of slack for rounding.
	CHECK(DueAt(play) >= due + WorldTime::ScaleTime(900) - 1);
	CHECK(DueAt(play) <= due + WorldTime::ScaleTime(1200) + 1);
}

TEST_CASE("Growth: a large field that is overdue grows little by little") {
	Play play({.floor = "grass"});
	play.Fill("corn_plant_crop", {60, 60}, {69, 69}, bedCell.layer);
	play.GetWorld().Time().second += WorldTime::ScaleTime(1e4);
	int grown = 0, mostInStep = 0;
	CHECK(play.Until([&] {
		int count = 0;
		for (int x = 60; x < 70; x++)
			for (int y = 60; y < 70; y++)
				count += play.Tile({x, y}) == "corn_plant";
		// Swaps in the new count and subtracts the old one: after 10 and then 17 grown plants, the
		// step adds 7.
		mostInStep = std::max(mostInStep, count - std::exchange(grown, count));
		return GrowthOf(play).GrowingCount() == 0;
	}));
	CHECK(grown == 100);
	// With 100 plants due at once, this limit spreads the work over at least ten steps.
	CHECK(mostInStep <= 10);
}

TEST_CASE("Growth: a bad place holds a plant back, and a good one starts it") {
	Play play({.floor = "grass"});
	play.Place("life_flower_crop", bed).Place("stone", bed);
	const auto now = [&] { return play.GetWorld().Time().second; };
	GrowthOf(play).ServerUpdateTileGrowthDuration(bedCell, now() + 5000);
	// While the stone is there, the timer is put back to about 1200 unscaled seconds from now
	// instead of running out.
	CHECK(play.Until([&] { return DueAt(play) > now() + WorldTime::ScaleTime(1199); }));

	// Forces the growth that the timer held back: the crop stays as it is and loses its timer.
	GrowthOf(play).ServerCallOnGrowLogic(bedCell);
	CHECK(play.Tile(bed) == "life_flower_crop");
	CHECK_FALSE(DueAt(play));
	// Takes the place of the stone in the block layer, after which the timer starts by itself.
	play.Place("grass", bed, WorldTilemap::BLOCK_INDEX);
	CHECK(play.Until([&] { return DueAt(play).has_value(); }));
}

TEST_CASE("Growth: a repair drops what is no plant, and widens the timers of the first worlds") {
	Play play({.floor = "grass"});
	play.Place("sapling", bed).GetWorld().Save();
	TagWorldSave &document = play.GetWorld().CachedSave();
	CellMap<float>::Saved old;
	// Only the first cell holds a plant. The second is empty and the third lies outside the world,
	// so both must go.
	for (const TilePosition cell : {bedCell, TilePosition{1, 1, 2}, TilePosition{-5, 900, 7}})
		old.Add(cell, 123456);
	// Marks the save as one whose timers are still floats.
	document.HeaderPlaceHolder("world_version_id", std::int32_t{1});
	document.PlaceHolder("tile_growing_target", old);
	document.SerializeAll();

	GrowthOf(play).OnFixing(document);
	document.SerializeAll();
	const auto mended = document.GetDeserializeCompound<CellMap<double>::Saved>("tile_growing_target");
	CHECK(mended.Count() == 1);
	// A float holds 123456 exactly, so widening it to a double must not change it.
	CHECK(mended.At(bedCell) == 123456);
}
