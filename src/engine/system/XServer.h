#pragma once

struct SDL_Window;

namespace engine {

// An X server may end before the program: at a log-off, or when the desktop crashes. Xlib then ends the program in the
// middle of a frame, unless it is told not to. For the engine alone.
struct XServer {
	// The program goes on when the server that shows this window is lost. Other windows need no such care.
	static void Outlive(SDL_Window *window);
	static bool IsLost();
};

} // namespace engine
