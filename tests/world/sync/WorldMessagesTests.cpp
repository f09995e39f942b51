/*
 * Checks the messages between host and guests in both directions: broken ones, random ones, chunks
 * on request and the snapshot for a guest who joins. Hand delivers a message, the next step
 * handles it, and Received or SentToHost shows the answers. ReplayAsGuest builds a guest's world
 * from the messages the guest got; where its digest equals the host's, the two are in step. A
 * replay also replaces a world that a bad message has broken.
 */
#include "tests/Play.h"

#include "foundation/Format.h"
#include "model/actors/CallerWorld.h"
#include "player/WorldPlayer.h"
#include "world/tiles/TileUpdate.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Mostly small numbers, which pass more checks than large ones.
template<class Action> Message Garbage(int action, TolvarenRandom &random) {
	Message message(static_cast<Action>(action));
	for (int left = random.NextInt(48); left > 0; left--)
		message.WriteByte(random.NextBool(6) ? random.NextByte() : random.NextBool(3) ? random.NextByte(0, 12) : 0);
	return message;
}

} // namespace

TEST_CASE("world messages: a guest who sends what cannot be read is sent away") {
	Play play({.width = 64, .mode = hosting});
	// Actions 0 to 9 exist but lack their contents here, while 10 and 65535 are no actions at all.
	for (const int action : {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 65535}) {
		CAPTURE(action);
		const Play::Guest &guest = play.SeatGuest();
		play.Hand(guest, static_cast<ServerActions>(action)).Steps();
		CHECK(guest.disconnected == DisconnectId::UNAUTHORIZED_MESSAGE);
		// The host and the first guest remain; the sender is gone after the same step.
		CHECK(play.GetWorld().Players().PlayerCount() == 2);
	}
	CHECK_FALSE(play.FirstGuest().disconnected);
}

TEST_CASE("world messages: whatever a guest sends, the host plays on") {
	Play play({.width = 64, .mode = hosting});
	// A fixed seed gives the same messages in each run, so a failure can be repeated.
	TolvarenRandom random(1);
	const Play::Guest *sender = &play.SeatGuest();
	for (int i = 0; i < 3000; i++) {
		play.Hand(Garbage<ServerActions>(i % 10, random), sender->id).Steps();
		if (sender->disconnected)
			sender = &play.SeatGuest(sender->guid);
	}
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
}

TEST_CASE("world messages: whatever a host sends, the worst is an error") {
	Play play({.width = 64, .mode = hosting});
	play.Give("wood").Spawn("skeleton", {40, 32});
	play.ReplayAsGuest();
	TolvarenRandom random(1);
	int errors = 0;
	for (int i = 0; i < 690; i++)
		try {
			play.Hand(Garbage<ClientActions>(i % 23, random), 0).Steps();
		} catch (const Error &) {
			errors++;
			// A world whose step has failed makes no further steps, so the next message needs a
			// new one.
			play.ReplayAsGuest();
		}
	CHECK(errors >= 30); // one of the 23 actions does not exist, so its 690 / 23 messages all fail
}

