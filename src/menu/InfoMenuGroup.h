#pragma once

#include "engine/base/Handle.h"
#include "menu/MenuGroup.h"

namespace tolvaren {

class ButtonUI;

// The page that says what the game is about.
class InfoMenuGroup : public MenuGroup {
public:
	static inline engine::Handle<InfoMenuGroup> instance;

	engine::SceneObject *parentObject = nullptr;
	ButtonUI *openInfoButton = nullptr;

	engine::SceneObject *GetGroup() override { return parentObject; }
	void OnChangeToThis(bool &activateBackButton) override { activateBackButton = true; }
	void BackButtonAction() override;

	void OnCreate() override;
};

} // namespace tolvaren
