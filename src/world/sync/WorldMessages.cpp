/*
 * Sends a guest's regular messages and passes each arriving message to its reader. Two constant
 * tables, one for each direction, are indexed by the number of the message, and a row holds the
 * function that reads the rest. The guest sends in Update, while both sides receive in
 * FixedUpdate. Errors part the two directions: HearGuest catches them and drops the sender,
 * whereas HearHost lets them pass to its caller.
 */
#include "world/sync/WorldMessages.h"

#include "engine/Clock.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "model/world/WorldComponent.h"
#include "net/IWorldTransport.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotActions.h"
#include "world/World.h"
#include "world/WorldEventManager.h"
#include "world/WorldTime.h"
#include "world/sync/ChunkStreaming.h"
#include "world/tiles/TileEdits.h"
#include "world/view/TileHitEffects.h"

namespace tolvaren {

namespace {

using Handler = void (*)(World &, Message &);

// Makes a plain function out of a getter of World and a method of what it returns.
// To<&World::Time, &WorldTime::ReadServerMessage> calls world.Time().ReadServerMessage(message).
// Both are template arguments, so nothing has to be stored beside the function pointer and the
// tables can be constexpr.
template<auto manager, auto reader> void To(World &world, Message &message) {
	((world.*manager)().*reader)(message);
}

SlotActions &SlotsOf(World &world, std::int32_t playerId) {
	return world.Players().GetPlayer(playerId).inventory.Actions();
}

// The slots are chosen by the sender's id, not by anything that the body of the message says.
template<auto reader> void ToSlotsOfSender(World &world, Message &message) {
	(SlotsOf(world, message.fromId).*reader)(message);
}

// One row for a message from a guest. HearGuest fills the error text with the sender and the
// reason if the handler throws.
struct HostHandler {
	ServerActions action;
	const char *error; // {0} is the sender, {1} the reason
	Handler handle;
};

constexpr const char *unreadableMessage = "Error Receiving Client {0} Message! : {1}";

// A row's place is the number of its action, so a new action needs its row at exactly that place.
// The check below the tables stops the build otherwise.
constexpr HostHandler hostHandlers[] = {
	{ServerActions::InputData, "Error Receiving Client {0} Input! : {1}",
		To<&World::Players, &WorldPlayer::ReceiveClientPlayerInput>},
	{ServerActions::InventoryDragEvent, "Error Handling Client Drag {0} Input! : {1}",
		ToSlotsOfSender<&SlotActions::ServerInventoryDragHandler>},
	{ServerActions::ComponentSync, "Error Syncing Client Component from {0}! : {1}",
		[](World &world, Message &message) {
			// The id in front selects the component, which then reads the remainder itself and
			// learns who sent it.
			world.GetComponent(message.ReadUShort()).ReceiveClientComponentSyncMessage(message, message.fromId);
		}},
	{ServerActions::PlayerCrafting, "Error Crafting Player of id : {0}! : {1}",
		To<&World::Players, &WorldPlayer::ReceiveClientCraftingInput>},
	{ServerActions::RequestWorldChunk, "Error Sending chunk to client : {0}! : {1}",
		To<&World::Streaming, &ChunkStreaming::ServerAnswerRequest>},
	{ServerActions::ClientQuit, unreadableMessage,
		[](World &world, Message &message) {
			world.Network().Disconnect(message.fromId, true, DisconnectId::UNAUTHORIZED_MESSAGE);
		}},
	{ServerActions::ClientPlayerPrediction, unreadableMessage,
		To<&World::Players, &WorldPlayer::ServerReadClientPrediction>},
	{ServerActions::InventoryBehaviourOptionChange, unreadableMessage,
		ToSlotsOfSender<&SlotActions::ServerInventoryBehaviourOptionChangeHandler>},
	{ServerActions::InventoryUICall, unreadableMessage,
		ToSlotsOfSender<&SlotActions::ServerWorldInventoryUICallHandler>},
	{ServerActions::ClientPlayerCoreMessage, "Error Receiving Client {0} Core Message! : {1}",
		To<&World::Players, &WorldPlayer::ReceiveClientPlayerCoreMessage>},
};

// Has no error text, because HearHost does not catch what a handler throws.
struct GuestHandler {
	ClientActions action;
	Handler handle;
};

// Follows the same order rule as the table above. The empty handler in the last row makes a guest
// ignore that message. Without the row, its number would be out of range and RowOf would throw.
constexpr GuestHandler guestHandlers[] = {
	{ClientActions::TileUpdate, To<&World::Edits, &TileEdits::ClientSetTile>},
	{ClientActions::SpawnPlayer, To<&World::Players, &WorldPlayer::ClientSpawnPlayer>},
	{ClientActions::KickPlayer, To<&World::Players, &WorldPlayer::ClientKickPlayer>},
	{ClientActions::SyncPlayers, To<&World::Players, &WorldPlayer::ReceiveServerPlayerMessage>},
	{ClientActions::SpawnEntity, To<&World::Entities, &WorldEntity::ClientSpawnEntity>},
	{ClientActions::DestroyEntity, To<&World::Entities, &WorldEntity::ClientDestroyEntity>},
	{ClientActions::SyncEntity, To<&World::Entities, &WorldEntity::ClientSyncEntity>},
	{ClientActions::TileHitEffect, To<&World::HitEffects, &TileHitEffects::ClientReadTileHitEffect>},
	{ClientActions::InventoryDragEvent,
		[](World &world, Message &message) {
			SlotsOf(world, world.Players().localPlayerId).ClientInventoryDragHandler(message);
		}},
	{ClientActions::ComponentSync,
		[](World &world, Message &message) {
			world.GetComponent(message.ReadUShort()).ReceiveServerComponentSyncMessage(message);
		}},
	{ClientActions::TimeSync, To<&World::Time, &WorldTime::ReadServerMessage>},
	{ClientActions::WorldChunk, To<&World::Streaming, &ChunkStreaming::ClientReadChunk>},
	{ClientActions::SyncPlayersExtra, To<&World::Players, &WorldPlayer::ReceiveServerPlayerExtraMessage>},
	{ClientActions::SyncEntityOptional, To<&World::Entities, &WorldEntity::ClientSyncEntityOptional>},
	{ClientActions::AddWorldEvent, To<&World::Events, &WorldEventManager::ClientAddWorldEvent>},
	{ClientActions::SameWorldEventOverride, To<&World::Events, &WorldEventManager::ClientSameWorldEventOverride>},
	{ClientActions::UpdateWorldEventData, To<&World::Events, &WorldEventManager::ClientUpdateWorldEvent>},
	{ClientActions::SyncWorldEvent, To<&World::Events, &WorldEventManager::ClientReadWorldEventSync>},
	{ClientActions::SyncWorldEventOptional, To<&World::Events, &WorldEventManager::ClientReadWorldEventSyncOptional>},
	{ClientActions::RemoveWorldEvent, To<&World::Events, &WorldEventManager::ClientRemoveWorldEvent>},
	{ClientActions::SyncPlayerCharacterType,
		To<&World::Players, &WorldPlayer::ReceiveServerPlayerCharacterTypeMessage>},
	{ClientActions::SyncOtherPlayerCharacterType, [](World &, Message &) {}},
};

// Whether the number of each action is the index of its row, as RowOf expects.
template<class Row, std::size_t count> constexpr bool IsInOrder(const Row (&table)[count]) {
	// The numbers must start at 0 and have no gaps: rows numbered 0, 1, 3 fail at i = 2.
	for (std::size_t i = 0; i < count; i++)
		if (static_cast<std::size_t>(table[i].action) != i)
			return false;
	return true;
}
// An action left out at the end of a table is not noticed here. Its messages would fail in RowOf.
static_assert(IsInOrder(hostHandlers) && IsInOrder(guestHandlers));

// The number comes from the other device, so it is checked before it serves as an index. The ten
// rows for the host accept 0 to 9, and 10 throws.
template<class Row, std::size_t count> const Row &RowOf(const Row (&table)[count], const Message &message) {
	if (message.FunctionId() >= count)
		throw KeyNotFoundError(Format("There is no world message {0}", message.FunctionId()));
	return table[message.FunctionId()];
}

} // namespace

// Runs on unscaled time, so the sending rate does not follow the speed of the game. Each call
// sends at most once: a slow frame of 50 ms gives one input message, not three.
void WorldMessages::Update() {
	if (!IsGuest() || !_nextInput.Elapse(engine::Clock::UnscaledDelta()))
		return;
	_nextInput.Restart();
	_world.Players().ClientSendInputMessage();
	_world.Streaming().SendClientWorldChunkRequest();
}

void WorldMessages::FixedUpdate() {
	if (IsGuest())
		_world.Network().Receive([this](Message &message) { HearHost(message); });
	if (!IsHost())
		return;
	_world.Network().Receive([this](Message &message) { HearGuest(message); });
	// Counts the length of a step, not of a frame, since this runs once in each step.
	if (_nextDiscovery.Elapse(engine::Clock::fixedStep)) {
		_nextDiscovery.Restart();
		_world.Network().SendDiscovery();
	}
}

// A standard exception from the lookup or from the handler costs only this guest its connection,
// and the host goes on. Whatever the handler changed before it threw stays changed.
void WorldMessages::HearGuest(Message &message) {
	// Covers a failure of RowOf itself, when there is no row to take a text from. Once the row is
	// known, its own text replaces this one.
	const char *errorText = unreadableMessage;
	try {
		const HostHandler &row = RowOf(hostHandlers, message);
		errorText = row.error;
		message.SeekBegin();
		row.handle(_world, message);
	} catch (const std::exception &error) {
		TolvarenDebug::Log(Format(errorText, message.fromId, error.what()));
		_world.Network().Disconnect(message.fromId, true, DisconnectId::UNAUTHORIZED_MESSAGE);
	}
}

// Chunks are decompressed here because ClientReadChunk expects that. The other messages go to
// their readers as they came. Rewinding comes after decompressing, as in JoinSnapshot::Read.
void WorldMessages::HearHost(Message &message) {
	const GuestHandler &row = RowOf(guestHandlers, message);
	if (row.action == ClientActions::WorldChunk)
		message.Decompress();
	message.SeekBegin();
	row.handle(_world, message);
}

} // namespace tolvaren
