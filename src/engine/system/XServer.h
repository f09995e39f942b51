#pragma once

struct SDL_Window;

namespace engine {

// An X server may end before the program: at a log-off, or when the desktop crashes. Xlib then ends the program in the
// middle of a frame, unless it is told not to. For the engine alone.
struct XServer {
	// Lets the program go on when the X server that shows this window is lost. Does nothing on Wayland.
	static void Outlive(SDL_Window *window);
	static bool IsUsed(); // whether Outlive has taken effect
	static bool IsLost();
};

} // namespace engine
