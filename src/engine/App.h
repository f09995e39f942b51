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
	static void Configure(AppInfo info); // call this before the other functions
	static const AppInfo &Info();
	static AppMode Mode();

	// Calls Start, runs frames in real time and calls End. Returns the exit code, which is 1 if Start fails.
	static int Run(const std::string &scene = {}, AppMode mode = AppMode::Window);
	// Calls End if a program still runs, then loads the scene, or the one registered first when none is named. Throws
	// if the window cannot be opened, and for an unknown scene.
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

	// Texts of the first 1000 exceptions that were caught since Start, see Guard and ReportException.
	static const std::vector<std::string> &CaughtErrors();
	// Calls the function; an exception that leaves it is logged, kept and goes no further.
	template<class Call> static void Guard(Call &&call) {
		try {
			call();
		} catch (...) {
			ReportException();
		}
	}
	// Logs and keeps the exception being handled; for catch blocks.
	static void ReportException();

	static inline Event<> onQuit;
	static inline Event<bool> onPause; // true: minimised, false: back
	// Runs when the player or the system wants the program to end. Without a handler, Quit runs.
	static inline std::function<void()> closeHandler;
};

} // namespace engine
