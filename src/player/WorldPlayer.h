#pragma once

#include "foundation/Guid.h"
#include "foundation/Types.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

namespace tolvaren {

class IDataContainer;
class Message;
class PlayerCharacter;
class SpriteBatch;
class TagCompound;
class TagWorldSave;
class World;
struct Controls;
struct PlayerSpawnInfo;

// The players of a world, and the records of all who did something there. Players never come or go in the middle of a
// loop over them.
//
// A player has three names: the id of the connection, which messages use; the spawn id, which no later player gets and
// which a CallerWorld carries; and the GUID, under which it is saved.
class WorldPlayer {
public:
	explicit WorldPlayer(World &world);
	~WorldPlayer();

	std::int32_t localPlayerId = 0;

	// Raised with the player's id. During both events, GetPlayer finds the player.
	Event<std::int32_t> onPlayerSpawn;
	Event<std::int32_t> onPlayerQuit;

	// In the order in which they came.
	const std::vector<std::shared_ptr<PlayerCharacter>> &GetPlayers() const { return _players; }
	std::int32_t PlayerCount() const { return static_cast<std::int32_t>(_players.size()); }
	PlayerCharacter &GetPlayer(std::int32_t id) const; // throws for one who is not there
	PlayerCharacter *TryGetPlayer(std::int32_t id) const;
	PlayerCharacter *TryGetPlayerBySpawnId(std::int32_t spawnId) const;
	PlayerCharacter *TryGetPlayerByGuid(const Guid &guid) const;
	PlayerCharacter *GetLocalPlayer() const { return TryGetPlayer(localPlayerId); }

	Vector2 GetDefaultSpawnPosition() const;

	// The player comes in the next step, in place of any other with this id or GUID. Returns false on a guest, for the
	// GUID under which the host already plays, and for an unknown character type.
	bool ServerSpawnPlayer(
		std::int32_t id, const Guid &guid, std::uint16_t characterType, std::shared_ptr<TagCompound> gameData);
	void ServerLocalSpawnPlayer();
	// The player leaves at the end of the step.
	void ServerKickPlayer(std::int32_t playerId);

	// ---- Each frame

	void ListenInput(const Controls &controls);
	void Draw(SpriteBatch &batch);
	void ClientSendInputMessage(); // called at most 60 times a second

	// ---- Each step, in this order

	void ServerSpawnPlayerFromQueue();
	void TickInputLogic();
	void FixedUpdate();
	void ServerRemovePlayerFromQueue();

	// ---- Saving

	// Call this before the last save: a save keeps only as much of a dragged stack as fits into the bag.
	void DropDragItems();
	void OnSaving(TagWorldSave &save);
	// OnReading throws when a player has an unknown item; OnFixing removes such items.
	void OnReading(TagWorldSave &save);
	void OnFixing(TagWorldSave &save);
	// Takes all players out of the world, unannounced.
	void Close();

	// ---- What guests send

	void ReceiveClientPlayerInput(Message &message);
	void ReceiveClientPlayerCoreMessage(Message &message);
	void ReceiveClientCraftingInput(Message &message);
	void ServerReadClientPrediction(Message &message);

	// ---- What the host sends

	void ClientSpawnPlayer(IDataContainer &message);
	void ClientKickPlayer(IDataContainer &message);
	void ReceiveServerPlayerMessage(IDataContainer &message);      // the body of a SyncPlayers message
	void ReceiveServerPlayerExtraMessage(IDataContainer &message); // the body of a SyncPlayersExtra message
	void ReceiveServerPlayerCharacterTypeMessage(IDataContainer &message);

	// Writes the players into the snapshot for a new guest.
	void ServerWriteWorldInstanceMessage(IDataContainer &message) const;
	void ReceiveServerWorldInstanceMessage(IDataContainer &message);

private:
	struct Registry; // the records, and who waits to come or to go

	PlayerCharacter &Spawn(const PlayerSpawnInfo &info, std::int32_t spawnId);
	std::optional<std::int32_t> FindConnection(const Guid &guid) const;
	void MakeWayFor(std::int32_t id, const Guid &guid);
	void Remove(std::int32_t id);

	World &_world;
	std::vector<std::shared_ptr<PlayerCharacter>> _players;
	const std::unique_ptr<Registry> _registry;
};

} // namespace tolvaren
