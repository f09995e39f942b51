/*
 * Checks the lighting by the colour of rendered pixels, by the light quads submitted and by how
 * often they come. The light is computed on a worker thread beside the steps, so the tests go
 * through LitStep, which waits for the worker before it steps. NightPlay renders offscreen at
 * midnight, and LightSettings puts the global settings back.
 */
#include "tests/world/view/Watching.h"

#include "model/device/Settings.h"
#include "render/PictureAssets.h"
#include "world/WorldTime.h"
#include "world/view/LightRenderer.h"
#include "world/view/WorldLighting.h"

#include <doctest/doctest.h>

#include <thread>

using namespace tolvaren;

namespace {

// Keeps the settings as they were at its construction. As the first base of NightPlay it is built
// before the play and destroyed after it.
struct LightSettings {
	const int quality = Settings::GraphicsLightQuality(), rate = Settings::GraphicsLightUpdateRate();

	~LightSettings() {
		Settings::SetGraphicsLightQuality(quality);
		Settings::SetGraphicsLightUpdateRate(rate);
	}
};

// Waits for the light's worker, because a step that finds it busy skips the light.
void LitStep(Play &play, int count = 1) {
	for (int i = 0; i < count; i++) {
		while (!play.GetWorld().Lighting().IsIdle())
			std::this_thread::yield();
		play.Steps();
	}
}

std::vector<DrawnQuad> DrawnLights() {
	return DrawnQuads("s_light_texture", LightRenderer::layer);
}

struct NightPlay : LightSettings, Play {
	NightPlay() : Play({.floor = "snow", .offscreen = true}) {
		// This gives 16 pixels for a cell, since the view is 13.5 cells high. The .03 in the
		// tested places is thus about half a pixel, which keeps them off the border between two.
		engine::Screen::SetSize(384, 216);
		SetHour(0);
	}

	Color32 ColorAt(Vector2 place) {
		// The second step waits for the light that the first one started, so the picture is not
		// one light behind.
		LitStep(*this, 2);
		return Painted().At(place);
	}
};

} // namespace

TEST_CASE_FIXTURE(NightPlay, "lighting: noon changes nothing, midnight is a dim blue, a torch is warm and steady") {
	const Vector2 place{68.03f, 63.03f};
	SetHour(12);
	const Color32 noon = ColorAt(place);
	SetHour(0);
	const Color32 night = ColorAt(place);
	CHECK(night.r > noon.r / 6);
	CHECK(night.r < noon.r / 4);
	CHECK(night.b > night.r * 2);

	Place("wooden_torch", {68, 65});
	// Starts the wrong way round, so that the first colour sets both ends.
	MinMax<int> red{255, 0};
	for (int second = 0; second < 7; second++) {
		GetWorld().Time().internalUnsyncedSecond = second;
		const Color32 lit = ColorAt(place);
		CHECK(lit.r > lit.b);
		red = {std::min<int>(red.min, lit.r), std::max<int>(red.max, lit.r)};
	}
	CHECK(red.min > night.r * 3);
	CHECK(red.min < red.max);
	CHECK(red.max < red.min * 1.15);

	SetHour(12);
	CHECK(ColorAt(place) == noon);
	SetHour(0);
	LitStep(*this, 2);
	GetWorld().Lighting().Close();
	// Without the lighting nothing darkens the picture, so midnight looks like noon.
	CHECK(ColorAt(place) == noon);
}

TEST_CASE_FIXTURE(NightPlay, "lighting: nearly nothing passes a wall, unless the torch stands on it") {
	const Vector2 behind{70.03f, 64.03f};
	for (int y = 58; y <= 70; y++)
		Place("stone", {69, y});
	const int night = ColorAt(behind).r;
	for (const int lightQuality : {0, 1, 2}) {
		CAPTURE(lightQuality);
		Settings::SetGraphicsLightQuality(lightQuality);
		Place("wooden_torch", {68, 64});
		CHECK(ColorAt(behind).r < night * 1.2);
		Place("air", {68, 64}).Place("wooden_torch", {69, 64});
		CHECK(ColorAt(behind).r > night * 3);
		// The layer is named, because the stone in this cell has to stay for the next quality.
		Place("air", {69, 64}, WorldTilemap::OBJECT_INDEX);
	}
}

