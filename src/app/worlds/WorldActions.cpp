/*
 * Leads one world at a time from its opening to its end. A session begins as Working, with the
 * loader, or as Joining; a loaded one waits as Loaded until the player or host starts it, and then
 * both kinds pass through Starting and Playing. Quitting has two stages: QuitWorld leaves a
 * request in the session, and StartRequestedQuit later starts the routine that saves, closes and
 * reports. The functions share activeWorld and worldLoader, and SetupWorlds must run before any
 * session can begin.
 */
#include "app/worlds/WorldActions.h"

#include "app/Main.h"
#include "app/MainCanvas.h"
#include "app/worlds/WorldLoader.h"
#include "app/worlds/WorldSession.h"
#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scenes.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "foundation/Utility.h"
#include "foundation/threads/MainThread.h"
#include "menu/PopupManager.h"
#include "player/WorldPlayer.h"
#include "world/World.h"

#include <utility>

namespace tolvaren {

namespace {

using SessionState = WorldSession::State;

// Exists from SetupWorlds to ForceQuit. Sessions are constructed with a reference to it.
std::unique_ptr<WorldLoader> worldLoader;

// All that is known of the current world; without a session there is none. It is replaced as a
// whole, so no flag of one world reaches the next.
struct ActiveWorld {
	std::shared_ptr<WorldSession> session;
	WorldActions::Callback callback = {}; // empty once called
	// True while the loader works on the session's world. Closing has to wait for its end.
	bool isWithLoader = false;
	// What CloseActiveWorld tells a callback that has not been called by then.
	bool hasSucceeded = false;
	// Set if the loader failed to write or the last save failed.
	bool hasLostWork = false;
	bool endsApplication = false;
	engine::RoutineHandle playRoutine = {};
} activeWorld;

// A refusal leaves the current world as it is and drops the new callback without calling it.
bool BeginSession(SessionState state, WorldActions::Callback callback, WorldActions::ProgressText callerText) {
	if (activeWorld.session || !worldLoader)
		return false;
	activeWorld = {.session = std::make_shared<WorldSession>(*worldLoader, state, std::move(callerText)),
		.callback = std::move(callback),
		.isWithLoader = state == SessionState::Working};
	return true;
}

// Empties the callback before calling it, so each is called at most once. After a successful load,
// for example, the later closing finds nothing left to call.
void CallBack(WorldActions::Callback &callback, bool succeed) {
	if (const WorldActions::Callback once = std::exchange(callback, nullptr))
		engine::App::Guard([&] { once(succeed); });
}

// Called after a creation, repair or migration.
void OnWritten(bool succeed) {
	activeWorld.isWithLoader = false;
	activeWorld.hasSucceeded = succeed;
	activeWorld.hasLostWork = !succeed;
	// A written world is not kept open. The callback hears the result at the end of the closing,
	// when the session is gone.
	WorldActions::QuitWorld();
}

void OnLoaded(bool succeed) {
	// Cleared before the early return, because QuitRoutine waits for it after a failure as well.
	// In that case the callback stays for CloseActiveWorld, which passes false.
	activeWorld.isWithLoader = false;
	if (!succeed || !activeWorld.session || activeWorld.session->IsQuitRequested())
		return;
	activeWorld.session->state = SessionState::Loaded;
	CallBack(activeWorld.callback, true);
}

// ---- Into the world

bool IsWorthSeeing(const World &world) {
	return world.IsSceneReady() && world.Players().GetLocalPlayer() && (!IsGuest() || world.AreChunksInViewLoaded());
}

// The plain pointer holds because StartRequestedQuit stops this routine before the session is
// released.
engine::Routine PlayRoutine(WorldSession *session) {
	constexpr double longestWait = 5; // in case a host never sends the chunks in view
	MainCanvas::ShowTransition("Loading Scene...");
	// Leaves time for the text to appear before the scene is loaded.
	co_await engine::EndOfFrame();
	co_await engine::EndOfFrame();

	// From here on a quit has to bring back the menu's scene, which StartRequestedQuit recognises
	// by this state.
	session->state = SessionState::Playing;
	engine::Scenes::Load(Utility::gameSceneName);
	const double deadline = engine::Clock::UnscaledTime() + longestWait;
	while (!IsWorthSeeing(*session->world) && engine::Clock::UnscaledTime() < deadline)
		co_await engine::EndOfFrame();
	co_await engine::EndOfFrame();

	MainCanvas::HideTransition();
}

void PlayActiveWorld() {
	// Leaves Loaded at once, so a second request to play finds IsWaitingForPlay false and does
	// nothing.
	activeWorld.session->state = SessionState::Starting;
	activeWorld.playRoutine = engine::StartRoutine(Main::instance->Object(), PlayRoutine(activeWorld.session.get()));
}

bool IsWaitingForPlay() {
	return activeWorld.session && activeWorld.session->state == SessionState::Loaded;
}

// ---- Out of the world

// In the next frame, when the menu is back.
void ShowInMenu(std::string message, bool endsApplication) {
	MainThread::Post([message = std::move(message), endsApplication] {
		PopupManager::CallPopupMessage(message, [endsApplication] {
			if (endsApplication)
				engine::App::Quit();
		});
	});
}

void CloseActiveWorld(bool wasPlayed) {
	// The save runs in any case, and |= keeps an earlier loss: true stays true even if this save
	// succeeds.
	activeWorld.hasLostWork |= !activeWorld.session->SaveAndClose();
	// Empties the shared state before others are called, so that the callback and the listeners of
	// onQuitWorld can already begin another world.
	ActiveWorld closed = std::exchange(activeWorld, {});
	if (wasPlayed)
		engine::Scenes::Load(Utility::menuSceneName);

	const std::string message = closed.session->QuitMessage();
	// After a loss the program does not end here. If there is a message, it ends when the player
	// closes that popup.
	if (closed.endsApplication && !closed.hasLostWork)
		engine::App::Quit();
	else if (!message.empty())
		ShowInMenu(message, closed.endsApplication);

	closed.session.reset();
	CallBack(closed.callback, closed.hasSucceeded);
	WorldActions::onQuitWorld.Raise();
}

// The last resort when closing itself throws. In the menu the player can still read the reason;
// elsewhere the program ends with code 1.
void GiveUp(const std::exception &error) {
	const std::string text = Format("Fatal error occured when quitting world, ex : {0}", error.what());
	TolvarenDebug::Log(text);
	engine::App::closeHandler = [] { engine::App::Quit(1); }; // not QuitApplication, which may fail in this state
	if (engine::Scenes::ActiveName() == Utility::menuSceneName)
		ShowInMenu(text, true);
	else
		engine::App::Quit(1);
}

engine::Routine QuitRoutine(bool wasPlayed) {
	// A paused world has left the scale at 0, which would otherwise last into the menu.
	engine::Clock::SetScale(1);
	if (wasPlayed)
		MainCanvas::ShowTransition("Quitting...");
	co_await engine::EndOfFrame();
	// Waits one more frame at least, and then as long as the loader is still using the world that
	// is about to be closed.
	do
		co_await engine::EndOfFrame();
	while (activeWorld.isWithLoader);

	try {
		CloseActiveWorld(wasPlayed);
	} catch (const std::exception &error) {
		GiveUp(error);
	}
	// Nobody sees the old scene again: the next frame builds the menu before anything is drawn.
	MainCanvas::HideTransition();
}

} // namespace

// True means that the work has begun; whether it succeeded, the callback learns later. The same
// holds for the other functions that take one.
bool WorldActions::CreateWorld(const WorldGenerationConfig &config, Callback callback, ProgressText callerText) {
	if (!BeginSession(SessionState::Working, std::move(callback), std::move(callerText)))
		return false;
	worldLoader->Create(*Session()->world, config, OnWritten);
	return true;
}

// Unlike the functions that write, this keeps the session after success, ready for
// SingleplayerOnActiveWorld or HostOnActiveWorld.
bool WorldActions::LoadWorld(const std::string &path, Callback callback, ProgressText callerText) {
	if (!BeginSession(SessionState::Working, std::move(callback), std::move(callerText)))
		return false;
	worldLoader->Load(*Session()->world, path, OnLoaded);
	return true;
}

bool WorldActions::FixWorld(const std::string &path, Callback callback, ProgressText callerText) {
	if (!BeginSession(SessionState::Working, std::move(callback), std::move(callerText)))
		return false;
	worldLoader->Fix(*Session()->world, path, OnWritten);
	return true;
}

bool WorldActions::MigrateWorld(const std::string &path, Callback callback, ProgressText callerText) {
	if (!BeginSession(SessionState::Working, std::move(callback), std::move(callerText)))
		return false;
	worldLoader->Migrate(*Session()->world, path, OnWritten);
	return true;
}

bool WorldActions::JoinWorld(const std::string &ip, int port, Callback callback, ProgressText callerText) {
	if (!BeginSession(SessionState::Joining, std::move(callback), std::move(callerText)))
		return false;
	Session()->world->loadingText->Set("Searching server...");
	// Added before Join, so that the event cannot come too early. A joined world is played
	// straight away, without waiting as Loaded.
	Session()->onJoined.Add([] {
		CallBack(activeWorld.callback, true);
		PlayActiveWorld();
	});
	try {
		Session()->network.Join(ip, port);
	} catch (const std::exception &error) {
		const std::string text = Format("Error joining server, ex : {0}", error.what());
		TolvarenDebug::Log(text);
		// Still returns true: the failure takes the usual way out, with the message in the menu
		// and false for the callback.
		QuitWorld(text, true);
	}
	return true;
}

void WorldActions::SingleplayerOnActiveWorld() {
	if (!IsWaitingForPlay())
		return;
	// No handshake takes place here. On a host, Handshake spawns the own player instead.
	Session()->world->Players().ServerLocalSpawnPlayer();
	PlayActiveWorld();
}

void WorldActions::HostOnActiveWorld(int port, int maxPlayer) {
	if (!IsWaitingForPlay())
		return;
	PlayActiveWorld();
	Session()->network.Host(port, maxPlayer);
}

void WorldActions::QuitWorld(const std::string &message, bool errorIfMessage) {
	if (Session())
		Session()->QuitWorld(message, errorIfMessage);
}

const std::shared_ptr<WorldSession> &WorldActions::Session() {
	return activeWorld.session;
}

bool WorldActions::IsPlayingWorld() {
	return Session() && Session()->state == SessionState::Playing;
}

void WorldActions::SetupWorlds() {
	worldLoader = std::make_unique<WorldLoader>();
}

void WorldActions::ExecutePacket() {
	// Once the closing has begun, no more packets reach the world.
	if (Session() && Session()->state != SessionState::Quitting)
		Session()->network.Update();
}

void WorldActions::StartRequestedQuit() {
	if (!Session() || !Session()->IsQuitRequested() || Session()->state == SessionState::Quitting)
		return;
	// Read before the state is overwritten in the next line.
	const bool wasPlayed = IsPlayingWorld();
	Session()->state = SessionState::Quitting;
	// If it went on, it would set the state back to Playing and load the world's scene during the
	// quit.
	engine::StopRoutine(activeWorld.playRoutine);
	engine::StartRoutine(Main::instance->Object(), QuitRoutine(wasPlayed));
}

// Ends everything at once, without SaveAndClose, the routine or the callback.
void WorldActions::ForceQuit() {
	worldLoader.reset();
	if (Session())
		Session()->world->Close();
	activeWorld = {};
}

void WorldActions::QuitApplication() {
	if (!Session())
		return engine::App::Quit();
	// Read at the end of the closing, so the world is saved before the program ends. This also
	// works while a quit is already under way.
	activeWorld.endsApplication = true;
	QuitWorld();
}

} // namespace tolvaren
