/*
 * Keeps the slot widgets by id, copies into them the stacks that SlotActions reports, and turns
 * input into calls to SlotActions. A drag begins in a handler connected by Add, which remembers
 * the finger; FollowFinger then moves the dragged stack along until the touch ends, and Release
 * looks for the slot to drop it on. The active slot is kept here and changes by press, step or
 * drop. Everything that goes through Actions reaches into the player's inventory and therefore
 * needs a player.
 */
#include "ui/inventory/SlotWidgets.h"

#include "engine/draw/Camera.h"
#include "engine/widgets/Ui.h"
#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiRect.h"
#include "foundation/TolvarenInput.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotActions.h"
#include "ui/hud/HudFrame.h"
#include "ui/inventory/Descriptions.h"
#include "ui/inventory/InventoryUIBehaviour.h"
#include "world/World.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

namespace {

// The slot under the pixel; SlotId::none if the topmost widget there belongs to no slot.
std::int32_t SlotAtPixel(Vector2 pixel) {
	// Walking up through the parents lets a hit on a widget inside a slot count for that slot.
	for (const engine::SceneObject *hit = engine::Ui::TopAt(pixel); hit; hit = hit->Parent())
		if (const auto *slot = hit->Get<InventoryUIBehaviour>())
			return slot->slotId;
	return SlotId::none;
}

// Whether the pixel lies on the slot or up to a slot's width away.
bool IsBeside(const InventoryUIBehaviour &slot, Vector2 pixel) {
	// Measured from the slot's middle, half a slot plus one whole slot: 27 to each side for a
	// width of 18.
	const Vector2 reach = slot.Rect().Size() * 1.5f;
	Vector2 place;
	return slot.Object().ActiveInHierarchy() && engine::UiNode::Of(&slot.Object()).ToLocal(pixel, place) &&
		std::abs(place.x) <= reach.x && std::abs(place.y) <= reach.y;
}

} // namespace

SlotWidgets::SlotWidgets(const HudFrame &hud, Descriptions &descriptions)
	: _hud(hud), _descriptions(descriptions),
	  _dragSlot(AddTemplate<InventoryUIBehaviour>(
		  AddGroup(hud.front, "go_inventory_center_pivot_ui", {}), InventoryUIBehaviour::TemplatePath(SlotId::drag))) {}

SlotActions &SlotWidgets::Actions() const {
	return _hud.Player().inventory.Actions();
}

InventoryUIBehaviour &SlotWidgets::Add(engine::SceneObject &parent, std::int32_t slotId) {
	InventoryUIBehaviour &slot = AddTemplate<InventoryUIBehaviour>(parent, InventoryUIBehaviour::TemplatePath(slotId));
	// Slots of one kind share a template, so the id has to be set on each new widget.
	slot.slotId = slotId;
	slot.onPointerDownAction.Add([this, &slot](auto &...) { OnPress(slot); });
	Descriptions::OnHover(slot.Object(), [this, &slot] {
		// While a stack is dragged, the slots it passes over must not replace the description.
		if (!_finger)
			_descriptions.SetAssetDescription(slot.ActiveInfo());
	});
	slot.quickActionEvent.Add([this, slotId] { Actions().QuickAction(slotId); });
	slot.onBeginDragAction.Add([this, slotId](ButtonUI &, engine::PointerData &pointer) {
		// The finger is remembered only if SlotActions accepts the drag; without it FollowFinger
		// does nothing.
		if (Actions().BeginDrag(slotId))
			_finger = pointer.finger;
	});
	// A second widget with the same id takes over the entry, and the earlier one is no longer
	// updated.
	_slots[slotId] = &slot;
	return slot;
}

void SlotWidgets::OnPress(const InventoryUIBehaviour &slot) {
	_descriptions.SetAssetDescription(slot.ActiveInfo());
	SetActiveSlot(slot.slotId);
}

void SlotWidgets::SetActiveSlot(std::int32_t slotId) {
	if (!SlotId::IsBag(slotId))
		return;
	// At throws for an id without a widget, so the slot with id 0, active from the start, must
	// have been added before the first change.
	At(_activeSlotId).SetActiveSlot(false);
	_activeSlotId = slotId;
	At(_activeSlotId).SetActiveSlot(true);
}

// An active slot in the bag counts as the hand slot in the same column.
void SlotWidgets::StepActiveSlot(int steps) {
	// Adding handCount keeps steps to the left from ending below 0. With 8 slots in the hand, a
	// step of -1 from 0 gives -1, then 7; a step of 1 from bag slot 10 gives 3.
	if (steps != 0)
		SetActiveSlot(((_activeSlotId + steps) % SlotId::handCount + SlotId::handCount) % SlotId::handCount);
}

void SlotWidgets::OnLocalPlayerSpawn() {
	_slotTouched = Actions().onSlotTouched.Listen([this](std::int32_t slotId) {
		// An id may have no widget here, and At would throw for it.
		if (_slots.contains(slotId))
			At(slotId).PlayPointerDownAnimation();
	});
	_dragReleased = Actions().onDragReleased.Listen([this] { _dragSlot.PlayPointerDownSound(); });
}

void SlotWidgets::FollowFinger() {
	// The drag may have ended otherwise, for instance because the host refused it.
	if (!_finger || !Actions().IsDragging())
		return _finger.reset();

	const std::vector<engine::Touch> touches = TolvarenInput::Touches();
	const auto touch = std::ranges::find(touches, *_finger, &engine::Touch::fingerId);
	// The touch vanished without a final phase, so the drag ends on the slot it came from.
	if (touch == touches.end())
		return Actions().EndDrag(Actions().GetDragSource(), _hud.Player().GetPosition());
	_dragSlot.Rect().SetScreenPosition(touch->position);
	if (touch->phase == engine::TouchPhase::Ended || touch->phase == engine::TouchPhase::Canceled)
		Release(touch->position);
}

void SlotWidgets::Release(Vector2 point) {
	std::int32_t slotId = SlotAtPixel(point);
	// A thumb may roll off the slot during a tap, which still counts for that slot.
	const std::int32_t source = Actions().GetDragSource();
	if (slotId == SlotId::none && TolvarenInput::TouchSupported() && IsBeside(At(source), point))
		slotId = source;
	const engine::Camera *camera = _hud.world.camera;
	// Besides the slot, EndDrag gets the point in the world under the finger, or the player's
	// position while there is no camera.
	Actions().EndDrag(slotId, camera ? camera->ScreenToWorld(point) : _hud.Player().GetPosition());
	// A bag slot that receives the stack becomes the active one; after a drop elsewhere the active
	// slot stays as it was.
	SetActiveSlot(slotId);
}

void SlotWidgets::Update() {
	const SlotActions &actions = Actions();
	// Hidden slots keep their old item and catch up at the first Update after they are shown.
	for (const auto &[slotId, slot] : _slots)
		if (slot->Object().ActiveInHierarchy())
			slot->SetItem(actions.GetItem(slotId));

	// Must be read before SetItem replaces the stack, or the start of a drag could not be noticed
	// below.
	const bool wasDragging = _dragSlot.ActiveInfo().IsValid();
	_dragSlot.SetItem(actions.GetDragItem());
	const float scale = TolvarenInput::TouchSupported() ? 2 : 1; // so that the finger does not hide it
	_dragSlot.Object().SetLocalScale({scale, scale, 1});
	if (!wasDragging && _dragSlot.ActiveInfo().IsValid())
		_dragSlot.PlayPointerDownAnimation();
}

} // namespace tolvaren
