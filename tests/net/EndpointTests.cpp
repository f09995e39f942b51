/*
 * Runs real endpoints of a host and a guest against lost, late and excessive traffic. BadLine sits
 * between the two as a relay: both talk to its socket, and nothing crosses until the test calls
 * Carry, which reads, drops or delays datagrams, forwards those that are due and lets both sides
 * listen. NeverTimeOut dereferences both connections, so it has to follow Connect. Tests that need
 * long spans move ENet's clock forward instead of waiting.
 */
#include "tests/net/Peer.h"

#include <algorithm>
#include <array>
#include <deque>
#include <doctest/doctest.h>
#include <set>

using namespace tolvaren;

namespace {

// A host and a guest whose datagrams pass through the test, which can delay and lose them.
struct BadLine {
	using Time = std::chrono::steady_clock;

	// Declared before host, which is built with this port. The socket likewise precedes guest,
	// whose target is the port that the socket binds.
	const int hostPort = FreePort();
	engine::UdpSocket socket;
	Peer host{hostPort, 1}, guest{socket.Bind(FreePort(), false)};
	int guestPort = 0;

	std::chrono::milliseconds delay{0};
	std::function<bool(const engine::Datagram &)> loses = [](auto &) { return false; };
	std::deque<std::pair<Time::time_point, engine::Datagram>> underway;

	void Carry() {
		while (std::optional<engine::Datagram> datagram = socket.Receive(0)) {
			// The guest's port is unknown until its first datagram arrives; whatever the host did
			// not send is taken to be from the guest.
			if (datagram->port != hostPort)
				guestPort = datagram->port;
			if (!loses(*datagram))
				underway.emplace_back(Time::now() + delay, std::move(*datagram));
		}
		// The queue is in order of arrival and only its front is examined. A delay that is
		// shortened midway would thus keep later datagrams waiting behind older ones.
		for (; !underway.empty() && underway.front().first <= Time::now(); underway.pop_front()) {
			const engine::Datagram &datagram = underway.front().second;
			socket.SendTo("127.0.0.1", datagram.port == hostPort ? guestPort : hostPort, datagram.bytes);
		}
		host.Listen();
		guest.Listen();
	}
	void Connect() {
		Await([&] { return Carry(), host.connection && guest.connection; }, "the connection");
	}
	// On a busy machine, what a test does between two calls of Carry can take longer than a silence may last.
	void NeverTimeOut() {
		host.endpoint.NeverTimeOut(*host.connection);
		guest.endpoint.NeverTimeOut(*guest.connection);
	}
};

} // namespace

TEST_CASE_FIXTURE(
	BadLine, "endpoint: one packet that is lost again and again does not end a connection on which the others arrive") {
	const std::string unlucky = "unlucky";
	int lossesLeft = 14;
	loses = [&](const engine::Datagram &datagram) {
		// The counter falls only for datagrams with the text. Fourteen are lost; the fifteenth
		// passes and leaves it at -1, which the last check takes as proof that all the losses
		// happened.
		return !std::ranges::search(datagram.bytes, unlucky).empty() && lossesLeft-- > 0;
	};
	Connect();
	// Lets ENet measure the round-trip time.
	for (std::size_t sent = 1; sent <= 50; sent++) {
		guest.Send(HandshakeMessage());
		Await([&] { return Carry(), host.handshake.size() == sent; }, "a message");
	}

	Message message = HandshakeMessage();
	message.Write(unlucky);
	guest.Send(message);
	// Reliable messages are handed over in order, so the count stays at 50 until the unlucky one
	// gets through. Meanwhile a further message every 20 turns gives the host something to
	// acknowledge, which shows that the line is alive.
	for (int turn = 0; host.handshake.size() == 50 && !guest.ended; turn++) {
		if (turn % 20 == 0)
			guest.Send(HandshakeMessage());
		Carry();
		std::this_thread::sleep_for(std::chrono::milliseconds(1));
	}
	CHECK(!guest.ended);
	CHECK(lossesLeft < 0);
}

