#pragma once

#include "engine/Color.h"

#include <vector>

namespace engine {

// The program's window or, without a display, a drawing surface in memory. For the engine alone.
struct Window {
	static bool HasGl(); // a GL context is there
	static void Present();
	static void SetVSync(bool on);
	static void *Native(); // SDL_Window
	// The last frame, rows from the top.
	static std::vector<Color32> ReadPixels(int &width, int &height);
};

} // namespace engine
