/*
 * Joins the parts of one player's inventory: calls are passed to the part that owns the data, and
 * what remains here is the order in which the parts work together. Each part is handed the
 * inventory, through which it can reach the others. A player record fills the parts at spawn and
 * is later written back from them. In between, FixedUpdate drives them: a guest skips the hand,
 * the pickup and the stats. The stats are shared by all parts; a change only sets a flag, and the
 * host's step rebuilds them from blank.
 */
#include "player/inventory/PlayerInventory.h"

#include "entities/WorldEntity.h"
#include "entities/combat/EffectList.h"
#include "model/actors/CallerWorld.h"
#include "model/actors/CompleteStats.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInfo.h"
#include "player/inventory/Crafting.h"
#include "player/inventory/Equipment.h"
#include "player/inventory/HeldItem.h"
#include "player/inventory/InventorySync.h"
#include "player/inventory/ItemPickup.h"
#include "player/inventory/ItemSlots.h"
#include "player/inventory/SlotActions.h"
#include "player/inventory/WornItems.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

// The parts are created in the order of their declaration in the header, while the inventory is
// still incomplete. A part's constructor may keep the reference, but must not use a part that is
// created after it.
PlayerInventory::PlayerInventory(World &world, PlayerCharacter &player)
	: world(world), player(player), _stats(std::make_unique<CompleteStats>()),
	  _sync(std::make_unique<InventorySync>(*this)), _slots(std::make_unique<ItemSlots>(*this)),
	  _equipment(std::make_unique<Equipment>(*this)), _heldItem(std::make_unique<HeldItem>(*this)),
	  _pickup(std::make_unique<ItemPickup>(*this)), _crafting(std::make_unique<Crafting>(*this)),
	  _actions(std::make_unique<SlotActions>(*this)) {}

// Defined here because destroying the unique_ptrs needs the complete types, which the header only
// declares.
PlayerInventory::~PlayerInventory() = default;

CallerWorld PlayerInventory::Caller() const {
	return CallerWorld::Create(player);
}

// ---- The record

void PlayerInventory::OnSpawn(const PlayerInfo &info) {
	_crafting->OnSpawn(info);
	// Throws if the record has fewer than 40 stacks.
	for (std::int32_t index = 0; index < SlotId::bagCount; index++)
		_slots->OnSpawnSetItem(index, info.inventoryItems.at(static_cast<std::size_t>(index)));
	_equipment->OnSpawn(info);
}

void PlayerInventory::WritePlayerInfo(PlayerInfo &info) const {
	// Replaces whatever the record held, so it ends up with the 40 entries in slot order that
	// OnSpawn reads.
	info.inventoryItems.assign(_slots->All().begin(), _slots->All().end());
	_crafting->WritePlayerInfo(info);
	_equipment->WritePlayerInfo(info);
}

void PlayerInventory::AddDragItemTo(PlayerInfo &info) const {
	// Needs a record whose slots are already filled, so call it after WritePlayerInfo. With 5
	// items dragged and a matching stack that takes 3, the other 2 go to further matching stacks
	// and then to an empty slot.
	const ItemInfo dragged = _actions->GetDragItem();
	SpreadOverSlots(info.inventoryItems, dragged.data, dragged.count,
		[&info](std::int32_t index, ItemInfo stack) { info.inventoryItems[static_cast<std::size_t>(index)] = stack; });
}

// ---- Steps and frames

void PlayerInventory::FixedUpdate() {
	// The stats come last, so that a refresh requested by one of the steps before takes effect in
	// this same step.
	if (!IsGuest()) {
		_heldItem->CoolDown(world.Time().fixedDeltaTime);
		_heldItem->FollowInput();
		_pickup->PickItem();
		_heldItem->ServerItemLogic();
		_heldItem->CheckChangeSlotData();
		if (_needStatsRefreshed)
			RefreshStats();
	}
	// Runs on guests too; the pointer is null when there is no power-up to run.
	if (const IPowerupItem *powerup = _equipment->Powerup())
		powerup->PowerupItemFixedUpdate(Caller());
	_crafting->UpdateNearbyObjectTile();
}

void PlayerInventory::RefreshStats() {
	// Cleared before the rebuild, so that a request made during it survives until the next step.
	// The stats are then reset in place, which keeps references to them valid.
	_needStatsRefreshed = false;
	*_stats = {};
	_equipment->AddToStats(*_stats);
	player.Effects().ApplyTo(*_stats);
	player.AddGrowthTo(*_stats);
	// The held item comes after equipment, effects and growth, so it modifies their combined
	// result.
	_heldItem->ModifyStats(*_stats);
	// Must wait until the last contribution is in, or the player would be clamped to half-built
	// stats.
	player.ClampToStats();
	_sync->Announce(InventorySyncMessage::StatsSync, *_stats);
}

void PlayerInventory::Draw(SpriteBatch &batch, Vector2 position, float lookRotation, bool flipX) {
	_heldItem->Draw(batch, position, lookRotation, flipX);
}

// ---- Messages