TEST_CASE_FIXTURE(NightPlay, "lighting: the edge of a shadow stays where it is while the camera moves") {
	Settings::SetGraphicsLightQuality(0);
	Place("stone", {68, 64}).Place("wooden_torch", {66, 64});
	const auto edge = [this](Vector2 camera) {
		Teleport(camera);
		// Holds the flicker still, so that a difference can come just from the camera.
		GetWorld().Time().internalUnsyncedSecond = 0;
		LitStep(*this, 2);
		const Painted frame;
		std::vector<int> reds;
		for (float y = 64.03f; y < 67; y += 0.125f)
			reds.push_back(frame.At({70.03f, y}).r);
		return reds;
	};
	const std::vector<int> first = edge({64, 64});
	// The first three are about one, two and three pixels, the last is 24.
	for (const float walked : {0.06f, 0.13f, 0.19f, 1.5f}) {
		const std::vector<int> later = edge({64 + walked, 64 + walked});
		for (std::size_t i = 0; i < first.size(); i++)
			CHECK(std::abs(later[i] - first[i]) <= 2);
	}
}

TEST_CASE_FIXTURE(NightPlay, "lighting: after a jump of the camera, the first picture has its light") {
	Settings::SetGraphicsLightUpdateRate(15);
	const int night = ColorAt({68.03f, 64.03f}).r;
	for (const Vector2 hero : {Vector2{24, 64}, Vector2{64, 73}}) {
		const Vector2 torch = hero + Vector2{0, 11}; // above the view
		Place("wooden_torch", World::GetWorldPositionIndex(torch));
		Teleport({64, 64});
		LitStep(*this, 8);
		Teleport(hero);
		LitStep(*this);
		// Six cells above the hero, just inside the view that ends at 6.75, while the torch at 11
		// is outside.
		CHECK(Painted().At(torch - Vector2{0, 5}).r > night * 1.5);
	}
}

TEST_CASE_FIXTURE(LightSettings, "lighting: settings and window reach a running world, even in a pause") {
	Play play(Watched());
	play.Place("wooden_torch", {66, 64});
	LitStep(play, 2);
	const auto renders = [&play] {
		int count = 0;
		for (int i = 0; i < 48; i++) {
			LitStep(play);
			count += !DrawnLights().empty();
		}
		return count;
	};
	CHECK(renders() == 48);
	Settings::SetGraphicsLightUpdateRate(25);
	CHECK(renders() == 24);

	play.GetWorld().isPaused = true;
	CHECK(renders() == 0);
	Settings::SetGraphicsLightQuality(0);
	// A changed setting renders the light once in the pause, and then it rests again.
	CHECK(renders() == 1);
	engine::Screen::SetSize(2400, 1080);
	CHECK(renders() == 1);
}

TEST_CASE("lighting: a moving light lives as long as it is emitted, one for each key") {
	Play play(Watched());
	const auto emit = [&play](float x) {
		play.GetWorld().Lighting().EmitDynamicLight(
			"lamp", {x, 64, 4, 4}, PictureAssets::defaultLightTexture, 0, engine::white, 0.02f);
	};
	emit(60);
	// The key is the same, so this takes the place of the light at 60.
	emit(62);
	LitStep(play);
	REQUIRE(DrawnLights().size() == 1);
	CHECK(DrawnLights()[0].center.x == 62);
	LitStep(play);
	CHECK(DrawnLights().empty());
}

TEST_CASE("lighting: a torch flickers in the hand, too") {
	Play play(Watched());
	play.Give("wooden_torch");
	MinMax<int> red{255, 0};
	for (int second = 0; second < 7; second++) {
		play.GetWorld().Time().internalUnsyncedSecond = second;
		LitStep(play);
		REQUIRE(DrawnLights().size() == 1);
		const int now = DrawnLights()[0].color.r;
		red = {std::min(red.min, now), std::max(red.max, now)};
	}
	CHECK(red.min < red.max);
}

TEST_CASE("lighting: a fault on the worker ends the world with its text") {
	Play play(Watched());
	// An unknown tile outside the view, which only the light's worker reads.
	play.GetWorld().Tilemap().Layer(WorldTilemap::BLOCK_INDEX).tileID.At(64, 82) = 9999;
	// The worker's fault is thrown on the thread that steps, which may take until a later step.
	CHECK_THROWS_WITH(LitStep(play, 3), doctest::Contains("Error Updating Light : "));
}
