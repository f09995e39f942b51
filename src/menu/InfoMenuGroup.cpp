/*
 * Opens the page from its own button and leads back to the first page.
 */
#include "menu/InfoMenuGroup.h"

#include "engine/scene/SceneObject.h"
#include "menu/DefaultMenuGroup.h"
#include "menu/MenuManager.h"
#include "ui/ButtonUI.h"

namespace tolvaren {

void InfoMenuGroup::OnCreate() {
	instance = this;
	openInfoButton->onPointerClickAction.Add([this](auto &...) { MenuManager::ChangeGroup(*this); });
	// Hides only the content; the component's own object stays active.
	parentObject->SetActive(false);
}

void InfoMenuGroup::BackButtonAction() {
	MenuManager::ChangeGroup(*DefaultMenuGroup::instance);
}

} // namespace tolvaren
