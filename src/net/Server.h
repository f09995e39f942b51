#pragma once

#include "net/Discovery.h"
#include "net/Endpoint.h"

#include <map>

namespace tolvaren {

class INetworkListener;

// The host's end of the network. The host plays as the first client of its own server, and is sent nothing.
class Server {
public:
	static constexpr std::int32_t ownClientId = 0;

	// maxClient includes the host. Throws when the port is not free.
	Server(INetworkListener &listener, int port, int maxClient);
	// Tells all clients that the server has closed.
	~Server();

	// Call this once a fixed step: it lets clients come and go, and passes on their handshakes.
	void Update();
	void Receive(const std::function<void(Message &)> &handle) { _endpoint.TakeWorldMessages(handle); }

	// Called in the handshake, before a guest gets the snapshot. Until this call, world messages from and to the client
	// are dropped.
	void Accept(std::int32_t clientId);
	bool IsReady(std::int32_t clientId) const;
	std::vector<std::int32_t> ReadyGuests() const;
	void Disconnect(std::int32_t clientId, bool kickPlayer, DisconnectId code);

	void SendMessageTo(std::int32_t clientId, const Message &message);
	void SendMessageToClients(const Message &message);
	void Flush() { _endpoint.Flush(); }
	void SendDiscovery() { _broadcast.Send(); }

private:
	void HandleConnection(const std::shared_ptr<Connection> &connection);
	bool HandleDisconnect(const std::shared_ptr<Connection> &connection);

	INetworkListener &_listener;
	const std::size_t _maxClient;
	Endpoint _endpoint;
	DiscoveryBroadcast _broadcast;
	std::map<std::int32_t, std::shared_ptr<Connection>> _clients;
};

} // namespace tolvaren
