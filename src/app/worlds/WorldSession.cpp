/*
 * Ties one world to its network and gathers the reasons for ending it. QuitWorld only records a
 * request, from whichever thread, and SaveAndClose later acts on it by saving or backing up the
 * world and then closing it. Network failures and errors while joining end in the same request.
 * Once a quit with an error has been recorded, the world is no longer saved.
 */
#include "app/worlds/WorldSession.h"

#include "app/worlds/WorldLoader.h"
#include "foundation/Format.h"
#include "foundation/StringUtility.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/Utility.h"
#include "foundation/threads/MainThread.h"
#include "menu/PopupManager.h"
#include "model/TranslationContainer.h"
#include "net/NetworkMode.h"
#include "player/WorldPlayer.h"
#include "world/World.h"

#include <utility>

namespace tolvaren {

// Members are initialized in the order of their declaration, so network and world must stay
// declared before _handshake, which uses both.
WorldSession::WorldSession(WorldLoader &loader, State state, SharedReference<std::string> callerText)
	: state(state), network(*this), world(std::make_shared<World>(*this, network)), _loader(loader),
	  _handshake(*world, network) {
	// With a callerText, progress appears in the caller's own text. Otherwise the world gets a new
	// one, so that loadingText can be used without a null check.
	world->loadingText = callerText ? std::move(callerText) : std::make_shared<Reference<std::string>>();
}

WorldSession::~WorldSession() = default;

void WorldSession::QuitWorld(const std::string &message, bool errorIfMessage) {
	const std::lock_guard guard(_quitLock);
	if (!message.empty() && !Utility::ContainsItem(_quitMessages, message))
		_quitMessages.push_back(message);
	// An empty message is not an error, even with errorIfMessage: QuitWorld("", true) still lets
	// the world be saved. The flag is not cleared by later calls.
	if (!message.empty() && errorIfMessage)
		_worldQuitFromError = true;
	// Set last, so that whoever sees the request also sees the error flag.
	_isQuitRequested = true;
}

void WorldSession::QuickSaveWorld(std::function<void(bool succeed)> callback) {
	_loader.WriteWorldSave(*world,
		[weakSession = weak_from_this(), callback = std::move(callback)](bool succeed, const std::string &reason) {
			// The save may end on the worker, but popups belong to the main thread. The session
			// may be gone by then, hence the weak pointer.
			MainThread::Post([weakSession, succeed, reason] {
				if (const std::shared_ptr<WorldSession> session = weakSession.lock())
					session->OnQuickSaved(succeed, reason);
			});
			callback(succeed);
		});
}

void WorldSession::OnQuickSaved(bool succeed, const std::string &reason) {
	// Stores the new result and fetches the previous one. For failed, failed, saved, failed, the
	// first and the last show a popup.
	const bool isKnown = std::exchange(_hasSavingFailed, !succeed);
	// A guest has nothing to save, and a quit reports its own errors.
	if (!succeed && !isKnown && world->canSave && !_isQuitRequested)
		PopupManager::CallPopupMessage(
			Format(TranslationContainer::GetTranslation("tolvaren:ui.popup.saving_failed"), reason));
}

std::string WorldSession::QuitMessage() const {
	const std::lock_guard guard(_quitLock);
	std::string lines;
	for (const std::string &message : _quitMessages)
		StringUtility::AppendEndLine(lines, message);
	return lines;
}

bool WorldSession::SaveAndClose() {
	// A quick save may still be reading the world, which is changed and closed below.
	_loader.WaitForThreadSaving();
	// Comes before the save, so that its changes to the world are written too.
	if (!_worldQuitFromError && !IsGuest())
		world->Players().DropDragItems();
	if (_worldQuitFromError)
		WorldLoader::CreateWorldBackup(*world);
	// A guest's world has no file, so its canSave is false.
	std::string reason;
	// The save runs only if there was no error and canSave is set; otherwise the result counts as
	// saved.
	const bool isSaved = _worldQuitFromError || !world->canSave || _loader.SaveAndWait(*world, reason);
	if (!isSaved)
		QuitWorld(WorldLoader::SavingFailure(reason), false);
	world->Close();
	Message::ClearQueue();
	return isSaved;
}

void WorldSession::OnConnected() {
	if (IsGuest())
		world->loadingText->Set("Server located, loading data...");
	_handshake.SendWorldDataRequest();
}

void WorldSession::OnHandshakeMessage(Message &message) {
	// A late message must not change a world that is about to close, nor raise onJoined for it.
	if (_isQuitRequested)
		return;
	if (!IsGuest())
		return _handshake.ServerHandle(message);
	try {
		_handshake.ClientHandle(message);
	} catch (const std::exception &error) {
		return OnNetworkFailure(Format("Error joining server, ex : {0}", error.what()));
	}
	onJoined.Raise();
}

void WorldSession::OnClientGone(std::int32_t clientId) {
	world->Players().ServerKickPlayer(clientId);
}

void WorldSession::OnNetworkFailure(const std::string &text) {
	// An empty text is not logged, and QuitWorld treats it as an ordinary quit.
	if (!text.empty())
		TolvarenDebug::Log(text);
	QuitWorld(text, true);
}

} // namespace tolvaren
