#pragma once

#include "net/DisconnectId.h"
#include "net/Message.h"

#include <functional>
#include <vector>

namespace tolvaren {

// All that the rules of a world ask of the network. The game has WorldNetwork behind it; tests have one without
// sockets. It is used on the main thread only.
class IWorldTransport : public IMessageRoute {
public:
	// A host takes its guests' word for where they stand, within a tile.
	static constexpr bool trustClient = true;

	virtual ~IWorldTransport() = default;

	// Once a step: hands over the world messages that are due, in order, each with its position at its end. What a
	// connection had sent before it ended is dropped, also when the handler has just ended it.
	virtual void Receive(const std::function<void(Message &)> &handle) = 0;
	// The ids of the guests that the handshake has accepted, without the host's own.
	virtual std::vector<std::int32_t> ReadyGuests() const = 0;
	// Ends a guest's connection at once. An id that is not connected is ignored.
	virtual void Disconnect(std::int32_t clientId, bool kickPlayer, DisconnectId code) = 0;
	// Tells the local network that a world is hosted here. Never fails.
	virtual void SendDiscovery() = 0;
	// A guest says goodbye (ClientQuit), a host sends all away; then this device is alone again.
	virtual void Close() = 0;
};

} // namespace tolvaren