TEST_CASE_FIXTURE(BadLine, "endpoint: a lost message is sent again if it is reliable, and only then") {
	int lossy = 0, reliable = 0;
	loses = [&](const engine::Datagram &datagram) {
		const auto has = [&](std::string_view text) { return !std::ranges::search(datagram.bytes, text).empty(); };
		const bool isLossy = has("lossy"), isReliable = has("reliable");
		lossy += isLossy;
		reliable += isReliable;
		return isLossy || isReliable;
	};
	Connect();
	NeverTimeOut();
	Message first(ServerActions::InputData, PacketFlag::Lossy), second(ServerActions::PlayerCrafting);
	first.Write(std::string("lossy"));
	second.Write(std::string("reliable"));
	guest.Send(first);
	guest.Send(second);
	Await([&] { return Carry(), reliable > 2; }, "the third try");
	CHECK(lossy == 1);
}

TEST_CASE_FIXTURE(BadLine, "endpoint: a line that is cut ends the connection on both sides, long before 20 seconds") {
	delay = std::chrono::milliseconds(50);
	Connect();
	underway.clear();
	std::set<int> ports;
	// Notes who sent the datagram and then loses it: the comma makes the result true in every
	// case.
	loses = [&ports](const engine::Datagram &datagram) { return ports.insert(datagram.port), true; };
	for (int second = 0; second < 14; second++) {
		// Fourteen steps of one second on ENet's clock are the limit for both sides, without any
		// real waiting for them.
		enet_time_set(enet_time_get() + 1000);
		ports.clear();
		// A side that sends anything has noticed that a second has passed.
		const auto hasNoticed = [&](const Peer &peer, int port) { return peer.ended || ports.contains(port); };
		Await([&] { return Carry(), hasNoticed(host, hostPort) && hasNoticed(guest, guestPort); }, "a call");
	}
	CHECK(host.ended == DisconnectId::NONE);
	CHECK(guest.ended == DisconnectId::NONE);
}

TEST_CASE("endpoint: a guest who plays busily for two minutes keeps its place") {
	const int port = FreePort();
	Peer host(port, 1), guest(port);
	Await([&] { return host.Listen().connection && guest.Listen().connection; }, "the connection");
	for (std::size_t second = 1; second <= 120 && !host.ended && !guest.ended; second++) {
		enet_time_set(enet_time_get() + 1000);
		for (int i = 0; i < 120; i++)
			guest.endpoint.Send(*guest.connection, Message(ServerActions::InputData, PacketFlag::Lossy));
		guest.Send(HandshakeMessage());
		// The 120 lossy messages of each second do not land in handshake, so its size equals the
		// seconds played.
		Await([&] { return host.Listen().ended || host.handshake.size() == second; }, "what it does");
		host.Send(Message(ClientHandshakeActions::WorldSetup));
		Await([&] { return guest.Listen().ended || guest.handshake.size() == second; }, "an answer");
	}
	CHECK_FALSE(host.ended);
	CHECK_FALSE(guest.ended);
}

TEST_CASE_FIXTURE(BadLine, "endpoint: a guest also floods the host with what waits behind a lost message") {
	const std::string unlucky = "unlucky";
	loses = [&](const engine::Datagram &datagram) { return !std::ranges::search(datagram.bytes, unlucky).empty(); };
	Connect();
	NeverTimeOut();
	Message message = HandshakeMessage();
	message.Write(unlucky);
	guest.Send(message);
	const auto flood = [&] {
		for (int i = 0; i < 320; i++)
			guest.endpoint.Send(*guest.connection, HandshakeMessage());
		Carry();
		return host.ended.has_value();
	};
	Await(flood, "the end of the flood");
	CHECK(host.ended == DisconnectId::UNAUTHORIZED_MESSAGE);
	// None of these messages was delivered, as the first in the row is missing, so the flood was
	// noticed while they were still waiting.
	CHECK(host.handshake.empty());
}

