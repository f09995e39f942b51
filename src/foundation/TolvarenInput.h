#pragma once

#include "engine/system/Input.h"
#include "foundation/Types.h"

#include <vector>

namespace tolvaren {

// The touches of this frame. While the mouse is in use, its left button is one finger.
struct TolvarenInput {
	using Touch = engine::Touch;

	static bool TouchSupported() { return engine::Input::touchSupported; }

	static std::vector<Touch> Touches();
	static int TouchCount();
	// Throws when there is no such touch.
	static Touch GetTouch(int index);
};

} // namespace tolvaren
