#include "menu/DefaultMenuGroup.h"

#include "engine/App.h"
#include "engine/scene/SceneObject.h"
#include "menu/MenuManager.h"
#include "menu/settings/SettingsMenuGroup.h"
#include "model/TranslationContainer.h"
#include "ui/ButtonUI.h"

namespace tolvaren {

namespace {

// Until there are worlds, what needs one says so.
void TellThatWorldsAreMissing(ButtonUI &, engine::PointerData &) {
	MenuManager::CallPopupMessage(TranslationContainer::GetTranslation("tolvaren:ui.menu.no_worlds_yet"));
}

} // namespace

void DefaultMenuGroup::OnCreate() {
	instance = this;
	singlePlayerButton->onPointerClickAction.Add(TellThatWorldsAreMissing);
	multiplayerButton->onPointerClickAction.Add(TellThatWorldsAreMissing);
	preparationButton->onPointerClickAction.Add(TellThatWorldsAreMissing);
	settingsButton->onPointerClickAction.Add([](auto &...) { MenuManager::ChangeGroup(*SettingsMenuGroup::instance); });
	quitButton->onPointerClickAction.Add([](auto &...) { engine::App::Quit(); });
	Object().SetActive(false);
}

} // namespace tolvaren
