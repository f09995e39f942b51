/*
 * Tests hosting, joining and discovery over the loopback interface. Device is the side under test:
 * it records the callbacks of WorldNetwork, and Until keeps calling Update so that they come in.
 * World messages wait until Heard or Receive fetches them. Peer plays the other side and says what
 * the test wants. A host takes a guest's world messages only after Accept, which needs the id from
 * the guest's greeting, so the tests go through Greet first.
 */
#include "net/WorldNetwork.h"

#include "io/DataContainer.h"
#include "net/Discovery.h"
#include "net/INetworkListener.h"
#include "net/LocalClient.h"
#include "tests/net/Peer.h"

#include <doctest/doctest.h>

#include <utility>

using namespace tolvaren;

namespace {

struct Device : INetworkListener {
	const int port = FreePort();
	WorldNetwork network{*this};
	bool isConnected = false;
	std::vector<std::int32_t> greeted, gone;
	std::optional<std::string> failure;

	void OnConnected() override { isConnected = true; }
	void OnHandshakeMessage(Message &message) override { greeted.push_back(message.fromId); }
	void OnClientGone(std::int32_t clientId) override { gone.push_back(clientId); }
	void OnNetworkFailure(const std::string &text) override { failure = text; }

	void Until(const std::function<bool()> &isSo, const std::string &what) {
		Await([&] { return network.Update(), isSo(); }, what);
	}

	void HostAlone(int maxClient) {
		network.Host(port, maxClient);
		Until([&] { return isConnected; }, "the host's own client");
		// The host is its own first client, with id 0, and takes up one of the maxClient places.
		// It has to greet and be accepted like a guest.
		network.SendToHost(HandshakeMessage());
		Until([&] { return !greeted.empty(); }, "its greeting");
		network.Accept(greeted.back());
	}

	// Lets the guest send a handshake message, and waits until this and the guest's earlier reliable messages have
	// arrived. Returns the guest's id.
	std::int32_t Greet(Peer &guest) {
		Until([&] { return guest.Listen().connection != nullptr; }, "a connection");
		const std::size_t before = greeted.size();
		guest.Send(HandshakeMessage());
		Until([&] { return greeted.size() > before; }, "a greeting");
		return greeted.back();
	}

	std::vector<int> Heard() {
		std::vector<int> actions;
		network.Receive([&](Message &message) { actions.push_back(message.FunctionId()); });
		return actions;
	}
};

} // namespace

TEST_CASE("network: a host hears and tells only the guests that it has accepted") {
	Device host;
	host.HostAlone(3);
	CHECK(IsHost());
	CHECK(host.greeted == std::vector{0});

	Peer guest(host.port);
	const std::int32_t id = host.Greet(guest);
	guest.Send(Message(ServerActions::PlayerCrafting));
	// Reliable messages arrive in order: once this second greeting is here, the crafting message
	// has arrived too, and that before Accept.
	host.Greet(guest);
	Message(ClientActions::KickPlayer).Send();
	CHECK(host.network.ReadyGuests().empty());

	host.network.Accept(id);
	CHECK(host.network.ReadyGuests() == std::vector{id});
	guest.Send(Message(ClientActions::TileUpdate)); // ignored, because only hosts send this
	guest.Send(Message(ServerActions::RequestWorldChunk));
	host.Greet(guest);
	// The crafting message from before Accept is missing as well: accepting a guest does not bring
	// back what it said earlier.
	CHECK(host.Heard() == std::vector{4});

	Message(ClientActions::TileUpdate).Send(); // dropped by the guest, which has no snapshot yet
	Message(ClientHandshakeActions::WorldSetup).Send();
	Message large(ClientActions::WorldChunk);
	large.WriteEmpty(1 << 20);
	large.Send();
	host.Until([&] { return !guest.Listen().world.empty(); }, "the chunk");
	// The chunk is the first in world, so neither KickPlayer nor TileUpdate got through. Its
	// length is 1,048,576 bytes plus the header of three.
	CHECK(guest.world.front().GetLength() == (1 << 20) + 3);
}

