#pragma once

struct SDL_Window;

namespace engine {

// What SDL leaves undone where the window belongs to an X server. For the engine alone.
struct XServer {
	// Keeps Xlib from ending the program in mid-frame when the server ends, as at a log-off. Does nothing on Wayland.
	static void Outlive(SDL_Window *window);
	static bool IsUsed(); // whether Outlive has taken effect
	static bool IsLost();

	// SDL may miss the release of a mouse button while another window has the focus, and would then ignore the button's
	// next press. Call it when the focus or the mouse returns to the window.
	static void ReportMissedReleases(SDL_Window *window);

	// When another window opens over a held mouse, SDL does not notice that the mouse has left. It would then report
	// the first click after the return at the old place, unless the mouse moves before. Call it when the focus is lost.
	static void ReportMissedLeave(SDL_Window *window);
};

} // namespace engine
