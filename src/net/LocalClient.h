#pragma once

#include "net/Endpoint.h"

namespace tolvaren {

class INetworkListener;

// This device's connection to a host: a guest's only one, or that of a host to its own server. It connects once.
class LocalClient {
public:
	// Throws when the address is not four numbers.
	LocalClient(INetworkListener &listener, std::string address, int port);
	~LocalClient();

	// Call it in every fixed step. Tells the listener what has happened to the connection, and passes on the handshake.
	void Update();
	void Receive(const std::function<void(Message &)> &handle) { _endpoint.TakeWorldMessages(handle); }

	// Without a connection nothing is sent.
	void Send(const Message &message);
	void Flush() { _endpoint.Flush(); }
	// Tells the host that this guest leaves, and waits up to 0.1 s for it to end the connection.
	void SayGoodbye();

private:
	void HandleDisconnect(DisconnectId code);

	INetworkListener &_listener;
	const std::string _address;
	const int _port;
	Endpoint _endpoint;
	std::shared_ptr<Connection> _connection;
};

} // namespace tolvaren
