/*
 * Places tiles in a small world and checks how they break, what they drop, which picture they take
 * and how they warm, and then how biomes change spawning. The expected values stand in the tests
 * as literal numbers, often as a pair on either side of a limit.
 */
#include "io/TagCompound.h"
#include "model/Assets.h"
#include "model/actors/CallerWorld.h"
#include "model/actors/DamageProperties.h"
#include "model/tiles/TileContent.h"
#include "model/world/BiomeContent.h"

#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("Tiles: all that can be placed can be broken again, and leaves nothing behind in any component") {
	Play play({.mode = hosting, .floor = "grass"});
	World &world = play.GetWorld();
	for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++)
		for (const auto &tile : Assets::GetTileContent(layer).GetContentEnumerator())
			// Twice, because the second time would meet what the first has left behind.
			for (int round = 0; round < 2; round++) {
				world.ServerSetTile(80, 80, layer, tile->id, play.Caller());
				// Tile 0 clears the cell again in the layer under test.
				world.ServerSetTile(80, 80, layer, 0, {});
			}
	const Digest host = play.Steps(2).Digest();
	// The guest has to match the host's whole digest, the loaded world just its tiles.
	CHECK(play.ReplayAsGuest() == host);
	CHECK(play.SaveAndLoad().tiles == host.tiles);
}

TEST_CASE("Tiles: what it takes to break them, and what they leave") {
	// The two sulfure_ore rows enclose a limit: power 2 fails and 3 succeeds. The value 32767 is
	// the largest an int16 can hold, so no power breaks those tiles with this damage. A row
	// without loot leaves the drops unchecked.
	const struct {
		const char *tile;
		int layer;
		std::int16_t power;
		bool breaks;
		const char *loot = nullptr;
	} cases[] = {
		{"coal_ore", 2, 0, true, "coal_ore"},
		{"rock", 2, 0, false},
		{"sulfure_ore", 2, 2, false},
		{"sulfure_ore", 2, 3, true, "sulfur_ore"},
		{"marble", 1, 1, true, "marble_block"},
		{"stone_spike_trap", 0, 1, true, "stone_spike_trap_floor"},
		{"water", 0, 32767, false},
		{"atomic_dense_stone", 0, 32767, false},
		{"atomic_dense_air", 1, 32767, false},
		{"atomic_dense_debris", 2, 32767, false},
		{"atomic_dense_torch", 2, 32767, false},
	};
	Play play;
	int x = 10;
	for (const auto &[tile, layer, power, breaks, loot] : cases) {
		CAPTURE(std::string(tile));
		// Moves two cells on for each case, so neighbours do not touch. Place runs before the
		// arguments of ServerDamageTile are read, so both use the new x. The damage is the same
		// throughout, which leaves power to decide between rows.
		play.Place(tile, {x += 2, 80}, layer).GetWorld().ServerDamageTile(x, 80, layer, {.damage = 40000}, power, {});
		CHECK((play.Steps().Tile({x, 80}, layer) != tile) == breaks);
		if (loot)
			CHECK(play.Lying(loot) > 0);
	}

	// Water withstood the greatest power above. With this property a damage of 1 and a power of 0
	// are enough to turn it into dirt.
	const auto bucket = std::make_shared<TagCompound>();
	bucket->SetSerialize("can_hit_water", true);
	play.Place("water", {70, 70})
		.GetWorld()
		.ServerDamageTile(70, 70, 0, {.damage = 1, .otherProperties = bucket}, 0, {});
	CHECK(play.Tile({70, 70}, 0) == "dirt");
}

TEST_CASE("Tiles: an object takes any of its pictures, and keeps it beside a change") {
	Play play;
	const auto picture = [&](int x) { return play.GetWorld().GetTileTextureIDUnchecked(x, 10, 2); };
	std::vector<int> pictures;
	for (int x = 0; x < 64; x++) {
		play.Place("rock", {x, 10});
		// Read before the next rock is placed to its right. The second loop then shows that the
		// new neighbour did not change it.
		pictures.push_back(picture(x));
	}
	for (int x = 0; x < 64; x++)
		CHECK(picture(x) == pictures[x]);
	// Pictures run from 0 to 3, and among 64 rocks both ends must turn up.
	CHECK(std::ranges::min(pictures) == 0);
	CHECK(std::ranges::max(pictures) == 3);
}

TEST_CASE("Tiles: a campfire warms less with distance and in company") {
	Play play;
	// Measures straight along y from the campfire at (70, 70). The temperature starts at 0, so at
	// distance 4 the fire adds nothing.
	const auto warmth = [&](int distance) {
		float temperature = 0;
		CHECK_FALSE(play.GetWorld().GetTileAsset(70, 70, 2).GetTemperature(70, 70, 70, 70 + distance, temperature));
		return doctest::Approx(temperature).epsilon(0.001);
	};
	play.Place("campfire", {70, 70});
	// This is 2.85 x 0.975.
	CHECK(warmth(0) == 2.77875);
	CHECK(warmth(1) == 2.454);
	CHECK(warmth(3) == 0.999);
	CHECK(warmth(4) == 0);
	play.Place("campfire", {73, 67}).Place("campfire", {74, 70});
	// Two more campfires bring just one further factor of 0.975, about 2.709 in all, so one of the
	// two does not count.
	CHECK(warmth(0) == 2.85 * 0.975 * 0.975);
}

TEST_CASE("Biomes: the night brings more creatures, and the plain land leaves that to the world") {
	Play play;
	std::int32_t chance = 0;
	float weight = 0;
	CHECK(BiomeContent::GetBiome("land").ModifySpawningProperties(play.Player(), chance, weight));
	CHECK_FALSE(BiomeContent::GetBiome("forest").ModifySpawningProperties(play.SetHour(12).Player(), chance, weight));
	CHECK(chance == 850);
	BiomeContent::GetBiome("forest").ModifySpawningProperties(play.SetHour(22).Player(), chance, weight);
	// The lower number, 650 at night against 850 at noon, means more creatures.
	CHECK(chance == 650);
	CHECK(weight == 10);
}
