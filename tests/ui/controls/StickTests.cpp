/*
 * Checks three sources of direction: a joystick, a pointer on the world and the keyboard. Fingers
 * and keys are fed as input events, and a frame runs before the result is read. The sizes are
 * chosen so that pixels turn into round numbers: one is worth 5 units of the handle or a hundredth
 * of a tile. Most cases with two fingers ask which of them leads and what remains after a release.
 */
#include "engine/draw/Camera.h"
#include "tests/ui/Page.h"
#include "ui/ImageUI.h"
#include "ui/controls/Joystick.h"
#include "ui/controls/Keyboard.h"
#include "ui/controls/PointerInput.h"

#include <cmath>
#include <optional>

using namespace tolvaren;

namespace {

constexpr Vector2 screenMiddle{960, 540};

bool IsNear(Vector2 a, Vector2 b) {
	return Distance(a, b) < 0.001f;
}

} // namespace

TEST_CASE("joystick: the handle follows its own finger up to the bound and returns") {
	Page page;
	// The handle can move 40 pixels in each direction, which are 200 of its own units.
	Joystick &joystick = page.Add([](engine::SceneObject &root) -> Joystick & {
		return AddJoystick(root, "stick", "handle", {{80, 80}});
	});
	// A drag of 20 pixels gives 100 units. The round bound keeps the direction: (300, 400) is 500
	// long and shrinks to 200 as (120, 160). The square one cuts each axis alone, so (-300, 20)
	// gives (-200, 100), and the magnitude still ends at 1.
	struct {
		bool isSquare;
		Vector2 dragged, handle;
		float magnitude;
	} const cases[] = {
		{false, {20, 0}, {100, 0}, 0.5f},
		{false, {300, 400}, {120, 160}, 1},
		{true, {300, 400}, {200, 200}, 1},
		{true, {-300, 20}, {-200, 100}, 1},
	};
	for (const auto &example : cases) {
		CAPTURE(example.dragged.x);
		joystick.squareBound = example.isSquare;
		page.Down(screenMiddle, 3);
		// A finger elsewhere is pressed and lifted during the drag; it must neither lead the
		// handle nor release it.
		page.Down({5, 5}, 4);
		page.Move(screenMiddle + example.dragged, 3);
		page.Up({5, 5}, 4);
		CHECK(IsNear(joystick.GetHandlePosition(), example.handle));
		CHECK(joystick.GetHandleMagnitude() == doctest::Approx(example.magnitude));
		CHECK(IsNear(joystick.GetHandleDirectionNormalized(), example.handle.Normalized()));
		page.Up(screenMiddle + example.dragged, 3);
		// At rest the direction is a plain zero, although a vector without length cannot be
		// normalized by division.
		CHECK(joystick.GetHandleDirectionNormalized() == Vector2());
	}

	// The newer of two fingers leads. Once it is lifted, the other one takes over with its next move.
	page.Down(screenMiddle + Vector2(-20, 0), 1);
	page.Down(screenMiddle + Vector2(20, 0), 2);
	page.Move(screenMiddle + Vector2(-20, 20), 1);
	CHECK(IsNear(joystick.GetHandlePosition(), {100, 0}));
	page.Up(screenMiddle + Vector2(20, 0), 2);
	CHECK(joystick.GetHandleMagnitude() == 0);
	page.Move(screenMiddle + Vector2(-20, 0), 1);
	CHECK(IsNear(joystick.GetHandlePosition(), {-100, 0}));
	page.Up(screenMiddle + Vector2(-20, 0), 1);

	page.Down(screenMiddle + Vector2(20, 0));
	joystick.Object().SetActive(false);
	CHECK(joystick.GetHandleMagnitude() == 0);
}

TEST_CASE("pointer: follows a finger on the world, and the stick when there is none") {
	Page page;
	// orthographicSize is half the height of the view, so 10.8 tiles fill 1080 pixels.
	page.Object("camera").Add<engine::Camera>().orthographicSize = 5.4f; // a tile is 100 pixels
	PointerInput &pointer =
		page.Add([&page](engine::SceneObject &) -> PointerInput & { return AddPointerInput(page.canvas, "world"); });

	page.Down(screenMiddle + Vector2(250, -130));
	CHECK(pointer.IsPressing());
	CHECK(pointer.IsPointerDown());
	CHECK(IsNear(pointer.GetWorldPointerPosition(), {2.5f, -1.3f}));

	// The place of the release counts too: 400 pixels are 4 tiles.
	page.Up(screenMiddle + Vector2(400, 0));
	CHECK_FALSE(pointer.IsPressing());
	pointer.TranslateOnScreen(100, 0); // ignored, because the press counts until UpdateOthers
	CHECK(IsNear(pointer.GetWorldPointerPosition(), {4, 0}));
	pointer.UpdateOthers();
	pointer.TranslateOnScreen(100, 0);
	// One tile from the middle of the view, not from the last pointer, which would give 5. Once a
	// local player is known, the shift starts there: (-3, 2) less one tile is (-3, 1).
	CHECK(IsNear(pointer.GetWorldPointerPosition(), {1, 0}));
	pointer.findLocalPlayer = [] { return std::optional(Vector2(-3, 2)); };
	pointer.TranslateOnScreen(0, -100);
	CHECK(IsNear(pointer.GetWorldPointerPosition(), {-3, 1}));

	// The release of the first finger does not end the press of the second.
	page.Down(screenMiddle, 1);
	page.Down(screenMiddle + Vector2(200, 0), 2);
	page.Up(screenMiddle, 1);
	CHECK(pointer.IsPressing());
	CHECK(IsNear(pointer.GetWorldPointerPosition(), {2, 0}));
	page.Up(screenMiddle + Vector2(200, 0), 2);
	CHECK_FALSE(pointer.IsPressing());
}

TEST_CASE("keyboard: letters and arrows lead the same way") {
	using engine::InputEvent, engine::Key;
	Page page;
	const Keyboard &keyboard = page.Object().Add<Keyboard>();
	const float half = std::sqrt(0.5f);
	// Opposite keys do not cancel out: W with S leads down, A with D leads right. A diagonal has
	// the root of 0.5 on each axis, so its length is 1 as well.
	const std::pair<std::vector<Key>, Vector2> cases[] = {{{}, {}}, {{Key::W}, {0, 1}}, {{Key::W, Key::S}, {0, -1}},
		{{Key::A, Key::D}, {1, 0}}, {{Key::W, Key::D}, {half, half}}, {{Key::Left, Key::Down}, {-half, -half}}};
	for (const auto &[keys, direction] : cases) {
		for (const Key key : keys)
			engine::Input::Feed({.kind = InputEvent::Kind::KeyDown, .key = key});
		page.Frames(1);
		CHECK(IsNear(keyboard.GetMovementDirectionNormalized(), direction));
		// Lifted again, or they would still be held in the next case.
		for (const Key key : keys)
			engine::Input::Feed({.kind = InputEvent::Kind::KeyUp, .key = key});
		page.Frames(1);
	}
}
