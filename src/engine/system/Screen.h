#pragma once

#include "engine/base/Event.h"

namespace engine {

// The picture that the game draws, in pixels.
struct Screen {
	static int Width();
	static int Height();
	// Resizes the window or drawing surface.
	static void SetSize(int width, int height);
	static inline Event<> onResized;
	// Whether there is a window on a display.
	static bool IsSeen();
	// Whether the window is minimised or, where the system tells, on another desktop. Nothing is drawn meanwhile, not
	// even into textures.
	static bool IsMinimised();
};

} // namespace engine
