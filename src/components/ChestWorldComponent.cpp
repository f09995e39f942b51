/*
 * Lets players open, fill and break chests, with the host deciding. A guest's request leads the
 * host into the same methods that its own player uses, and the host then announces the result,
 * which the guest applies to its copy. _openChests tells which chest each player has open, while
 * _shown is the chest in the local window; both must be updated in the right order, because lids,
 * windows and close events depend on them.
 */
#include "components/ChestWorldComponent.h"

#include "components/ComponentTiles.h"
#include "entities/WorldEntity.h"
#include "foundation/ExceptionHelper.h"
#include "foundation/Format.h"
#include "model/Content.h"
#include "model/items/LootTable.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotActions.h"
#include "world/World.h"

namespace tolvaren {

namespace {

// Messages from the host. After its kind, each has the chest's cell.
enum class ChestMessage : std::uint8_t {
	OpenChest,             // only to the player who opens it
	ItemInfoUpdate,        // i32 slot, i32 player who dragged, ItemInfo
	CreateChest,           // i32 count of slots
	DestroyChest,          //
	CloseChest,            // only to the player who had it open
	OpenChestTile,         // plays the lid's sound
	CloseChestTile,        // likewise
	ItemInfoUpdatePrivate, // i32 slot, ItemInfo
};

// Messages from a guest.
enum class ChestRequest : std::uint8_t {
	CloseChest,      // the cell
	ChestSlotUICall, // i32 slot of a quick action
};

TilePosition ObjectAt(Vector2Int cell) {
	return {cell.x, cell.y, WorldTilemap::OBJECT_INDEX};
}

const Content<ChestWorldComponent> chestComponent{"ChestWorldComponent", 0, "chest"};

} // namespace

// ---- The chest of a cell

void ChestWorldComponent::CreateChest(int x, int y, std::int32_t slotCount) {
	if (IsGuest())
		return;
	// A count that is too large is cut down, but one below 1 still throws in Create, before guests
	// hear of the chest.
	slotCount = std::min(slotCount, MaxSlotCount);
	_chests.Create({x, y}, slotCount);
	GetSync().Announce(ChestMessage::CreateChest, x, y, slotCount);
}

void ChestWorldComponent::OnHitChest(int x, int y, DamageProperties &damage) const {
	// A chest takes no damage while it holds an item, so it has to be emptied before hits can
	// break it.
	if (std::ranges::any_of(_chests.SlotsAt({x, y}), &ItemInfo::IsValid))
		damage.damage = 0;
}

void ChestWorldComponent::OnBreakedChest(int x, int y) {
	if (IsGuest())
		return;
	// Empties the slots while the chest still exists, and ends when FindSlot gives null past the
	// last one.
	for (std::int32_t slot = 0; _chests.FindSlot({x, y}, slot); slot++)
		SetChestItem(x, y, {}, slot);
	GetSync().Announce(ChestMessage::DestroyChest, x, y);
	RemoveChest({x, y});
}

void ChestWorldComponent::RemoveChest(Vector2Int cell) {
	// Removed first, so that IsLeftOpen is false during CloseLocalChest and no lid is moved for a
	// chest that is gone.
	_chests.Remove(cell);
	if (_shown != cell)
		return;
	CloseLocalChest();
	// CloseLocalChest clears _shown before it closes, so HideWindow raises nothing and the event
	// has to come from here.
	onClose.Raise();
}

std::span<const ItemInfo> ChestWorldComponent::ReadChestItems(int x, int y) const {
	// SlotsAt would give an empty view here; this method treats a missing chest as an error.
	if (!_chests.Contains({x, y}))
		throw KeyNotFoundError(Format("Cannot find chest of position ({0}, {1})", x, y));
	return _chests.SlotsAt({x, y});
}

bool ChestWorldComponent::SetChestItem(int x, int y, ItemInfo item, std::int32_t slotId) {
	ItemInfo *slot = _chests.FindSlot({x, y}, slotId);
	if (IsGuest() || !slot)
		return false;
	*slot = item;
	ShowSlot({x, y}, slotId, true);
	// No player dragged this item, so the message names none and the change catches the eye in
	// every open window of this chest.
	GetSync().Announce(ChestMessage::ItemInfoUpdatePrivate, x, y, slotId, item);
	return true;
}

std::int32_t ChestWorldComponent::AddChestItem(int x, int y, ItemData itemData, std::int32_t itemCount) {
	if (IsGuest())
		ExceptionHelper::ThrowMultiplayerUnAuthorizedException("AddChestItem");
	// The first pass fills slots that already hold the item, the second tries all slots. Empty
	// slots are thus used only for what the stacks cannot take.
	for (const bool onlyStacks : {true, false})
		for (std::int32_t slot = 0; itemCount > 0 && _chests.FindSlot({x, y}, slot); slot++) {
			// A copy, so that the slot changes only through SetChestItem, which also tells the
			// guests.
			ItemInfo stack = *_chests.FindSlot({x, y}, slot);
			if (onlyStacks && stack.data != itemData)
				continue;
			const std::int32_t rest = stack.AddItem(itemData, itemCount);
			// Compares the count before and after. With 10 to add and a rest of 4, the slot took 6
			// and is written; with a rest of 10 it took nothing and no message is sent.
			if (std::exchange(itemCount, rest) != rest)
				SetChestItem(x, y, stack, slot);
		}
	// What did not fit, which is the whole count if the cell has no chest.
	return itemCount;
}

void ChestWorldComponent::SetLootChest(int x, int y, const LootTable &lootTable) {
	if (IsGuest())
		return;
	std::vector<ItemInfo> loot;
	lootTable.GetLootItemInfo(loot, _world->Random());
	// Each item gets a random empty slot. When none is left, the remaining loot is left out.
	for (const ItemInfo item : loot)
		AddLootChest(x, y, item);
}

bool ChestWorldComponent::AddLootChest(int x, int y, ItemInfo item) {
	std::vector<std::int32_t> free;
	for (std::int32_t slot = 0; const ItemInfo *stack = _chests.FindSlot({x, y}, slot); slot++)
		if (stack->IsEmpty())
			free.push_back(slot);
	if (IsGuest() || free.empty())
		return false;
	return SetChestItem(x, y, item, free[_world->Random().NextInt(0, static_cast<std::int32_t>(free.size()))]);
}

// ---- The chest that a player has open

void ChestWorldComponent::OpenChest(int x, int y, PlayerCharacter &player) {
	const Vector2Int cell{x, y}, earlier = GetPlayerChestSlotPosition(player.id);
	if (IsGuest() || player.IsDead())
		return;
	// Using the open chest again closes it. This comes before the test of distance, since closing
	// needs no reach.
	if (earlier == cell)
		return CloseChest(x, y, player.id);
	if (!CanOpenFrom(cell, player))
		return;

	player.SetPointerBusy();
	// Replaces the player's earlier entry, so that IsLeftOpen below sees only the others who still
	// use that chest.
	_openChests.Add(player.id, cell);
	if (IsLeftOpen(earlier))
		MoveLid(earlier, false);
	// 1 is the open lid, so a second player at the same chest does not make it open and sound
	// again.
	if (_world->GetTileTextureIDUnchecked(x, y, WorldTilemap::OBJECT_INDEX) != 1)
		MoveLid(cell, true);
	if (player.IsLocal())
		ShowWindow(cell);
	else
		GetSync().AnnounceTo(player.id, ChestMessage::OpenChest, cell);
}

void ChestWorldComponent::CloseChest(int x, int y, std::int32_t playerId) {
	const Vector2Int cell{x, y};
	// Acts only on the chest that the player has open now. A late request for an earlier chest
	// thus leaves the present one alone.
	if (IsGuest() || cell == noChest || GetPlayerChestSlotPosition(playerId) != cell)
		return;
	PlayerCharacter &player = _world->Players().GetPlayer(playerId);
	player.SetPointerBusy();
	// Must come before IsLeftOpen, which would otherwise still count this player and keep the lid
	// open.
	_openChests.Remove(playerId);
	if (player.IsLocal())
		HideWindow(cell);
	else
		GetSync().AnnounceTo(playerId, ChestMessage::CloseChest, cell);
	if (IsLeftOpen(cell))
		MoveLid(cell, false);
}

Vector2Int ChestWorldComponent::GetPlayerChestSlotPosition(std::int32_t playerId) const {
	const Vector2Int *cell = _openChests.Find(playerId);
	return cell ? *cell : noChest;
}

ItemInfo ChestWorldComponent::GetChestItem(std::int32_t playerId, std::int32_t slotId) const {
	const std::span<const ItemInfo> slots = GetSlotsOf(playerId);
	// Gives an empty item for a negative slot, a slot past the end, or a player without an open
	// chest.
	return static_cast<std::size_t>(slotId) < slots.size() ? slots[slotId] : ItemInfo{};
}

std::span<const ItemInfo> ChestWorldComponent::GetSlotsOf(std::int32_t playerId) const {
	return _chests.SlotsAt(GetPlayerChestSlotPosition(playerId));
}

void ChestWorldComponent::SetChestItem(ItemInfo item, std::int32_t playerId, std::int32_t slotId) {
	const Vector2Int cell = GetPlayerChestSlotPosition(playerId);
	// If the chest or slot is gone by the time an item is put down, the host drops the item at the
	// player instead of losing it.
	if (ItemInfo *slot = _chests.FindSlot(cell, slotId)) {
		*slot = item;
		GetSync().Announce(ChestMessage::ItemInfoUpdate, cell, slotId, playerId, item);
		ShowSlot(cell, slotId, playerId != _world->Players().localPlayerId);
	} else if (!IsGuest() && item.IsValid())
		_world->Entities().ServerSpawnItemEntity(item, _world->Players().GetPlayer(playerId).GetPosition(),
			WorldEntity::defaultItemPickupDelay, _world->Random().NextNormVec2());
}

void ChestWorldComponent::ChestSlotQuickActionCall(std::int32_t playerId, std::int32_t chestSlot) {
	if (IsGuest())
		return GetSync().AskHost(ChestRequest::ChestSlotUICall, chestSlot);
	ItemInfo stack = GetChestItem(playerId, chestSlot);
	if (!stack.IsValid())
		return;
	PlayerInventory &inventory = _world->Players().GetPlayer(playerId).inventory;
	const ItemInfo share = inventory.Actions().GetTargetItemFromOption(stack);
	// ReturnAddItem gives back what did not fit: of a share of 20 with 5 returned, 15 have moved
	// and leave the chest.
	const std::int32_t moved = share.count - inventory.ReturnAddItem(share, true, false);
	if (moved == 0)
		return;
	stack.ReduceItem(stack.data.id, moved);
	const Vector2Int cell = GetPlayerChestSlotPosition(playerId);
	// Goes by cell, not by player, so that the change counts as no drag and also catches this
	// player's eye.
	SetChestItem(cell.x, cell.y, stack, chestSlot);
}

void ChestWorldComponent::FixedUpdate() {
	if (IsGuest())
		return;
	// Each entry is copied, because CloseChest removes it from _openChests during the loop.
	for (const auto [playerId, cell] : _openChests)
		if (const PlayerCharacter &player = _world->Players().GetPlayer(playerId);
			player.IsDead() || !CanOpenFrom(cell, player))
			CloseChest(cell.x, cell.y, playerId);
}

void ChestWorldComponent::OnPlayerQuit(std::int32_t playerId) {
	const Vector2Int cell = GetPlayerChestSlotPosition(playerId);
	_openChests.Remove(playerId);
	// The player is leaving, so only the lid is put back, without the sound and the message that
	// CloseChest would bring.
	if (IsLeftOpen(cell))
		_world->ServerUpdateTile(cell.x, cell.y, WorldTilemap::OBJECT_INDEX, 0);
}

bool ChestWorldComponent::CanOpenFrom(Vector2Int cell, const PlayerCharacter &player) const {
	return Distance(player.GetPosition(), TileAt(ObjectAt(cell)).GetHitboxPosition(cell.x, cell.y)) <=
		chestActiveRadius;
}

bool ChestWorldComponent::IsLeftOpen(Vector2Int cell) const {
	// Ask this after an entry has been removed or replaced: it tells that the chest still exists
	// but nobody uses it.
	return _chests.Contains(cell) && !_openChests.ContainsValue(cell);
}

void ChestWorldComponent::MoveLid(Vector2Int cell, bool open) {
	// Guests come here too, when the host's lid message arrives, so the sound plays for them as
	// well.
	_world->ServerUpdateTile(cell.x, cell.y, WorldTilemap::OBJECT_INDEX, open ? 1 : 0);
	if (const auto *chest = FindTile<IChestObject>(ObjectAt(cell)))
		open ? chest->OnOpenChestTile(cell.x, cell.y) : chest->OnCloseChestTile(cell.x, cell.y);
	GetSync().Announce(open ? ChestMessage::OpenChestTile : ChestMessage::CloseChestTile, cell);
}

// ---- The window

std::span<const ItemInfo> ChestWorldComponent::GetLocalSlots() const {
	return GetSlotsOf(_world->Players().localPlayerId);
}

void ChestWorldComponent::CloseLocalChest() {
	// Cleared first, so that HideWindow, reached through CloseChest, finds nothing shown and
	// raises no second close event.
	const std::optional<Vector2Int> cell = std::exchange(_shown, std::nullopt);
	if (!cell)
		return;
	CloseChest(cell->x, cell->y, _world->Players().localPlayerId);
	// On a guest CloseChest has returned at once, and this request does the closing.
	GetSync().AskHost(ChestRequest::CloseChest, *cell);
}

void ChestWorldComponent::ShowWindow(Vector2Int cell) {
	// Without the reset, a chest would close when its slots arrive late: its window is open already, and calls
	// CloseLocalChest before it is shown again.
	_shown.reset();
	onOpen.Raise();
	_shown = cell;
}

void ChestWorldComponent::HideWindow(Vector2Int cell) {
	// A close message for another chest must not shut the window that is shown now.
	if (_shown != cell)
		return;
	_shown.reset();
	onClose.Raise();
}

void ChestWorldComponent::ShowSlot(Vector2Int cell, std::int32_t slotId, bool catchEye) const {
	if (_shown == cell)
		onSlotChanged.Raise(slotId, catchEye);
}

// ---- Saves and messages

void ChestWorldComponent::OnNewInstanceAtWorld(World &world) {
	CellComponent::OnNewInstanceAtWorld(world);
	// Needed before chests are read or created, since until then every cell counts as outside of
	// the world.
	_chests.Attach(world);
	_playerQuit = world.Players().onPlayerQuit.Listen([this](std::int32_t playerId) { OnPlayerQuit(playerId); });
}

void ChestWorldComponent::OnReading(TagWorldSave &save) {
	_chests.OnReading(save);
	for (const Vector2Int cell : _chests.Cells())
		_world->ServerUpdateTile(cell.x, cell.y, WorldTilemap::OBJECT_INDEX, 0); // the lid may have been saved open
}

void ChestWorldComponent::OnFixing(TagWorldSave &save) {
	ChestStore::OnFixing(save, [this](Vector2Int cell) { return FindTile<IChestObject>(ObjectAt(cell)); });
}

void ChestWorldComponent::ReceiveServerChunkMessage(int x, int y, IDataContainer &message) {
	// Noted before the chunk is read, because afterwards a chest that was missing looks like one
	// that was there all along. Only a window that waited for its slots is shown again.
	const bool windowWaits = _shown && !_chests.Contains(*_shown);
	_chests.ReadChunk(x, y, message);
	if (windowWaits && _chests.Contains(*_shown))
		ShowWindow(*_shown);
}

void ChestWorldComponent::ReceiveServerComponentSyncMessage(IDataContainer &message) {
	const auto type = message.Read<ChestMessage>();
	// Relies on ItemInfoUpdatePrivate being the last kind. Larger values are ignored.
	if (type > ChestMessage::ItemInfoUpdatePrivate)
		return;
	const auto cell = _chests.ReadCell(message);
	// Opening, closing and destroying are handled before the test for a loaded chunk, since a
	// window can be open while its chest has not arrived. The other kinds need the chunk and are
	// skipped without it.
	if (type == ChestMessage::OpenChest) {
		// Lets GetLocalSlots find the chest on this guest.
		_openChests.Add(_world->Players().localPlayerId, cell);
		ShowWindow(cell);
	} else if (type == ChestMessage::CloseChest)
		HideWindow(cell);
	else if (type == ChestMessage::DestroyChest)
		RemoveChest(cell); // even if its chunk has not arrived: the chest's window may be open
	else if (!IsLoaded(cell.x, cell.y))
		return;
	else if (type == ChestMessage::CreateChest)
		_chests.Create(cell, message.ReadInt());
	else if (type == ChestMessage::OpenChestTile || type == ChestMessage::CloseChestTile)
		MoveLid(cell, type == ChestMessage::OpenChestTile);
	else
		ReceiveSlot(message, cell, type == ChestMessage::ItemInfoUpdate);
}

void ChestWorldComponent::ReceiveSlot(IDataContainer &message, Vector2Int cell, bool isDrag) {
	const std::int32_t slotId = message.ReadInt();
	// Only a drag carries a player. For the other kind the left side is false and nothing is read,
	// so the item comes next in both cases.
	const bool isOwnDrag = isDrag && message.ReadInt() == _world->Players().localPlayerId;
	_chests.FillSlot(cell, slotId, message.Read<ItemInfo>());
	ShowSlot(cell, slotId, !isOwnDrag);
}

void ChestWorldComponent::ReceiveClientComponentSyncMessage(IDataContainer &message, std::int32_t playerId) {
	switch (message.Read<ChestRequest>()) {
	case ChestRequest::CloseChest: {
		// Needs no check against the world, as CloseChest ignores any cell but the one this player
		// has open.
		const auto cell = message.Read<Vector2Int>();
		return CloseChest(cell.x, cell.y, playerId);
	}
	case ChestRequest::ChestSlotUICall:
		// A slot that does not exist gives an empty item in GetChestItem, and the action ends
		// there.
		return ChestSlotQuickActionCall(playerId, message.ReadInt());
	}
}

} // namespace tolvaren
