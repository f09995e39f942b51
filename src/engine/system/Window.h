#pragma once

#include "engine/base/Color.h"

#include <vector>

namespace engine {

// The program's window or, in AppMode::Offscreen, a drawing surface in memory. For the engine alone.
struct Window {
	static bool HasGl(); // false also while the window is minimised, and once the X server is lost
	// Forgets the window and GL without a call to either, because such a call may hang once the display is lost.
	static void Abandon();
	// Takes over a size that the user or the system gave the window.
	static void Update();
	static void ToggleFullScreen();
	static void Present();
	static void SetVSync(bool on);
	static void *Native(); // SDL_Window, or none
	// The last frame, rows from the top; throws without a GL context.
	static std::vector<Color32> ReadPixels(int &width, int &height);
};

} // namespace engine
