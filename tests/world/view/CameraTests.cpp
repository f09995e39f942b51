/*
 * Checks where the camera stands and how far it sees for a given window and player, and how much
 * the world shakes it, by letting a play run and reading the result.
 */
#include "tests/world/view/Watching.h"

#include "world/view/CameraShake.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("camera: follows the player up to the edges of the map, and sees no more than is drawn") {
	struct Case {
		Vector2Int window;
		Vector2 player, camera;
		float halfHeight;
	};
	Play play(Watched());
	// Cells are centred on whole numbers, so the map starts at -0.5: at 1280 by 720 half the width
	// is 6.75 * 16 / 9 = 12, and the camera stops at 11.5. A window of 3800 by 1000 would see
	// 25.65 to each side, so the half height drops to 5.
	for (const Case &example : {Case{{1280, 720}, {70.3f, 50.6f}, {70.3f, 50.6f}, 6.75f},
			 {{1280, 720}, {1, 1}, {11.5f, 6.25f}, 6.75f}, {{1280, 720}, {126, 126}, {115.5f, 120.75f}, 6.75f},
			 {{3800, 1000}, {1, 1}, {18.5f, 4.5f}, 5}, {{600, 1200}, {1, 64}, {2.875f, 64}, 6.75f}}) {
		CAPTURE(example.window.x);
		CAPTURE(example.player.x);
		engine::Screen::SetSize(example.window.x, example.window.y);
		play.Teleport(example.player).Steps(2);
		CHECK(Distance(play.GetWorld().cameraPosition.Plane(), example.camera) < 0.015f); // the camera snaps to pixels
		CHECK(play.GetWorld().camera->orthographicSize == doctest::Approx(example.halfHeight));
	}
}

TEST_CASE("camera: the strongest shake counts, less from afar, and dies down") {
	Play play;
	World &world = play.GetWorld();
	const auto widestOffset = [&](float seconds) {
		float widest = 0;
		CHECK(!play.Until(
			[&] {
				widest = std::max(widest, world.Shake().Offset().Length());
				return false;
			},
			seconds));
		return widest;
	};
	const auto source = std::make_shared<Reference<Vector2>>(Vector2{74, 64});
	world.ShakeCamera("far", source, 1, 0);
	world.ShakeCamera("as far", {54, 64}, 1, 0);
	const float fromAfar = widestOffset(3);
	CHECK(fromAfar > 0.1f);
	CHECK(fromAfar <= 0.2f);
	// The shake shares this reference, so changing its value brings the source to the player.
	source->value = {64, 64};
	CHECK(widestOffset(3) > 0.5f);

	world.ShakeCamera("far", source, 1, 2);
	world.ShakeCamera("as far", source, 1, 2);
	play.Seconds(1.5f);
	CHECK(world.Shake().Offset().Length() < 0.001f);
}
