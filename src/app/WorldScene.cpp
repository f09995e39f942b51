/*
 * Sets up the scene for the current session and drives its world: SetUp once, Tick in each fixed
 * step and Frame in each frame. In a frame, input goes first to the interface, then to the
 * players, and then the world updates. These steps run through Guard, which turns an exception
 * into a request to quit. From that request on IsRunning is false, so the world rests until
 * WorldActions closes it.
 */
#include "app/WorldScene.h"

#include "app/Main.h"
#include "app/MainCanvas.h"
#include "app/StartArguments.h"
#include "app/worlds/WorldSession.h"
#include "engine/Clock.h"
#include "engine/system/Input.h"
#include "foundation/ExceptionHelper.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "menu/MenuParts.h"
#include "menu/PopupManager.h"
#include "menu/WorldSceneMenu.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerSurvival.h"
#include "player/WorldPlayer.h"
#include "ui/controls/WorldControls.h"
#include "ui/hud/WorldUI.h"
#include "world/World.h"
#include "world/view/WorldCamera.h"

namespace tolvaren {

namespace {

// To try out hunger and thirst without the wait. Does nothing on a guest.
void StarvePlayers(const World &world) {
	for (const auto &player : world.Players().GetPlayers()) {
		player->survival.DamageHunger(10, CallerWorld::empty);
		player->survival.DamageThirst(10, CallerWorld::empty);
	}
}

} // namespace

void WorldScene::Build(engine::SceneObject &root) {
	// The session must exist before the scene is loaded, as everything built below refers to its
	// world.
	if (!Main::Session())
		throw Error("There is no world to play");
	WorldScene &scene = root.AddChild("WorldScene").Add<WorldScene>();
	scene._session = Main::Session();
	World &world = *scene._session->world;

	scene._camera = &WorldCamera::Build(root);
	engine::SceneObject &area = AddCanvas(root, "interface");
	scene._controls = &WorldControls::Build(AddCorners(area), world.Players());
	scene._ui = &WorldUI::Build(area, world);
	scene._menu = &WorldSceneMenu::Build(root);
	scene._popupManager = &PopupManager::Build(root);
}

void WorldScene::OnStart() {
	instance = this;
	_popupManager->Setup();
	Guard("Error when setting up world, {0}, ex {1}.", &WorldScene::SetUp);
}

void WorldScene::OnFixedStep() {
	if (IsRunning())
		Guard("Error when tick updating world, {0}, ex {1}.", &WorldScene::Tick);
}

void WorldScene::OnFrame() {
	if (IsRunning())
		Guard("Error when updating world, {0}, ex {1}.", &WorldScene::Frame);
}

// The text in failure needs {0} for the kind of the error and {1} for its message. Quitting is
// merely requested here, so the world is not torn down while one of its own steps is still on the
// stack.
void WorldScene::Guard(const char *failure, void (WorldScene::*step)()) {
	try {
		(this->*step)();
	} catch (const std::exception &error) {
		const std::string text = Format(failure, ExceptionHelper::KindOf(error), error.what());
		TolvarenDebug::Log(text);
		_session->QuitWorld(text, true);
	}
}

bool WorldScene::IsRunning() const {
	return _session->world->IsSceneReady() && !_session->IsQuitRequested();
}

void WorldScene::SetUp() {
	World &world = *_session->world;
	world.camera = _camera;
	world.OnWorldSceneInitialize();
}

void WorldScene::Tick() {
	_session->world->FixedUpdate();
	// Comes after the update, so that messages written in this tick leave with it.
	_session->network.Flush();
}

void WorldScene::Frame() {
	World &world = *_session->world;
	// Handled before the pause is worked out, so a menu opened by this key stops the world in the
	// same frame.
	if (engine::Input::KeyDown(engine::Key::Escape))
		EscapeListen();
	if (StartArguments::isDeveloper && engine::Input::KeyDown(engine::Key::J))
		StarvePlayers(world);
	// Other players cannot be halted by one menu. Alone, an open menu sets the scale to 0; with
	// company it stays 1, and just the hero's movement is dropped below.
	world.isPaused = _menu->IsMenuActive() && IsAlone();
	engine::Clock::SetScale(world.isPaused ? 0 : 1);

	_camera->Follow(world);
	Controls controls = _controls->Read();
	if (_menu->IsMenuActive())
		controls.move = {};
	_ui->SetMenuOpen(_menu->IsMenuActive());
	_ui->ListenInput(controls);
	world.Players().ListenInput(controls);
	world.Update();
}

// Closes one thing for each press, in this order: developers' panel, popup, menu, then whatever
// the interface has open. The menu opens when none of them took the key.
void WorldScene::EscapeListen() {
	if (MainCanvas::Back() || _popupManager->BackButton())
		return;
	if (_menu->IsMenuActive())
		_menu->CloseMenu();
	else if (!_ui->Back())
		_menu->ActivateMenu();
}

} // namespace tolvaren
