/*
 * Brings players into the world and takes them out, passes frames, steps and messages on to them,
 * and keeps their saved records by GUID. On the host, joining and kicking mostly go through two
 * queues, emptied at fixed points of the step, so that the player list stays still while it is
 * looped over. Host and guests share Spawn and Remove: the host announces what it does there, and
 * guests call them when such a message arrives. A record is refreshed when its player leaves or
 * the world is saved, and read again when the same GUID returns.
 */
#include "player/WorldPlayer.h"

#include "foundation/Format.h"
#include "foundation/IdentityNumber.h"
#include "io/Counted.h"
#include "io/DataContainer.h"
#include "io/TagWorldSave.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/device/Progress.h"
#include "model/items/ItemContent.h"
#include "net/IWorldTransport.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerDrawing.h"
#include "player/PlayerInput.h"
#include "player/PlayerSkills.h"
#include "player/PlayerSpawnInfo.h"
#include "player/PlayerSync.h"
#include "player/inventory/PlayerInventory.h"
#include "world/IWorldOwner.h"
#include "world/World.h"

#include <algorithm>
#include <utility>

namespace tolvaren {

namespace {

// Shared by OnSaving, OnReading and OnFixing. With another key, existing saves would seem to have
// no players.
constexpr const char *playersSaveKey = "world_player";

// ClientSpawnPlayer reads these fields in the same order, so change both together. The inventory's
// part must stay last, because the guest reads it only after it has made the player. The snapshot
// for a new guest uses the same layout.
void WritePlayerSpawnInfo(IDataContainer &message, const PlayerCharacter &player) {
	message.Write(player.id, player.spawnId, player.skills.ActiveCharacterType());
	WriteCounted(message, player.avalaiblePlayerCharacterTypes);
	TagSerializerIO::WriteTag(message, *player.gameData);
	message.Write(player.GetPlayerInfo(true));
	player.inventory.ServerWriteOtherInventorySpawnMessage(message);
}

// Removes all unknown items, and returns the id of one of them.
std::optional<std::uint16_t> ClearUnknownItems(PlayerInfo &record) {
	// Stays empty if all items are known. With several unknown ones, the last one found is
	// returned.
	std::optional<std::uint16_t> unknownId;
	for (const std::span<ItemInfo> stacks : {std::span(record.inventoryItems), std::span(record.accesoriesItems),
			 std::span(&record.helmetItem, 1), std::span(&record.chestplateItem, 1), std::span(&record.powerupItem, 1)})
		for (ItemInfo &stack : stacks)
			if (!ItemContent::Exists(stack.data.id)) {
				unknownId = stack.data.id;
				stack.Clear();
			}
	return unknownId;
}

template<class Name>
PlayerCharacter *FindPlayerBy(const std::vector<std::shared_ptr<PlayerCharacter>> &players,
	const Name PlayerCharacter::*name, const Name &wanted) {
	// A linear search through the few names of a player; it gives null if nobody matches.
	const auto found = std::ranges::find(players, wanted, name);
	return found == players.end() ? nullptr : found->get();
}

} // namespace

struct WorldPlayer::Registry {
	// For somebody who is playing, the record here is as old as their last save or visit; the live
	// state is in PlayerCharacter.
	UnsafeDictionary<Guid, PlayerInfo> records;
	std::vector<PlayerSpawnInfo> spawnQueue;
	std::vector<std::int32_t> kickQueue;

