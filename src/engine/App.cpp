#include "engine/App.h"

#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/system/Files.h"
#include "engine/system/Screen.h"
#include "engine/system/Window.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <thread>
#include <unistd.h>
#include <utility>

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {

namespace {

constexpr std::int64_t fixedMicroseconds = 20000;
constexpr std::int64_t maxStepsPerFrame = 5;
constexpr std::size_t maxCaughtErrors = 1000; // so that an error in every frame does not fill the memory

struct Listeners {
	Event<> onQuit = App::onQuit;
	Event<bool> onPause = App::onPause;
	Event<> onResized = Screen::onResized;
	Event<std::string, std::string> onActiveChanged = Scenes::onActiveChanged;
	std::function<void()> closeHandler = App::closeHandler;
};

AppInfo appInfo;
bool isStarted = false;
bool hasQuit = false;
bool isInFrame = false;
std::int64_t pendingTime = 0; // microseconds that no fixed step has used yet
std::atomic<bool> quitRequested = false;
std::atomic<int> exitCode = 0;
int targetFps = 60;
bool runInBackground = true;
bool isPaused = false;
std::vector<std::string> caughtErrors;
Listeners earlierListeners;

void CheckOutsideFrame() {
	if (isInFrame)
		throw std::logic_error(
			"App::Start, End and StepFrame cannot run within a frame; App::Quit ends the program after it");
}

// While this lives, App::Start, App::End and a further frame throw.
struct FrameScope {
	FrameScope() {
		if (!isStarted)
			throw std::logic_error("a frame needs App::Start first");
		CheckOutsideFrame();
		isInFrame = true;
	}
	~FrameScope() { isInFrame = false; }
};

void RunFixedStep() {
	frame::AdvanceFixedClock();
	frame::InterpolateBodies(1);
	frame::FixedStepComponents();
	if (Clock::Scale() > 0)
		frame::StepPhysics(Clock::fixedStep);
	else
		frame::SyncPausedPhysics();
}

// One heap for all threads, so that the first save of a world can use what a loading thread has freed, and need not
// wait for fresh pages. Workers allocate too little to block each other.
void ShareOneHeap() {
#ifdef __GLIBC__
	mallopt(M_ARENA_MAX, 1);
#endif
}

// SDL treats SIGTERM as a click on the close button. SIGHUP, the end of the terminal, is treated alike, unless the
// program was started to outlive it. SIGPIPE, from output to a pipe whose reader has ended, must not end the program
// before it has saved.
void HeedTerminal() {
	if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
		std::signal(SIGHUP, SIG_IGN);
	std::signal(SIGPIPE, [](int) {});
}

void TakeQuit() {
	if (!std::exchange(hasQuit, true))
		App::Guard([] { App::onQuit.Raise(); });
}

} // namespace

void App::Configure(AppInfo info) {
	if (info.name.empty())
		throw std::invalid_argument("App::Configure needs a name for the program");
	appInfo = std::move(info);
}

const AppInfo &App::Info() {
	return appInfo;
}

int App::Run(const std::string &scene, AppMode mode) {
	HeedTerminal();
	try {
		Start(mode, scene);
	} catch (const std::exception &error) {
		Log::Warning(error.what());
		End();
		return 1;
	}
	onPause.Add([](bool paused) { isPaused = paused; });

	using FrameClock = std::chrono::steady_clock;
	FrameClock::time_point last = FrameClock::now();
	while (!hasQuit) {
		const FrameClock::time_point start = FrameClock::now();
		if (isPaused && !runInBackground) {
			Guard(frame::PollInput);
			if (quitRequested)
				TakeQuit();
		} else {
			StepFrame(std::chrono::duration<float>(start - last).count());
		}
		last = start;
		std::this_thread::sleep_until(start + std::chrono::microseconds(1000000 / targetFps));
	}
	End();
	return exitCode;
}

void App::Start(AppMode mode, const std::string &scene) {
	if (isStarted)
		End();
	ShareOneHeap();
	earlierListeners = {};
	caughtErrors.clear();
	quitRequested = hasQuit = isPaused = false;
	exitCode = 0;
	pendingTime = 0;
	frame::ResetClock();
	frame::ResetInput();
	frame::ResetUi();
	frame::OpenWindow(mode); // not guarded, so that the caller learns why there is no window
	isStarted = true;
	Guard([mode] { frame::OpenSound(mode); });

	const std::string first = scene.empty() ? Scenes::FirstName() : scene;
	if (!first.empty())
		Scenes::Load(first);
	frame::ChangeScene();
}

void App::End() {
	CheckOutsideFrame();
	if (!isStarted)
		return;
	TakeQuit();
	frame::DestroyScenes();
	Guard(frame::CloseSound);
	Guard(frame::CloseWindow);
	onQuit = earlierListeners.onQuit;
	onPause = earlierListeners.onPause;
	closeHandler = earlierListeners.closeHandler;
	Screen::onResized = earlierListeners.onResized;
	Scenes::onActiveChanged = earlierListeners.onActiveChanged;
	isStarted = false;
}

void App::StepFrame(float dt) {
	const FrameScope scope;
	const std::int64_t microseconds = dt > 0 ? std::llround(std::min(dt, 3600.0f) * 1e6) : 0;
	frame::AdvanceClock(microseconds);
	// An exception from a callback ends at most the current phase. Phases without a Guard here guard each callback.
	Guard(frame::PollInput);
	frame::ChangeScene();
	frame::StartComponents();

	pendingTime += microseconds;
	const std::int64_t steps = std::min(pendingTime / fixedMicroseconds, maxStepsPerFrame);
	pendingTime %= fixedMicroseconds;
	for (std::int64_t i = 0; i < steps; i++)
		RunFixedStep();
	frame::InterpolateBodies(static_cast<float>(pendingTime) / fixedMicroseconds);

	Guard(frame::DispatchUiEvents);
	frame::FrameComponents();
	Guard(frame::LayoutUi);
	Guard(frame::Render);
	Guard([] { frame::UpdateSound(Clock::UnscaledDelta()); });
	frame::ResumeRoutines();
	frame::ReleaseDestroyed();
	if (quitRequested)
		TakeQuit();
}

void App::StepFixed() {
	const FrameScope scope;
	frame::StartComponents();
	RunFixedStep();
}

void App::Quit(int code) {
	exitCode = code;
	quitRequested = true;
}

void App::SetTargetFps(int fps) {
	targetFps = std::clamp(fps, 1, 1000);
}

void App::SetVSync(bool on) {
	Window::SetVSync(on);
}

void App::SetRunInBackground(bool on) {
	runInBackground = on;
}

std::string App::Version() {
	return appInfo.version.empty() ? "0" : appInfo.version;
}

std::string App::DataFolder() {
	const auto variable = [](const char *name) {
		const char *value = std::getenv(name);
		return std::filesystem::path(value ? value : "");
	};
	std::filesystem::path folder = appInfo.dataVariable.empty() ? "" : variable(appInfo.dataVariable.c_str());
	if (folder.empty()) {
		if (appInfo.name.empty())
			throw std::logic_error("the data folder needs App::Configure first");
		const std::filesystem::path shared = variable("XDG_DATA_HOME");
		folder = (shared.is_absolute() ? shared : variable("HOME") / ".local/share") / appInfo.name;
	}
	Files::MakeFolder(folder.string());
	return (folder / "").parent_path().string(); // without a trailing separator
}

std::int64_t App::UsedMemory() {
	std::int64_t total = 0, resident = 0;
	std::ifstream("/proc/self/statm") >> total >> resident;
	return resident * sysconf(_SC_PAGESIZE);
}

const std::vector<std::string> &App::CaughtErrors() {
	return caughtErrors;
}

void App::ReportException() {
	std::string text = "unknown error";
	try {
		throw;
	} catch (const std::exception &error) {
		text = error.what();
	} catch (...) {
	}
	Log::Warning(text);
	if (caughtErrors.size() < maxCaughtErrors)
		caughtErrors.push_back(std::move(text));
}

} // namespace engine
