#include "components/ChestWorldComponent.h"
#include "player/PlayerCharacter.h"
#include "world/WorldTime.h"
#include "world/sync/ChunkStreaming.h"

#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

// Makes a random change to the corner where four chunks meet, or to the clock, and steps once.
void Potter(Play &play, TolvarenRandom &random) {
	const char *const objects[] = {"air", "wooden_chest", "wooden_door", "wooden_chair", "respawn_fountain",
		"berry_bush_crop", "forest_berry_bush", "sapling"};
	World &world = play.GetWorld();
	const Vector2Int cell{random.NextInt(63, 65), random.NextInt(63, 65)};
	const Vector2 place(static_cast<float>(cell.x), static_cast<float>(cell.y));
	switch (random.NextInt(6)) {
	case 0:
		play.Place(objects[random.NextInt(std::ssize(objects))], cell, WorldTilemap::OBJECT_INDEX);
		break;
	case 1:
		play.Place(random.NextBool(3) ? "stone_spike_trap" : "grass", cell, WorldTilemap::FLOOR_INDEX);
		break;
	case 2:
		world.GetComponent<ChestWorldComponent>().AddChestItem(cell.x, cell.y, ItemData::Create("wood"), 1);
		break;
	case 3:
		world.Time().second += WorldTime::ScaleTime(300);
		break;
	default:
		play.Teleport(place);
		world.GetTileAsset(cell.x, cell.y, 2).OnPointerHitboxDown(cell.x, cell.y, play.Caller());
	}
	play.Steps();
}

} // namespace

TEST_CASE("Components: a guest ends up with the host's cells, whenever it joins and gets its chunks") {
	Play play({.mode = hosting, .floor = "grass"});
	// The digest depends on the order in which chunks get their first entry, so all get one before more guests join.
	for (const int x : {10, 100})
		for (const int y : {10, 100})
			play.Place("wooden_door", {x, y}).Place("wooden_chair", {x + 1, y}).Place("respawn_fountain", {x + 2, y});

	TolvarenRandom random(12);
	const auto potter = [&] {
		for (int step = 0; step < 40; step++)
			Potter(play, random);
	};

	std::vector<Play::Guest *> guests;
	for (int round = 0; round < 3; round++) {
		potter();
		// Takes back the chunks, as if the guest had not asked for any yet.
		Play::Guest &guest = *guests.emplace_back(&play.SeatGuest());
		std::erase_if(guest.received, [](const Play::Packet &packet) {
			return static_cast<ClientActions>(packet.Open().FunctionId()) == ClientActions::WorldChunk;
		});
		play.GetWorld().Streaming().ServerWelcome(guest.id);
		for (int chunk = 0; chunk < 4; chunk++) {
			potter();
			play.Hand(guest, ServerActions::RequestWorldChunk, chunk / 2, chunk % 2);
		}
	}
	potter();

	// Each message gets a step of its own, as on a slow line.
	int step = guests.back()->snapshot.step;
	for (Play::Packet &packet : guests.back()->received)
		packet.step = step++;

	const Digest host = play.Digest();
	for (const Play::Guest *guest : guests) {
		const Digest seen = play.ReplayAsGuest(*guest);
		CHECK(seen.tiles == host.tiles);
		CHECK(seen.components == host.components);
	}
}
