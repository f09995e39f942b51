#include "player/inventory/SlotActions.h"

#include "components/ChestWorldComponent.h"
#include "entities/WorldEntity.h"
#include "net/Sync.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/Equipment.h"
#include "player/inventory/ItemSlots.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace tolvaren {

namespace {

// What a guest's request holds; after the semicolon, the host's answer.
enum class DragMessage : std::uint8_t {
	// i32 slot; bool accepted, i32 slot, the dragged stack
	Begin,
	// i32 target, i32 source, f32 x, f32 y; bool handled and, if so, bool accepted, i32 source, i32 target, bool
	// whether the source got something, an empty stack
	End,
	// nothing; an empty stack, which is also sent unasked when the player dies
	Drop,
};

// For the bag and for accessories, the i32 index of the slot follows.
enum class QuickActionMessage : std::uint8_t { Inventory, Helmet, Chestplate, Accesories, Powerup };

constexpr float throwPickupDelay = 1.5f;
constexpr float throwStrength = 5; // throws a stack so far that the player does not attract it again

Sync DragSync() {
	return Sync({ClientActions::InventoryDragEvent}, {ServerActions::InventoryDragEvent});
}

ChestWorldComponent &ChestsOf(const PlayerInventory &inventory) {
	return inventory.world.GetComponent<ChestWorldComponent>();
}

ItemInfo Less(ItemInfo stack, std::int32_t count) {
	stack.ReduceItem(stack.data.id, count);
	return stack;
}

} // namespace

// ---- Slots of all kinds

bool SlotActions::Exists(std::int32_t slotId) const {
	return SlotId::IsBag(slotId) || SlotId::IsChest(slotId) || _inventory.Worn().Has(slotId);
}

ItemInfo SlotActions::GetItem(std::int32_t slotId) const {
	if (SlotId::IsBag(slotId))
		return _inventory.Slots().Get(slotId);
	if (SlotId::IsChest(slotId))
		return ChestsOf(_inventory).GetChestItem(_inventory.player.id, slotId - SlotId::firstChest);
	return _inventory.Worn().Get(slotId);
}

bool SlotActions::Accepts(std::int32_t slotId, ItemInfo stack) const {
	return SlotId::IsBag(slotId) || SlotId::IsChest(slotId) || _inventory.Worn().CanSet(slotId, stack);
}

void SlotActions::SetItem(std::int32_t slotId, ItemInfo stack) {
	if (SlotId::IsBag(slotId))
		_inventory.SetItem(slotId, stack);
	else if (SlotId::IsChest(slotId))
		ChestsOf(_inventory).SetChestItem(stack, _inventory.player.id, slotId - SlotId::firstChest);
	else
		_inventory.Worn().Set(slotId, stack);
}

bool SlotActions::MergeInto(std::int32_t slotId, ItemInfo &stack) {
	if (!stack.IsValid())
		return false;
	ItemInfo merged = GetItem(slotId);
	const std::int32_t taken = stack.count - merged.AddItem(stack.data, stack.count);
	if (taken == 0 || !Accepts(slotId, merged))
		return false;
	SetItem(slotId, merged);
	stack = Less(stack, taken);
	return true;
}

void SlotActions::Throw(ItemInfo stack, Vector2 impulse) const {
	if (stack.IsValid())
		_inventory.world.Entities().ServerSpawnItemEntity(
			stack.data, stack.count, _inventory.player.GetPosition(), throwPickupDelay, impulse);
}

// ---- How much is taken

void SlotActions::SetOption(InventoryBehaviourOption option) {
	if (!option.IsValid())
		return;
	_option = option;
	AskHost(ServerActions::InventoryBehaviourOptionChange, PacketFlag::Reliable, option.type, option.targetSplitAmount);
}

void SlotActions::ServerInventoryBehaviourOptionChangeHandler(IDataContainer &message) {
	SetOption({message.Read<InventoryBehaviourOption::Type>(), message.ReadInt()});
}

// ---- Quick actions

