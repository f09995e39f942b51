/*
 * Feeds input events to the engine and checks what a frame then reports about keys, mouse and
 * touches. One group of tests hands events to Input::Feed directly; the other pushes SDL events
 * into SDL's queue, so that their translation is tested too. Either way nothing is visible until
 * Step runs a frame. Answers hold for that one frame, so tests check between steps.
 */
#include "engine/Frame.h"
#include "engine/system/Input.h"
#include "engine/widgets/InputField.h"
#include "tests/engine/Headless.h"

#include <SDL.h>
#include <doctest/doctest.h>

using namespace engine;
using Kind = InputEvent::Kind;

namespace {

struct InputTest : Headless {
	void Step() { Frames(1); }
	std::size_t CountEvents(Kind kind) {
		std::size_t count = 0;
		// The comparison adds 1 for a match and 0 otherwise.
		for (const InputEvent &event : Input::Events())
			count += event.kind == kind;
		return count;
	}
};

struct WindowInputTest : InputTest {
	WindowInputTest() {
		// The hint has to be set before video starts, as SDL chooses the driver then. The dummy
		// driver needs no display.
		SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
		REQUIRE(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
	}
	~WindowInputTest() {
		SDL_QuitSubSystem(SDL_INIT_VIDEO);
		SDL_ResetHint(SDL_HINT_VIDEODRIVER);
		// This is static and changed by the events of a test, so it would otherwise leak into the
		// next one.
		Input::touchSupported = false;
	}
	void Press(std::uint8_t mouseButton) {
		// Fields left at zero describe a real mouse, not one that SDL derives from a finger.
		SDL_Event event{};
		event.type = SDL_MOUSEBUTTONDOWN;
		event.button.button = mouseButton;
		SDL_PushEvent(&event);
	}
	// No matching release is ever pushed, so a key that was accepted stays held.
	void Press(SDL_Scancode key, std::uint16_t modifiers, bool repeats = false) {
		SDL_Event event{};
		event.type = SDL_KEYDOWN;
		event.key.repeat = repeats;
		event.key.keysym.scancode = key;
		event.key.keysym.mod = modifiers;
		SDL_PushEvent(&event);
	}
	void Touch(SDL_FingerID finger) {
		SDL_Event event{};
		event.type = SDL_FINGERDOWN;
		// Any number serves that differs from SDL_MOUSE_TOUCHID, which marks fingers that SDL
		// derives from the mouse.
		event.tfinger.touchId = 3;
		event.tfinger.fingerId = finger;
		SDL_PushEvent(&event);
	}
};

} // namespace

TEST_CASE_FIXTURE(InputTest, "input: what is over within one poll is still seen, in two frames") {
	// Press and release arrive together. The presses are shown in the first frame and the releases
	// held back for the second, or code that looks once a frame would miss the click.
	Input::Feed({.kind = Kind::KeyDown, .key = Key::Q});
	Input::Feed({.kind = Kind::PointerDown, .position = {30, 40}});
	Input::Feed({.kind = Kind::PointerUp, .position = {30, 40}});
	Input::Feed({.kind = Kind::KeyUp, .key = Key::Q});
	CHECK_FALSE(Input::KeyDown(Key::Q)); // not before the next frame

	Step();
	CHECK(Input::KeyDown(Key::Q));
	CHECK(Input::MouseDown(0));
	CHECK(Input::MousePosition() == Vector2{30, 40});
	REQUIRE(Input::Touches().size() == 1);
	CHECK(Input::Touches()[0].phase == TouchPhase::Began);
	CHECK(CountEvents(Kind::PointerUp) == 0);

	Step();
	CHECK(Input::KeyUp(Key::Q));
	CHECK(Input::MouseUp(0));
	CHECK_FALSE(Input::MouseHeld(0));
	CHECK(Input::Touches().at(0).phase == TouchPhase::Ended);
	CHECK(CountEvents(Kind::PointerUp) == 1);

	Step();
	CHECK_FALSE(Input::KeyUp(Key::Q));
	CHECK(Input::Touches().empty());
}

TEST_CASE_FIXTURE(InputTest, "input: fingers move and rest on their own") {
	Input::Feed({.kind = Kind::PointerDown, .finger = 0, .position = {1, 1}});
	Input::Feed({.kind = Kind::PointerDown, .finger = 1, .position = {5, 5}});
	Step();
	Input::Feed({.kind = Kind::PointerMove, .finger = 1, .position = {6, 5}});
	Input::Feed({.kind = Kind::PointerMove, .finger = 1, .position = {8, 5}});
	Step();
	// Both moves fall into one frame and add up: from 5 over 6 to 8 is 3. The finger without an
	// event rests, and the mouse position follows finger 0.
	CHECK(Input::Touches().at(0).phase == TouchPhase::Stationary);
	CHECK(Input::Touches().at(1).phase == TouchPhase::Moved);
	CHECK(Input::Touches().at(1).deltaPosition == Vector2{3, 0});
	CHECK(Input::MousePosition() == Vector2{1, 1});
}

TEST_CASE_FIXTURE(
	WindowInputTest, "input: the system's copies of mouse and finger events count once, and tell which is in use") {
	SDL_Event mouse{}, finger{};
	mouse.type = SDL_MOUSEBUTTONDOWN;
	mouse.button.button = SDL_BUTTON_LEFT;
	finger.type = SDL_FINGERDOWN;
	finger.tfinger.touchId = SDL_MOUSE_TOUCHID;
	// The test body runs once for each subcase. In either, one of the two events is real and the
	// other is marked as its copy.
	SUBCASE("a mouse that is also a finger") {}
	SUBCASE("a finger that is also a mouse") {
		mouse.button.which = SDL_TOUCH_MOUSEID;
		finger.tfinger.touchId = 3;
	}
	const bool isFinger = finger.tfinger.touchId != SDL_MOUSE_TOUCHID;
	// Starting from the wrong answer makes sure that the events themselves set it.
	Input::touchSupported = !isFinger;
	SDL_PushEvent(&mouse);
	SDL_PushEvent(&finger);
	Step();
	CHECK(CountEvents(Kind::PointerDown) == 1);
	CHECK(Input::Touches().size() == 1);
	CHECK(Input::MouseDown(0));
	CHECK(Input::touchSupported == isFinger);
}

TEST_CASE_FIXTURE(WindowInputTest, "input: a window that loses the focus lets go of mouse and fingers") {
	SDL_Event away{};
	away.type = SDL_WINDOWEVENT;
	away.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
	SUBCASE("mouse") {
		for (int time = 0; time < 2; time++) { // twice, because the next press has to count, too
			Press(SDL_BUTTON_LEFT);
			Press(SDL_BUTTON_RIGHT);
			Step();
			CHECK((Input::MouseDown(0) && Input::MouseDown(1)));
			SDL_PushEvent(&away);
			Step();
			CHECK_FALSE((Input::MouseHeld(0) || Input::MouseHeld(1)));
		}
	}
	SUBCASE("fingers") {
		Touch(7);
		Touch(9);
		Step();
		CHECK(Input::Touches().size() == 2);
		SDL_PushEvent(&away);
		Step();
	}
	// This holds for both subcases: the touches vanish without an Ended phase, and no release is
	// reported.
	CHECK(Input::Touches().empty());
	CHECK_FALSE((Input::MouseUp(0) || CountEvents(Kind::PointerUp) > 0)); // a release would click and drop
}

TEST_CASE_FIXTURE(WindowInputTest, "input: Enter is no answer while Alt makes it the window's key") {
	// The repeat belongs to the press that began with Alt, so it is ignored as well. A fresh press
	// without Alt counts.
	Press(SDL_SCANCODE_RETURN, KMOD_LALT);
	Press(SDL_SCANCODE_RETURN, KMOD_NONE, true); // the key repeats after Alt was released
	Step();
	CHECK_FALSE(Input::KeyHeld(Key::Enter));
	Press(SDL_SCANCODE_RETURN, KMOD_NONE);
	Step();
	CHECK(Input::KeyDown(Key::Enter));
}

TEST_CASE_FIXTURE(WindowInputTest, "input: the numeric pad walks, except where it writes digits") {
	for (const bool isTyping : {false, true}) {
		isTyping ? SDL_StartTextInput() : SDL_StopTextInput();
		Press(SDL_SCANCODE_KP_4, KMOD_NUM);
		Step();
		CHECK(Input::KeyHeld(Key::Left) == !isTyping);
		// Left is still held from the first pass, and without this the second would find it held
		// while typing.
		frame::ResetInput();
	}
}

TEST_CASE("input: no text is typed before a field has the focus") {
	App::Start(AppMode::Offscreen);
	// SDL 2 can turn text input on by itself when video starts, so the engine has to turn it off.
	CHECK_FALSE(SDL_IsTextInputActive());
	App::End();
}

TEST_CASE_FIXTURE(InputTest, "input: keys belong to the text field that has the focus, except Escape") {
	InputField &field = Object().Add<InputField>();
	Input::Feed({.kind = Kind::KeyDown, .key = Key::D});
	Input::Feed({.kind = Kind::KeyDown, .key = Key::Escape});
	Step();
	CHECK(Input::Axis("Horizontal") == 1);
	field.Focus();
	// The focus takes effect without another frame: the same press of D is now hidden from KeyDown
	// and from the axis.
	CHECK_FALSE(Input::KeyDown(Key::D));
	CHECK(Input::KeyDown(Key::Escape));
	CHECK(Input::Axis("Horizontal") == 0);
}