void PlayerInventory::ServerWriteOtherInventorySpawnMessage(IDataContainer &message) const {
	// The reader below must take the held item and the stats in this same order.
	_heldItem->WriteSpawnMessage(message);
	message.Write(*_stats);
}

void PlayerInventory::ReceiveServerOtherInventorySpawnMessage(IDataContainer &message) {
	_heldItem->ReadSpawnMessage(message);
	_stats->ReadData(message);
}

void PlayerInventory::ReceiveServerInventoryMessage(IDataContainer &message) {
	_sync->Receive(message);
}

// ---- What others ask of the parts

std::int32_t PlayerInventory::GetActiveSlotIndex() const {
	return _heldItem->ActiveSlot();
}

ItemInfo PlayerInventory::GetItemInfo(std::uint8_t index) const {
	// Throws for an index from 40 to 255, which the parameter type still allows.
	return _slots->Get(index);
}

ItemInfo PlayerInventory::GetHoldItem() const {
	return _heldItem->Stack();
}

float PlayerInventory::GetHoldDelta() const {
	return _heldItem->HoldDelta();
}

std::int32_t PlayerInventory::GetItemCount(std::uint16_t itemId) const {
	return _slots->GetItemCount(itemId);
}

std::int32_t PlayerInventory::GetItemCount(std::string_view itemTag) const {
	return _slots->GetItemCount(itemTag);
}

ReadSortedSet<std::uint8_t> PlayerInventory::GetIndexs(std::string_view itemTag) const {
	// This is a view, not a copy: it follows later changes to the slots, so collect the indexes
	// first if a loop is going to change them.
	return _slots->GetIndexs(itemTag);
}

void PlayerInventory::SetItem(std::int32_t index, ItemInfo info) {
	_slots->SetItem(index, info);
}

void PlayerInventory::AddItem(ItemData data, std::int32_t itemCount, bool callUpdateInventory) {
	const std::int32_t rest = _slots->Add(data, itemCount, callUpdateInventory, true);
	// If 7 of 10 items fit, the other 3 appear at the player's position as one entity.
	if (rest > 0)
		world.Entities().ServerSpawnItemEntity(
			data, rest, player.GetPosition(), WorldEntity::defaultItemPickupDelay, world.Random().NextNormVec2());
}

std::int32_t PlayerInventory::ReturnAddItem(ItemInfo info, bool callUpdateInventory, bool shouldNotify) {
	// The caller stays responsible for the rest. SlotActions, for example, takes only the items
	// that fitted out of the source slot.
	return _slots->Add(info.data, info.count, callUpdateInventory, shouldNotify);
}

std::int32_t PlayerInventory::RemoveItem(std::uint16_t itemId, std::int32_t reduceCount, bool callUpdateInventory) {
	// Removes what there is: asking for 5 when only 3 are present returns 2.
	return _slots->Remove(itemId, reduceCount, callUpdateInventory);
}

std::int32_t PlayerInventory::RemoveItem(std::string_view tag, std::int32_t reduceCount, bool callUpdateInventory) {
	return _slots->Remove(tag, reduceCount, callUpdateInventory);
}

std::int32_t PlayerInventory::RemoveItemAt(std::int32_t index, std::int32_t reduceCount, bool callUpdateInventory) {
	return _slots->RemoveAt(index, reduceCount, callUpdateInventory);
}

void PlayerInventory::DropDragItem() {
	_actions->DropDragItem(false);
}

void PlayerInventory::ForceDropDragItem() {
	// Forcing matters on the host. A guest's request carries no such flag, so the host treats it
	// as an unforced drop.
	_actions->DropDragItem(true);
}

ItemInfo PlayerInventory::GetHelmetSlotItem() const {
	return _equipment->Get(SlotId::helmet);
}

ItemInfo PlayerInventory::GetChestplateSlotItem() const {
	return _equipment->Get(SlotId::chestplate);
}

std::int32_t PlayerInventory::GetAccesoriesSlotCount() const {
	return _equipment->AccessoryCount();
}

ItemInfo PlayerInventory::GetAccesoriesSlotItem(std::int32_t slotIndex) const {
	// The index is not a slot id: 0 to 3 become 83 to 86, and 4 becomes 88, because 87 is the
	// power-up.
	return _equipment->Get(SlotId::Accessory(slotIndex));
}

void PlayerInventory::OnProjectileSpawn(ProjectileEntity &projectile) const {
	if (const IPowerupItem *powerup = _equipment->Powerup())
		powerup->ModifyOnProjectileSpawn(Caller(), projectile);
}

bool PlayerInventory::HadPickedItem(std::uint16_t itemId) const {
	return _crafting->HadPickedItem(itemId);
}

bool PlayerInventory::NearbyTileContains(const TileInfo &info) const {
	return _crafting->NearbyTileContains(info);
}

std::int32_t PlayerInventory::CraftItem(std::int32_t recipeId, std::int32_t count) {
	return _crafting->CraftItem(recipeId, count);
}

IInventoryStats &PlayerInventory::GetInventoryStats() {
	// Changes made through this reference last only until the next rebuild.
	return *_stats;
}

} // namespace tolvaren
