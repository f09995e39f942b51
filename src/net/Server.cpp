#include "net/Server.h"

#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "net/INetworkListener.h"

namespace tolvaren {

namespace {

constexpr int sparePeers = 4; // so that guests can be told that the server is full

bool IsReadyGuest(const Connection &client) {
	return client.isReady && client.id != Server::ownClientId;
}

} // namespace

Server::Server(INetworkListener &listener, int port, int maxClient)
	: _listener(listener), _maxClient(maxClient), _endpoint(port, maxClient + sparePeers), _broadcast(port) {
	TolvarenDebug::Log(Format("Server started on 0.0.0.0:{0}, starting thread now.", port));
}

Server::~Server() {
	for (const auto &[id, client] : _clients)
		_endpoint.Disconnect(*client, DisconnectId::SERVER_CLOSED);
	while (const std::optional<Endpoint::News> news = _endpoint.TakeNews())
		if (news->connection)
			_endpoint.Disconnect(*news->connection, DisconnectId::SERVER_CLOSED);
}

void Server::Update() {
	// Honest guests cause far fewer events in a step.
	for (int count = 0; count < 1024; count++) {
		std::optional<Endpoint::News> news = _endpoint.TakeNews();
		if (!news)
			return;
		switch (news->kind) {
		case Endpoint::News::Kind::Connected:
			HandleConnection(news->connection);
			break;
		case Endpoint::News::Kind::Received:
			_listener.OnHandshakeMessage(*news->message);
			break;
		case Endpoint::News::Kind::Ended:
			// Stops here: the next event may be a newcomer with the same id, but the client's player leaves only in the
			// world's next step.
			if (HandleDisconnect(news->connection))
				return;
			break;
		case Endpoint::News::Kind::Failed:
			return _listener.OnNetworkFailure("Server stopped, ex : " + news->failure);
		}
	}
}

void Server::HandleConnection(const std::shared_ptr<Connection> &connection) {
	if (_clients.size() >= _maxClient)
		return _endpoint.Disconnect(*connection, DisconnectId::SERVER_FULL);
	_clients[connection->id] = connection;
}

// False if the server itself has refused or ended the connection.
bool Server::HandleDisconnect(const std::shared_ptr<Connection> &connection) {
	const auto client = connection ? _clients.find(connection->id) : _clients.end();
	if (client == _clients.end() || client->second != connection)
		return false;
	Disconnect(connection->id, true, DisconnectId::NONE);
	return true;
}

void Server::Accept(std::int32_t clientId) {
	Connection &client = *_clients.at(clientId);
	client.isReady = true;
	if (clientId != ownClientId)
		return;
	_endpoint.NeverTimeOut(client);
	// Guests may connect only now, because the first client is taken for the host's own.
	_endpoint.HearEverybody();
}

bool Server::IsReady(std::int32_t clientId) const {
	const auto client = _clients.find(clientId);
	return client != _clients.end() && client->second->isReady;
}

std::vector<std::int32_t> Server::ReadyGuests() const {
	std::vector<std::int32_t> ids;
	for (const auto &[id, client] : _clients)
		if (IsReadyGuest(*client))
			ids.push_back(id);
	return ids;
}

void Server::Disconnect(std::int32_t clientId, bool kickPlayer, DisconnectId code) {
	const auto client = _clients.extract(clientId);
	if (!client)
		return;
	_endpoint.Disconnect(*client.mapped(), code);
	if (kickPlayer)
		_listener.OnClientGone(clientId);
	TolvarenDebug::Log(Format("Client of id {0} disconnected.", clientId));
}

void Server::SendMessageTo(std::int32_t clientId, const Message &message) {
	// The guest may have just left: its player stays in the world until the end of the step.
	if (const auto client = _clients.find(clientId); client != _clients.end() && IsReadyGuest(*client->second))
		_endpoint.Send(*client->second, message);
}

void Server::SendMessageToClients(const Message &message) {
	for (const auto &[id, client] : _clients)
		if (IsReadyGuest(*client))
			_endpoint.Send(*client, message);
}

} // namespace tolvaren
