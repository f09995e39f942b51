/*
 * Turns the decisions of a random player into keyboard and pointer events and steps the app at the
 * pace of a real clock. Play feeds the input for a frame and then runs it, and Rest does the same
 * with empty controls. Key state lives in the engine's input and the pointer's state in the seat,
 * so both carry over from one frame to the next.
 */
#include "tools/evening/Seat.h"

#include "app/worlds/WorldSession.h"
#include "engine/draw/Camera.h"
#include "net/NetworkMode.h"
#include "player/inventory/SlotId.h"
#include "tests/app/PlayGame.h"

namespace tolvaren {

namespace {

using engine::Key;
using InputKind = engine::InputEvent::Kind;

constexpr std::chrono::milliseconds frameTime{30}; // not a multiple of the fixed step's time

// Feeds an event only when the state changes, so a key that stays down for many frames gives one
// KeyDown.
void SetKey(Key key, bool isDown) {
	if (engine::Input::KeyHeld(key) != isDown)
		engine::Input::Feed({isDown ? InputKind::KeyDown : InputKind::KeyUp, key});
}

} // namespace

void Seat::Play() {
	if (PlayerCharacter *player = World::MainPlayer().GetLocalPlayer())
		Feed(_player.Act(*player));
	SetKey(Key::Tab, _random.NextBool(300));
	// While no button to leave is shown, a second draw has to succeed too, so Escape is pressed
	// less often then.
	SetKey(Key::Escape, _random.NextBool(60) && (IsShown("leave") || _random.NextBool(4)));
	if (_random.NextBool(100))
		ChooseHero();
	SetKey(Key::R, _random.NextBool(100));
	SetKey(Key::H, !IsGuest() && _random.NextBool(600));
	Frame();
}

void Seat::Rest() {
	Feed({});
	Frame();
}

void Seat::Feed(const Controls &controls) {
	// About the sine of 22.5 degrees, which splits the directions of a full-length move into eight
	// equal parts: (0.9, 0.3) holds only D, while (0.7, 0.7) holds D and W.
	constexpr float slant = 0.38f;
	SetKey(Key::A, controls.move.x < -slant);
	SetKey(Key::D, controls.move.x > slant);
	SetKey(Key::S, controls.move.y < -slant);
	SetKey(Key::W, controls.move.y > slant);
	SetKey(Key::Q, controls.skills[0]);
	SetKey(Key::E, controls.skills[1]);
	for (std::int32_t slot = 0; slot < SlotId::handCount; slot++)
		SetKey(static_cast<Key>(static_cast<int>(Key::Digit1) + slot), slot == controls.inventorySlotId);

	// Starts no click while the button to leave the world is shown.
	const bool isPressing = controls.isPressing && (_isPressing || !IsShown("leave"));
	// Only a change of the pressed state gives a down or up event. In other frames the pointer
	// just moves, which makes a long press a drag.
	InputKind kind = InputKind::PointerMove;
	if (std::exchange(_isPressing, isPressing) != isPressing)
		kind = isPressing ? InputKind::PointerDown : InputKind::PointerUp;
	engine::Input::Feed({.kind = kind, .position = engine::Camera::Main()->WorldToScreen(controls.pointer)});
}

// With the bag open, the first call opens the page of heroes, and the next one chooses a hero.
void Seat::ChooseHero() {
	constexpr const char *page = "go_character_change_choose_button_ui", *choose = "go_character_choose_button_ui";
	if (IsShown(choose)) {
		const engine::SceneObject &heroes = engine::Scenes::Require("go_character_change_scrollable_ui");
		engine::Ui::Click(heroes.Child(_random.NextInt(heroes.ChildCount())));
		engine::Ui::Click(engine::Scenes::Require(choose));
	} else if (IsShown(page))
		engine::Ui::Click(engine::Scenes::Require(page));
}

void Seat::Frame() {
	// A frame lasts at least 30 ms. After a slow one this returns at once, and the step gets the
	// time that really passed, such as 0.05 for 50 ms.
	std::this_thread::sleep_until(_lastFrame + frameTime);
	const Time::time_point now = Time::now();
	engine::App::StepFrame(std::chrono::duration<float>(now - std::exchange(_lastFrame, now)).count());
	// Errors that the app caught during the frame do not reach the caller by themselves, so the
	// first one is thrown here.
	if (!engine::App::CaughtErrors().empty())
		throw Error(engine::App::CaughtErrors().front());
	if (Main::Session()->IsQuitRequested())
		throw Error("The world has ended: " + Main::Session()->QuitMessage());
}

} // namespace tolvaren
