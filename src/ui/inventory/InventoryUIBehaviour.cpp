/*
 * Provides the slot that can be pressed and dragged: its templates, its item and highlight, and
 * the detection of double presses. TemplatePath turns a slot id into a path, and the table at the
 * end registers a template under each of those paths, so a new kind of slot needs an entry in
 * both. The slot knows nothing of what a quick action does; it just raises the event.
 */
#include "ui/inventory/InventoryUIBehaviour.h"

#include "engine/Clock.h"
#include "ui/ImageUI.h"

namespace tolvaren {

const char *InventoryUIBehaviour::TemplatePath(std::int32_t slotId) {
	switch (slotId) {
	case SlotId::drag:
		return "UI/Inventory/Prefabs/go_drag_inventory_slot_ui";
	case SlotId::helmet:
		return "UI/Inventory/Accesories/Prefabs/go_player_helmet_slot_ui";
	case SlotId::chestplate:
		return "UI/Inventory/Accesories/Prefabs/go_player_chestplate_slot_ui";
	case SlotId::powerup:
		return "UI/Inventory/Accesories/Prefabs/go_player_powerup_slot_ui";
	default:
		return SlotId::IsBag(slotId)  ? "UI/Inventory/Prefabs/go_player_inventory_slot_ui"
			: SlotId::IsChest(slotId) ? "UI/Chest/Prefabs/go_chest_slot_ui"
									  : "UI/Inventory/Accesories/Prefabs/go_player_accesories_slot_ui";
	}
}

void InventoryUIBehaviour::SetItem(ItemInfo info) {
	// SlotWidgets::Update calls this for the visible slots each time it runs, so an unchanged
	// stack must not rebuild the picture and count text.
	if (info == _activeInfo)
		return;
	_activeInfo = info;
	view.Show(info);
}

void InventoryUIBehaviour::SetActiveSlot(bool isActive) {
	SetPlate(*this, isActive ? Plate{"UI/Inventory/s_inventory_active_slot"} : slotPlate);
	view.SetRinged(isActive);
}

void InventoryUIBehaviour::OnPointerDown(engine::PointerData &pointer) {
	ButtonUI::OnPointerDown(pointer);
	const double now = engine::Clock::UnscaledTime();
	// Clearing the time after a pair makes a third press start anew: presses at 0, 0.1 and 0.2 s
	// raise the event once. A press that comes too late counts as the first of the next pair.
	if (_firstPress && now - *_firstPress < quickActionThresholdTime) {
		_firstPress.reset();
		quickActionEvent.Raise();
	} else
		_firstPress = now;
}

void InventoryUIBehaviour::OnDisable() {
	ButtonUI::OnDisable();
	// Otherwise a press just before the slot is hidden could pair with one just after it is shown
	// again.
	_firstPress.reset();
}

namespace {

SceneTemplate SlotTemplate(std::int32_t slotId, Plate plate) {
	return {InventoryUIBehaviour::TemplatePath(slotId), [=](engine::SceneObject &root) {
				InventoryUIBehaviour &slot = MakeButton<InventoryUIBehaviour>(root, plate);
				slot.onPointerDownSound = "aud_inventory_click_0";
				slot.view = ItemView::Add(slot.buttonImage->Object());
				// The picture grows when pressed, over the edges of its neighbours, so the slot's own object takes
				// presses instead.
				slot.buttonImage->takesHits = false;
				// The dragged stack lies under the finger, so it gets nothing that takes hits;
				// SlotAtPixel must find the slot beneath it.
				if (slotId != SlotId::drag)
					root.Add<engine::Image>();
			}};
}

// One id stands for each kind of slot, since TemplatePath gives the ids of a kind the same path.
const SceneTemplate slotTemplates[] = {
	SlotTemplate(0, slotPlate),
	SlotTemplate(SlotId::drag, {""}),
	SlotTemplate(SlotId::firstChest, slotPlate),
	SlotTemplate(SlotId::helmet, {"UI/Inventory/s_helmet_slot"}),
	SlotTemplate(SlotId::chestplate, {"UI/Inventory/s_chestplate_slot"}),
	SlotTemplate(SlotId::firstAccessory, {"UI/Inventory/s_accesories_slot"}),
	SlotTemplate(SlotId::powerup, {"UI/Inventory/s_powerup_slot"}),
};

} // namespace

} // namespace tolvaren
