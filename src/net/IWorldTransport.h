#pragma once

#include "net/DisconnectId.h"
#include "net/Message.h"

#include <functional>
#include <vector>

namespace tolvaren {

// All that the rules of a world ask of the network. Tests have a transport without sockets.
class IWorldTransport : public IMessageRoute {
public:
	// Lets a host accept positions from its guests (see PlayerSync).
	static constexpr bool trustClient = true;

	virtual ~IWorldTransport() = default;

	// Call this once a step: it passes the due world messages to `handle`, which has to call SeekBegin before it reads
	// a message. Once a connection has ended, even by `handle`, its remaining messages are dropped.
	virtual void Receive(const std::function<void(Message &)> &handle) = 0;
	// The ids of the guests that the handshake has accepted.
	virtual std::vector<std::int32_t> ReadyGuests() const = 0;
	// Ends a guest's connection at once; with `kickPlayer` its player leaves, too. Ignores an unknown id.
	virtual void Disconnect(std::int32_t clientId, bool kickPlayer, DisconnectId code) = 0;
	// Tells the local network that a world is hosted here. Never throws.
	virtual void SendDiscovery() = 0;
	// Ends all connections, so that this device plays alone again.
	virtual void Close() = 0;
};

} // namespace tolvaren
