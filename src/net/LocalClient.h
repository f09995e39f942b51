#pragma once

#include "net/Endpoint.h"

namespace tolvaren {

class INetworkListener;

// A guest's connection to the host, or the host's to its own server.
class LocalClient {
public:
	// Throws when the address is not four numbers.
	LocalClient(INetworkListener &listener, std::string address, int port);
	~LocalClient();

	// Call it in every fixed step: it tells the listener what has happened.
	void Update();
	void Receive(const std::function<void(Message &)> &handle) { _endpoint.TakeWorldMessages(handle); }

	// Without a connection nothing is sent.
	void Send(const Message &message);
	void Flush() { _endpoint.Flush(); }
	// Tells the host that this guest leaves, and waits up to 0.1 s for the answer.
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
