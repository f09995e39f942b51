#pragma once

#include "engine/base/Handle.h"
#include "engine/scene/Component.h"
#include "menu/IWorldSceneMenuInterfaceListener.h"

#include <vector>

namespace engine {
class ScrollView;
}

namespace tolvaren {

class SettingsGroup;
struct Place;

// The settings in the main menu and in the in-game menu.
class SettingsInterfaceManager : public engine::Component, public IWorldSceneMenuInterfaceListener {
public:
	static inline engine::Handle<SettingsInterfaceManager> instance;

	std::vector<SettingsGroup *> registeredSettingsGroups; // in the order of their tabs
	engine::ScrollView *settingsContentScrollRect = nullptr;

	// Needs 240 x 144 units. The caller adds the title and calls SetupInterface.
	static SettingsInterfaceManager &Build(engine::SceneObject &parent, const Place &place);
	void SetupInterface();

	static void ChangeSettingsGroup(SettingsGroup &group);
	// Shows the present settings. Called whenever the page opens.
	static void NotifyEnable();

	void OnWorldSceneSetup() override { SetupInterface(); }
	void OnWorldSceneMenuChangeToThis(std::string &title) override;

private:
	void ShowTabs();

	SettingsGroup *_activeSettingsGroup = nullptr;
};

} // namespace tolvaren
