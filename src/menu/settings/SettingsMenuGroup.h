/*
 * Declares a menu page whose visible object is the separate settingsGroup, not the component's own
 * object. Both pointers must be set before OnCreate, which dereferences them.
 */
#pragma once

#include "engine/base/Handle.h"
#include "menu/MenuGroup.h"

namespace tolvaren {

class SettingsInterfaceManager;

// The settings as a page of the menu.
class SettingsMenuGroup : public MenuGroup {
public:
	static inline engine::Handle<SettingsMenuGroup> instance;

	engine::SceneObject *settingsGroup = nullptr;
	SettingsInterfaceManager *interfaceManager = nullptr;

	engine::SceneObject *GetGroup() override { return settingsGroup; }
	void OnChangeToThis(bool &activateBackButton) override;
	void BackButtonAction() override;

	void OnCreate() override;
};

} // namespace tolvaren
