#pragma once

#include "engine/scene/Component.h"

namespace tolvaren {

// A page of the menu. Hidden until MenuManager::ChangeGroup shows it.
class MenuGroup : public engine::Component {
public:
	// What is visible while the page is open.
	virtual engine::SceneObject *GetGroup() { return nullptr; }

	virtual void OnChangeToThis(bool &activateBackButton) { activateBackButton = false; }
	virtual void OnChangeToElse() {}
	// The back button or Escape.
	virtual void BackButtonAction() {}
};

} // namespace tolvaren
