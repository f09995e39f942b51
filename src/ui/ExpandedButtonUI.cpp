/*
 * Gives a button a second picture that changes colour with the first. Both overrides call ButtonUI
 * first, which handles the plate and the colour at rest, and then colour the item.
 */
#include "ui/ExpandedButtonUI.h"

#include "ui/ImageUI.h"
#include "ui/WidgetPart.h"
#include "ui/Widgets.h"

namespace tolvaren {

void ExpandedButtonUI::OnAwake() {
	// Throws if the builder has set no item picture.
	RequirePart(buttonItemImage, *this).color = GetColor();
}

void ExpandedButtonUI::SetColor(Color color) {
	ButtonUI::SetColor(color);
	buttonItemImage->color = color;
}

void ExpandedButtonUI::SetColorPointer(Color color) {
	ButtonUI::SetColorPointer(color);
	buttonItemImage->color = color;
}

namespace {

const SceneTemplate expandedButton("UI/Prefabs/go_expanded_button_ui", [](engine::SceneObject &root) {
	ExpandedButtonUI &button = MakeButton<ExpandedButtonUI>(root);
	button.buttonItemImage = &AddImage(button.buttonImage->Object(), "item", {""}, {{16, 16}});
});

} // namespace

} // namespace tolvaren