TEST_CASE("network: what a guest sent before it left does not count for the next one with its id") {
	Device host;
	host.HostAlone(2);

	Peer first(host.port);
	host.network.Accept(host.Greet(first));
	first.Send(Message(ServerActions::PlayerCrafting));
	host.Greet(first);
	first.Leave();
	host.Until([&] { return !host.gone.empty(); }, "the leaving");

	Peer second(host.port);
	host.network.Accept(host.Greet(second));
	CHECK(host.network.ReadyGuests() == host.gone); // the second guest has the id of the first
	CHECK(host.Heard().empty());

	// The remaining messages of a guest that is being disconnected are dropped, too.
	for (int i = 0; i < 3; i++)
		second.Send(Message(ServerActions::PlayerCrafting));
	host.Greet(second);
	int handled = 0;
	host.network.Receive([&](Message &message) {
		handled++;
		// Disconnecting inside the handler has to stop the loop over this guest's messages: three
		// are waiting, and one is handled.
		host.network.Disconnect(message.fromId, false, DisconnectId::INCOMING_PLAYER_SAME_ID);
	});
	// This later call must not replace the reason that the guest was given first, as the check of
	// second.ended shows.
	host.network.Disconnect(1, true, DisconnectId::NONE);
	host.Until([&] { return second.Listen().ended.has_value(); }, "the end");
	CHECK(handled == 1);
	CHECK(second.ended == DisconnectId::INCOMING_PLAYER_SAME_ID);
	// Only the departure of the first guest is reported; that of the second, which the host itself
	// sent away, is not.
	CHECK(host.gone == std::vector{1});
}

TEST_CASE("network: nobody gets an id before the player that had it has left the world") {
	Device host;
	host.HostAlone(3);
	Peer first(host.port);
	host.Greet(first);
	Peer witness(host.port);
	host.network.Accept(host.Greet(witness));

	first.Leave();
	Peer second(host.port);
	// Await and not Until: without Update the host has not yet reported the leaving when the
	// newcomer's greeting comes in.
	Await([&] { return second.Listen().connection != nullptr; }, "a connection");
	second.Send(HandshakeMessage());
	witness.Send(Message(ServerActions::PlayerCrafting)); // arrives after what the other two have sent
	Await([&] { return !host.Heard().empty(); }, "the witness");

	const std::vector<std::int32_t> greeted = host.greeted;
	host.Until([&] { return !host.gone.empty(); }, "the leaving");
	// Until returns right after the Update that reported the leaving. No greeting may have come
	// with it or before it, otherwise the newcomer would speak under an id that is still in use.
	CHECK(host.greeted == greeted);
	host.Until([&] { return host.greeted.size() > greeted.size(); }, "the newcomer");
}

TEST_CASE("network: a full host refuses, and a closing one tells everybody") {
	Device host;
	host.HostAlone(2);
	Peer guest(host.port);
	host.Greet(guest);
	Peer late(host.port);
	host.Until([&] { return late.Listen().ended.has_value(); }, "the refusal");
	// The host's own client and the first guest fill both places. The refused one was never a
	// client, so gone stays empty.
	CHECK(late.ended == DisconnectId::SERVER_FULL);
	CHECK(host.gone.empty());

	host.network.Close();
	host.Until([&] { return guest.Listen().ended.has_value(); }, "the end");
	CHECK(guest.ended == DisconnectId::SERVER_CLOSED);
	CHECK(IsAlone());
	CHECK_FALSE(host.failure);
}

