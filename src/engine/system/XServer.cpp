#include "engine/system/XServer.h"

#include <SDL.h>
#include <poll.h>

#include <cstdint>
#include <initializer_list>

// Defines macros such as None, so it has to be the last header.
#include <SDL_syswm.h>

namespace engine {

namespace {

bool isServerLost = false;
int serverSocket = -1;

#ifdef SDL_VIDEO_DRIVER_X11
// The program itself is not linked to Xlib.
template<class Function> Function *FindInXlib(const char *name) {
	void *xlib = SDL_LoadObject("libX11.so.6");
	return xlib ? reinterpret_cast<Function *>(SDL_LoadFunction(xlib, name)) : nullptr;
}

bool IsOnX(SDL_Window *window, SDL_SysWMinfo &info) {
	SDL_VERSION(&info.version);
	return SDL_GetWindowWMInfo(window, &info) && info.subsystem == SDL_SYSWM_X11;
}

// Makes SDL find this event of the mouse next. If the mouse has left the window, SDL would believe it to be back.
void PutBack(SDL_Window *window, XEvent event) {
	SDL_SysWMinfo info;
	if (SDL_GetMouseFocus() != window || !IsOnX(window, info))
		return;
	event.xany.display = info.info.x11.display;
	event.xany.window = info.info.x11.window;
	if (const auto putBack = FindInXlib<decltype(XPutBackEvent)>("XPutBackEvent"))
		putBack(event.xany.display, &event);
}
#endif

} // namespace

void XServer::Outlive([[maybe_unused]] SDL_Window *window) {
	isServerLost = false;
	serverSocket = -1;
#ifdef SDL_VIDEO_DRIVER_X11
	SDL_SysWMinfo info;
	if (!IsOnX(window, info))
		return;
	const auto setHandler = FindInXlib<decltype(XSetIOErrorHandler)>("XSetIOErrorHandler");
	const auto setExitHandler = FindInXlib<decltype(XSetIOErrorExitHandler)>("XSetIOErrorExitHandler");
	if (!setHandler || !setExitHandler)
		return;
	// By default, each handler ends the program.
	setHandler([](Display *) { return 0; });
	setExitHandler(
		info.info.x11.display, [](Display *, void *) { isServerLost = true; }, nullptr);
	serverSocket = ConnectionNumber(info.info.x11.display);
#endif
}

bool XServer::IsUsed() {
	return serverSocket != -1;
}

// Checks the socket, because Xlib would notice the loss only at its next call.
bool XServer::IsLost() {
	pollfd socket{serverSocket, 0, 0}; // POLLHUP is reported unasked
	isServerLost = isServerLost || poll(&socket, 1, 0) > 0;
	return isServerLost;
}

void XServer::ReportMissedReleases([[maybe_unused]] SDL_Window *window) {
#ifdef SDL_VIDEO_DRIVER_X11
	const std::uint32_t missed = SDL_GetMouseState(nullptr, nullptr) & ~SDL_GetGlobalMouseState(nullptr, nullptr);
	for (const unsigned button : {Button1, Button2, Button3})
		if (missed & SDL_BUTTON(button)) {
			XEvent release{};
			release.xbutton.type = ButtonRelease;
			release.xbutton.button = button;
			PutBack(window, release);
		}
#endif
}

void XServer::ReportMissedLeave([[maybe_unused]] SDL_Window *window) {
#ifdef SDL_VIDEO_DRIVER_X11
	XEvent leave{};
	leave.xcrossing.type = LeaveNotify;
	SDL_GetMouseState(&leave.xcrossing.x, &leave.xcrossing.y);
	PutBack(window, leave);
#endif
}

} // namespace engine