	// Stores a player's record, or drops it if it is still like new: many look around and never return.
	void Keep(const PlayerInfo &record) {
		// Removing matters as much as not adding: otherwise a player who is like new again would
		// get back the older record on the next visit.
		if (record.IsAsCreated())
			records.Remove(record.guid);
		else
			records.Add(record.guid, record);
	}
};

WorldPlayer::WorldPlayer(World &world) : _world(world), _registry(std::make_unique<Registry>()) {}

// Defined here, where Registry is complete, because the unique_ptr needs its full type to delete
// it.
WorldPlayer::~WorldPlayer() = default;

PlayerCharacter &WorldPlayer::GetPlayer(std::int32_t id) const {
	if (PlayerCharacter *player = TryGetPlayer(id))
		return *player;
	throw Error(Format("There is no player of id {0}!", id));
}

PlayerCharacter *WorldPlayer::TryGetPlayer(std::int32_t id) const {
	return FindPlayerBy(_players, &PlayerCharacter::id, id);
}

PlayerCharacter *WorldPlayer::TryGetPlayerBySpawnId(std::int32_t spawnId) const {
	return FindPlayerBy(_players, &PlayerCharacter::spawnId, spawnId);
}

PlayerCharacter *WorldPlayer::TryGetPlayerByGuid(const Guid &guid) const {
	return FindPlayerBy(_players, &PlayerCharacter::guid, guid);
}

// The middle of the world. The sizes become floats before the division, so a width of 201 gives
// 100.5.
Vector2 WorldPlayer::GetDefaultSpawnPosition() const {
	return Vector2(static_cast<float>(_world.Width()), static_cast<float>(_world.Height())) / 2;
}

// ---- Coming and going

bool WorldPlayer::ServerSpawnPlayer(
	std::int32_t id, const Guid &guid, std::uint16_t characterType, std::shared_ptr<TagCompound> gameData) {
	// All refusals come before MakeWayFor, so a refused request removes nobody. An empty
	// FindConnection result is unequal to any id.
	if (IsGuest() || !PlayerCharacterTypeContent::Exists(characterType) || FindConnection(guid) == localPlayerId)
		return false;
	// Must run before the record is looked up: if the same player is still here on an older
	// connection, Remove stores their latest state, and the newcomer continues from it.
	MakeWayFor(id, guid);

	// Later code dereferences the tag, for instance to write the spawn message, so a missing one
	// becomes an empty one.
	if (!gameData)
		gameData = std::make_shared<TagCompound>();
	OrderedSet<std::string> unlocked;
	gameData->TryGetDeserialize("unlocked_player_character_types", unlocked);
	const PlayerInfo *record = _registry->records.Find(guid);
	_registry->spawnQueue.push_back({id, characterType, Progress::ParseAvalaiblePlayerCharacter(unlocked),
		std::move(gameData), record ? *record : PlayerInfo::CreateDefault(guid)});
	return true;
}

void WorldPlayer::ServerLocalSpawnPlayer() {
	ServerSpawnPlayer(localPlayerId, Progress::localGuid,
		PlayerCharacterTypeContent::ClampCharacterType(Progress::DefaultPlayerCharacterType()),
		Progress::CreateGameplayGameData());
}

// The connection of the player with this GUID, who plays or waits to spawn.
std::optional<std::int32_t> WorldPlayer::FindConnection(const Guid &guid) const {
	// Looks at the queue too, or one GUID could wait twice and then play twice.
	if (const PlayerCharacter *player = TryGetPlayerByGuid(guid))
		return player->id;
	for (const PlayerSpawnInfo &queued : _registry->spawnQueue)
		if (queued.playerInfo.guid == guid)
			return queued.id;
	return {};
}

// Removes the last owner of a reused id, and the same player on an older connection.
void WorldPlayer::MakeWayFor(std::int32_t id, const Guid &guid) {
	// Comes before the search by GUID. If a player returns under the same id, say 5, their old
	// entry is gone by then; otherwise FindConnection would answer 5, and the new connection would
	// be cut.
	Remove(id);
	const std::optional<std::int32_t> older = FindConnection(guid);
	if (!older)
		return;
	// If the older connection has ended already, somebody else may have its id by now.
	if (std::ranges::count(_registry->kickQueue, *older) == 0)
		_world.Network().Disconnect(*older, false, DisconnectId::INCOMING_PLAYER_SAME_ID);
	Remove(*older);
}

void WorldPlayer::ServerKickPlayer(std::int32_t playerId) {
	if (IsGuest())
		return;
	// A player in the list must wait until the end of the step, since a loop over the list may be
	// running. One who still waits to spawn isn't in it and can be dropped at once. Being kicked
	// twice does no harm: the second Remove finds nobody.
	if (TryGetPlayer(playerId))
		_registry->kickQueue.push_back(playerId);
	else
		Remove(playerId);
}

void WorldPlayer::ServerSpawnPlayerFromQueue() {
	// The queue is emptied before the loop, so a spawn requested by an event handler waits for the
	// next step and can't disturb the iteration.
	for (const PlayerSpawnInfo &info : std::exchange(_registry->spawnQueue, {}))
		Spawn(info, IdentityNumber());
}

void WorldPlayer::ServerRemovePlayerFromQueue() {
	// Remove erases from the kick queue itself, so looping over the member directly would break
	// the iteration.
	for (const std::int32_t id : std::exchange(_registry->kickQueue, {}))
		Remove(id);
}

// The player joins the list before the event, so that handlers can find it. The announcement
// follows the event and so writes the player as the handlers left it; PostSpawn runs after both.
PlayerCharacter &WorldPlayer::Spawn(const PlayerSpawnInfo &info, std::int32_t spawnId) {
	const auto player = std::make_shared<PlayerCharacter>(_world, info, spawnId);
	player->OnSpawn(info);
	_players.push_back(player);
	onPlayerSpawn.Raise(info.id);
	Sync(ClientActions::SpawnPlayer).Announce([&](IDataContainer &message) { WritePlayerSpawnInfo(message, *player); });
	player->PostSpawn();
	return *player;
}

// Accepts an id that nobody has: it then just clears both queues of it. That lets callers use it
// to make sure an id is free.
void WorldPlayer::Remove(std::int32_t id) {
	std::erase_if(_registry->spawnQueue, [id](const PlayerSpawnInfo &queued) { return queued.id == id; });
	std::erase(_registry->kickQueue, id);
	PlayerCharacter *player = TryGetPlayer(id);
	if (!player)
		return;
	// Only the host keeps records. The dragged stack is dropped first, so that the record is taken
	// without it and the stack isn't both on the ground and in the bag.
	if (!IsGuest()) {
		player->inventory.ForceDropDragItem();
		_registry->Keep(player->GetPlayerInfo(false));
	}
	if (id == localPlayerId)
		_world.Owner().QuitWorld("Kicked by host.", true);
	// Raised while the player is still whole and in the list, as handlers may look it up.
	onPlayerQuit.Raise(id);
	player->Destroy();
	// Selects by isDestroyed, so it has to follow Destroy. The list may have held the last
	// reference, so the raw pointer must not be used from here on; the announcement needs only the
	// id.
	std::erase_if(_players, [](const auto &other) { return other->isDestroyed; });
	Sync(ClientActions::KickPlayer).Announce(id);
}

// Used for a single spawn message and for each record of the snapshot. The reads mirror
// WritePlayerSpawnInfo.
void WorldPlayer::ClientSpawnPlayer(IDataContainer &message) {
	PlayerSpawnInfo info;
	std::int32_t spawnId;
	message.ReadInto(info.id, spawnId, info.characterType);
	info.avalaibleCharacterTypes = ReadCounted<std::uint16_t>(message);
	info.gameData = TagSerializerIO::ReadTag(message);
	info.playerInfo = PlayerInfo::ToInfo(message);
	// Looked up just for the exception: a message with an unknown type fails here, before any
	// player is removed or made.
	PlayerCharacterTypeContent::GetPlayerCharacterType(info.characterType); // throws for an unknown one
	for (const std::uint16_t type : info.avalaibleCharacterTypes)
		PlayerCharacterTypeContent::GetPlayerCharacterType(type);
	// Replaces a player that this guest still has under the same id, so the id stays unique in the
	// list.
	Remove(info.id);
	Spawn(info, spawnId).inventory.ReceiveServerOtherInventorySpawnMessage(message);
}

void WorldPlayer::ClientKickPlayer(IDataContainer &message) {
	Remove(message.ReadInt());
}

// ---- Frames and steps

void WorldPlayer::ListenInput(const Controls &controls) {
	// There is no local player before the first spawn or after removal; input is then ignored.
	if (PlayerCharacter *player = GetLocalPlayer())
		player->input.Listen(controls);
}

void WorldPlayer::Draw(SpriteBatch &batch) {
	for (const auto &player : _players)
		player->drawing.Draw(batch);
}

void WorldPlayer::ClientSendInputMessage() {
	if (PlayerCharacter *player = GetLocalPlayer())
		AskHost(ServerActions::InputData, PacketFlag::Lossy,
			[player](IDataContainer &message) { player->input.ClientWriteInputMessage(message); });
}

void WorldPlayer::TickInputLogic() {
	for (const auto &player : _players)
		player->input.TickLogic();
}

// Separate loops, so that every player has finished the step before any extra state is announced.
// The local player's prediction goes last, and so reflects the whole step.
void WorldPlayer::FixedUpdate() {
	for (const auto &player : _players)
		player->FixedUpdate();
	for (const auto &player : _players)
		player->sync.AnnounceExtra();
	if (const PlayerCharacter *player = GetLocalPlayer())
		player->sync.SendPrediction();
}

// ---- Saving

void WorldPlayer::DropDragItems() {
	for (const auto &player : _players)
		player->inventory.ForceDropDragItem();
}

// Players in the world are stored even if they are like new; OnReading sorts those out through
// Keep. The records of absent players are already in the registry and are saved along with them.
void WorldPlayer::OnSaving(TagWorldSave &save) {
	for (const auto &player : _players)
		_registry->records.Add(player->guid, player->GetPlayerInfo(false));
	TagList<PlayerInfo> records;
	for (const auto &[guid, record] : _registry->records)
		records.push_back(record);
	save.PlaceHolder(playersSaveKey, std::move(records));
}

void WorldPlayer::OnReading(TagWorldSave &save) {
	for (PlayerInfo &record : save.GetDeserializeCompound<TagList<PlayerInfo>>(playersSaveKey, {})) {
		// The clearing touches only this copy, not the save. Here it serves as a test, and one
		// unknown item stops the reading.
		if (const std::optional<std::uint16_t> unknownId = ClearUnknownItems(record))
			throw OutOfRangeError(Format("A player has item {0}, which does not exist", *unknownId));
		_registry->Keep(record);
	}
}

void WorldPlayer::OnFixing(TagWorldSave &save) {
	auto records = save.GetDeserializeCompound<TagList<PlayerInfo>>(playersSaveKey, {});
	// The predicate also repairs the record, so count_if is used because it visits each one. A
	// search that stops at the first hit would leave unknown items in the rest. The save is
	// rewritten only if something was removed.
	if (std::ranges::count_if(records, [](PlayerInfo &record) { return ClearUnknownItems(record).has_value(); }) > 0)
		save.PlaceHolder(playersSaveKey, std::move(records));
}

// Stores no records and raises no quit events, so save first. The list is already empty while the
// players are destroyed.
void WorldPlayer::Close() {
	for (const auto &player : std::exchange(_players, {}))
		player->Destroy();
}

// ---- What guests send

void WorldPlayer::ReceiveClientPlayerInput(Message &message) {
	// The sender's connection chooses the player, not a field of the body. Input from somebody who
	// hasn't spawned yet or has just left is dropped.
	if (PlayerCharacter *player = TryGetPlayer(message.fromId))
		player->input.ReceiveClientInputMessage(message);
}

void WorldPlayer::ReceiveClientPlayerCoreMessage(Message &message) {
	if (PlayerCharacter *player = TryGetPlayer(message.fromId))
		player->sync.ReceiveClientPlayerCoreMessage(message);
}

void WorldPlayer::ReceiveClientCraftingInput(Message &message) {
	Replay(message, GetPlayer(message.fromId).inventory, &PlayerInventory::CraftItem);
}

void WorldPlayer::ServerReadClientPrediction(Message &message) {
	// Predictions count only while trustClient is set; otherwise the message is ignored.
	if (PlayerCharacter *player = TryGetPlayer(message.fromId); player && IWorldTransport::trustClient)
		player->sync.ServerReadClientPredictionMessage(message);
}

// ---- What the host sends

void WorldPlayer::ReceiveServerPlayerMessage(IDataContainer &message) {
	GetPlayer(message.ReadInt()).sync.ReceiveServerPlayerMessage(message);
}

// The message may arrive before the player has spawned, or after it has left.
void WorldPlayer::ReceiveServerPlayerExtraMessage(IDataContainer &message) {
	if (PlayerCharacter *player = TryGetPlayer(message.ReadInt()))
		player->sync.ReceiveServerPlayerExtraMessage(message);
}

void WorldPlayer::ReceiveServerPlayerCharacterTypeMessage(IDataContainer &message) {
	// Type, kind and player id are read here in the order of the message; what follows depends on
	// the kind and is left to the SkillSet.
	const auto type = message.Read<std::uint16_t>();
	const auto kind = message.Read<SkillSet::ClientSyncMessageType>();
	GetPlayer(message.ReadInt()).skills.Of(type).ClientReceiveServerSyncMessage(kind, message);
}

// Writes two sections: for each character type the skill states of all players, then one spawn
// record per player. With 3 types and 2 players, 6 lists of states precede 2 records.
// ReceiveServerWorldInstanceMessage must read the same layout.
void WorldPlayer::ServerWriteWorldInstanceMessage(IDataContainer &message) const {
	for (const PlayerCharacterType *type : PlayerCharacterTypeContent::All()) {
		message.Write(PlayerCount());
		for (const auto &player : _players) {
			message.Write(player->id);
			WriteCounted(message, player->skills.Of(type->id).States());
		}
	}
	message.Write(PlayerCount());
	for (const auto &player : _players) {
		// The length is known only once the record is written, so four bytes are reserved and
		// filled in afterwards. With it, the guest can cut out a record without understanding its
		// contents.
		const std::int32_t start = message.position;
		message.WriteEmpty(sizeof(std::int32_t));
		WritePlayerSpawnInfo(message, *player);
		message.WriteCountStartPosition(start, true);
	}
}

void WorldPlayer::ReceiveServerWorldInstanceMessage(IDataContainer &message) {
	struct HeldAndToggled {
		std::uint16_t type;
		std::int32_t playerId;
		std::vector<SkillState> states;
	};
	// Types aren't named in the message, so host and guest must go through the same types in the
	// same order. The braces below guarantee that the id is read before the states.
	std::vector<HeldAndToggled> skills;
	for (const PlayerCharacterType *type : PlayerCharacterTypeContent::All())
		for (std::int32_t left = message.ReadCount(); left > 0; left--)
			skills.push_back({type->id, message.ReadInt(), ReadCounted<SkillState>(message)});
	std::vector<DataContainer> records;
	for (std::int32_t left = message.ReadCount(); left > 0; left--)
		records.emplace_back(message.ReadBytes(message.ReadInt()));

	// The message is read completely now, but players can be made only once the scene exists. The
	// action therefore owns copies of everything; mutable is needed because reading moves a
	// record's position.
	_world.AddPostWorldSceneIntializeMessageAction([this, skills, records]() mutable {
		for (DataContainer &record : records) {
			record.SeekBegin();
			ClientSpawnPlayer(record);
		}
		// Comes after the spawning, since GetPlayer throws for a player who isn't there yet.
		for (const auto &[type, playerId, states] : skills)
			GetPlayer(playerId).skills.Of(type).Resume(states);
	});
}

} // namespace tolvaren
