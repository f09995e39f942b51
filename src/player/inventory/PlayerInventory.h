#pragma once

#include "foundation/Types.h"
#include "model/items/IInventory.h"

#include <memory>

namespace tolvaren {

class CompleteStats;
class Crafting;
class Equipment;
class HeldItem;
class IDataContainer;
class InventorySync;
class ItemPickup;
class ItemSlots;
class PlayerCharacter;
class ProjectileEntity;
class SlotActions;
class SpriteBatch;
class World;
struct CallerWorld;
struct PlayerInfo;

// All that one player carries and wears, and the player's stats. The host decides and announces every change; a guest
// keeps a copy of everybody's inventory.
class PlayerInventory final : public IInventory {
public:
	static constexpr std::int32_t maxCraftingRepeatCount = 50;

	// Uses neither world nor player before OnSpawn.
	PlayerInventory(World &world, PlayerCharacter &player);
	~PlayerInventory() override;

	World &world;
	PlayerCharacter &player;

	Event<> onInventoryUpdate; // something in the 40 slots has changed
	Event<> onNearbyTileChange;
	Event<std::int32_t, std::uint16_t> onItemUse;  // slot and item
	Event<std::int32_t, std::int32_t> onCraftItem; // recipe and how often

	ItemSlots &Slots() const { return *_slots; }
	Equipment &Worn() const { return *_equipment; }
	HeldItem &Held() const { return *_heldItem; }
	ItemPickup &Pickup() const { return *_pickup; }
	Crafting &Recipes() const { return *_crafting; }
	SlotActions &Actions() const { return *_actions; }
	InventorySync &Messages() const { return *_sync; }
	CompleteStats &Stats() const { return *_stats; }
	CallerWorld Caller() const;

	void OnSpawn(const PlayerInfo &info);
	// Leaves out the dragged stack, which lies in no slot.
	void WritePlayerInfo(PlayerInfo &info) const;
	// For a save: adds the dragged stack to the record's slots, as far as it fits.
	void AddDragItemTo(PlayerInfo &info) const;

	void FixedUpdate();
	// Draws the item in the hand of a player who is drawn at `position`.
	void Draw(SpriteBatch &batch, Vector2 position, float lookRotation, bool flipX);

	// Write and read what follows the player's record when a player is spawned on a guest.
	void ServerWriteOtherInventorySpawnMessage(IDataContainer &message) const;
	void ReceiveServerOtherInventorySpawnMessage(IDataContainer &message);
	// Reads what follows SyncMessageType::PlayerInventory.
	void ReceiveServerInventoryMessage(IDataContainer &message);

	std::int32_t GetActiveSlotIndex() const override;
	ItemInfo GetItemInfo(std::uint8_t index) const override;
	ItemInfo GetHoldItem() const;
	float GetHoldDelta() const; // how long the item has been held in use
	std::int32_t GetItemCount(std::uint16_t itemId) const override;
	std::int32_t GetItemCount(std::string_view itemTag) const override;
	ReadSortedSet<std::uint8_t> GetIndexs(std::string_view itemTag) const override;

	void SetItem(std::int32_t index, ItemInfo info);
	void AddItem(ItemData data, std::int32_t itemCount, bool callUpdateInventory) override;
	// Like AddItem, but returns how many did not fit instead of dropping them.
	std::int32_t ReturnAddItem(ItemInfo info, bool callUpdateInventory, bool shouldNotify);
	std::int32_t RemoveItem(std::uint16_t itemId, std::int32_t reduceCount, bool callUpdateInventory) override;
	std::int32_t RemoveItem(std::string_view tag, std::int32_t reduceCount, bool callUpdateInventory) override;
	std::int32_t RemoveItemAt(std::int32_t index, std::int32_t reduceCount, bool callUpdateInventory) override;

	// DropDragItem does nothing while the player is dead.
	void DropDragItem();
	void ForceDropDragItem();

	ItemInfo GetHelmetSlotItem() const;
	ItemInfo GetChestplateSlotItem() const;
	std::int32_t GetAccesoriesSlotCount() const override;
	ItemInfo GetAccesoriesSlotItem(std::int32_t slotIndex) const override;
	// Lets the power-up that the player wears change a projectile that the player shoots.
	void OnProjectileSpawn(ProjectileEntity &projectile) const;

	bool HadPickedItem(std::uint16_t itemId) const override;
	bool NearbyTileContains(const TileInfo &info) const override;
	// Returns how many times the recipe was crafted. Throws for an unknown recipe.
	std::int32_t CraftItem(std::int32_t recipeId, std::int32_t count);

	// On the host: has the stats rebuilt, in the next step at the latest.
	void SetNeedRefreshStats() override { _needStatsRefreshed = true; }
	IInventoryStats &GetInventoryStats() override;

private:
	void RefreshStats();

	std::unique_ptr<CompleteStats> _stats;
	std::unique_ptr<InventorySync> _sync;
	std::unique_ptr<ItemSlots> _slots;
	std::unique_ptr<Equipment> _equipment;
	std::unique_ptr<HeldItem> _heldItem;
	std::unique_ptr<ItemPickup> _pickup;
	std::unique_ptr<Crafting> _crafting;
	std::unique_ptr<SlotActions> _actions;
	bool _needStatsRefreshed = false;
};

} // namespace tolvaren
