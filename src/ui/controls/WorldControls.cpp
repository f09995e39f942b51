/*
 * Merges the sticks, keyboard, mouse and presses on the world into one Controls per call of Read.
 * Build creates the widgets and wires them together; Read then fits the sticks, places the
 * pointer, samples it and finally clears the press flag. Read also takes the scrolled notches, so
 * a second call in the same frame would miss both.
 */
#include "ui/controls/WorldControls.h"

#include "engine/Clock.h"
#include "engine/system/Input.h"
#include "engine/system/Screen.h"
#include "engine/widgets/UiRect.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "ui/ImageUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/Widgets.h"
#include "ui/controls/Joystick.h"
#include "ui/controls/Keyboard.h"
#include "ui/controls/PointerInput.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

namespace {

constexpr Vector2 stickSize{64, 64};
constexpr float stickMargin = 6;

// In a narrow window a stick shrinks towards its corner, to leave room for the buttons beside the hand.
void FitStick(Joystick &stick) {
	constexpr float roomyCorner = 166; // units from the window's middle; a nearer corner has too little room
	const float corner = stick.Object().Parent()->Require<engine::UiRect>().LocalPosition().x;
	// A 4:3 window is 288 units wide, so its corners lie 144 from the middle and the stick shrinks
	// to 0.7; at 384 wide they lie at 192 and it keeps its full size.
	const float share = std::abs(corner) < roomyCorner ? 0.7f : 1;
	engine::UiRect &rect = stick.Object().Require<engine::UiRect>();
	// Dividing by the rect's own width allows for the smaller units inside the joystick. For a
	// share of 0.7, the stick's middle lies 0.7 * (6 + 32) = 26.6 units from both edges.
	const float scale = share * stickSize.x / rect.Width(), middle = share * (stickMargin + stickSize.x / 2);
	stick.Object().SetLocalScale({scale, scale, 1});
	rect.SetAnchoredPosition({corner < 0 ? middle : -middle, middle});
}

} // namespace

WorldControls &WorldControls::Build(ScreenPivotListenerUI &corners, const WorldPlayer &players) {
	PointerInput &pointer = AddPointerInput(*corners.Object().Parent(), "world pointer area");
	// Holds a reference to the players, which must outlive the pointer.
	pointer.findLocalPlayer = [&players]() -> std::optional<Vector2> {
		const PlayerCharacter *player = players.GetLocalPlayer();
		return player ? std::optional(player->GetInterpolatedPosition()) : std::nullopt;
	};

	WorldControls &controls = pointer.Object().Add<WorldControls>();
	controls._pointer = &pointer;
	controls._keyboard = &pointer.Object().Add<Keyboard>();
	controls._movementStick =
		&AddJoystick(corners.bottomLeft->Object(), "Movement Joystick", "go_movement_handle_ui", {stickSize});
	controls._pointerStick =
		&AddJoystick(corners.bottomRight->Object(), "Pointer Joystick", "go_pointer_handle_ui", {stickSize});
	engine::UiRect &knob = *controls._pointerStick->handleImage;
	AddImage(knob.Object(), "sign", {"UI/Input/s_pointer"}, {knob.Size() / 2}).color.a = 0.8f;
	return controls;
}

Controls WorldControls::Read() {
	const bool hasTouch = engine::Input::touchSupported;
	for (Joystick *stick : {_movementStick, _pointerStick}) {
		// Hiding a stick also lets go of it, so without touch both read as zero below.
		stick->Object().SetActive(hasTouch);
		// Fitted on every read, so the sticks follow a change of the window's size.
		FitStick(*stick);
	}
	if (!hasTouch)
		_pointer->MoveTo(engine::Input::MousePosition());

	Controls controls;
	// The stick wins over the keys. Only its direction counts, not how far it is pushed.
	controls.move = _movementStick->GetHandleDirectionNormalized();
	if (controls.move == Vector2())
		controls.move = _keyboard->GetMovementDirectionNormalized();

	// The second flag catches a tap that was already released before this read.
	controls.isPressing = _pointer->IsPressing() || _pointer->IsPointerDown();
	// A press on the world takes precedence over the pointer stick.
	if (!controls.isPressing && _pointerStick->GetHandleDirectionNormalized() != Vector2()) {
		controls.isPressing = controls.isPointerJoystick = true;
		// Scaled so that the pointer reaches equally far at any resolution.
		const Vector2 handle = _pointerStick->GetHandlePosition() * static_cast<float>(engine::Screen::Height()) / 1080;
		// In a window 540 pixels high, a handle 100 units out puts the pointer 50 pixels from the
		// player.
		_pointer->TranslateOnScreen(handle.x, handle.y);
	}
	// In the frame of a press, the point hit at that moment counts, even if the camera has moved
	// since.
	controls.pointer =
		_pointer->IsPointerDown() ? _pointer->GetWorldPressPosition() : _pointer->GetWorldPointerPosition();
	controls.wheel = _pointer->TakeNotches();
	// Fades the cross-hair out after a touch.
	float &alpha = _pointer->pointerImage->color.a;
	// Falls by 4 per second, so it is gone after a quarter of a second; a press or the lack of
	// touch restores it at once.
	alpha = hasTouch && !controls.isPressing ? std::max(alpha - 4 * engine::Clock::UnscaledDelta(), 0.f) : 1;
	// Comes last, because the steps above still need the press flag, including TranslateOnScreen.
	_pointer->UpdateOthers();
	return controls;
}

} // namespace tolvaren
