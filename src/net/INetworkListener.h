#pragma once

#include <cstdint>
#include <string>

namespace tolvaren {

class Message;

// Receives the events of the network that concern the application, not the rules of the world.
class INetworkListener {
public:
	// The host has answered: the handshake may begin.
	virtual void OnConnected() = 0;
	virtual void OnHandshakeMessage(Message &message) = 0;
	// A client's connection has ended, and its player is to leave.
	virtual void OnClientGone(std::int32_t clientId) = 0;
	// The world cannot go on; the text is for the player, and may be empty.
	virtual void OnNetworkFailure(const std::string &text) = 0;

protected:
	~INetworkListener() = default;
};

} // namespace tolvaren
