#include "menu/settings/SettingsInterfaceManager.h"

#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"
#include "menu/settings/SettingsGroup.h"
#include "model/TranslationContainer.h"
#include "ui/Widgets.h"

namespace tolvaren {

void SettingsInterfaceManager::SetupInterface() {
	instance = this;
	for (SettingsGroup *group : registeredSettingsGroups)
		group->SetupGroup();
	ChangeSettingsGroup(*registeredSettingsGroups.at(0));
}

void SettingsInterfaceManager::ChangeSettingsGroup(SettingsGroup &group) {
	SettingsInterfaceManager &settings = *instance;
	SettingsGroup *&active = settings._activeSettingsGroup;
	if (active == &group)
		return;
	if (active)
		active->Object().SetActive(false);
	active = &group;
	settings.settingsContentScrollRect->content = &group.Object().Require<engine::UiRect>();
	group.Object().SetActive(true);
	group.OnChangeToThis();
	settings.ShowTabs();
}

void SettingsInterfaceManager::NotifyEnable() {
	if (instance && instance->_activeSettingsGroup)
		instance->_activeSettingsGroup->OnChangeToThis();
}

void SettingsInterfaceManager::OnWorldSceneMenuChangeToThis(std::string &title) {
	title = TranslationContainer::GetTranslation("tolvaren:ui.settings.title");
	NotifyEnable();
}

void SettingsInterfaceManager::ShowTabs() {
	for (const SettingsGroup *group : registeredSettingsGroups)
		SetPlate(*group->settingsChooseButton, group == _activeSettingsGroup ? yellowButton : plainButton);
}

} // namespace tolvaren
