#pragma once

#include "foundation/Types.h"
#include "player/inventory/InventoryBehaviourOption.h"
#include "player/inventory/SlotId.h"

namespace tolvaren {

class IDataContainer;
class PlayerInventory;

// What one player does with slots (see SlotId.h): drags, and the quick action of a double press. Alone and on the host
// this happens at once; a guest asks the host.
class SlotActions {
public:
	explicit SlotActions(PlayerInventory &inventory) : _inventory(inventory) {}

	Event<std::int32_t> onSlotTouched; // raised for a slot where a drag begins or ends, or that gets something back
	Event<> onDragReleased;

	// Empty for an unknown slot.
	ItemInfo GetItem(std::int32_t slotId) const;

	InventoryBehaviourOption GetOption() const { return _option; }
	// An invalid option is ignored.
	void SetOption(InventoryBehaviourOption option);
	ItemInfo GetTargetItemFromOption(ItemInfo rawItem) const { return _option.PartOf(rawItem); }

	// Moves as much of the stack as the option says: from the bag into the open chest, or onto the body if no chest is
	// open; from the chest or the body into the bag.
	void QuickAction(std::int32_t slotId);

	// False when nothing is picked up. A guest hears of a refusal later: IsDragging turns false.
	bool BeginDrag(std::int32_t slotId);
	// For SlotId::none, throws the stack towards the point of release.
	void EndDrag(std::int32_t slotId, Vector2 releasePoint);
	// If the player is dead, drops the stack only when `forced`.
	void DropDragItem(bool forced);

	bool IsDragging() const { return _dragSource != SlotId::none; }
	std::int32_t GetDragSource() const { return _dragSource; }
	// Empty on a guest until the host has confirmed the drag.
	ItemInfo GetDragItem() const;

	// On the host, for the player who sent the message.
	void ServerInventoryDragHandler(IDataContainer &message);
	void ServerWorldInventoryUICallHandler(IDataContainer &message);
	void ServerInventoryBehaviourOptionChangeHandler(IDataContainer &message);
	// On a guest, for the local player.
	void ClientInventoryDragHandler(IDataContainer &message);

private:
	struct Exchange {
		bool accepted = false;
		bool gaveBack = false; // something went to the slot where the drag began
	};

	bool Exists(std::int32_t slotId) const;
	bool Accepts(std::int32_t slotId, ItemInfo stack) const;
	void SetItem(std::int32_t slotId, ItemInfo stack);

	void AskForQuickAction(std::int32_t slotId) const;
	// Returns how many items did not fit.
	std::int32_t MoveOut(std::int32_t slotId, ItemInfo part);

	void ShowRelease(std::int32_t fromId, std::int32_t toId, bool gaveBack) const;
	Exchange SwitchDragItem(std::int32_t toId, Vector2 releasePoint);
	Exchange PutDown(ItemInfo &stack, std::int32_t fromId, std::int32_t toId);
	// Moves what fits into the slot; false if nothing does.
	bool MergeInto(std::int32_t slotId, ItemInfo &stack);
	void Throw(ItemInfo stack, Vector2 impulse) const;

	PlayerInventory &_inventory;
	InventoryBehaviourOption _option;
	ItemInfo _dragItem;
	std::int32_t _dragSource = SlotId::none; // on a guest, set before the host has confirmed the drag
	// How many drags the host has yet to accept or refuse. Until it has, its other messages are about earlier drags.
	int _unansweredBegins = 0;
};

} // namespace tolvaren