TEST_CASE("world messages: a guest stores no cell and no chunk that cannot be") {
	Play play({.width = 64, .mode = hosting});
	const Digest before = play.ReplayAsGuest();
	const auto isRefused = [&](const Message &message) {
		CHECK_THROWS(play.Hand(message, 0).Steps());
		// The error alone is not enough: the tiles must be untouched as well, with no half-stored
		// update left behind.
		CHECK(play.Digest().tiles == before.tiles);
		play.ReplayAsGuest();
	};
	// The cells of this world run from 0 to 63 and its layers from 0 to 2. Three updates miss
	// these ranges by one, and the last has a proper cell but a tile that does not exist.
	for (const TileUpdate &update : {TileUpdate{.cell = {64, 0, 2}, .id = 1}, {.cell = {0, -1, 0}, .id = 1},
			 {.cell = {0, 0, 3}, .id = 1}, {.cell = {0, 0, 2}, .offset = {9, 9}, .id = 999}}) {
		Message message(ClientActions::TileUpdate);
		message.Write(update);
		isRefused(message);
	}
	// With a width of 64 there is only chunk (0, 0). The third case names it rightly but starts
	// with tile 999.
	for (const auto &[x, firstId] : {std::pair{1, 1}, {-1, 1}, {0, 999}}) {
		Message message(ClientActions::WorldChunk);
		message.Write(x, 0, firstId);
		// Gives the chunk a body to read, so that the refusal comes from its place or its tile and
		// not from a short message.
		message.WriteEmpty(50'000);
		message.Compress();
		isRefused(message);
	}
}

TEST_CASE("chunk streaming: each guest gets each chunk once") {
	Play play({.mode = hosting});
	play.Place("stone", {65, 3});
	Play::Guest &guest = play.SeatGuest();
	play.Hand(guest, ServerActions::RequestWorldChunk, 1, 0)
		.Hand(guest, ServerActions::RequestWorldChunk, 2, -1)
		.Steps();
	// The world has four chunks. The one asked for again is not sent twice, and the one outside
	// the world is passed over without sending the guest away.
	CHECK(guest.Received(ClientActions::WorldChunk).size() == 4);
	CHECK_FALSE(guest.disconnected);

	// A later guest with the same id gets all chunks anew.
	const Play::Guest &next = play.Leave(guest).Steps().SeatGuest();
	REQUIRE(next.id == guest.id);
	std::vector<Message> chunks = next.Received(ClientActions::WorldChunk);
	Message &chunk = chunks.at(2);
	chunk.position = chunk.GetLength();
	chunk.Decompress();
	chunk.SeekBegin();
	CHECK(chunk.Read<Vector2Int>() == Vector2Int{1, 0});
	// Cell (65, 3) is (1, 3) within the chunk, and cells are stored column by column, so 1 * 64 +
	// 3 = 67 blocks come before it.
	chunk.position += 64 * 64 * 3 + (1 * 64 + 3) * 2; // skips 3 bytes per floor, and 2 per block before (1, 3)
	CHECK(chunk.ReadUShort() == Play::TileId("stone", WorldTilemap::BLOCK_INDEX));

	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest(next) == host);
}

TEST_CASE("chunk streaming: a guest asks once for those around its camera") {
	Play play({.width = 256, .mode = hosting});
	Play::Guest &guest = play.FirstGuest();
	const auto asked = [&] {
		std::vector<Vector2Int> chunks;
		for (Message &request : play.SentToHost(ServerActions::RequestWorldChunk))
			chunks.push_back(request.Read<Vector2Int>());
		return chunks;
	};
	play.ReplayAsGuest();
	CHECK(play.GetWorld().AreChunksInViewLoaded());
	play.Steps(10);
	// Ten steps have passed and each chunk in view was asked for once.
	CHECK(asked() == std::vector<Vector2Int>{{1, 2}, {2, 2}, {1, 1}, {2, 1}});
	play.Teleport({10, 100}).Steps(10);
	CHECK(asked().size() == 6);

	// Takes the chunks out of the recorded messages, so the replay below is that of a guest still
	// waiting for them.
	std::erase_if(guest.received, [](const Play::Packet &packet) {
		return packet.Open().FunctionId() == static_cast<std::uint16_t>(ClientActions::WorldChunk);
	});
	play.ReplayAsGuest();
	CHECK_FALSE(play.GetWorld().AreChunksInViewLoaded());
}

TEST_CASE("join snapshot: one who comes late finds all that is there") {
	Play play({.mode = hosting});
	play.Give("wood", 7).Wear("iron_helmet").Place("wooden_door", {70, 70}).Place("wooden_chest", {71, 70});
	play.Spawn("skeleton", {90, 64});
	const Play::Guest &late = play.SeatGuest();
	const Digest host = play.Steps().Digest();
	CHECK(play.ReplayAsGuest(late) == host);
	CHECK(play.GetWorld().Players().localPlayerId == late.id);
	// The world belongs to the host, so a guest's copy must not be saved.
	CHECK_FALSE(play.GetWorld().canSave);

	// The same rule as for a new world: 65 is no multiple of 64, and 8192 is too long.
	for (const int side : {0, -64, 65, 8192}) {
		Message snapshot(ClientActions::TileUpdate);
		snapshot.Write(1, side, 64, 3);
		snapshot.Compress();
		CHECK_THROWS_WITH(play.FreshWorld().LoadWorldDataPacket(snapshot),
			Format("The world has an impossible size: {0} x 64", side).c_str());
	}
}
