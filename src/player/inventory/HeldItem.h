#pragma once

#include "model/items/SlotItemData.h"
#include "player/inventory/ItemAnimator.h"

#include <optional>

namespace tolvaren {

class CompleteStats;
class IDataContainer;
class PlayerInventory;

// The item in a player's hand, its use and its picture. The host follows the player's input and decides (see Item); a
// guest replays each stage of a use.
class HeldItem {
public:
	using UseType = Item::UseType;

	explicit HeldItem(PlayerInventory &inventory) : _inventory(inventory) {}

	std::int32_t ActiveSlot() const { return _activeSlotId; }
	ItemInfo Stack() const;
	std::uint16_t OptionId() const { return _optionId; }
	float HoldDelta() const { return _hold ? _hold->seconds : 0; }

	// ---- The host's step, in this order

	void CoolDown(float seconds);
	void FollowInput();
	void ServerItemLogic();
	void CheckChangeSlotData();

	// Lets the item change the player's stats while it is held in use.
	void ModifyStats(CompleteStats &stats) const;

	void Draw(SpriteBatch &batch, Vector2 position, float lookRotation, bool flipX);

	// ---- On the host and on guests

	void SetActiveSlot(std::int32_t slotId);
	void SetOption(std::uint16_t optionId, std::int32_t settings);
	void ChangeActiveItem(SlotItemData from, SlotItemData to);
	void BeginHold(ItemInfo info, std::int32_t optionSettings, std::int32_t slotId);
	void UpdateHold(ItemInfo info, float seconds);

	// ---- On guests

	void ClientPreUseItem(ItemInfo info, std::int32_t optionSettings, UseType type) const;
	void ClientHoldUseItem(bool isOver) const;
	void ClientCancelUseItem();
	void ClientUseItem(ItemInfo info, std::int32_t optionSettings, UseType type, bool used);
	void ClientPostUseItem(ItemInfo info, std::int32_t optionSettings, UseType type, std::uint8_t slotId, bool used);

	// Writes what a guest needs besides the player's record.
	void WriteSpawnMessage(IDataContainer &message) const;
	void ReadSpawnMessage(IDataContainer &message);

private:
	struct Hold {
		ItemInfo info;
		std::int32_t optionSettings = 0;
		std::int32_t slotId = 0;
		float seconds = 0;
	};

	bool IsUsable() const;
	bool IsPressed() const;
	void BeginUse();
	void ContinueHold();
	bool IsHoldOver() const;
	void CancelHold();
	void ServerCallUseNow(ItemInfo info, std::int32_t optionSettings, UseType type);
	void StartCooldown(const Item &item);
	void ShowUse(const Item &item);

	PlayerInventory &_inventory;
	std::int32_t _activeSlotId = 0;
	std::uint16_t _optionId = 0;
	std::int32_t _optionSettings = 0;
	SlotItemData _lastSlotData{-1, {}};
	float _useDelay = 0;
	std::optional<Hold> _hold;
	ItemAnimator _animator;
};

} // namespace tolvaren