void SlotActions::QuickAction(std::int32_t slotId) {
	if (SlotId::IsChest(slotId))
		return ChestsOf(_inventory).ChestSlotQuickActionCall(_inventory.player.id, slotId - SlotId::firstChest);
	if (IsGuest())
		return AskForQuickAction(slotId);

	const ItemInfo stack = GetItem(slotId);
	const ItemInfo part = _option.PartOf(stack);
	// Moves nothing out of a slot that cannot be changed, such as a dead player's armour: the stack would be doubled.
	if (!part.IsValid() || !Accepts(slotId, Less(stack, part.count)))
		return;
	if (const std::int32_t moved = part.count - MoveOut(slotId, part); moved > 0)
		SetItem(slotId, Less(stack, moved));
}

std::int32_t SlotActions::MoveOut(std::int32_t slotId, ItemInfo part) {
	if (!SlotId::IsBag(slotId))
		return _inventory.ReturnAddItem(part, true, false);

	ChestWorldComponent &chests = ChestsOf(_inventory);
	const Vector2Int chest = chests.GetPlayerChestSlotPosition(_inventory.player.id);
	if (chest != ChestWorldComponent::noChest)
		return chests.AddChestItem(chest.x, chest.y, part.data, part.count);

	// First the slots that already have the same item.
	for (const bool onlyToSame : {true, false})
		for (const Equipment::Slot &slot : _inventory.Worn().All())
			if (!onlyToSame || slot.stack.IsIdentical(part))
				MergeInto(slot.id, part);
	return part.count;
}

void SlotActions::AskForQuickAction(std::int32_t slotId) const {
	const auto ask = [](auto... values) { AskHost(ServerActions::InventoryUICall, PacketFlag::Reliable, values...); };
	switch (slotId) {
	case SlotId::helmet:
		return ask(QuickActionMessage::Helmet);
	case SlotId::chestplate:
		return ask(QuickActionMessage::Chestplate);
	case SlotId::powerup:
		return ask(QuickActionMessage::Powerup);
	default:
		return SlotId::IsBag(slotId) ? ask(QuickActionMessage::Inventory, slotId)
									 : ask(QuickActionMessage::Accesories, SlotId::AccessoryIndex(slotId));
	}
}

void SlotActions::ServerWorldInventoryUICallHandler(IDataContainer &message) {
	switch (message.Read<QuickActionMessage>()) {
	case QuickActionMessage::Inventory:
		if (const std::int32_t index = message.ReadInt(); SlotId::IsBag(index))
			QuickAction(index);
		return;
	case QuickActionMessage::Helmet:
		return QuickAction(SlotId::helmet);
	case QuickActionMessage::Chestplate:
		return QuickAction(SlotId::chestplate);
	case QuickActionMessage::Accesories:
		if (const std::int32_t index = message.ReadInt(); index >= 0 && index < _inventory.Worn().AccessoryCount())
			QuickAction(SlotId::Accessory(index));
		return;
	case QuickActionMessage::Powerup:
		return QuickAction(SlotId::powerup);
	}
}

// ---- Drags

ItemInfo SlotActions::GetDragItem() const {
	return IsDragging() && _unansweredBegins == 0 ? _dragItem : ItemInfo::empty;
}

bool SlotActions::BeginDrag(std::int32_t slotId) {
	if (IsDragging() || !Exists(slotId))
		return false;
	if (IsGuest()) {
		_dragSource = slotId;
		_unansweredBegins++;
		DragSync().AskHost(DragMessage::Begin, slotId);
		return true;
	}

	const ItemInfo stack = GetItem(slotId);
	const ItemInfo part = _option.PartOf(stack);
	if (!part.IsValid() || _inventory.player.IsDead() || !Accepts(slotId, Less(stack, part.count)))
		return false;
	_dragSource = slotId;
	_dragItem = part;
	SetItem(slotId, Less(stack, part.count));
	onSlotTouched.Raise(slotId);
	return true;
}

void SlotActions::EndDrag(std::int32_t slotId, Vector2 releasePoint) {
	if (!IsDragging())
		return;
	const std::int32_t source = _dragSource;
	if (IsGuest()) {
		DragSync().AskHost(DragMessage::End, slotId, source, releasePoint);
		_dragSource = SlotId::none;
	} else
		ShowRelease(source, slotId, SwitchDragItem(slotId, releasePoint).gaveBack);
}

