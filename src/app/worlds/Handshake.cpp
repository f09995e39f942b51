/*
 * Admits players to a world and brings the world to guests. ServerHandle compares each message
 * with what the host knows of its sender: PlayerSetup is valid before acceptance, the confirmation
 * after it. The host's own client is spawned directly, while a guest is checked, spawned, accepted
 * and then sent the snapshot. On the guest, ClientHandle loads that snapshot and confirms it.
 */
#include "app/worlds/Handshake.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "io/TagSerializerIO.h"
#include "model/Assets.h"
#include "model/device/Progress.h"
#include "net/WorldNetwork.h"
#include "player/WorldPlayer.h"
#include "world/World.h"

#include <utility>

namespace tolvaren {

void Handshake::SendWorldDataRequest() {
	Message setup(ServerHandshakeActions::PlayerSetup);
	if (IsGuest()) {
		// SetUpGuest reads these in the same order: text, int, unsigned short and then the tag. A
		// change here needs the same change there and a new networkVersionId.
		setup.Write(Progress::localGuid.ToText(), Assets::networkVersionId, Progress::DefaultPlayerCharacterType());
		TagSerializerIO::WriteTag(setup, *Progress::CreateGameplayGameData());
	}
	_network.SendToHost(setup);
}

void Handshake::ServerHandle(Message &message) {
	const auto action = static_cast<ServerHandshakeActions>(message.FunctionId());
	// Looked up before the handlers run, because they change it. A repeated setup therefore fails
	// the first test; a repeated confirmation fails the second, since erase returns 1 the first
	// time and 0 afterwards.
	const bool isAccepted = _network.IsAccepted(message.fromId);
	try {
		if (action == ServerHandshakeActions::PlayerSetup && !isAccepted)
			ServerPlayerSetupHandle(message);
		else if (action == ServerHandshakeActions::ClientSuccesfulSetupMessage && isAccepted &&
			_unconfirmed.erase(message.fromId))
			TolvarenDebug::Log(Format("Client of id {0} succesfully loaded world.", message.fromId));
		else
			throw Error(Format("Unexpected handshake message {0}", message.FunctionId()));
	} catch (const std::exception &error) {
		// Errors from reading a malformed body end here too, so one bad guest costs the host no
		// more than that connection.
		TolvarenDebug::Log(Format("Error sending world data to {0}, ex : {1}", message.fromId, error.what()));
		_network.Disconnect(message.fromId, true, DisconnectId::UNAUTHORIZED_MESSAGE);
	}
}

void Handshake::ServerPlayerSetupHandle(Message &message) {
	if (_network.IsOwnClient(message.fromId))
		SetUpOwnPlayer(message.fromId);
	else
		SetUpGuest(message);
}

void Handshake::SetUpOwnPlayer(std::int32_t clientId) {
	_network.Accept(clientId);
	_world.Players().localPlayerId = clientId;
	_world.Players().ServerLocalSpawnPlayer();
	TolvarenDebug::Log(Format("Client is not a multiplayer client, client {0} succesfully setted up.", clientId));
}

void Handshake::SetUpGuest(Message &message) {
	const std::int32_t id = message.fromId;
	message.SeekBegin();
	const Guid guid = Guid::Parse(message.ReadString());
	// Checked before the rest is read, because another version may have written the rest
	// differently.
	if (message.ReadInt() != Assets::networkVersionId)
		return _network.Disconnect(id, true, DisconnectId::INVALID_NETWORK_SYNC_VERSION);

	TolvarenDebug::Log(Format("Sending world data to {0}", id));
	const std::uint16_t characterType = message.ReadUShort();
	if (!_world.Players().ServerSpawnPlayer(id, guid, characterType, TagSerializerIO::ReadTagOrCreate(message))) {
		TolvarenDebug::Log(Format("Failed spawning player {0}, disconnecting client now.", id));
		return _network.Disconnect(id, true, DisconnectId::UNAUTHORIZED_MESSAGE);
	}
	// Follows the spawn, so a guest whose spawn failed was never accepted. The id is noted before
	// the snapshot leaves, so that the confirmation finds it.
	_network.Accept(id);
	_unconfirmed.insert(id);
	_network.SendTo(id, _world.GetWorldDataMessage(id));
}

void Handshake::ClientHandle(Message &message) {
	// The exchange runs just for a WorldSetup. It returns false for the first, which goes on, and
	// true for the second, which throws.
	if (static_cast<ClientHandshakeActions>(message.FunctionId()) != ClientHandshakeActions::WorldSetup ||
		std::exchange(_hasSnapshot, true))
		throw Error(Format("Unexpected handshake message {0}", message.FunctionId()));
	_world.LoadWorldDataPacket(message);
	// Reached after a complete load; if loading throws, the host gets no confirmation.
	_network.SendToHost(Message(ServerHandshakeActions::ClientSuccesfulSetupMessage));
	TolvarenDebug::Log("Received world data, now playing...");
}

} // namespace tolvaren
