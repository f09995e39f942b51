/*
 * Stores the pointer as the cross-hair's screen position and converts it to the world on demand,
 * so a resting pointer's world point shifts with the camera. The leading finger's events move it
 * and set the flags, which a reader polls once per frame before UpdateOthers.
 */
#include "ui/controls/PointerInput.h"

#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Screen.h"
#include "engine/widgets/UiRect.h"
#include "ui/ImageUI.h"

#include <cmath>

namespace tolvaren {

Vector2 PointerInput::GetWorldPointerPosition() const {
	const engine::Camera *camera = engine::Camera::Main();
	return camera ? camera->ScreenToWorld(pointerImage->Object().Require<engine::UiRect>().ScreenPosition())
				  : Vector2();
}

int PointerInput::TakeNotches() {
	// Cuts towards zero and keeps the rest for later calls: 2.75 returns 2 and leaves 0.25, -1.5
	// returns -1 and leaves -0.5.
	const float whole = std::trunc(_notches);
	_notches -= whole;
	return static_cast<int>(whole);
}

void PointerInput::TranslateOnScreen(float xPosition, float yPosition) {
	if (_isPressing || _isPointerDown)
		return;
	Vector2 anchor(static_cast<float>(engine::Screen::Width()) / 2, static_cast<float>(engine::Screen::Height()) / 2);
	const engine::Camera *camera = engine::Camera::Main();
	if (const std::optional<Vector2> player = findLocalPlayer ? findLocalPlayer() : std::nullopt; player && camera)
		anchor = camera->WorldToScreen(*player);
	MoveTo(anchor + Vector2(xPosition, yPosition));
}

void PointerInput::OnPointerDown(engine::PointerData &pointer) {
	_finger.Take(pointer);
	pointer.dragsAtOnce = true;
	_isPressing = _isPointerDown = true;
	MoveTo(pointer.position);
	// Must follow MoveTo, because it reads the cross-hair's new place.
	_pressPosition = GetWorldPointerPosition();
}

void PointerInput::OnDrag(engine::PointerData &pointer) {
	if (!_finger.IsLed(pointer))
		return;
	_isPressing = true; // this finger may have taken over from a lifted one
	MoveTo(pointer.position);
}

void PointerInput::OnPointerUp(engine::PointerData &pointer) {
	if (!_finger.IsLed(pointer))
		return;
	LetGo();
	MoveTo(pointer.position);
}

void PointerInput::OnDisable() {
	LetGo();
}

// Leaves _isPointerDown set, so a tap that ends before the frame is read still counts once.
void PointerInput::LetGo() {
	_finger.Clear();
	_isPressing = false;
}

void PointerInput::MoveTo(Vector2 screen) {
	pointerImage->Object().Require<engine::UiRect>().SetScreenPosition(screen);
}

} // namespace tolvaren
