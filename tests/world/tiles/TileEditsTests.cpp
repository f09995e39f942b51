/*
 * Checks what a change to a tile sets off: messages to guests, textures of the neighbours, health,
 * loot, particles and quest listeners, and then the searches and the spawning that work on the
 * same layers. The tests call the world's Server methods directly and read the layers or the
 * messages that a guest has received. Within a test the steps build on each other, so their order
 * matters.
 */
#include "tests/Play.h"

#include "components/TileGrowthWorldComponent.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "model/actors/CallerWorld.h"
#include "model/actors/DamageProperties.h"
#include "model/tiles/TileContent.h"
#include "player/PlayerCharacter.h"
#include "world/tiles/TileQueries.h"
#include "world/tiles/TileSpawning.h"
#include "world/tiles/TileUpdate.h"
#include "world/view/TileHitEffects.h"
#include "world/view/WorldParticle.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

constexpr int floors = WorldTilemap::FLOOR_INDEX;
constexpr int blocks = WorldTilemap::BLOCK_INDEX;
constexpr int objects = WorldTilemap::OBJECT_INDEX;

// A letter for each update that the guest has received: P(lace), D(estroy), U(pdate) with its cell, H(it).
std::string TakeTileUpdates(Play::Guest &guest) {
	std::string told;
	for (Message &message : guest.Received(ClientActions::TileUpdate)) {
		const auto update = message.Read<TileUpdate>();
		// The number of the kind picks the letter, so this string has to keep the order of
		// TileUpdate::Kind.
		told += "PDUH"[static_cast<int>(update.kind)];
		if (update.kind == TileUpdate::Kind::Update)
			told += Format("{0}{1}", update.cell.x, update.cell.y);
	}
	guest.received.clear();
	return told;
}

} // namespace

TEST_CASE("tile edits: guests are told in order") {
	Play play({.mode = hosting});
	World &world = play.GetWorld();
	Play::Guest &guest = play.FirstGuest();
	const std::uint16_t stone = Play::TileId("stone", blocks);

	CHECK(world.ServerPlaceTile(0, 0, blocks, stone, play.Caller()));
	// Placing renews the textures of the three by three cells around the tile, column by column,
	// and tells the placing last. At this corner four of them lie inside the map. Destroying,
	// further down, tells the hit and the end before the renewal.
	CHECK(TakeTileUpdates(guest) == "U00U01U10U11P");
	// None of these six edits may reach the guest: the cell is taken, id 0 places nothing, x = -1
	// lies outside, the tile is the same already, (5, 5) holds no block, and x = 128 is one past
	// the last column.
	CHECK_FALSE(world.ServerPlaceTile(0, 0, blocks, stone, play.Caller()));
	CHECK_FALSE(world.ServerPlaceTile(1, 0, blocks, 0, play.Caller()));
	CHECK_FALSE(world.ServerPlaceTile(-1, 0, blocks, stone, play.Caller()));
	world.ServerSetTile(0, 0, blocks, stone, play.Caller());
	world.ServerDamageTile(5, 5, blocks, {.damage = 999}, 99, play.Caller());
	world.ServerDamageTile(128, 5, blocks, {.damage = 999}, 99, play.Caller());
	CHECK(TakeTileUpdates(guest) == "");

	world.ServerDamageTile(0, 0, blocks, {.damage = 999}, 99, play.Caller());
	CHECK(TakeTileUpdates(guest) == "HDU00U01U10U11");

	world.ServerUpdateTile(3, 4, blocks, 7);
	world.ServerUpdateTile(3, 4, objects, 7);
	// The cell is sent as two 32-bit numbers with the low byte first, 3 and 4, and the texture id
	// 7 comes last. The message for the object layer is two bytes longer, 22 against 20.
	CHECK(guest.received.at(0).bytes ==
		std::vector<std::uint8_t>{3, 0, 0, 2, 3, 0, 0, 0, 4, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 7});
	CHECK(guest.received.at(1).bytes.size() == 3 + 19);
}

TEST_CASE("tile edits: textures follow the neighbours, also at the edge") {
	Play play;
	World &world = play.GetWorld();
	for (const Vector2Int cell : {Vector2Int{127, 127}, {126, 127}, {126, 126}, {125, 126}})
		play.Place("stone", cell);
	const Tile &stone = world.GetTileAsset(127, 127, blocks);
	const auto shows = [&](int x, int y, int mask) {
		return world.GetTileTextureIDUnchecked(x, y, blocks) == stone.GetBitmapOutput(std::uint8_t(mask), 0, 0);
	};
	// In the mask, 2 stands for above, 4 for above right, 8 for left and 32 for below left, while
	// 16 and 64 are right and below. So (127, 127) sees (126, 127) as 8 and (126, 126) as 32, and
	// cells beyond the edge count as empty.
	CHECK(shows(127, 127, 8 | 32));
	CHECK(shows(126, 127, 16 | 32 | 64));
	CHECK(shows(126, 126, 2 | 4 | 8));
	play.Place("air", {126, 127});
	CHECK(shows(127, 127, 32));
	CHECK(shows(126, 126, 4 | 8));
}

