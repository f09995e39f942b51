#pragma once

#include "foundation/Reference.h"
#include "foundation/Types.h"

#include <functional>

namespace tolvaren {

class WorldSession;
struct WorldGenerationConfig;

// What can be done with the one world of the process: make, load, repair or migrate it, join it, play it and quit it.
// It is the part of Main that the menus call. Main thread only; a worker quits its world through World::Owner.
class WorldActions {
public:
	using Callback = std::function<void(bool succeed)>;
	using ProgressText = SharedReference<std::string>;

	static constexpr int defaultPort = 17493;

	// Each of these is refused, with false and nothing else, until the world before has been quit. Otherwise the
	// callback comes once, in a later frame: at the success of a load or a join, and in all other cases when the world
	// is gone again. What went wrong is told in a popup.
	static bool CreateWorld(const WorldGenerationConfig &config, Callback callback, ProgressText callerText = {});
	static bool LoadWorld(const std::string &path, Callback callback, ProgressText callerText = {});
	static bool FixWorld(const std::string &path, Callback callback, ProgressText callerText = {});
	static bool MigrateWorld(const std::string &path, Callback callback, ProgressText callerText = {});
	// Play begins by itself when the host has sent its world.
	static bool JoinWorld(const std::string &ip, int port, Callback callback, ProgressText callerText = {});

	// For a world that was just loaded.
	static void SingleplayerOnActiveWorld();
	static void HostOnActiveWorld(int port, int maxPlayer);

	// Begins in the next frame: saves the world, or after an error with a message keeps its last good file, and goes
	// back to the menu, which shows the message. Without a world nothing happens.
	static void QuitWorld(const std::string &message = {}, bool errorIfMessage = false);

	// None between worlds.
	static const std::shared_ptr<WorldSession> &Session();
	static bool IsPlayingWorld();

	// The world is gone, and the next one may begin.
	static inline Event<> onQuitWorld;

protected:
	// For Main: at the start, in each step, in each frame, and at the end, when nothing more is saved.
	static void SetupWorlds();
	static void ExecutePacket();
	static void StartRequestedQuit();
	static void ForceQuit();
	// The window's close button, which saves first.
	static void QuitApplication();
};

} // namespace tolvaren
