/*
 * Implements the base behaviour of a settings tab: it hides itself at setup, opens on a click, and
 * mutes its wrapped listeners while stored values are loaded.
 */
#include "menu/settings/SettingsGroup.h"

#include "engine/scene/SceneObject.h"
#include "menu/settings/SettingsInterfaceManager.h"
#include "ui/ButtonUI.h"

namespace tolvaren {

void SettingsGroup::SetupGroup() {
	Object().SetActive(false);
	settingsChooseButton->onPointerClickAction.Add(
		[this](auto &...) { SettingsInterfaceManager::ChangeSettingsGroup(*this); });
}

void SettingsGroup::OnChangeToThis() {
	_ignoreValueChange = true;
	UpdateGraphics();
	_ignoreValueChange = false;
}

} // namespace tolvaren
