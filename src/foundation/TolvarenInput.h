#pragma once

#include "engine/system/Input.h"
#include "foundation/Types.h"

#include <string>
#include <vector>

namespace tolvaren {

// The touches of this frame, as the game's interface reads them. Without a touch screen the left
// mouse button is one finger.
struct TolvarenInput {
	using Touch = engine::Touch;

	static bool TouchSupported() { return engine::Input::touchSupported; }

	static std::vector<Touch> Touches();
	static int TouchCount();
	// Throws when there is none with that index.
	static Touch GetTouch(int index);

	// The touch that began in this frame nearest to a position, so that a widget learns which finger
	// pressed it; one that moved. An empty touch when there is none.
	static Touch GetInitializedTouch(Vector2 positionCheck);
	static Touch GetMovedTouch(Vector2 positionCheck);

	static bool GetButton(const std::string &buttonName) { return engine::Input::ButtonHeld(buttonName); }
	static bool GetButtonDown(const std::string &buttonName) { return engine::Input::ButtonDown(buttonName); }
	static bool GetButtonUp(const std::string &buttonName) { return engine::Input::ButtonUp(buttonName); }
	static bool GetMouseButton(int button) { return engine::Input::MouseHeld(button); }
	static bool GetMouseButtonDown(int button) { return engine::Input::MouseDown(button); }
	static bool GetMouseButtonUp(int button) { return engine::Input::MouseUp(button); }
};

} // namespace tolvaren
