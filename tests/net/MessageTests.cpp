/*
 * Tests messages at the level of bytes, and Sync on top of them. A message starts with a header of
 * three bytes, one for its kind and two for the function id with the low byte first, and its
 * contents follow. Outbox takes the place of the network as the global route, so packets can be
 * compared without a connection.
 */
#include "net/Sync.h"

#include "foundation/Errors.h"
#include "model/actors/CallerWorld.h"
#include "model/items/ItemInfo.h"
#include "tests/model/GameContent.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

using Packet = std::vector<std::uint8_t>;

struct Outbox : IMessageRoute {
	std::vector<Packet> packets;
	std::vector<int> receivers, channels;

	explicit Outbox(NetworkMode mode) {
		// Mode and route are global, so only one Outbox may live at a time, and its destructor has
		// to reset both for the tests that follow.
		activeWorldNetMode = mode;
		Message::route = this;
	}
	virtual ~Outbox() {
		activeWorldNetMode = NetworkMode::SingleplayerClient;
		Message::route = nullptr;
	}
	void Send(const Message &message) override { SendTo(-1, message); }
	void SendTo(std::int32_t clientId, const Message &message) override {
		packets.emplace_back(message.RawToArraySegment().begin(), message.RawToArraySegment().end());
		receivers.push_back(clientId);
		channels.push_back(message.ChannelId());
	}
};

enum class Deed : std::uint8_t { Give = 9 };

} // namespace

TEST_CASE("message: one that arrived ends with its packet, whatever its buffer held before") {
	Message(ClientActions::TileUpdate).Write("somebody's earlier message");
	CHECK(!Message::FromPacket(Packet{3, 0}, 1));
	// 3 is the kind, 4 and 1 give 4 + 256 = 260, and only 7 is left to read. ReadShort therefore
	// fails although the reused buffer may hold more, and it has to leave the position alone for
	// ReadByte to get 7.
	Message message = Message::FromPacket(Packet{3, 4, 1, 7}, 2).value();
	CHECK(message.ExecuteType() == ExecuteMessageType::ExecuteOnWorld);
	CHECK(message.AuthorityType() == MessageAuthorityType::Client);
	CHECK(message.FunctionId() == 260);
	CHECK(message.fromId == 2);
	message.SeekBegin();
	CHECK_THROWS_AS(message.ReadShort(), OutOfRangeError);
	CHECK(message.ReadByte() == 7);
}

TEST_CASE("message: grows and packs below its header, and small ones use the same bytes again") {
	// The temporary is gone after this line; its address is only compared, not read through.
	const std::uint8_t *bytes = Message(ServerActions::ClientQuit).GetBuffer().data();
	Message sent(ClientActions::WorldChunk);
	CHECK(sent.GetBuffer().data() == bytes);
	for (std::int32_t i = 0; i < 1000; i++)
		sent.Write(i % 10);
	sent.Compress();
	CHECK(sent.RawToArraySegment().size() < 100);

	Message received = Message::FromPacket(sent.RawToArraySegment(), 0).value();
	// Readable before Decompress, because packing leaves the header alone.
	CHECK(received.FunctionId() == 11);
	received.Decompress();
	received.SeekBegin();
	for (std::int32_t i = 0; i < 1000; i++)
		REQUIRE(received.ReadInt() == i % 10);
	CHECK_THROWS_AS(received.ReadByte(), OutOfRangeError);
}

TEST_CASE("sync: hosts announce, guests ask, and who plays alone says nothing") {
	const Sync sync({ClientActions::ComponentSync, std::uint16_t{5}}, {ServerActions::ComponentSync, std::uint16_t{5}});
	const auto sayAll = [&] {
		sync.Announce(Deed::Give, true);
		sync.Inside(std::uint8_t{2}).Lossy().AnnounceTo(3, std::int16_t{-2});
		sync.AskHost(Deed::Give);
	};
	// After the header come 5 in two bytes, the value given to Inside, if there is one, and the
	// arguments: 9 for the Deed, 1 for true, and 254, 255 for -2 in 16 bits.
	for (const auto &[mode, packets] :
		{std::pair<NetworkMode, std::vector<Packet>>{NetworkMode::SingleplayerClient, {}},
			{NetworkMode::MultiplayerClient, {{1, 2, 0, 5, 0, 9}}},
			{NetworkMode::HostClient, {{3, 9, 0, 5, 0, 9, 1}, {3, 9, 0, 5, 0, 2, 254, 255}}}}) {
		const Outbox outbox(mode);
		sayAll();
		CHECK(outbox.packets == packets);
		if (mode == NetworkMode::HostClient) {
			CHECK(outbox.receivers == std::vector{-1, 3});
			CHECK(outbox.channels == std::vector{0, 1});
		}
	}
}

TEST_CASE("sync: a replay calls the function with what was announced") {
	LoadGameContent(); // because only stacks of known items can be read
	struct Receiver {
		int calls = 0;
		void Give(ItemInfo stack, engine::Vector2 at, const CallerWorld &caller, const std::string &why) {
			calls++;
			CHECK(stack == ItemInfo(ItemData(4), 12));
			CHECK((at.x == 1.5f && at.y == -2));
			CHECK(caller.ToText() == "Player:3");
			CHECK(why == "a gift");
		}
	} receiver;
	Message message = Sync(ClientActions::SyncPlayers)
						  .Compose(ItemInfo(ItemData(4), 12), engine::Vector2(1.5f, -2),
							  CallerWorld(CallerWorldType::Player, 3, nullptr, false), "a gift");
	message.SeekBegin();
	Replay(message, receiver, &Receiver::Give);
	// The checks in Give prove nothing unless it was really called.
	CHECK(receiver.calls == 1);
}
