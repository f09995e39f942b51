#pragma once

#include "foundation/Types.h"

#include <map>
#include <optional>

namespace engine {
class SceneObject;
}

namespace tolvaren {

class Descriptions;
class InventoryUIBehaviour;
class SlotActions;
struct HudFrame;

// The slots of hand, bag, body and chest, by their ids, and the stack that follows the finger between them. Passes
// double presses and drags on to SlotActions.
class SlotWidgets {
public:
	SlotWidgets(const HudFrame &hud, Descriptions &descriptions);

	InventoryUIBehaviour &Add(engine::SceneObject &parent, std::int32_t slotId);
	InventoryUIBehaviour &At(std::int32_t slotId) const { return *_slots.at(slotId); }

	// The slot of hand or bag whose item the player holds. SetActiveSlot ignores other ids.
	std::int32_t ActiveSlot() const { return _activeSlotId; }
	void SetActiveSlot(std::int32_t slotId);
	// Moves the active slot by `steps` to the right in the hand; wraps round at both ends.
	void StepActiveSlot(int steps);

	void OnLocalPlayerSpawn();
	void FollowFinger();
	void Update();

private:
	SlotActions &Actions() const;
	void OnPress(const InventoryUIBehaviour &slot);
	void Release(Vector2 point);

	const HudFrame &_hud;
	Descriptions &_descriptions;
	std::map<std::int32_t, InventoryUIBehaviour *> _slots;
	InventoryUIBehaviour &_dragSlot;
	std::int32_t _activeSlotId = 0;
	std::optional<int> _finger; // the one that drags a stack
	Subscription _slotTouched;
	Subscription _dragReleased;
};

} // namespace tolvaren
