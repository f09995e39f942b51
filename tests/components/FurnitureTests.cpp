/*
 * Checks doors, chairs, fountains and traps by the texture of their tiles, by where the player can
 * go and by its health. Most tests act as a host, take a digest, and then compare it with what a
 * replaying guest or a loaded save ends up with. The last two tests feed a world bad messages or
 * tiles without records, which must neither be accepted blindly nor stop play.
 */
#include "components/RespawnPointWorldComponent.h"
#include "components/TileValueComponent.h"
#include "entities/WorldEntity.h"
#include "entities/combat/ICombat.h"
#include "io/DataContainer.h"
#include "io/TagCompound.h"
#include "model/actors/Entity.h"
#include "player/PlayerCharacter.h"

#include "tests/Play.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

int ObjectTexture(const Play &play, Vector2Int cell) {
	return play.GetWorld().GetTileTextureIDUnchecked(cell.x, cell.y, WorldTilemap::OBJECT_INDEX);
}

// Returns the texture that the object gets.
int Build(Play &play, const char *object, Vector2Int cell) {
	// The caller tells the tile where the builder stands. Play::Place gives no such hint, and the
	// tiles set that way below get texture 0.
	play.GetWorld().ServerSetTile(cell.x, cell.y, 2, Play::TileId(object, 2), play.Caller());
	return ObjectTexture(play, cell);
}

// Animated tiles replace the stored texture when they are drawn, so traps and fountains must be
// read here and not through ObjectTexture.
int DrawnTexture(const Play &play, Vector2Int cell, int layer) {
	const Tile &tile = play.GetWorld().GetTileAsset(cell.x, cell.y, layer);
	std::uint8_t texture = play.GetWorld().GetTileTextureIDUnchecked(cell.x, cell.y, layer);
	if (tile.HasAnimation(cell.x, cell.y))
		tile.AnimationModifyDrawSettings(cell.x, cell.y, texture);
	return texture;
}

} // namespace

TEST_CASE("Furniture: doors follow their wall or else the builder, and chairs turn by the builder's side") {
	Play play({.mode = hosting});
	// The builder stands at (64, 64). With no wall around, a door to the side gets texture 0 and a
	// door above or below gets 2.
	CHECK(Build(play, "wooden_door", {66, 64}) == 0);
	CHECK(Build(play, "wooden_door", {64, 66}) == 2);
	// Walls to the left and right give 2, though the builder's side alone would give 0. The next
	// line is the reverse case.
	CHECK(Build(play.Place("wood", {69, 64}).Place("wood", {71, 64}), "wooden_door", {70, 64}) == 2);
	CHECK(Build(play.Place("wood", {64, 69}).Place("wood", {64, 71}), "wooden_door", {64, 70}) == 0);
	CHECK(ObjectTexture(play.Place("wooden_door", {64, 60}), {64, 60}) == 0);
	// The chair left of the builder gets 1 and the snowman on the right gets 0. The last snowman
	// is on the left but has no builder, so it stays at 0.
	CHECK(Build(play, "wooden_chair", {62, 64}) == 1);
	CHECK(Build(play, "frostle_the_snowman", {67, 64}) == 0);
	CHECK(ObjectTexture(play.Place("frostle_the_snowman", {61, 64}), {61, 64}) == 0);

	const Play::Guest &late = play.SeatGuest();
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
	CHECK(play.ReplayAsGuest(late) == host);
	const Digest loaded = play.SaveAndLoad();
	CHECK(loaded.tiles == host.tiles);
	CHECK(loaded.components == host.components);
}

