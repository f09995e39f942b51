/*
 * Turns the news of one endpoint into calls on the listener, made from within Update. The
 * connection is known only once its Connected news has been taken, so until then Send and
 * SayGoodbye do nothing. World messages do not come as news: Receive takes them straight from the
 * endpoint.
 */
#include "net/LocalClient.h"

#include "foundation/Format.h"
#include "foundation/TolvarenDebug.h"
#include "net/INetworkListener.h"
#include "net/NetworkMode.h"

namespace tolvaren {

LocalClient::LocalClient(INetworkListener &listener, std::string address, int port)
	: _listener(listener), _address(std::move(address)), _port(port), _endpoint(_address, port) {
	TolvarenDebug::Log(Format("Connecting to {0}:{1}, and starting thread for listening.", _address, _port));
}

LocalClient::~LocalClient() {
	if (_connection)
		_endpoint.Disconnect(*_connection, DisconnectId::NONE);
	// Also ends a connection whose news no Update has taken yet, since _connection does not hold
	// it.
	while (const std::optional<Endpoint::News> news = _endpoint.TakeNews())
		if (news->connection)
			_endpoint.Disconnect(*news->connection, DisconnectId::NONE);
}

void LocalClient::Update() {
	while (std::optional<Endpoint::News> news = _endpoint.TakeNews())
		switch (news->kind) {
		case Endpoint::News::Kind::Connected:
			TolvarenDebug::Log(Format("Connected to {0}:{1}, sending world data request.", _address, _port));
			_connection = news->connection;
			// The host's own client connects before WorldNetwork::Accept sets the host mode, so
			// the test is for a guest and not for IsHost.
			if (!IsGuest())
				_endpoint.NeverTimeOut(*_connection);
			_listener.OnConnected();
			break;
		case Endpoint::News::Kind::Received:
			_listener.OnHandshakeMessage(*news->message);
			break;
		case Endpoint::News::Kind::Ended:
			HandleDisconnect(news->code);
			break;
		case Endpoint::News::Kind::Failed:
			_listener.OnNetworkFailure(Format("Error when listening on local client {0}.", news->failure));
		}
}

void LocalClient::HandleDisconnect(DisconnectId code) {
	// On a host, the server tells the listener.
	if (IsHost())
		return;
	TolvarenDebug::Log(Format("Local Client diconnected from {0} {1}.", _address, _port));
	_listener.OnNetworkFailure(GetReason(code, _address, _port));
}

void LocalClient::Send(const Message &message) {
	if (_connection)
		_endpoint.Send(*_connection, message);
}

void LocalClient::SayGoodbye() {
	if (!_connection)
		return;
	Send(Message(ServerActions::ClientQuit));
	// Flushed before the wait, since the answer can come only after the host has the message.
	Flush();
	// The host answers by ending the connection.
	for (int waitedMs = 0; waitedMs < 100 && _connection->isOpen; waitedMs += 5)
		engine::ThisThread::Sleep(5);
}

} // namespace tolvaren
