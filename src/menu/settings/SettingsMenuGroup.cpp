/*
 * Presents the settings interface as a menu page: it is set up and hidden on creation, reloaded
 * whenever the page opens, and left for the default group by the back button.
 */
#include "menu/settings/SettingsMenuGroup.h"

#include "engine/scene/SceneObject.h"
#include "menu/DefaultMenuGroup.h"
#include "menu/MenuManager.h"
#include "menu/settings/SettingsInterfaceManager.h"

namespace tolvaren {

void SettingsMenuGroup::OnCreate() {
	instance = this;
	interfaceManager->SetupInterface();
	settingsGroup->SetActive(false);
}

void SettingsMenuGroup::OnChangeToThis(bool &activateBackButton) {
	activateBackButton = true;
	SettingsInterfaceManager::NotifyEnable();
}

void SettingsMenuGroup::BackButtonAction() {
	MenuManager::ChangeGroup(*DefaultMenuGroup::instance);
}

} // namespace tolvaren