TEST_CASE("Doors: stop bodies and paths until a tap opens them, and do not close on anybody") {
	Play play({.mode = hosting});
	const Vector2Int door{66, 64};
	// Asks the path finder whether a walker may step from the cell beside the door into it; null
	// stands for a walker without tags.
	const auto isWalkable = [&](const TagCompound *walker) {
		std::int32_t penalty;
		return play.GetWorld().Entities().IsWalkableFrom(walker, {65, 64}, door, penalty);
	};
	TagCompound handy;
	handy.SetSerialize("can_open_door", true);

	CHECK(ObjectTexture(play.Place("wooden_door", door).Tap({66, 64}), door) == 0); // too far
	play.Walk({1, 0}).Seconds(1.5f).Walk({});
	// The closed door stops the player short of its cell, which also brings the player close
	// enough for the next tap.
	CHECK(play.Player().GetPosition().x < 66);
	CHECK_FALSE(isWalkable(nullptr));
	CHECK(isWalkable(&handy));

	CHECK(ObjectTexture(play.Tap({66, 64}), door) == 1);
	CHECK(isWalkable(nullptr));
	// The player stands in the doorway, so the tap must leave the door open.
	CHECK(ObjectTexture(play.Teleport({66, 64}).Steps(2).Tap({66, 64}), door) == 1);
	play.Teleport({65.5f, 64}).Walk({1, 0});
	// Passing 66.7 shows that the player has crossed the cell and not just entered it.
	CHECK(play.Until([&] { return play.Player().GetPosition().x > 66.7f; }, 2));
	const Digest host = play.Walk({}).Digest();
	CHECK(play.ReplayAsGuest() == host);

	play.SaveAndLoad();
	CHECK(isWalkable(nullptr));
	// The tap comes from the cell beside the door, so nobody is in the way and it closes.
	CHECK(ObjectTexture(play.Teleport({65, 64}).Steps().Tap({66, 64}), door) == 0);
}

TEST_CASE("Fountains: a player comes back at the one that was tapped last") {
	Play play({.mode = hosting});
	const auto home = [&] {
		return play.GetWorld().GetComponent<RespawnPointWorldComponent>().GetRespawnPoint(play.Player());
	};
	// Stands on the fountain before tapping it, because a tap from the next cell does nothing, as
	// the check after it shows.
	const auto visit = [&](Vector2 place) { play.Teleport(place).Steps().Tap(place); };
	play.Place("respawn_fountain", {70, 64}).Place("respawn_fountain", {80, 64});
	play.Teleport({69, 64}).Steps().Tap({70, 64});
	CHECK_FALSE(home());

	visit({70, 64});
	visit({80, 64});
	// Choosing the second fountain stops the first, as only one is kept for a player.
	CHECK(DrawnTexture(play, {70, 64}, 2) == 0);
	CHECK(DrawnTexture(play, {80, 64}, 2) >= 1);
	// Dies far from both fountains, so waking up at (80, 64) can only come from the choice.
	play.Teleport({60, 60}).Player().Kill({});
	REQUIRE(play.Until([&] { return !play.Player().IsDead(); }));
	CHECK(play.Player().GetPositionIndex() == Vector2Int{80, 64});

	const Play::Guest &late = play.SeatGuest();
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest().components == host.components);
	CHECK(play.ReplayAsGuest(late).components == host.components);
	CHECK(DrawnTexture(play, {80, 64}, 2) == 0); // a fountain flows only for the player who tapped it
	CHECK(play.SaveAndLoad().components == host.components);
	CHECK(play.Player().GetPositionIndex() == Vector2Int{80, 64});

	SUBCASE("a second tap lets go") {
		visit({80, 64});
		CHECK_FALSE(home());
	}
	SUBCASE("so does its end") {
		// Loading afterwards shows that the removed fountain does not come back from the save.
		play.Place("air", {80, 64}).SaveAndLoad();
		CHECK_FALSE(home());
	}
	SUBCASE("nobody wakes up in a wall") {
		play.Place("stone", {80, 64});
		// The fountain is still chosen, so home has a value, but it is the start point and not the
		// blocked cell. With the fountain gone there is no value at all.
		CHECK(home() == Vector2{64, 64});
		CHECK(DrawnTexture(play, {80, 64}, 2) >= 4);
	}
}

TEST_CASE("Traps: stab who still stands on them a moment later, and then rest") {
	Play play({.mode = hosting});
	const Vector2Int trap{70, 64};
	const auto spikesAreOut = [&] { return DrawnTexture(play, trap, WorldTilemap::FLOOR_INDEX) == 1; };
	const int health = play.Player().GetHealth();
	play.Place("stone_spike_trap", trap).Seconds(0.5f);
	CHECK_FALSE(spikesAreOut());

	// Steps on the trap just long enough to set it off and leaves before the spikes come out, so
	// this first stab costs no health.
	play.Teleport({70, 64.2f}).Steps(3).Teleport({73, 64});
	REQUIRE(play.Until(spikesAreOut, 0.2f));
	// Back on the trap, the player is spared for 1.9 seconds while it rests. The second stab
	// follows within another 0.4 seconds and costs 20 health.
	play.Teleport({70, 64.2f}).Seconds(1.9f);
	CHECK(play.Player().GetHealth() == health);
	CHECK_FALSE(spikesAreOut());
	REQUIRE(play.Until(spikesAreOut, 0.4f));
	CHECK(play.Player().GetHealth() == health - 20);

	// Taken while the spikes are out, so the replay and the load must also keep the trap's moment
	// in its cycle.
	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
	CHECK(spikesAreOut());
	CHECK(play.SaveAndLoad().components == host.components);
	CHECK(spikesAreOut());
}