TEST_CASE("network: a guest who floods the host is sent away, and one whose messages have piled up is not") {
	Device host;
	host.HostAlone(3);
	Peer guest(host.port);
	host.network.Accept(host.Greet(guest));
	Peer flooder(host.port);
	host.network.Accept(host.Greet(flooder));
	const auto send = [](Peer &peer, int count, PacketFlag flag) {
		for (; count > 0; count--)
			peer.endpoint.Send(*peer.connection, Message(ServerActions::InventoryUICall, flag));
	};

	// Sends more messages than a guest does in ten seconds of play. Few are reliable: a busy machine may send those
	// twice, and the host counts both.
	send(guest, 1400, PacketFlag::Lossy);
	send(guest, 100, PacketFlag::Reliable);
	host.Greet(guest);
	host.Heard();

	host.Until(
		[&] {
			send(flooder, 100, PacketFlag::Lossy);
			host.Heard();
			return !host.gone.empty();
		},
		"the end of the flood");
	CHECK(host.gone == std::vector{2});

	// When a guest's messages take too long, the host leaves the rest for the next step.
	send(guest, 3, PacketFlag::Reliable);
	host.Greet(guest);
	int handled = 0;
	// The first message takes 20 ms, which uses up the time for one step, so the other two stay
	// queued.
	host.network.Receive([&handled](Message &) {
		handled++;
		std::this_thread::sleep_for(std::chrono::milliseconds(20));
	});
	CHECK(handled == 1);
}