void SlotActions::ShowRelease(std::int32_t fromId, std::int32_t toId, bool gaveBack) const {
	if (gaveBack && Exists(fromId))
		onSlotTouched.Raise(fromId);
	if (Exists(toId))
		onSlotTouched.Raise(toId);
	onDragReleased.Raise();
}

SlotActions::Exchange SlotActions::SwitchDragItem(std::int32_t toId, Vector2 releasePoint) {
	const std::int32_t fromId = std::exchange(_dragSource, SlotId::none);
	ItemInfo stack = std::exchange(_dragItem, {});
	const Exchange result = Exists(toId) && !_inventory.player.IsDead() ? PutDown(stack, fromId, toId) : Exchange{};

	// The length is not finite for NaN or for a point very far away.
	const Vector2 way = releasePoint - _inventory.player.GetPosition();
	Throw(stack, std::isfinite(way.SquaredLength()) ? way.Normalized() * throwStrength : Vector2());
	return result;
}

// What the target refuses or gives in exchange goes back to where the drag began; `stack` keeps what does not fit.
SlotActions::Exchange SlotActions::PutDown(ItemInfo &stack, std::int32_t fromId, std::int32_t toId) {
	const bool accepted = Accepts(toId, stack);
	if (accepted) {
		const ItemInfo there = GetItem(toId);
		if (there.IsIdentical(stack))
			MergeInto(toId, stack);
		else
			SetItem(toId, std::exchange(stack, there));
	}
	return {accepted, MergeInto(fromId, stack)};
}

void SlotActions::DropDragItem(bool forced) {
	if (!GetDragItem().IsValid() || (!forced && _inventory.player.IsDead()))
		return;
	if (IsGuest())
		return DragSync().AskHost(DragMessage::Drop);
	_dragSource = SlotId::none;
	Throw(std::exchange(_dragItem, {}), _inventory.world.Random().NextNormVec2());
	if (!_inventory.player.IsLocal())
		DragSync().AnnounceTo(_inventory.player.id, DragMessage::Drop, _dragItem);
}

void SlotActions::ServerInventoryDragHandler(IDataContainer &message) {
	const auto answer = [this](const auto &...values) { DragSync().AnnounceTo(_inventory.player.id, values...); };
	switch (message.Read<DragMessage>()) {
	case DragMessage::Begin: {
		const std::int32_t slotId = message.ReadInt();
		const bool accepted = BeginDrag(slotId);
		return answer(DragMessage::Begin, accepted, slotId, _dragItem);
	}
	case DragMessage::End: {
		const std::int32_t toId = message.ReadInt();
		const std::int32_t fromId = message.ReadInt();
		const auto releasePoint = message.Read<Vector2>();
		if (!IsDragging() || fromId != _dragSource)
			return answer(DragMessage::End, false);
		const Exchange result = SwitchDragItem(toId, releasePoint);
		return answer(DragMessage::End, true, result.accepted, fromId, toId, result.gaveBack, _dragItem);
	}
	default:
		return DropDragItem(false);
	}
}

// Answers come in the order of the requests; the player may have begun another drag by then.
void SlotActions::ClientInventoryDragHandler(IDataContainer &message) {
	switch (message.Read<DragMessage>()) {
	case DragMessage::Begin: {
		const bool accepted = message.ReadBool();
		const std::int32_t slotId = message.ReadInt();
		_dragItem = message.Read<ItemInfo>();
		_unansweredBegins = std::max(_unansweredBegins - 1, 0);
		if (accepted && Exists(slotId))
			onSlotTouched.Raise(slotId);
		if (!accepted && _unansweredBegins == 0)
			_dragSource = SlotId::none;
		return;
	}
	case DragMessage::End:
		if (message.ReadBool()) {
			message.ReadBool(); // skips whether the target accepted the stack: the slots show it
			const std::int32_t fromId = message.ReadInt();
			const std::int32_t toId = message.ReadInt();
			ShowRelease(fromId, toId, message.ReadBool());
		}
		return;
	default:
		if (_unansweredBegins == 0)
			_dragSource = SlotId::none;
	}
}

} // namespace tolvaren