TEST_CASE("Traps: creatures set them off too") {
	Play play;
	// Keeps the player off the traps, so only the skeleton can set them off.
	play.Teleport({64, 40});
	// A field of 25 traps around the skeleton means that it stands on one even if it wanders.
	for (int x = 68; x <= 72; x++)
		for (int y = 62; y <= 66; y++)
			play.Place("stone_spike_trap", {x, y});
	const auto skeleton = play.Spawn<ICombat>("skeleton", {70, 64});
	CHECK(play.Until([&] { return skeleton->GetHealth() < skeleton->GetStats().maxHealth; }, 1));
}

TEST_CASE("Components: a guest takes no cell, slot or count on trust") {
	Play play({.mode = hosting});
	play.Place("wooden_chest", {65, 64}).Steps().ReplayAsGuest();
	// Builds a message as the host would send it and lets the component read it from the start.
	// Values are written with the width of their type, so the callers must pass the exact types.
	const auto hear = [&](std::uint16_t component, std::uint8_t type, const auto &...values) {
		DataContainer message;
		message.Write(type, values...);
		message.SeekBegin();
		play.GetWorld().GetComponent(component).ReceiveServerComponentSyncMessage(message);
	};
	// A plain 1 would be written as an int and shift the fields after it.
	const std::int16_t one = 1;
	// A chest size of 41 or 0 is refused.
	CHECK_THROWS(hear(0, 2, 70, 70, 41));
	CHECK_THROWS(hear(0, 2, 70, 70, 0));
	CHECK_THROWS(hear(0, 2, 128, 70, 40));
	// Slots 40 and -1 lie one past either end of a chest with 40 slots.
	CHECK_THROWS(hear(0, 7, 65, 64, 40, one, one));
	CHECK_THROWS(hear(0, 7, 65, 64, -1, one, one));
	CHECK_THROWS(hear(0, 7, 65, 64, 0, one, std::uint16_t{9999}));
	CHECK_THROWS(hear(1, 0, TilePosition{70, 70, 3}));
	CHECK_THROWS(hear(1, 7, std::uint16_t{999}, 2, 0));
	CHECK_THROWS(hear(2, 1, TilePosition{-1, 70, 2}, std::uint8_t{1}));
	CHECK_THROWS(hear(4, 1, TilePosition{70, 70, 2}, "nobody"));
	CHECK_THROWS_WITH(hear(6, 5, TilePosition{70, 70, 0}, 1.0), "Cannot activate client trap");

	// A guest accepts the state of a door whose tile is missing, and ignores unknown kinds of messages.
	hear(2, 1, TilePosition{70, 70, 2}, std::uint8_t{3});
	CHECK(play.GetWorld().GetComponent<DoorWorldComponent>().TryGetValue({70, 70, 2}) == 3);
	// Kind 99 is one that the components listed here do not know.
	for (const std::uint16_t component : {0, 1, 2, 3, 4, 6})
		CHECK_NOTHROW(hear(component, 99));
}

TEST_CASE("Components: a door or a trap that has come before its record is harmless") {
	Play play;
	WorldTilemap &map = play.GetWorld().Tilemap();
	// Writes the tile numbers straight into the map, past the code that would create a record for
	// the door and the trap.
	map.Layer(2).tileID.At(65, 64) = Play::TileId("wooden_door", 2);
	map.Layer(0).tileID.At(66, 64) = Play::TileId("stone_spike_trap", 0);
	CHECK(DrawnTexture(play, {66, 64}, 0) == 0);
	play.Walk({1, 0});
	// The door without a record does not block: the player walks through it and onto the trap.
	CHECK(play.Until([&] { return play.Player().GetPosition().x > 66; }, 2));
}
