#pragma once

#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace tolvaren {

class ButtonUI;
class TextRendererUI;
struct IWorldSceneMenuInterfaceListener;

// The menu that opens over a world. WorldScene decides whether the world is paused meanwhile.
class WorldSceneMenu : public engine::Component {
public:
	// Also builds the button that opens the menu.
	static WorldSceneMenu &Build(engine::SceneObject &root);

	bool IsMenuActive() const;
	// Opens the menu at a tab (0: the settings), or at the one shown last.
	void ActivateMenu(std::size_t index);
	void ActivateMenu() { ActivateMenu(_activeMenuInterface); }
	void CloseMenu();

	void OnStart() override;

private:
	struct Tab {
		ButtonUI *buttonChooser;
		engine::SceneObject *parentObject;
		IWorldSceneMenuInterfaceListener *listener;
	};

	void AddTab(const std::string &caption, engine::SceneObject &page, IWorldSceneMenuInterfaceListener &listener);
	void Show(bool isActive);

	engine::SceneObject *_menuParent = nullptr;
	engine::SceneObject *_buttonRow = nullptr;
	TextRendererUI *_title = nullptr;
	ButtonUI *_settingsButtonGameplay = nullptr;
	std::vector<Tab> _tabs;
	std::size_t _activeMenuInterface = 0;
};

} // namespace tolvaren
