#pragma once

struct SDL_Window;

namespace engine {

// When an X server ends, as at a log-off, Xlib would end the program in the middle of a frame. For the engine alone.
struct XServer {
	// Lets the program go on when the window's X server is lost. Does nothing on Wayland.
	static void Outlive(SDL_Window *window);
	static bool IsUsed(); // whether Outlive has taken effect
	static bool IsLost();
};

} // namespace engine
