#include "ui/controls/WorldControls.h"

#include "engine/system/Input.h"
#include "engine/system/Screen.h"
#include "engine/widgets/UiRect.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/Widgets.h"
#include "ui/controls/Joystick.h"
#include "ui/controls/Keyboard.h"
#include "ui/controls/PointerInput.h"

namespace tolvaren {

WorldControls &WorldControls::Build(ScreenPivotListenerUI &corners, const WorldPlayer &players) {
	constexpr Vector2 stickSize{64, 64};
	constexpr float margin = 6;

	PointerInput &pointer = AddPointerInput(*corners.Object().Parent(), "world pointer area");
	pointer.findLocalPlayer = [&players]() -> std::optional<Vector2> {
		const PlayerCharacter *player = players.GetLocalPlayer();
		return player ? std::optional(player->GetInterpolatedPosition()) : std::nullopt;
	};

	WorldControls &controls = pointer.Object().Add<WorldControls>();
	controls._pointer = &pointer;
	controls._keyboard = &pointer.Object().Add<Keyboard>();
	controls._movementStick = &AddJoystick(corners.bottomLeft->Object(), "Movement Joystick", "go_movement_handle_ui",
		{stickSize, {margin, margin}, atBottomLeft});
	controls._pointerStick = &AddJoystick(corners.bottomRight->Object(), "Pointer Joystick", "go_pointer_handle_ui",
		{stickSize, {-margin, margin}, atBottomRight});
	return controls;
}

Controls WorldControls::Read() {
	const bool hasTouch = engine::Input::touchSupported;
	_movementStick->Object().SetActive(hasTouch);
	_pointerStick->Object().SetActive(hasTouch);
	if (!hasTouch)
		_pointer->MoveTo(engine::Input::MousePosition());

	Controls controls;
	controls.move = _movementStick->GetHandleDirectionNormalized();
	if (controls.move == Vector2())
		controls.move = _keyboard->GetMovementDirectionNormalized();

	controls.isPressing = _pointer->IsPressing() || _pointer->IsPointerDown();
	if (!controls.isPressing && _pointerStick->GetHandleDirectionNormalized() != Vector2()) {
		controls.isPressing = controls.isPointerJoystick = true;
		// Its units are pixels at 1080 lines: on every screen it reaches two tiles.
		const Vector2 handle = _pointerStick->GetHandlePosition() * static_cast<float>(engine::Screen::Height()) / 1080;
		_pointer->TranslateOnScreen(handle.x, handle.y);
	}
	controls.pointer = _pointer->GetWorldPointerPosition();
	_pointer->UpdateOthers();
	return controls;
}

} // namespace tolvaren
