#include "tests/net/Peer.h"

#include <algorithm>
#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("endpoint: one packet that is lost again and again does not end a connection on which the others arrive") {
	const int hostPort = FreePort();
	Peer host(hostPort, 1);
	engine::UdpSocket line;
	Peer guest(line.Bind(FreePort(), false));

	const std::string unlucky = "unlucky";
	int guestPort = 0, lossesLeft = 14;
	const auto carry = [&] {
		while (const std::optional<engine::Datagram> datagram = line.Receive(0)) {
			if (datagram->port != hostPort)
				guestPort = datagram->port;
			if (std::ranges::search(datagram->bytes, unlucky).empty() || lossesLeft-- <= 0)
				line.SendTo("127.0.0.1", datagram->port == hostPort ? guestPort : hostPort, datagram->bytes);
		}
		host.Listen();
		guest.Listen();
	};
	Await([&] { return carry(), host.connection && guest.connection; }, "the connection");
	// ENet learns how quick the line is.
	for (std::size_t sent = 1; sent <= 50; sent++) {
		guest.Send(HandshakeMessage());
		Await([&] { return carry(), host.handshake.size() == sent; }, "a message");
	}

	Message message = HandshakeMessage();
	message.Write(unlucky);
	guest.Send(message);
	for (int turn = 0; host.handshake.size() == 50 && !guest.ended; turn++) {
		if (turn % 20 == 0)
			guest.Send(HandshakeMessage());
		carry();
		std::this_thread::sleep_for(std::chrono::milliseconds(1));
	}
	CHECK(!guest.ended);
	CHECK(lossesLeft < 0);
}
