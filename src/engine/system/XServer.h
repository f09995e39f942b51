#pragma once

struct SDL_Window;

namespace engine {

// Keeps Xlib from ending the program in mid-frame when the X server ends, as at a log-off. For the engine alone.
struct XServer {
	// Lets the program go on when the window's X server is lost. Does nothing on Wayland.
	static void Outlive(SDL_Window *window);
	static bool IsUsed(); // whether Outlive has taken effect
	static bool IsLost();
};

} // namespace engine
