/*
 * Checks how WorldBiome names the biome of a player or a place, works out temperatures and changes
 * the ambience. Each case paints a few tiles into a fresh world and asks for the result, after
 * some steps where it is the stepping world that brings the local biome, the player's temperature
 * or the sounds up to date.
 */
#include "tests/Play.h"
#include "tests/world/view/Listening.h"

#include "model/world/BiomeContent.h"
#include "world/WorldBiome.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("biomes: a player and a place count their tiles by different rules") {
	Play play;
	WorldBiome &biomes = play.GetWorld().Biomes();
	// The step comes first so that the answer takes in the tiles placed just before.
	const auto ofPlayer = [&] {
		play.Steps();
		return BiomeContent::GetBiome(biomes.GetLocalBiomeId()).idName;
	};
	const auto ofPlace = [&](int minimum) {
		return BiomeContent::GetBiome(biomes.AnalyzeBiomeAt(64, 64, 15, minimum)).idName;
	};
	CHECK(ofPlayer() == "land");
	CHECK(ofPlace(WorldBiome::ownMinimum) == "forest");

	play.Fill("sand", {79, 60}, {79, 69}, WorldTilemap::FLOOR_INDEX); // a column too far right to count for the player
	CHECK(ofPlayer() == "land");
	// Column 79 is 64 + 15, the last one in reach of the place. Its ten sand tiles beat a minimum
	// of 9 but not one of 10, so a biome needs more tiles than the minimum.
	CHECK(ofPlace(9) == "desert");
	CHECK(ofPlace(10) == "forest");

	// Eleven tiles each, one more than the sand has, so the desert is out of the running for both
	// counts.
	play.Fill("snow", {49, 60}, {49, 70}, WorldTilemap::FLOOR_INDEX);
	play.Fill("stone", {50, 60}, {50, 70}, WorldTilemap::FLOOR_INDEX);
	CHECK(ofPlayer() == "snow");
	CHECK(ofPlace(0) == "rocky");
	CHECK(biomes.GetBiomePoints(0, 0, 1)[0] == 2 * 2 * 3); // only 2 x 2 cells lie in the map, with 3 layers each
}

TEST_CASE("biomes: the temperature is that of the hour, the weather and the tiles around") {
	Play play;
	WorldBiome &biomes = play.GetWorld().Biomes();
	const std::uint16_t desert = BiomeContent::GetID("desert");
	CHECK(biomes.GetAmbientTemperature(desert) == 38);
	play.SetHour(22);
	const Subscription weather = biomes.getAmbientTemperatureModifyAction.Listen([](float &degrees) { degrees -= 9; });
	// The listener takes its 9 degrees from the 29 that the desert has at this hour.
	CHECK(biomes.GetTemperature(64, 64, desert) == 20);

	play.Place("campfire", {64, 64});
	CHECK(biomes.GetTemperature(64, 64, desert) == doctest::Approx(22.77875));
	play.Place("sand", {127, 5}, WorldTilemap::FLOOR_INDEX); // 3 + 3 cells from (124, 2): weight 1 - 6 / 30
	// The one sand tile adds 0.015 * 0.8 = 0.012 degrees, and the campfire is too far away to add
	// anything.
	CHECK(biomes.GetTemperature(124, 2, desert) - 20 == doctest::Approx(0.015 * 0.8).epsilon(1e-4));
	play.Steps();
	CHECK(biomes.GetPlayerTemperature(0) == doctest::Approx(24 - 9 + 2.77875));
}

TEST_CASE("biomes: the ambience changes after two seconds in another biome, and with the night") {
	Play play;
	play.Place("grass", {30, 64}, WorldTilemap::FLOOR_INDEX);
	play.Place("snow", {90, 64}, WorldTilemap::FLOOR_INDEX);
	const std::string day = "aud_forest_ambience_day_0", snow = "aud_snow_ambience_0";
	play.Teleport({30, 64}).Seconds(3.2f);
	CHECK(VolumeOf(day) == 1);
	// Two stays of 1.9 seconds make 3.8 in the snow, but the two steps on the grass between them
	// start the wait again, so neither stay reaches two seconds.
	play.Teleport({90, 64}).Seconds(1.9f).Teleport({30, 64}).Steps(2).Teleport({90, 64}).Seconds(1.9f);
	CHECK(VolumeOf(day) == 1);
	CHECK(VolumeOf(snow) == 0);
	// With the 1.9 seconds already spent here this makes 4.2, enough for the wait and for the fade
	// after it.
	play.Seconds(2.3f);
	CHECK(VolumeOf(day) == 0);
	CHECK(VolumeOf(snow) == 1);
	play.SetHour(20).Teleport({30, 64}).Seconds(3.2f);
	CHECK(VolumeOf("aud_forest_ambience_night_0") == 1);
}