TEST_CASE("network: a host whose device sleeps never loses its own client") {
	Device host;
	host.HostAlone(2);
	// Some of these sleeps fall between a ping and its answer.
	for (int sleeps = 0; sleeps < 2000; sleeps++) {
		enet_time_set(enet_time_get() + 60'000);
		std::this_thread::sleep_for(std::chrono::microseconds(100));
	}
	host.network.SendToHost(HandshakeMessage());
	// One greeting came from HostAlone, so a second one means that the client is still connected.
	host.Until([&] { return host.greeted.size() == 2 || !host.gone.empty(); }, "a sign of life");
	CHECK(host.gone.empty());
}

TEST_CASE("network: a host that cannot reach itself ends, and is told") {
	Device host;
	LocalClient own(host, "127.0.0.1", host.port); // no host listens on this port
	const auto hasEnded = [&] {
		// Moves ENet's clock on by 100 ms at each try, so the attempt to connect is given up after
		// a short real time.
		enet_time_set(enet_time_get() + 100);
		own.Update();
		return host.failure.has_value();
	};
	Await(hasEnded, "the end");
	CHECK(*host.failure == "Disconnected from 127.0.0.1 port " + std::to_string(host.port));
}

TEST_CASE("network: fragments and oversized datagrams never reach a host, and do not stop it") {
	Device host;
	host.HostAlone(3);
	engine::UdpSocket stranger;
	// One datagram is empty and one exceeds ENet's largest, 4096 bytes. The greetings below
	// succeed only if the host still runs after them.
	for (const std::size_t size : {0, 1, 5, 5000})
		stranger.SendTo("127.0.0.1", host.port, std::vector<std::uint8_t>(size, 0x86));

	Peer talker(host.port), guest(host.port);
	host.network.Accept(host.Greet(talker));
	Message large(ServerActions::PlayerCrafting);
	// ENet splits a message that does not fit into one datagram, and 5000 bytes do not.
	large.WriteEmpty(5000);
	talker.Send(large);
	host.Greet(guest); // by then the talker's message would have arrived
	CHECK(host.Heard().empty());
	CHECK_FALSE(host.failure);
}

TEST_CASE("network: nobody from outside gets the id of the host's own client") {
	const int port = FreePort();
	Peer host(port, 4);
	ENetAddress outside{}, target{0, static_cast<enet_uint16>(port)};
	enet_address_set_host_ip(&outside, "127.0.0.2");
	enet_address_set_host_ip(&target, "127.0.0.1");
	const std::unique_ptr<ENetHost, void (*)(ENetHost *)> early(
		enet_host_create(&outside, 1, 2, 0, 0), enet_host_destroy);
	enet_host_connect(early.get(), &target, 2, 0);
	// Flushing sends the request before the own client exists, so the outsider knocks first and
	// the host has to pass over it.
	enet_host_flush(early.get());

	Peer own(port);
	Await([&] { return host.Listen().connection != nullptr; }, "the own client");
	CHECK(host.connection->id == 0);

	// From here on outsiders are let in. ENet repeats an unanswered connect request, so early gets
	// in without asking anew.
	host.endpoint.HearEverybody();
	ENetEvent event;
	Await([&] { return enet_host_service(early.get(), &event, 0) > 0; }, "the second try");
	CHECK(event.type == ENET_EVENT_TYPE_CONNECT);
}

TEST_CASE("network: a guest is told why it cannot stay") {
	const struct {
		int code;
		// Null means that the failure is reported with an empty text, as with code 9.
		const char *reason;
	} cases[]{{0, ""}, {1, ", server is full"}, {4, ", Server closed"}, {9, nullptr}};
	for (const auto &[code, reason] : cases) {
		Device guest;
		Peer host(guest.port, 1);
		guest.network.Join("127.0.0.1", guest.port);
		guest.Until([&] { return host.Listen().connection && guest.isConnected; }, "a connection");
		host.endpoint.Disconnect(*host.connection, static_cast<DisconnectId>(code));
		guest.Until([&] { return guest.failure.has_value(); }, "the end");
		CHECK(*guest.failure ==
			(reason ? "Disconnected from 127.0.0.1 port " + std::to_string(guest.port) + reason : ""));
	}
	CHECK_THROWS(Device().network.Join("my friend", 17493));
}

TEST_CASE("discovery: hosts are listed by their address, and nothing else is") {
	{
		engine::UdpSocket ear;
		ear.Bind(Discovery::port, false);
		CHECK(DiscoveryListener().FindLocalServers().empty()); // the port is taken
		DiscoveryBroadcast(17493).Send();
		// Four numbers with the low byte first: 100, 300 as 0x2c + 256, 500 as 0xf4 + 256, and the
		// port 17493 as 0x55 + 0x44 * 256. Zeros fill the datagram up to 512 bytes.
		std::vector<std::uint8_t> expected{0x64, 0, 0, 0, 0x2c, 1, 0, 0, 0xf4, 1, 0, 0, 0x55, 0x44};
		expected.resize(512);
		CHECK(ear.Receive(patienceSeconds * 1000).value().bytes == expected);
	}

	DiscoveryListener listener;
	const auto send = [](auto... numbers) {
		DataContainer datagram;
		datagram.Write(numbers...);
		const std::span<const std::uint8_t> bytes = datagram.ToArraySegment();
		engine::UdpSocket().SendTo("127.0.0.1", Discovery::port, {bytes.begin(), bytes.end()});
	};
	// The second host replaces the first, as both have the same address. The third datagram has
	// 501 in place of 500, and the int16 makes the last one two bytes shorter; neither is listed.
	send(100, 300, 500, 1500);
	send(100, 300, 500, 2000);
	send(100, 300, 501, 3000);
	send(100, 300, 500, std::int16_t{4000});
	Await(
		[&] { return !listener.FindLocalServers().empty() && listener.FindLocalServers()[0].port != 1500; }, "a host");
	CHECK(listener.FindLocalServers() == std::vector<DiscoveryListener::Host>{{"127.0.0.1", 2000}});

	Discovery::port = -1;
	CHECK_NOTHROW(DiscoveryBroadcast(17493).Send());
	Discovery::port = FreePort();
}

TEST_CASE("discovery: a host announces itself in each of its networks, with its address there") {
	// The source of the own addresses is global, so it is put back once the datagrams are out. The
	// listener has to exist before Send, because nothing keeps a datagram for a port that is not
	// bound.
	const auto others = std::exchange(Discovery::ownAddresses, [] {
		return std::vector<std::string>{"127.0.0.2", "127.0.0.3"};
	});
	DiscoveryListener listener;
	DiscoveryBroadcast(17493).Send();
	Discovery::ownAddresses = others;
	Await([&] { return listener.FindLocalServers().size() == 2; }, "both announcements");
	CHECK(listener.FindLocalServers() ==
		std::vector<DiscoveryListener::Host>{{"127.0.0.2", 17493}, {"127.0.0.3", 17493}});
}
