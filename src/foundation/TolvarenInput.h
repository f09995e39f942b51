#pragma once

#include "engine/system/Input.h"
#include "foundation/Types.h"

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
};

} // namespace tolvaren
