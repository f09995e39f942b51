#pragma once

#include "engine/base/Event.h"

namespace engine {

// The size in pixels of the picture that the game draws.
struct Screen {
	static int Width();
	static int Height();
	// Resizes the window or drawing surface; tests use this to try other shapes. Raises onResized if the size changes.
	static void SetSize(int width, int height);
	static inline Event<> onResized;
	// Whether there is a window on a display, so that somebody may be looking.
	static bool IsSeen();
};

} // namespace engine
