#pragma once

#include <cstdint>
#include <set>

namespace tolvaren {

class Message;
class World;
class WorldNetwork;

// The three messages before two devices share a world: the guest says who it is, the host answers with a snapshot of
// its world or sends it away, and the guest confirms. A host's own client sends only the first, without a body.
class Handshake {
public:
	Handshake(World &world, WorldNetwork &network) : _world(world), _network(network) {}

	void SendWorldDataRequest();
	// On a host. Whatever is wrong with a message costs its sender the connection, and no more.
	void ServerHandle(Message &message);
	// On a guest, whose world is ready for the scene afterwards. Throws for anything but one sound snapshot.
	void ClientHandle(Message &message);

private:
	void ServerPlayerSetupHandle(Message &message);
	void SetUpOwnPlayer(std::int32_t clientId);
	void SetUpGuest(Message &message);

	World &_world;
	WorldNetwork &_network;
	std::set<std::int32_t> _unconfirmed; // guests who were sent a snapshot
	bool _hasSnapshot = false;
};

} // namespace tolvaren
