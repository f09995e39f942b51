/*
 * Declares the page that MenuManager opens at its start; the scene's builder must fill in all
 * button pointers before OnCreate, which adds a handler to each.
 */
#pragma once

#include "engine/base/Handle.h"
#include "menu/MenuGroup.h"

namespace tolvaren {

class ButtonUI;

// The first page of the menu.
class DefaultMenuGroup : public MenuGroup {
public:
	static inline engine::Handle<DefaultMenuGroup> instance;

	ButtonUI *singlePlayerButton = nullptr;
	ButtonUI *multiplayerButton = nullptr;
	ButtonUI *preparationButton = nullptr;
	ButtonUI *settingsButton = nullptr;
	ButtonUI *quitButton = nullptr;

	engine::SceneObject *GetGroup() override { return &Object(); }

	void OnCreate() override;
};

} // namespace tolvaren
