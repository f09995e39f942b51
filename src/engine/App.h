#pragma once

#include "engine/base/Event.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace engine {

struct AppInfo {
	std::string name;
	std::string version;
	std::string dataVariable; // environment variable that replaces the data folder
	std::string icon = {};    // path of the window's icon below resources/
	int width = 1280;         // size in pixels where there is no window
	int height = 720;
	// The window opens at the largest whole multiple of unitWidth x unitHeight that fits the display.
	int unitWidth = 1;
	int unitHeight = 1;
};

enum class AppMode {
	Window,    // a window with sound
	Offscreen, // draws without a display, for screenshots
	Headless,  // neither drawing nor sound card
};

// The process and its loop.
struct App {
	static void Configure(AppInfo info); // call this first
	static const AppInfo &Info();

	// Calls Start, runs frames in real time and calls End. Returns the exit code, 1 if Start fails.
	static int Run(const std::string &scene = {}, AppMode mode = AppMode::Window);
	// Calls End if a program still runs. Loads the scene that was registered first if none is named. Throws if the
	// window cannot be opened, and for an unknown scene.
	static void Start(AppMode mode, const std::string &scene = {});
	// Raises onQuit unless that has happened, destroys all objects and removes the listeners that the engine's events
	// got since Start.
	static void End();
	static void StepFrame(float dt);    // one frame that lasted dt seconds, without waiting
	static void StepFixed();            // one fixed step, outside of a frame
	static void Quit(int exitCode = 0); // ends the program after this frame; any thread

	static void SetTargetFps(int fps);
	static void SetVSync(bool on);
	static void SetRunInBackground(bool on);
	static std::string Version();                        // never empty
	static std::string DataFolder();                     // made if it is missing
	static std::int64_t UsedMemory();                    // bytes
	static void SaveScreenshot(const std::string &file); // PNG of the last frame; throws on failure and if Headless

	// Texts of the first 1000 exceptions since Start, see Guard and ReportException.
	static const std::vector<std::string> &CaughtErrors();
	// Logs and keeps an exception from `call`, instead of passing it on.
	template<class Call> static void Guard(Call &&call) {
		try {
			call();
		} catch (...) {
			ReportException();
		}
	}
	// For catch blocks: logs and keeps the exception.
	static void ReportException();

	static inline Event<> onQuit;
	static inline Event<bool> onPause; // true: minimised, false: back
	// Runs instead of Quit when the player closes the window or the system wants the program to end.
	static inline std::function<void()> closeHandler;
};

} // namespace engine
