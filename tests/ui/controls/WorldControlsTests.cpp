/*
 * Plays a whole world with simulated fingers, mouse and keys and checks what the player character
 * receives. In each frame ControlledPlay lets the camera follow, reads the controls and hands the
 * result to the players. Its Feed runs no frame, so a test decides which events share a frame and
 * how many frames pass before the next fixed step. Some tests call StepFrame and StepFixed by hand
 * for this, because a press must last until a fixed step has seen it.
 */
#include "ui/controls/WorldControls.h"

#include "components/TileValueComponent.h"
#include "engine/App.h"
#include "engine/scene/Scenes.h"
#include "engine/system/Input.h"
#include "engine/system/Screen.h"
#include "engine/widgets/UiRect.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInput.h"
#include "player/WorldPlayer.h"
#include "tests/Play.h"
#include "ui/ImageUI.h"
#include "ui/Widgets.h"
#include "world/view/WorldCamera.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

using Gesture = engine::InputEvent::Kind;

struct ControlledPlay {
	explicit ControlledPlay(bool hasTouch) {
		engine::Input::touchSupported = hasTouch;
		play.onFrame.Add([this] {
			camera->Follow(play.GetWorld());
			// Read before ListenInput, so the players get the input of this same frame.
			play.controls = controls->Read();
			play.GetWorld().Players().ListenInput(play.controls);
		});
		play.Steps(2);
	}
	~ControlledPlay() { engine::Input::touchSupported = false; }

	void Feed(Gesture kind, Vector2 screen, int finger = 0) {
		engine::Input::Feed({.kind = kind, .finger = finger, .position = screen});
	}
	static Vector2 MiddleOf(const char *stick) {
		return engine::Scenes::Require(stick).Require<engine::UiRect>().ScreenPosition();
	}

	// These stand above `play`, whose buildScene fills them. Members are initialised in the order
	// of their declaration, so below it their nullptr could wipe out what was stored.
	WorldCamera *camera = nullptr;
	WorldControls *controls = nullptr;
	Play play{{.buildScene = [this](Play &play, engine::SceneObject &root) {
		camera = &WorldCamera::Build(root);
		controls = &WorldControls::Build(AddCorners(AddCanvas(root, "interface")), play.GetWorld().Players());
	}}};
};

} // namespace

TEST_CASE("controls: one thumb walks while the other aims, and a finger on the world comes first") {
	ControlledPlay hands(true);
	const PlayerCharacter &player = hands.play.Player();
	hands.Feed(Gesture::PointerDown, ControlledPlay::MiddleOf("Movement Joystick") + Vector2(0, 30), 1);
	hands.Feed(Gesture::PointerDown, ControlledPlay::MiddleOf("Pointer Joystick") + Vector2(-100, 0), 2);
	hands.Feed(Gesture::PointerMove, ControlledPlay::MiddleOf("Pointer Joystick") + Vector2(-400, 0), 2);
	hands.play.Seconds(1);
	// The player starts at 64 and walks 4 tiles a second, so one second brings him close to 68.
	CHECK(player.GetPosition().y > 67.5f);
	CHECK((player.input.isPressing && player.input.isPointerJoystick));
	CHECK(player.GetPointerPosition().x == doctest::Approx(64 - 2).epsilon(0.001));

	hands.Feed(Gesture::PointerDown, hands.camera->WorldToScreen(player.GetPosition() + Vector2(4, 0)), 3);
	hands.play.Steps(2);
	// Finger 2 still holds the aiming stick, but the finger on the world wins.
	CHECK((player.input.isPressing && !player.input.isPointerJoystick));
	CHECK(player.GetPointerPositionDirection().x > 0.95f);
	CHECK(player.input.moveNormalDirection.y > 0.99f);

	// A tap stays one though the other thumb aims before the next step.
	for (const int finger : {2, 3})
		hands.Feed(Gesture::PointerUp, {}, finger);
	hands.play.Steps(2);
	hands.Feed(Gesture::PointerDown, {600, 400}, 3);
	// Frames of a millisecond let the press and the release be read one after the other before
	// StepFixed. By then the stick is held, yet the step must report the tap on the world.
	engine::App::StepFrame(0.001f);
	hands.Feed(Gesture::PointerUp, {600, 400}, 3);
	hands.Feed(Gesture::PointerDown, ControlledPlay::MiddleOf("Pointer Joystick") + Vector2(-100, 0), 2);
	engine::App::StepFrame(0.001f);
	engine::App::StepFixed();
	CHECK((player.input.isPointerTickDown && !player.input.isPointerJoystick));
}

