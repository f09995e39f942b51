/*
 * Builds a slot that merely displays an item, passes presses on as an event, and tints plate and
 * picture while something is lacking.
 */
#include "ui/inventory/DisplaySlotUI.h"

#include "engine/widgets/UiRect.h"
#include "ui/ImageUI.h"
#include "ui/inventory/InventoryUIBehaviour.h"

namespace tolvaren {

namespace {

const SceneTemplate displaySlot(DisplaySlotUI::templatePath, [](engine::SceneObject &root) {
	root.Add<engine::UiRect>();
	DisplaySlotUI &slot = root.Add<DisplaySlotUI>();
	slot.backgroundImage = &AddImage(root, "background", slotPlate, {});
	// The plate catches presses for the slot, whose own object gets no image.
	slot.backgroundImage->takesHits = true;
	slot.view = ItemView::Add(root);
});

} // namespace

void DisplaySlotUI::SetLacking(bool isLacking) const {
	view.SetDimmed(isLacking);
	backgroundImage->color = isLacking ? Color(1, 0.55f, 0.5f) : engine::white;
}

} // namespace tolvaren
