#pragma once

#include "app/worlds/Handshake.h"
#include "foundation/Reference.h"
#include "foundation/Types.h"
#include "net/INetworkListener.h"
#include "net/WorldNetwork.h"
#include "world/IWorldOwner.h"

#include <memory>
#include <mutex>

namespace tolvaren {

class WorldLoader;

// One world and its network, from the click that asks for the world until it is closed. WorldActions sets the state.
class WorldSession final : public IWorldOwner,
						   public std::enable_shared_from_this<WorldSession>,
						   private INetworkListener {
public:
	enum class State {
		Working,  // the loader works on the world
		Loaded,   // ready to be played
		Joining,  // a guest waits for the host's snapshot
		Starting, // the scene is about to load
		Playing,
		Quitting,
	};

	WorldSession(WorldLoader &loader, State state, SharedReference<std::string> callerText);
	~WorldSession();

	State state;
	WorldNetwork network;
	const std::shared_ptr<World> world;
	Event<> onJoined; // raised on a guest, when it has read the host's snapshot

	// Any thread may call this. The player sees each message only once.
	void QuitWorld(const std::string &message, bool errorIfMessage) override;
	// Of several failed saves in a row, only the first shows a popup.
	void QuickSaveWorld(std::function<void(bool succeed)> callback) override;

	bool IsQuitRequested() const { return _isQuitRequested; }
	// The reasons for quitting, each on a new line.
	std::string QuitMessage() const;

	// Saves the world if its canSave is set; after an error, backs up the file of a loaded world instead. False when
	// the save has failed; QuitMessage then has the reason.
	bool SaveAndClose();

private:
	void OnQuickSaved(bool succeed, const std::string &reason);
	void OnConnected() override;
	void OnHandshakeMessage(Message &message) override;
	void OnClientGone(std::int32_t clientId) override;
	void OnNetworkFailure(const std::string &text) override;

	WorldLoader &_loader;
	Handshake _handshake;
	bool _hasSavingFailed = false; // whether the last quick save failed

	mutable std::mutex _quitLock; // guards _quitMessages
	std::vector<std::string> _quitMessages;
	std::atomic<bool> _isQuitRequested = false;
	std::atomic<bool> _worldQuitFromError = false;
};

} // namespace tolvaren
