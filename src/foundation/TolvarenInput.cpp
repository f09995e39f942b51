#include "foundation/TolvarenInput.h"

#include "foundation/Errors.h"
#include "foundation/SimulateTouchWithMouse.h"

namespace tolvaren {

namespace {

engine::Touch NearestTouch(engine::TouchPhase phase, Vector2 position) {
	engine::Touch nearest;
	float distance = -1;
	for (const engine::Touch &touch : TolvarenInput::Touches())
		if (touch.phase == phase && (distance < 0 || Distance(touch.position, position) < distance)) {
			nearest = touch;
			distance = Distance(touch.position, position);
		}
	return nearest;
}

} // namespace

std::vector<engine::Touch> TolvarenInput::Touches() {
	if (TouchSupported())
		return engine::Input::Touches();
	const std::optional<engine::Touch> &fake = SimulateTouchWithMouse::Instance().FakeTouch();
	return fake ? std::vector{*fake} : std::vector<engine::Touch>();
}

int TolvarenInput::TouchCount() {
	return static_cast<int>(Touches().size());
}

engine::Touch TolvarenInput::GetTouch(int index) {
	const std::vector<engine::Touch> touches = Touches();
	if (index < 0 || index >= static_cast<int>(touches.size()))
		throw OutOfRangeError("There is no touch with this index!");
	return touches[index];
}

engine::Touch TolvarenInput::GetInitializedTouch(Vector2 positionCheck) {
	return NearestTouch(engine::TouchPhase::Began, positionCheck);
}

engine::Touch TolvarenInput::GetMovedTouch(Vector2 positionCheck) {
	return NearestTouch(engine::TouchPhase::Moved, positionCheck);
}

} // namespace tolvaren
