/*
 * Turns a player's input into uses of the item in hand, and draws that item. On the host, a step
 * follows the input, then begins, continues or cancels a use, while the item's own logic decides
 * what a use does and when a hold is over. `_hold` is set only while an item is held in use; some
 * private methods read it without a check, so their callers must make sure of it. The host
 * announces the stages, and guests replay them through the Client methods or those that both sides
 * share.
 */
#include "player/inventory/HeldItem.h"

#include "foundation/Errors.h"
#include "foundation/Utility.h"
#include "io/TagSerializerIO.h"
#include "model/actors/CallerWorld.h"
#include "model/actors/CompleteStats.h"
#include "model/items/ItemOptionContent.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInput.h"
#include "player/inventory/InventorySync.h"
#include "player/inventory/ItemSlots.h"
#include "player/inventory/PlayerInventory.h"
#include "render/BatchRectangle.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldSoundPlayer.h"

#include <cmath>

namespace tolvaren {

ItemInfo HeldItem::Stack() const {
	return _inventory.Slots().Get(_activeSlotId);
}

// ---- What is in the hand

void HeldItem::FollowInput() {
	const PlayerInput &input = _inventory.player.input;
	if (input.itemOptionId != _optionId || input.itemOptionSettings != _optionSettings)
		SetOption(input.itemOptionId, input.itemOptionSettings);
	if (input.inventorySlotId != _activeSlotId)
		SetActiveSlot(input.inventorySlotId);
	// Catches a new item in the same slot as well as a change of slot, before the use logic of
	// this step runs.
	CheckChangeSlotData();
}

void HeldItem::SetOption(std::uint16_t optionId, std::int32_t settings) {
	_optionId = ItemOptionContent::GetItemOption(optionId).id;
	_optionSettings = settings;
	_inventory.Messages().Announce(InventorySyncMessage::ItemOptionSync, optionId, settings);
}

void HeldItem::SetActiveSlot(std::int32_t slotId) {
	// Refused before it is stored, or later calls of Stack() would throw instead.
	if (!SlotId::IsBag(slotId))
		throw OutOfRangeError("There is no inventory slot " + std::to_string(slotId));
	_activeSlotId = slotId;
	_inventory.Messages().Announce(InventorySyncMessage::ActiveSlotUpdate, slotId);
	_inventory.SetNeedRefreshStats();
}

// Compares the slot and the item data but not the count: going from 20 to 19 of the same item does
// not restart the animation. `_lastSlotData` starts with slot -1, so the first check of a new
// object finds a change.
void HeldItem::CheckChangeSlotData() {
	const SlotItemData now(_activeSlotId, Stack().data);
	if (now != _lastSlotData)
		ChangeActiveItem(_lastSlotData, now);
}

void HeldItem::ChangeActiveItem(SlotItemData from, SlotItemData to) {
	_lastSlotData = to;
	// ResetAnimation takes the resting angle from the settings, so these must be replaced first.
	_animator.settings = to.data.GetItem().itemAnimatorSettings;
	_animator.ResetAnimation();
	_inventory.Messages().Announce(InventorySyncMessage::ActiveSlotItemDataChange, from, to);
}

// ---- Using it

void HeldItem::CoolDown(float seconds) {
	// The delay may end slightly below zero, as in 0.01 - 0.02 = -0.01, which IsUsable accepts as
	// over.
	if (_useDelay > 0)
		_useDelay -= seconds;
}

// Without a hold, a press begins a use. With one, the hold goes on only while the stack, the
// option settings and the slot match those in `_hold`; a mismatch, an empty hand, death or a
// running cool-down cancels it. Letting go does not cancel: ContinueHold turns it into a use.
void HeldItem::ServerItemLogic() {
	if (!_hold) {
		if (IsUsable() && IsPressed())
			BeginUse();
	} else if (IsUsable() && Stack().IsIdentical(_hold->info) && _optionSettings == _hold->optionSettings &&
		_activeSlotId == _hold->slotId)
		ContinueHold();
	else
		CancelHold();
}

bool HeldItem::IsUsable() const {
	return _useDelay <= 0 && Stack().IsValid() && !_inventory.player.IsDead();
}

bool HeldItem::IsPressed() const {
	const PlayerInput &input = _inventory.player.input;
	return input.isPressing && !input.isPointerBusy;
}

// Asks the item for the type of use first, then whether that may happen. After a refusal nothing
// is announced and no cool-down starts, so a player who keeps pressing tries again in the next
// step.
void HeldItem::BeginUse() {
	const CallerWorld caller = _inventory.Caller();
	const ItemInfo info = Stack();
	const ItemUse use{caller, info, _optionSettings};
	const UseType type = info.GetItem().ServerPreUseLogic(use);
	if (!info.GetItem().ServerCanUseLogic(use, type) || type == UseType::None)
		return;
	_inventory.Messages().Announce(InventorySyncMessage::PreUseItem, info, _optionSettings, type);
	if (type == UseType::Hold)
		BeginHold(info, _optionSettings, _activeSlotId);
	// The order of this test matters: IsHoldOver reads `_hold`, which a Default use does not have.
	// A hold can end in the very step in which it began.
	if (type == UseType::Default || IsHoldOver())
		ServerCallUseNow(info, _optionSettings, type);
}

void HeldItem::BeginHold(ItemInfo info, std::int32_t optionSettings, std::int32_t slotId) {
	// `seconds` is left out here and so starts at 0.
	_hold = {info, optionSettings, slotId};
	_inventory.Messages().Announce(InventorySyncMessage::SetupHoldData, info, optionSettings, slotId);
}

// Takes the stack from the hand again and adds one step to the time: with steps of 0.02 s, the
// tenth call brings it to 0.2 s. Releasing the press uses the item at once, without asking it
// whether the hold is over.
void HeldItem::ContinueHold() {
	UpdateHold(Stack(), _hold->seconds + _inventory.world.Time().fixedDeltaTime);
	if (_hold->info.GetItem().IsModifyStatsOnHoldUse({_inventory.Caller(), _hold->info, _hold->optionSettings}))
		_inventory.SetNeedRefreshStats();
	if (!IsPressed() || IsHoldOver())
		ServerCallUseNow(_hold->info, _hold->optionSettings, UseType::Hold);
}

// Ignores NaN and infinity, because ContinueHold adds to this time and could never bring it back
// to a finite number.
void HeldItem::UpdateHold(ItemInfo info, float seconds) {
	if (!_hold || !std::isfinite(seconds))
		return;
	_hold->info = info;
	_hold->seconds = seconds;
	_inventory.Messages().Announce(InventorySyncMessage::UpdateHoldData, info, seconds);
}

// Needs a hold. A call also announces its result, which makes guests run ClientHoldUseItem, so it
// should happen once in a step.
bool HeldItem::IsHoldOver() const {
	const bool isOver =
		_hold->info.GetItem().ServerHoldUseLogic({_inventory.Caller(), _hold->info, _hold->optionSettings});
	_inventory.Messages().Announce(InventorySyncMessage::HoldItem, isOver);
	return isOver;
}

// The cool-down is that of the item that was held in use, even if the hand has another one by now.
void HeldItem::CancelHold() {
	// Looked up before the reset, because the cool-down below still needs the item.
	const Item &item = _hold->info.GetItem();
	item.ServerCancelHoldLogic(
		{_inventory.Caller(), _hold->info, _hold->optionSettings}, static_cast<std::uint8_t>(_hold->slotId));
	_hold.reset();
	StartCooldown(item);
	_inventory.SetNeedRefreshStats();
	_inventory.Messages().Announce(InventorySyncMessage::CancelHoldItem);
}

// `info` is a copy, because it may come from `_hold`, which is reset here.
void HeldItem::ServerCallUseNow(ItemInfo info, std::int32_t optionSettings, UseType type) {
	const CallerWorld caller = _inventory.Caller();
	const ItemUse use{caller, info, optionSettings};
	const Item &item = info.GetItem();
	const auto slotId = static_cast<std::uint8_t>(_activeSlotId);

	const bool used = item.ServerUseLogic(use, type);
	// Announced before the stack shrinks, so that guests replay the use before they get the slot's
	// new content.
	_inventory.Messages().Announce(InventorySyncMessage::ItemUse, info, optionSettings, type, used);
	if (used) {
		if (item.removeOnUse)
			_inventory.RemoveItemAt(slotId, item.removeAmount, true);
		StartCooldown(item);
		ShowUse(item);
	}
	// Runs after a failed use too, and after any removal, so the item finds the slot as the use
	// left it. `_hold` is still set here, so HoldDelta still tells how long the item was held.
	item.ServerPostUseLogic(use, type, slotId, used);
	// Uses up the press if the hand now has another item: otherwise one press would fill and empty a bucket.
	if (Stack().IsValid() && !Stack().IsIdentical(info))
		_inventory.player.SetPointerBusy();
	// The stats may contain what ModifyStats added during the hold, so they must be worked out
	// again without it.
	if (_hold)
		_inventory.SetNeedRefreshStats();
	_hold.reset();
	_inventory.Messages().Announce(InventorySyncMessage::PostItemUse, info, optionSettings, type, slotId, used);
}

void HeldItem::StartCooldown(const Item &item) {
	// Replaces any delay that was left instead of adding to it: a cool-down of 0.5 s with a
	// multiplier of 0.8 gives 0.4 s.
	_useDelay = item.cooldown * _inventory.Stats().itemCooldownMultiplier;
}

void HeldItem::ShowUse(const Item &item) {
	PlayerCharacter &player = _inventory.player;
	_inventory.world.Sound().Play(item.onUseSound, player.GetPosition());
	_animator.PlayAnimation(item.itemAnimationStyle);
	// Beyond 90 degrees either way the player looks left, so 120 and -120 lock the same side.
	player.LockPlayerFlip(std::abs(player.GetLookRotation()) > 90, item.callerFlipLockTime);
	_inventory.onItemUse.Raise(_activeSlotId, item.id);
}

void HeldItem::ModifyStats(CompleteStats &stats) const {
	if (_hold)
		_hold->info.GetItem().ModifyStatsOnHoldUse({_inventory.Caller(), _hold->info, _hold->optionSettings}, stats);
}

// ---- On guests

void HeldItem::ClientPreUseItem(ItemInfo info, std::int32_t optionSettings, UseType type) const {
	info.GetItem().ClientPreUseLogic({_inventory.Caller(), info, optionSettings}, type);
}

void HeldItem::ClientHoldUseItem(bool isOver) const {
	if (_hold)
		_hold->info.GetItem().ClientHoldUseLogic({_inventory.Caller(), _hold->info, _hold->optionSettings}, isOver);
}

void HeldItem::ClientCancelUseItem() {
	if (_hold)
		_hold->info.GetItem().ClientCancelHoldLogic(
			{_inventory.Caller(), _hold->info, _hold->optionSettings}, static_cast<std::uint8_t>(_hold->slotId));
	_hold.reset();
}

void HeldItem::ClientUseItem(ItemInfo info, std::int32_t optionSettings, UseType type, bool used) {
	info.GetItem().ClientUseLogic({_inventory.Caller(), info, optionSettings}, type, used);
	if (used)
		ShowUse(info.GetItem());
}

// Guests drop the hold here and not in ClientUseItem, so that it outlasts both replays, as on the
// host.
void HeldItem::ClientPostUseItem(
	ItemInfo info, std::int32_t optionSettings, UseType type, std::uint8_t slotId, bool used) {
	info.GetItem().ClientPostUseLogic({_inventory.Caller(), info, optionSettings}, type, slotId, used);
	_hold.reset();
}

// ReadSpawnMessage must read in exactly this order. The first three values of the hold match the
// parameters of BeginHold, which is replayed from them.
void HeldItem::WriteSpawnMessage(IDataContainer &message) const {
	TagSerializerIO::WriteTag(message, *_animator.SaveRuntime());
	message.Write(_activeSlotId, _hold.has_value());
	if (_hold)
		message.Write(_hold->info, _hold->optionSettings, _hold->slotId, UseType::Hold, _hold->seconds);
}

void HeldItem::ReadSpawnMessage(IDataContainer &message) {
	const std::shared_ptr<TagCompound> animation = TagSerializerIO::ReadTag(message);
	SetActiveSlot(message.ReadInt());
	if (message.ReadBool()) {
		Replay(message, *this, &HeldItem::BeginHold);
		message.Read<UseType>(); // always UseType::Hold
		UpdateHold(_hold->info, message.ReadFloat());
	}
	CheckChangeSlotData();
	// Read first but applied last: it resets the animation with the settings that
	// CheckChangeSlotData may just have loaded.
	_animator.ReadRuntime(*animation);
}

// ---- Drawing it

void HeldItem::Draw(SpriteBatch &batch, Vector2 position, float lookRotation, bool flipX) {
	// Offsets from the middle of the body. The depth of the body is that of its feet, half a tile below.
	constexpr float hands = -0.15f, inFront = -0.515f, behind = -0.485f;
	// An item that is swung is held away from the body, or it would stick out above the head.
	constexpr Vector2 arm{0.52f, 0.2f};
	const CallerWorld caller = _inventory.Caller();
	const ItemInfo info = Stack();
	const Item &item = info.GetItem();
	const ItemUse use{caller, info, _optionSettings};

	batch.ClearColor();
	Vector2 hand = position + Vector2(0, hands);
	if (item.itemAnimationStyle == ItemAnimator::Style::Swing)
		hand += Scale(arm, Utility::GetDirection(lookRotation));
	// GetRectangle needs the hand's place, so x and y are set now; the depth follows once it is
	// known whether the item is raised.
	_animator.position = {hand, 0};
	_animator.lookRotation = lookRotation;
	_animator.userFlipX = flipX;
	_animator.texture = item.texture;
	_animator.textureId = item.GetItemDrawTextureId(use);
	if (item.Draw(use, _animator)) {
		// A raised or large item is drawn behind the body, so that it does not hide the face.
		const bool isLarge = _animator.settings.drawSize.y > 1;
		// Without a swing the hand is at -0.15, so only the picture's middle counts. With one, the
		// hand is raised once the direction's y exceeds 0.5: -0.15 + 0.2 * 0.5 = -0.05.
		const bool isRaised =
			hand.y > position.y - 0.05f || _animator.GetRectangle(item.itemAnimationStyle).centerY > position.y + 0.1f;
		_animator.position.z = _inventory.world.GetDepth(position.y + (isLarge || isRaised ? behind : inFront));
		_animator.DrawAnimation(batch, item.itemAnimationStyle);
	}
	// Runs even if the item chose not to be drawn, so that its motions still end on time.
	_animator.UpdateAnimation(_inventory.world.Time().effectDeltaTime);
}

} // namespace tolvaren
