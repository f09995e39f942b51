#pragma once

#include "net/Endpoint.h"
#include "tests/FreePort.h"
#include "tests/Patience.h"

// A host or a guest that says whatever a test wants it to.
struct Peer {
	// The first constructor makes a guest, the second a host.
	explicit Peer(int port) : endpoint("127.0.0.1", port) {}
	Peer(int port, int peerLimit) : endpoint(port, peerLimit) {}

	tolvaren::Endpoint endpoint;
	std::shared_ptr<tolvaren::Connection> connection;
	std::optional<tolvaren::DisconnectId> ended;
	std::vector<tolvaren::Message> handshake, world; // what Listen has received

	Peer &Listen() {
		using Kind = tolvaren::Endpoint::News::Kind;
		while (std::optional<tolvaren::Endpoint::News> news = endpoint.TakeNews())
			if (news->kind == Kind::Connected)
				connection = news->connection;
			else if (news->kind == Kind::Received)
				handshake.push_back(std::move(*news->message));
			else
				ended = news->code;
		endpoint.TakeWorldMessages([this](tolvaren::Message &message) { world.push_back(std::move(message)); });
		return *this;
	}
	void Send(const tolvaren::Message &message) {
		endpoint.Send(*connection, message);
		endpoint.Flush();
	}
	void Leave() { endpoint.Disconnect(*connection, tolvaren::DisconnectId::NONE); }
};

// The default id is that of PlayerSetup.
inline tolvaren::Message HandshakeMessage(std::uint16_t id = 0) {
	return tolvaren::Message(static_cast<tolvaren::ServerHandshakeActions>(id));
}
