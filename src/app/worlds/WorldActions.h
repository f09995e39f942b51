#pragma once

#include "foundation/Reference.h"
#include "foundation/Types.h"

#include <functional>

namespace tolvaren {

class WorldSession;
struct WorldGenerationConfig;

// What the menus can do with the one world of the process. A worker quits its world through World::Owner instead.
class WorldActions {
public:
	using Callback = std::function<void(bool succeed)>;
	using ProgressText = SharedReference<std::string>;

	static constexpr int defaultPort = 17493;

	// These do nothing and return false while there is another world. Otherwise the callback comes later, and once: as
	// soon as a load or join has succeeded, in all other cases when the world has been closed again. A popup tells what
	// went wrong.
	static bool CreateWorld(const WorldGenerationConfig &config, Callback callback, ProgressText callerText = {});
	static bool LoadWorld(const std::string &path, Callback callback, ProgressText callerText = {});
	static bool FixWorld(const std::string &path, Callback callback, ProgressText callerText = {});
	static bool MigrateWorld(const std::string &path, Callback callback, ProgressText callerText = {});
	// Play starts as soon as the host has sent its world.
	static bool JoinWorld(const std::string &ip, int port, Callback callback, ProgressText callerText = {});

	// These play the world that LoadWorld has loaded, if there is one.
	static void SingleplayerOnActiveWorld();
	static void HostOnActiveWorld(int port, int maxPlayer);

	// Asks for the world to be closed, if there is one. A later frame saves it if its canSave is set, and goes back to
	// the menu, which shows the message. With a message and errorIfMessage, the world is not saved, and the file of a
	// loaded world is backed up.
	static void QuitWorld(const std::string &message = {}, bool errorIfMessage = false);

	// Null unless a world is being prepared, played or left.
	static const std::shared_ptr<WorldSession> &Session();
	static bool IsPlayingWorld();

	// Raised when the world has been closed, so that another one may be opened.
	static inline Event<> onQuitWorld;

protected:
	// Only Main calls these.
	static void SetupWorlds();        // once, at the start
	static void ExecutePacket();      // in each fixed step
	static void StartRequestedQuit(); // in each frame
	static void ForceQuit();          // at the end; saves nothing
	static void QuitApplication();    // as App::closeHandler; saves first
};

} // namespace tolvaren