TEST_CASE("tile edits: hits wear a tile down if they are strong enough") {
	Play play;
	World &world = play.Place("stone", {70, 64}).GetWorld();
	const Tile &stone = world.GetTileAsset(70, 64, blocks);
	const auto hit = [&](int damage, int power) {
		world.ServerDamageTile(70, 64, blocks, {.damage = damage}, std::int16_t(power), play.Caller());
		return world.Tilemap().Layer(blocks).tileHealth.At(70, 64).Get();
	};
	// Too little power leaves the health whole whatever the damage, but the tile still pops.
	CHECK(hit(999, stone.minimumDamagePower - 1) == stone.health);
	CHECK(world.HitEffects().GetPop(70, 64, blocks).size > 0);
	CHECK(hit(stone.health - 1, stone.minimumDamagePower) == 1);
	hit(1, stone.minimumDamagePower);
	CHECK(play.Tile({70, 64}) == "air");
	CHECK(world.Particles().QueuedParticles().size() == 1);
	CHECK(play.Steps().Lying("stone_block") == 1);

	// Far from the camera a tile breaks without particles but with loot. A tile that Place replaces gives neither.
	play.Place("stone", {94, 64}).Place("stone", {70, 64}).Place("air", {70, 64});
	world.ServerSetTile(94, 64, blocks, 0, CallerWorld::empty);
	CHECK(world.Particles().QueuedParticles().size() == 1);
	CHECK(play.Steps().Lying("stone_block") == 2);
}

TEST_CASE("tile edits: each device counts its own player's for quests, and a guest changes nothing") {
	Play play({.mode = hosting});
	std::string counted;
	const Subscription placed =
		TileContent::placeTileListener.Listen([&](int id, int) { counted += Format("+{0}", id); });
	const Subscription broken =
		TileContent::destroyTileListener.Listen([&](int id, int) { counted += Format("-{0}", id); });
	const CallerWorld guest = play.FirstGuest().Player().Caller();
	play.GetWorld().ServerSetTile(70, 70, blocks, 1, play.Caller());
	play.GetWorld().ServerSetTile(70, 70, blocks, 2, guest);
	play.GetWorld().LimitedServerSetTile(70, 70, blocks, 3, guest);
	play.GetWorld().ServerSetTile(70, 70, blocks, 4, play.Caller());
	// The guest's edits are carried out, as the -3 shows, but not counted here. A tile that
	// replaces another counts as a break and then a placing. The exchange empties the log for the
	// guest's turn.
	CHECK(std::exchange(counted, "") == "+1-3+4");

	const Digest host = play.Steps().Digest();
	CHECK(play.ReplayAsGuest() == host);
	// On the guest's side just his own plain edit counts, 2 in the place of 1; the limited one
	// does not.
	CHECK(counted == "-1+2");
	play.GetWorld().ServerSetTile(70, 70, blocks, 1, play.Caller());
	play.GetWorld().ServerDamageTile(70, 70, blocks, {.damage = 999}, 99, play.Caller());
	play.GetWorld().ServerUpdateTile(70, 70, blocks, 9);
	CHECK(play.Digest() == host);
}

TEST_CASE("tile queries: the nearest cell of a lopsided square") {
	Play play;
	const TileQueries queries(play.GetWorld());
	const std::uint16_t stone = Play::TileId("stone", blocks);
	play.Place("stone", {12, 10}).Place("stone", {10, 12});
	// The square reaches from -range to range - 1: with 2 it covers 8 to 11, which leaves out 12
	// but takes in 8. Of the two stones at equal distance, the one with the smaller x is found.
	CHECK_FALSE(queries.FindClosestTile({10, 10}, 2, stone, blocks));
	CHECK(queries.FindClosestTile({10, 10}, 3, stone, blocks) == Vector2Int{10, 12});
	play.Place("stone", {8, 10});
	CHECK(queries.FindClosestTile({10, 10}, 2, stone, blocks) == Vector2Int{8, 10});
	CHECK_FALSE(queries.FindClosestTile({-50, 10}, 3, stone, blocks));

	play.Place("water", {10, 10}).Place("grass", {10, 8}, floors);
	CHECK(queries.FindClosestBreakableTile({10, 10}, 3, floors, 99) == Vector2Int{10, 8});
	CHECK_FALSE(queries.FindClosestBreakableTile({10, 10}, 3, blocks, -1));

	auto &growth = play.GetWorld().GetComponent<TileGrowthWorldComponent>();
	play.Place("forest_berry_bush", {21, 20}).Place("forest_berry_bush", {22, 20});
	const std::string &tag = play.GetWorld().GetTileAsset(21, 20, objects).tag.at(0);
	growth.ServerUpdateTileGrowthPoint({21, 20, objects}, 0);
	growth.ServerUpdateTileGrowthPoint({22, 20, objects}, 1);
	CHECK(queries.FindClosestTile({20, 20}, 3, tag, objects) == Vector2Int{21, 20});
	CHECK(queries.FindClosestGrowableTile({20, 20}, 3, tag, objects, 1) == Vector2Int{22, 20});
}

TEST_CASE("tile spawning: scrap comes up in the snow, at night, once its boss is beaten") {
	Play play({.width = 64, .floor = "snow"});
	World &world = play.GetWorld();
	const auto comesUp = [&] {
		for (int step = 0; step < 100'000; step++)
			TileSpawning(world).RunTileSpawning();
		// A radius of 32 around the middle takes in x from 0 to 63, the whole width.
		return TileQueries(world)
			.FindClosestTile({32, 32}, 32, Play::TileId("cryo_scrap", objects), objects)
			.has_value();
	};
	play.SetHour(23);
	CHECK_FALSE(comesUp());
	world.Entities().RegisterDefeatedEntity("didedodez");
	play.SetHour(12);
	CHECK_FALSE(comesUp());
	play.SetHour(23);
	// Tested last, because scrap that has come up would still be found by a later search.
	CHECK(comesUp());
}
