#pragma once

#include "engine/scene/Component.h"

namespace tolvaren {

// A page of the menu. Each hides itself in OnCreate, until MenuManager::ChangeGroup shows it.
class MenuGroup : public engine::Component {
public:
	// The object to show while the page is open.
	virtual engine::SceneObject *GetGroup() { return nullptr; }

	virtual void OnChangeToThis(bool &activateBackButton) { activateBackButton = false; }
	virtual void OnChangeToElse() {}
	// Also called for Escape.
	virtual void BackButtonAction() {}
};

} // namespace tolvaren