TEST_CASE("controls: a stick takes a press beside its ring, follows at once, and its cross-hair goes with the thumb") {
	ControlledPlay hands(true);
	const Color &crossHair = engine::Scenes::Require("pointer").Require<ImageUI>().color;
	const PlayerCharacter &player = hands.play.Player();
	// The ring's radius is 32 of the 216 units in the window's height, or 160 pixels at 1080. The
	// press at 1.2 times that is 192 pixels from the middle, 32 outside the ring.
	const float ringRadius = 32 * static_cast<float>(engine::Screen::Height()) / 216;
	const Vector2 beside = ControlledPlay::MiddleOf("Pointer Joystick") - Vector2(ringRadius * 1.2f, 0);
	hands.Feed(Gesture::PointerDown, beside);
	hands.play.Steps(2);
	CHECK(player.input.isPointerJoystick);
	CHECK(crossHair.a == 1);

	const float before = player.GetPointerPosition().y;
	// A move of 4 pixels is tiny beside the ring, so a dead zone would show here.
	hands.Feed(Gesture::PointerMove, beside + Vector2(0, 4));
	hands.play.Steps(2);
	CHECK(player.GetPointerPosition().y > before + 0.01f);

	hands.Feed(Gesture::PointerUp, beside);
	hands.play.Seconds(0.5f);
	CHECK(crossHair.a == 0);
}

TEST_CASE("controls: the first shot of the aiming stick goes where the thumb points, not where it landed") {
	ControlledPlay hands(true);
	const Vector2 middle = ControlledPlay::MiddleOf("Pointer Joystick");
	hands.Feed(Gesture::PointerDown, middle - Vector2(60, 0));
	engine::App::StepFrame(0.001f);
	// The thumb crosses to the other side before the fixed step, which must aim by the newer
	// place.
	hands.Feed(Gesture::PointerMove, middle + Vector2(60, 0));
	engine::App::StepFrame(0.001f);
	engine::App::StepFixed();
	CHECK(hands.play.Player().input.isPointerTickDown);
	CHECK(hands.play.Player().GetPointerPositionDirection().x > 0.99f);
}

TEST_CASE("controls: the pointer goes with the mouse, and the shortest click opens a door") {
	ControlledPlay hands(false);
	hands.play.Place("wooden_door", {65, 64});
	const auto doorState = [&] {
		return hands.play.GetWorld().GetComponent<DoorWorldComponent>().TryGetValue(
			{65, 64, WorldTilemap::OBJECT_INDEX});
	};
	CHECK_FALSE(engine::Scenes::Require("Movement Joystick").ActiveSelf());

	const Vector2 door = hands.camera->WorldToScreen({65, 64});
	hands.Feed(Gesture::PointerMove, door);
	hands.play.Steps();
	CHECK(hands.play.Player().GetPointerPositionIndex() == Vector2Int{65, 64});

	for (int click = 0; click < 4; click++) {
		const auto before = doorState();
		// Press and release arrive in the same frame, and the click must still count.
		hands.Feed(Gesture::PointerDown, door);
		hands.Feed(Gesture::PointerUp, door);
		// 20 / 240 is a twelfth of a second, time for the click to reach the world before the door
		// is looked at again.
		for (int frame = 0; frame < 20; frame++)
			engine::App::StepFrame(1 / 240.f);
		CHECK(doorState() != before);
	}
}

TEST_CASE("controls: while the player walks, a press counts where the last picture showed it") {
	ControlledPlay hands(false);
	const PlayerCharacter &player = hands.play.Player();
	engine::Input::Feed({.kind = Gesture::KeyDown, .key = engine::Key::D});
	hands.play.Steps(5);
	for (const float frame : {0.2f, 0.004f}) {
		// Taken before the frames below move the camera. In 0.2 seconds the player walks about 0.8
		// tiles, so a pixel translated after that frame would miss `seen` by far.
		const Vector2 pixel(400, 300), seen = hands.camera->ScreenToWorld(pixel);
		hands.Feed(Gesture::PointerDown, pixel);
		engine::App::StepFrame(frame);
		engine::App::StepFrame(0.001f);
		engine::App::StepFixed();
		CHECK(player.input.isPointerTickDown);
		CHECK(Distance(player.GetPointerPosition(), seen) < 0.001f);

		hands.play.Steps(2); // held, it follows the picture
		CHECK(player.GetPointerPosition().x > seen.x + 0.05f);
		hands.Feed(Gesture::PointerUp, pixel);
		hands.play.Steps(2);
	}
}

TEST_CASE("controls: walking by keys, the player moves equally far in each frame") {
	ControlledPlay hands(false);
	engine::Input::Feed({.kind = Gesture::KeyDown, .key = engine::Key::D});
	hands.play.Steps(3);
	Vector2 drawnAt;
	hands.play.onFrame.Add([&] { drawnAt = hands.play.Player().GetInterpolatedPosition(); });
	for (const float rate : {60.f, 144.f}) {
		// Sets `drawnAt` at the new rate, so that the differences below lie between frames of
		// equal length.
		engine::App::StepFrame(1 / rate);
		for (int frame = 0; frame < 50; frame++) {
			const float before = drawnAt.x;
			engine::App::StepFrame(1 / rate);
			// One frame moves 4 / 60 = 0.067 tiles at the first rate and 4 / 144 = 0.028 at the
			// second. Times the rate, both give 4 tiles a second.
			REQUIRE((drawnAt.x - before) * rate == doctest::Approx(4).epsilon(0.002));
		}
	}
}
