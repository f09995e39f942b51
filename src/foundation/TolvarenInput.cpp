/*
 * Offers one list of touches, whether they come from a touch screen or from the mouse. TouchCount
 * and GetTouch both build on Touches, so within a frame the valid indexes run from 0 to
 * TouchCount() - 1.
 */
#include "foundation/TolvarenInput.h"

#include "foundation/Errors.h"
#include "foundation/SimulateTouchWithMouse.h"

namespace tolvaren {

std::vector<engine::Touch> TolvarenInput::Touches() {
	if (TouchSupported())
		return engine::Input::Touches();
	const std::optional<engine::Touch> &fake = SimulateTouchWithMouse::Instance().FakeTouch();
	// A list of one or none, copied out of the shared simulator.
	return fake ? std::vector{*fake} : std::vector<engine::Touch>();
}

int TolvarenInput::TouchCount() {
	return static_cast<int>(Touches().size());
}

engine::Touch TolvarenInput::GetTouch(int index) {
	const std::vector<engine::Touch> touches = Touches();
	if (index < 0 || index >= static_cast<int>(touches.size()))
		throw OutOfRangeError("There is no touch " + std::to_string(index));
	return touches[index];
}

} // namespace tolvaren
