/*
 * Gives the world one network, whatever the role of this device: a host has a server and a client
 * connected to it, a guest has only a client, and a device that plays alone has neither. Calls
 * such as Send and Receive therefore try the server first and then the client. The object also
 * manages two globals, the message route and the network mode: the constructor claims them, Join
 * and Accept change the mode, and Close gives both back.
 */
#include "net/WorldNetwork.h"

#include "foundation/Format.h"
#include "net/INetworkListener.h"
#include "net/LocalClient.h"
#include "net/Server.h"

namespace tolvaren {

WorldNetwork::WorldNetwork(INetworkListener &listener) : _listener(listener) {
	activeWorldNetMode = NetworkMode::SingleplayerClient;
	Message::route = this;
}

WorldNetwork::~WorldNetwork() {
	Close();
}

void WorldNetwork::Host(int port, int maxClient) {
	if (_localClient)
		return;
	// The text changes with the stage, so that the handler reports which of the two sockets
	// failed.
	const char *failure = "Cannot start server socket on port, ex : {0}";
	try {
		_server = std::make_unique<Server>(_listener, port, maxClient);
		failure = "Failed starting local client socket on port. ex : {0}";
		_localClient = std::make_unique<LocalClient>(_listener, "127.0.0.1", port);
	} catch (const std::exception &error) {
		_listener.OnNetworkFailure(Format(failure, error.what()));
	}
}

void WorldNetwork::Join(const std::string &address, int port) {
	if (_localClient)
		return;
	// Set before the client exists, because LocalClient reads the mode to decide whether its
	// connection may time out.
	activeWorldNetMode = NetworkMode::MultiplayerClient;
	_localClient = std::make_unique<LocalClient>(_listener, address, port);
}

void WorldNetwork::Update() {
	if (_server)
		_server->Update();
	if (_localClient)
		_localClient->Update();
}

void WorldNetwork::Flush() {
	if (_server)
		_server->Flush();
	else if (_localClient)
		_localClient->Flush();
}

// Unlike Send, this uses the local client on a host, too, so the host's own messages can reach its
// server.
void WorldNetwork::SendToHost(const Message &message) {
	if (_localClient)
		_localClient->Send(message);
}

bool WorldNetwork::IsOwnClient(std::int32_t clientId) const {
	return _server && clientId == Server::ownClientId;
}

bool WorldNetwork::IsAccepted(std::int32_t clientId) const {
	return _server && _server->IsReady(clientId);
}

void WorldNetwork::Accept(std::int32_t clientId) {
	// The mode changes before the server's Accept lets guests connect, so this device already
	// counts as a host when the first one arrives.
	if (IsOwnClient(clientId))
		activeWorldNetMode = NetworkMode::HostClient;
	if (_server)
		_server->Accept(clientId);
}

void WorldNetwork::Send(const Message &message) {
	if (_server)
		_server->SendMessageToClients(message);
	else
		SendToHost(message);
}

void WorldNetwork::SendTo(std::int32_t clientId, const Message &message) {
	if (_server)
		_server->SendMessageTo(clientId, message);
}

void WorldNetwork::Receive(const std::function<void(Message &)> &handle) {
	if (_server)
		_server->Receive(handle);
	else if (_localClient)
		_localClient->Receive(handle);
}

std::vector<std::int32_t> WorldNetwork::ReadyGuests() const {
	return _server ? _server->ReadyGuests() : std::vector<std::int32_t>();
}

void WorldNetwork::Disconnect(std::int32_t clientId, bool kickPlayer, DisconnectId code) {
	if (_server)
		_server->Disconnect(clientId, kickPlayer, code);
}

void WorldNetwork::SendDiscovery() {
	if (_server)
		_server->SendDiscovery();
}

// The goodbye needs the live client, so it comes before the resets. If a newer network was built
// first, its route and mode stay untouched.
void WorldNetwork::Close() {
	if (_localClient && !_server)
		_localClient->SayGoodbye();
	_server.reset();
	_localClient.reset();
	if (Message::route != this) // closed already, or the next world's network has taken over
		return;
	Message::route = nullptr;
	activeWorldNetMode = NetworkMode::SingleplayerClient;
}

} // namespace tolvaren
