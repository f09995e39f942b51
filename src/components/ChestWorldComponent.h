#pragma once

#include "components/CellComponent.h"
#include "components/ChestStore.h"

#include <optional>
#include <span>

namespace tolvaren {

class LootTable;
class PlayerCharacter;
struct DamageProperties;

// The contents of chests, and which player has which chest open. The host decides; a guest has a copy of the chests in
// its loaded chunks.
class ChestWorldComponent : public CellComponent {
public:
	static constexpr std::int32_t MaxSlotCount = ChestStore::MaxSlotCount;
	static constexpr float chestActiveRadius = 3;
	static constexpr Vector2Int noChest{-1, -1};

	// ---- For the window of this device's player

	// Also raised when the open window has to show another chest, or slots that arrived late.
	Event<> onOpen;
	Event<> onClose;
	// Raised with the slot's index and whether to highlight it (not for the player's own drags).
	Event<std::int32_t, bool> onSlotChanged;

	// On a guest, empty until the chest's chunk has arrived.
	std::span<const ItemInfo> GetLocalSlots() const;
	// Call this when the player has closed the window. Ignored within onOpen and onClose.
	void CloseLocalChest();

	// ---- The chest that a player has open

	// For taps: opens the chest, or closes it if the player has it open.
	void OpenChest(int x, int y, PlayerCharacter &player);
	void CloseChest(int x, int y, std::int32_t playerId);
	// The chest's cell, or noChest. A guest still gets the cell after the chest was closed.
	Vector2Int GetPlayerChestSlotPosition(std::int32_t playerId) const;

	// Empty if there is no such slot.
	ItemInfo GetChestItem(std::int32_t playerId, std::int32_t slotId) const;
	// For drags. Without such a slot the host drops the item at the player's feet.
	void SetChestItem(ItemInfo item, std::int32_t playerId, std::int32_t slotId);
	// Moves the player's chosen share of the slot into the bag, as far as it fits.
	void ChestSlotQuickActionCall(std::int32_t playerId, std::int32_t chestSlot);

	// ---- The chest of a cell; only the host changes it

	void CreateChest(int x, int y, std::int32_t slotCount);
	// A chest that holds something takes no damage.
	void OnHitChest(int x, int y, DamageProperties &damage) const;
	void OnBreakedChest(int x, int y);

	// Throws when the cell has no chest.
	std::span<const ItemInfo> ReadChestItems(int x, int y) const;
	// False without such a slot, and on a guest.
	bool SetChestItem(int x, int y, ItemInfo item, std::int32_t slotId);
	// Returns how many items did not fit.
	std::int32_t AddChestItem(int x, int y, ItemData itemData, std::int32_t itemCount);
	// Puts the loot into random free slots; what does not fit is lost.
	void SetLootChest(int x, int y, const LootTable &lootTable);
	bool AddLootChest(int x, int y, ItemInfo item);

	void OnNewInstanceAtWorld(World &world) override;
	void OnSaving(TagWorldSave &save) override { _chests.OnSaving(save); }
	void OnReading(TagWorldSave &save) override;
	void OnFixing(TagWorldSave &save) override;
	void FixedUpdate() override;
	void ServerWriteChunkMessage(int x, int y, IDataContainer &message) override { _chests.WriteChunk(x, y, message); }
	void ReceiveServerChunkMessage(int x, int y, IDataContainer &message) override;
	void ReceiveServerComponentSyncMessage(IDataContainer &message) override;
	void ReceiveClientComponentSyncMessage(IDataContainer &message, std::int32_t playerId) override;

private:
	std::span<const ItemInfo> GetSlotsOf(std::int32_t playerId) const;
	void RemoveChest(Vector2Int cell);
	void ReceiveSlot(IDataContainer &message, Vector2Int cell, bool isDrag);

	bool CanOpenFrom(Vector2Int cell, const PlayerCharacter &player) const;
	// Whether the cell has a chest that no player looks into, so that its lid has to close.
	bool IsLeftOpen(Vector2Int cell) const;
	void MoveLid(Vector2Int cell, bool open);
	void OnPlayerQuit(std::int32_t playerId);

	void ShowWindow(Vector2Int cell);
	void HideWindow(Vector2Int cell);
	void ShowSlot(Vector2Int cell, std::int32_t slotId, bool catchEye) const;

	ChestStore _chests;
	UnsafeDictionary<std::int32_t, Vector2Int> _openChests; // by player; a guest knows only the last chest it opened
	std::optional<Vector2Int> _shown;                       // the chest in this device's window
	Subscription _playerQuit;
};

} // namespace tolvaren
