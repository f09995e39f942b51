#pragma once

#include "engine/system/UdpSocket.h"
#include "net/Endpoint.h"
#include "tests/Patience.h"

#include <chrono>
#include <stdexcept>
#include <thread>

// A UDP port that nobody has at this moment.
inline int FreePort() {
	return engine::UdpSocket().Bind(0, false);
}

// Asks again and again. Throws after a time that only a fault needs.
inline void Await(const std::function<bool()> &isSo, const std::string &what) {
	const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(patienceSeconds);
	while (!isSo()) {
		if (std::chrono::steady_clock::now() > end)
			throw std::runtime_error("waited in vain: " + what);
		std::this_thread::sleep_for(std::chrono::milliseconds(1));
	}
}

// The other end of a connection on this machine, which says whatever a test wants it to.
struct Peer {
	// A guest, and a host.
	explicit Peer(int port) : endpoint("127.0.0.1", port) {}
	Peer(int port, int peerLimit) : endpoint(port, peerLimit) {}

	tolvaren::Endpoint endpoint;
	std::shared_ptr<tolvaren::Connection> connection;
	std::optional<tolvaren::DisconnectId> ended;
	std::vector<tolvaren::Message> handshake, world; // what it has heard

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

// To the host; the first of its own table.
inline tolvaren::Message HandshakeMessage(std::uint16_t id = 0) {
	return {tolvaren::ExecuteMessageType::ExecuteOnMain, tolvaren::MessageAuthorityType::Server, id};
}
