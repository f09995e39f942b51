#pragma once

#include <cstdint>
#include <set>

namespace tolvaren {

class Message;
class World;
class WorldNetwork;

// The three messages before two devices share a world: the guest says who it is, the host answers with a snapshot of
// its world or disconnects the guest, and the guest confirms. A host's own client sends only the first, without a body.
class Handshake {
public:
	Handshake(World &world, WorldNetwork &network) : _world(world), _network(network) {}

	void SendWorldDataRequest();
	// On a host. Disconnects the sender of a wrong message; never throws.
	void ServerHandle(Message &message);
	// On a guest: loads the snapshot into the world. Throws if JoinSnapshot::Read does, for a second snapshot, and for
	// any other message.
	void ClientHandle(Message &message);

private:
	void ServerPlayerSetupHandle(Message &message);
	void SetUpOwnPlayer(std::int32_t clientId);
	void SetUpGuest(Message &message);

	World &_world;
	WorldNetwork &_network;
	std::set<std::int32_t> _unconfirmed; // guests who have not confirmed their snapshot yet
	bool _hasSnapshot = false;
};

} // namespace tolvaren
