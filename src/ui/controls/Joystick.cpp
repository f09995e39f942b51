/*
 * The handle's local position is the stick's only stored reading: presses and drags set it through
 * SetHandlePos, and the getters derive direction and strength from it. A release or disabling puts
 * it back in the middle, after which the getters return zero.
 */
#include "ui/controls/Joystick.h"

#include "engine/scene/SceneObject.h"
#include "engine/widgets/UiRect.h"

#include <algorithm>

namespace tolvaren {

void Joystick::OnCreate() {
	_xyMinMax = Object().Require<engine::UiRect>().Width() / 2;
}

// Lets the rect convert the pixel into local units first, then bounds the result. With a reach of
// 32, a handle dragged to (48, 48) ends at (32, 32) in a square, or near (22.6, 22.6) in a circle.
void Joystick::SetHandlePos(Vector2 screen) {
	handleImage->SetScreenPosition(screen);
	const Vector2 place = GetHandlePosition();
	if (squareBound)
		handleImage->SetLocalPosition(
			{std::clamp(place.x, -_xyMinMax, _xyMinMax), std::clamp(place.y, -_xyMinMax, _xyMinMax)});
	else
		handleImage->SetLocalPosition(place.Normalized() * GetHandleMagnitude() * _xyMinMax);
}

Vector2 Joystick::GetHandlePosition() const {
	return handleImage->LocalPosition();
}

Vector2 Joystick::GetHandleDirection() const {
	// The reach is 0 until OnCreate has measured the rect.
	return _xyMinMax > 0 ? GetHandlePosition() / _xyMinMax : Vector2();
}

float Joystick::GetHandleMagnitude() const {
	return std::min(GetHandleDirection().Length(), 1.f);
}

Vector2 Joystick::GetHandleDirectionNormalized() const {
	return GetHandlePosition().Normalized();
}

void Joystick::OnPointerDown(engine::PointerData &pointer) {
	_finger.Take(pointer);
	pointer.dragsAtOnce = true;
	SetHandlePos(pointer.position);
}

void Joystick::OnDrag(engine::PointerData &pointer) {
	if (_finger.IsLed(pointer))
		SetHandlePos(pointer.position);
}

void Joystick::OnPointerUp(engine::PointerData &pointer) {
	if (_finger.IsLed(pointer))
		LetGo();
}

void Joystick::OnDisable() {
	LetGo();
}

void Joystick::LetGo() {
	_finger.Clear();
	handleImage->SetLocalPosition({});
}

} // namespace tolvaren