TEST_CASE_FIXTURE(
	BadLine, "endpoint: all reliable messages arrive when their numbers begin anew on a line that slows") {
	const Message lossy(ClientActions::TimeSync, PacketFlag::Lossy), reliable(ClientHandshakeActions::WorldSetup);
	std::size_t sent = 0;
	const auto sendUpTo = [&](std::size_t count, bool withLossy) {
		for (; sent < count; sent++) {
			if (withLossy)
				host.endpoint.Send(*host.connection, lossy);
			host.endpoint.Send(*host.connection, reliable);
		}
		Await([&] { return Carry(), guest.handshake.size() == sent; }, "the reliable messages");
	};
	delay = std::chrono::milliseconds(5);
	Connect();
	NeverTimeOut();
	// ENet numbers reliable packets with 16 bits, so the count starts again after 65535. The first
	// 65,000 go quickly in batches of 1000; the step from 65,400 to 65,600 crosses that point with
	// 100 ms each way and lossy messages in between.
	while (sent < 65000)
		sendUpTo(sent + 1000, false);
	delay = std::chrono::milliseconds(100);
	sendUpTo(65200, false);
	sendUpTo(65400, false);
	CHECK_NOTHROW(sendUpTo(65600, true));
}

TEST_CASE_FIXTURE(
	BadLine, "endpoint: a guest who is slow to acknowledge misses nothing, and ENet has little to search") {
	int count = 1000, length = 1000;
	SUBCASE("large messages") {}
	SUBCASE("small messages") {
		count = 6000, length = 0;
	}
	Connect();
	NeverTimeOut();
	for (int i = 0; i < count; i++) {
		Message message(ClientHandshakeActions::WorldSetup);
		message.Write(i, std::string(length, '-'));
		host.endpoint.Send(*host.connection, message);
	}
	// Carry has not run since the sending began, so nothing is acknowledged yet. ENet may have
	// numbered fewer than 500 of 1000 messages, or 3000 of 6000; the endpoint holds the rest
	// itself.
	CHECK(host.connection->peer.channels[0].outgoingReliableSequenceNumber < count / 2); // how many ENet has got

	Await([&] { return Carry(), std::ssize(guest.handshake) == count; }, "the messages");
	int inOrder = 0;
	for (Message &message : guest.handshake) {
		message.SeekBegin();
		// Rises only if the number equals the messages counted so far: 0, 1, 3, 2 would end at 3,
		// not 4.
		inOrder += message.ReadInt() == inOrder;
	}
	CHECK(inOrder == count);
}

TEST_CASE_FIXTURE(BadLine, "endpoint: a guest who falls half a million messages behind is given up") {
	Connect();
	NeverTimeOut();
	const Message message(ClientHandshakeActions::WorldSetup);
	// Without Carry no acknowledgement gets back, so everything piles up at the host. Silence
	// cannot be the cause of the end, as time-outs are off.
	for (int i = 0; i < 550'000; i++)
		host.endpoint.Send(*host.connection, message);
	Await([&] { return Carry(), host.ended.has_value(); }, "the end");
}

TEST_CASE("endpoint: a guest's own program cannot make ENet hold back what the host sends") {
	const int port = FreePort();
	Peer host(port, 1);
	// This guest claims to have a line for one byte a second. Once connected, it acknowledges nothing.
	const std::unique_ptr<ENetHost, void (*)(ENetHost *)> guest(
		enet_host_create(nullptr, 1, 2, 1, 0), enet_host_destroy);
	ENetAddress target{0, static_cast<enet_uint16>(port)};
	enet_address_set_host_ip(&target, "127.0.0.1");
	enet_host_connect(guest.get(), &target, 2, 0);
	ENetEvent event;
	Await([&] { return enet_host_service(guest.get(), &event, 0), host.Listen().connection != nullptr; },
		"the connection");
	host.endpoint.NeverTimeOut(*host.connection);

	for (char letter = 'a'; letter <= 'z'; letter++) {
		enet_time_set(enet_time_get() + 1000); // ENet adapts to the line once a second
		const std::string text(1000, letter);
		Message message(ClientHandshakeActions::WorldSetup);
		message.Write(text);
		host.endpoint.Send(*host.connection, message);
		// Reads the raw socket, because enet_host_service would acknowledge what it receives. Each
		// message has its own letter, so a repeat of an earlier one is not mistaken for it.
		const auto hasCome = [&] {
			std::array<char, ENET_PROTOCOL_MAXIMUM_MTU> datagram{};
			ENetBuffer buffer{datagram.data(), datagram.size()};
			while (enet_socket_receive(guest->socket, nullptr, &buffer, 1) > 0)
				if (!std::ranges::search(datagram, text).empty())
					return true;
			return false;
		};
		Await(hasCome, "a message");
	}
}
