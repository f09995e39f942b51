#include "engine/system/Window.h"

#include "engine/Frame.h"
#include "engine/Resources.h"
#include "engine/draw/Gpu.h"
#include "engine/draw/Texture.h"
#include "engine/system/Files.h"
#include "engine/system/Screen.h"
#include "engine/system/XServer.h"

#include <SDL.h>
#include <stb/stb_image_write.h>

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <stdexcept>
#include <string>

namespace engine {

namespace {

#if defined(__ANDROID__) || defined(__IPHONEOS__)
constexpr Uint32 visibleFlags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_FULLSCREEN;
#else
constexpr Uint32 visibleFlags = SDL_WINDOW_RESIZABLE;
#endif

SDL_Window *window = nullptr;
SDL_GLContext context = nullptr;
bool isVisible = false; // opened in AppMode::Window
bool vsync = false;
int screenWidth = 1280;
int screenHeight = 720;

void TakeSize(int width, int height) {
	if (width == screenWidth && height == screenHeight)
		return;
	screenWidth = width;
	screenHeight = height;
	Screen::onResized.Raise();
}

// Without a display, SDL quietly takes a driver that shows nothing.
bool HasDisplay() {
	const std::string driver = SDL_GetCurrentVideoDriver();
	return driver != "offscreen" && driver != "dummy" && driver != "evdev";
}

void OpenVideo(AppMode mode) {
	if (mode == AppMode::Offscreen)
		SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
	// Without this hint SDL asks X for desktop OpenGL first, and X may end the program where there is none.
	SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
	// The name under which the desktop lists what keeps the screen on.
	SDL_SetHint(SDL_HINT_APP_NAME, App::Info().name.c_str());
	const std::string need = App::Info().name + " needs a display (X11 or Wayland) to open its window";
	const char *wanted = SDL_GetHint(SDL_HINT_VIDEODRIVER);
	const bool isFree = !(wanted && *wanted);
#if defined(__linux__) && !defined(__ANDROID__)
	// Without a display, the libraries below SDL would print messages of their own.
	if (isFree && !std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY"))
		throw std::runtime_error(need + ", and there is none.");
#endif
	if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
		throw std::runtime_error(need + ": " + SDL_GetError() + ".");
	if (isFree && !HasDisplay()) {
		SDL_QuitSubSystem(SDL_INIT_VIDEO);
		throw std::runtime_error(need + ", and there is none.");
	}
}

// Makes the window the largest whole multiple of the unit in AppInfo that fits the display, so that all pixels of the
// pictures have one size. The size of the window's frame is known only once the window is shown. On Wayland neither
// that size nor the desktop's bars are ever known.
void FitDisplay() {
	constexpr int likelyBars = 70;
	const AppInfo &info = App::Info();
	SDL_Rect room;
	if (SDL_GetDisplayUsableBounds(0, &room) != 0)
		return;
	int top = 0, bottom = 0;
	const bool isFrameKnown = window && SDL_GetWindowBordersSize(window, &top, nullptr, &bottom, nullptr) == 0;
	room.h -= isFrameKnown ? top + bottom : likelyBars;
	const int scale = std::max(std::min(room.w / info.unitWidth, room.h / info.unitHeight), 1);
	screenWidth = scale * info.unitWidth;
	screenHeight = scale * info.unitHeight;
	if (window) {
		SDL_SetWindowSize(window, screenWidth, screenHeight);
		SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
	}
}

bool HasRequestedSize() {
	int width = 0, height = 0;
	SDL_GetWindowSize(window, &width, &height);
	return width == screenWidth && height == screenHeight;
}

void OpenContext() {
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
	// The engine draws into a framebuffer with a depth buffer of its own.
	SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
	const Uint32 flags = SDL_WINDOW_OPENGL | (isVisible ? visibleFlags : 0);
	window = SDL_CreateWindow(
		App::Info().name.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, screenWidth, screenHeight, flags);
	if (window) {
		XServer::Outlive(window);
		context = SDL_GL_CreateContext(window);
	}
	if (!context)
		throw std::runtime_error(App::Info().name +
			" needs OpenGL ES 3.0 (on Debian: libegl1, libgles2, libgl1-mesa-dri): " + SDL_GetError() + ".");
}

void SetIcon() {
	const std::string &path = App::Info().icon;
	const Texture *icon = path.empty() ? nullptr : Resources::LoadTexture(path, Filter::Point);
	if (!icon)
		return;
	// Enlarged here, because the system would blur the icon.
	constexpr int size = 128, bits = 32;
	SDL_Surface *picture = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Color32 *>(icon->Pixels().data()), icon->width,
		icon->height, bits, icon->width * static_cast<int>(sizeof(Color32)), SDL_PIXELFORMAT_RGBA32);
	SDL_Surface *enlarged = SDL_CreateRGBSurfaceWithFormat(0, size, size, bits, SDL_PIXELFORMAT_RGBA32);
	SDL_BlitScaled(picture, nullptr, enlarged, nullptr);
	SDL_SetWindowIcon(window, enlarged);
	SDL_FreeSurface(enlarged);
	SDL_FreeSurface(picture);
}

} // namespace

void frame::OpenWindow(AppMode mode) {
	screenWidth = App::Info().width;
	screenHeight = App::Info().height;
	if (mode == AppMode::Headless)
		return;
	isVisible = mode == AppMode::Window;
	OpenVideo(mode);
	if (isVisible)
		FitDisplay();
	try {
		OpenContext();
		if (isVisible) {
			SDL_PumpEvents();
			// A maximised or tiled window keeps its size, but SDL 2.26 would believe in the size it asked for.
			if (HasRequestedSize())
				FitDisplay();
			SetIcon();
		}
		Gpu::Open();
	} catch (...) {
		CloseWindow();
		throw;
	}
	// SDL begins with text input on, and an input method would take the keys that steer.
	SDL_StopTextInput();
	Window::SetVSync(vsync);
	Window::Update();
}

void frame::CloseWindow() {
	if (!SDL_WasInit(SDL_INIT_VIDEO))
		return;
	// The X server removes the window when the program ends. SDL_DestroyWindow would hang or crash if the server ended
	// meanwhile.
	if (XServer::IsUsed())
		return Window::Abandon();
	Gpu::Close();
	if (context)
		SDL_GL_DeleteContext(context);
	if (window)
		SDL_DestroyWindow(window);
	context = nullptr;
	window = nullptr;
	SDL_QuitSubSystem(SDL_INIT_VIDEO);
	SDL_ResetHint(SDL_HINT_VIDEODRIVER);
}

void Window::Abandon() {
	Gpu::Close();
	context = nullptr;
	window = nullptr;
}

bool Window::HasGl() {
	return context && !XServer::IsLost() && !Screen::IsMinimised();
}

void Window::Update() {
	if (!window || !isVisible)
		return;
	int width = 0, height = 0;
	SDL_GL_GetDrawableSize(window, &width, &height);
	// A minimised window may have no size.
	if (width > 0 && height > 0)
		TakeSize(width, height);
}

void Window::ToggleFullScreen() {
	static bool wasMaximised = false; // before full screen, which makes some window managers forget it
	if (!window || !isVisible)
		return;
	const Uint32 flags = SDL_GetWindowFlags(window);
	if (flags & SDL_WINDOW_FULLSCREEN) {
		SDL_SetWindowFullscreen(window, 0);
		if (wasMaximised)
			SDL_MaximizeWindow(window);
	} else {
		wasMaximised = flags & SDL_WINDOW_MAXIMIZED;
		SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
	}
}

void Window::Present() {
	if (!context)
		return;
	Gpu::Show(isVisible);
	if (isVisible && !XServer::IsLost())
		SDL_GL_SwapWindow(window);
}

void Window::SetVSync(bool on) {
	vsync = on;
	if (context)
		SDL_GL_SetSwapInterval(on ? 1 : 0);
}

void *Window::Native() {
	return window;
}

std::vector<Color32> Window::ReadPixels(int &width, int &height) {
	if (!context)
		throw std::runtime_error("there is no picture to read: the program runs without drawing");
	return Gpu::ReadScreen(width, height);
}

void App::SaveScreenshot(const std::string &file) {
	int width = 0, height = 0;
	const std::vector<Color32> pixels = Window::ReadPixels(width, height);
	std::vector<std::uint8_t> png;
	const auto append = [](void *target, void *data, int size) {
		auto &written = *static_cast<std::vector<std::uint8_t> *>(target);
		const auto *bytes = static_cast<const std::uint8_t *>(data);
		written.insert(written.end(), bytes, bytes + size);
	};
	if (!stbi_write_png_to_func(append, &png, width, height, 4, pixels.data(), 0))
		throw std::runtime_error("the screenshot " + file + " cannot be made");
	Files::Replace(file, png);
}

int Screen::Width() {
	return screenWidth;
}

int Screen::Height() {
	return screenHeight;
}

bool Screen::IsSeen() {
	return window && isVisible && HasDisplay();
}

bool Screen::IsMinimised() {
	if (!window || !isVisible)
		return false;
	// Some window managers go on calling a window minimised that is shown again. Only a shown one can have the keyboard
	// or the mouse.
	const Uint32 flags = SDL_GetWindowFlags(window);
	return flags & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN) &&
		!(flags & (SDL_WINDOW_INPUT_FOCUS | SDL_WINDOW_MOUSE_FOCUS));
}

void Screen::SetSize(int width, int height) {
	if (width < 1 || height < 1)
		throw std::runtime_error(
			"a screen cannot be " + std::to_string(width) + " x " + std::to_string(height) + " pixels");
	if (window && isVisible) {
		SDL_SetWindowSize(window, width, height);
		Window::Update();
	} else {
		TakeSize(width, height);
	}
}

} // namespace engine
