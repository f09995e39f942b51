#pragma once

#include "engine/system/Input.h"
#include "foundation/Types.h"

#include <vector>

namespace tolvaren {

// The touches of this frame, as the game's interface reads them. While the mouse is in use, its left button is one
// finger.
struct TolvarenInput {
	using Touch = engine::Touch;

	static bool TouchSupported() { return engine::Input::touchSupported; }

	static std::vector<Touch> Touches();
	static int TouchCount();
	// Throws when there is none with that index.
	static Touch GetTouch(int index);
};

} // namespace tolvaren
