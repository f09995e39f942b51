/*
 * Wires the buttons of the first page to the pages they open and to quitting the game. The
 * handlers read each page's instance at the click, so the pages can be created in any order.
 */
#include "menu/DefaultMenuGroup.h"

#include "engine/App.h"
#include "engine/scene/SceneObject.h"
#include "menu/MenuManager.h"
#include "menu/preparation/PreparationMenuGroup.h"
#include "menu/settings/SettingsMenuGroup.h"
#include "menu/worlds/MultiplayerMenuGroup.h"
#include "menu/worlds/WorldMenuGroup.h"
#include "ui/Widgets.h"

namespace tolvaren {

namespace {

void OpenPageFor(WorldSceneType type, MenuGroup &page) {
	// Set before the change, because ChangeGroup calls the page's OnChangeToThis at once, which
	// can then rely on the new type.
	MenuManager::SceneType = type;
	MenuManager::ChangeGroup(page);
}

} // namespace

void DefaultMenuGroup::OnCreate() {
	instance = this;
	singlePlayerButton->onPointerClickAction.Add(
		[](auto &...) { OpenPageFor(WorldSceneType::Singleplayer, *WorldMenuGroup::instance); });
	multiplayerButton->onPointerClickAction.Add(
		[](auto &...) { OpenPageFor(WorldSceneType::Host, *MultiplayerMenuGroup::instance); });
	preparationButton->onPointerClickAction.Add(
		[](auto &...) { MenuManager::ChangeGroup(*PreparationMenuGroup::instance); });
	settingsButton->onPointerClickAction.Add([](auto &...) { MenuManager::ChangeGroup(*SettingsMenuGroup::instance); });
	quitButton->onPointerClickAction.Add([](auto &...) { engine::App::Quit(); });
	Object().SetActive(false);
}

} // namespace tolvaren
