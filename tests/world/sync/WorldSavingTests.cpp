/*
 * Checks saving and loading, and the two ways to mend a file, Fix and Migrate. The usual path is
 * to take the bytes of a good world, damage them through Altered, see the load fail, pass them
 * through Rewritten and load the result, which must match a digest taken before the damage.
 * Loading and mending use a new world, so references into the earlier one must not be used after
 * that.
 */
#include "tests/Play.h"

#include "components/ChestWorldComponent.h"
#include "components/EntityUserInterfaceWorldComponent.h"
#include "components/RespawnPointWorldComponent.h"
#include "engine/system/Input.h"
#include "entities/ItemEntity.h"
#include "entities/WorldEntity.h"
#include "io/ByteReader.h"
#include "io/TagWorldSave.h"
#include "model/Assets.h"
#include "model/actors/CallerWorld.h"
#include "model/actors/DamageProperties.h"
#include "player/PlayerInfo.h"
#include "villages/ElfEntity.h"
#include "world/WorldTime.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

using FileBytes = std::vector<std::uint8_t>;

// Decodes the whole file, changes the document and encodes it again, so the result is a
// well-formed file in which only the altered values are wrong.
FileBytes Altered(const FileBytes &file, const std::function<void(TagWorldSave &)> &alter) {
	TagWorldSave document;
	ByteReader reader(file);
	document.ReadReplaceAll(reader, true);
	alter(document);
	return Play::BytesOf(document);
}

// The member to run may be Load, Fix or Migrate. The bytes come from the save that it leaves in
// the world, without a step or another save in between, and an error from it goes on to the
// caller.
FileBytes Rewritten(Play &play, const FileBytes &file, void (World::*read)(ByteReader &)) {
	World &world = play.FreshWorld();
	ByteReader reader(file);
	(world.*read)(reader);
	return Play::BytesOf(world.CachedSave());
}

} // namespace

TEST_CASE("world saving: a world goes on where it was, and keeps what it does not know") {
	Play play({.height = 64, .floor = "grass", .seed = "abc"});
	play.Place("forest_tree", {3, 4}).SavedBytes();
	// These changes follow the first save, because later saves write only the changed cells.
	play.Place("stone", {127, 63}).Place("rock", {5, 5}).SetHour(15);
	play.GetWorld().ServerDamageTile(127, 63, WorldTilemap::BLOCK_INDEX, {.damage = 1}, 99, CallerWorld::empty);
	const std::int16_t health = play.GetWorld().Tilemap().Layer(WorldTilemap::BLOCK_INDEX).tileHealth.At(127, 63);
	const Digest before = play.Digest();
	// A key unknown to the world, which has to survive the load and the next save.
	const FileBytes file =
		Altered(play.SavedBytes(), [](TagWorldSave &save) { save.PlaceHolder("from_the_future", 42); });
	const std::vector<std::int32_t> random = play.GetWorld().Random().GetState();

	ByteReader reader(file);
	// Loaded without players or steps, which could draw numbers before the state is compared.
	play.FreshWorld().Load(reader);
	CHECK(play.GetWorld().Random().GetState() == random);

	CHECK(play.Load(file).tiles == before.tiles);
	World &world = play.GetWorld();
	CHECK(world.name == "Play");
	CHECK(world.seed == "abc");
	CHECK(world.Time().DayHour() == doctest::Approx(15).epsilon(0.001));
	CHECK(world.Tilemap().Layer(WorldTilemap::BLOCK_INDEX).tileHealth.At(127, 63) == health);
	// The unknown value has to come out of a new save, not merely out of the file that was read.
	play.SavedBytes();
	CHECK(world.CachedSave().GetDeserializeCompound<std::int32_t>("from_the_future") == 42);
}

TEST_CASE("world saving: the block of tiles stands still between two saves") {
	Play play({.width = 64});
	play.SavedBytes();
	const FileBytes block = play.GetWorld().CachedSave().GetTileData();
	play.Place("stone", {1, 1}).Steps();
	// The stone is in the world but not yet in the block: the cached save changes only when a save
	// is made.
	CHECK(play.GetWorld().CachedSave().GetTileData() == block);
	play.GetWorld().canSave = false;
	// With canSave off even a direct call leaves the block as it was.
	play.GetWorld().Save();
	CHECK(play.GetWorld().CachedSave().GetTileData() == block);
}

TEST_CASE("world saving: after each minute, and at a key") {
	Play play({.width = 64});
	CHECK(play.Seconds(59).quickSaves == 0);
	CHECK(play.Seconds(2).quickSaves == 1);
	engine::Input::Feed({.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::H});
	// The save at the key starts the minute again. It came at about 61 seconds, so at 120.5 the
	// next is not due yet; without the new start there would be a third save at 120. One second
	// later 60 seconds have passed since the key.
	CHECK(play.Seconds(59.5f).quickSaves == 2);
	CHECK(play.Seconds(1).quickSaves == 3);
}

TEST_CASE("world saving: a tile that does not exist fails the load, and a repair removes it") {
	Play play({.width = 64});
	const Digest before = play.Place("stone", {9, 9}).SetHour(15).Digest();
	const FileBytes damaged = Altered(play.SavedBytes(), [](TagWorldSave &save) {
		TagWorldSave::Cell cell;
		// Written straight into the file's tile data, since the game itself would have to place a
		// tile that exists.
		cell.layers[WorldTilemap::OBJECT_INDEX] = {999, 200, 5};
		save.WriteTileData(20, 30, cell);
	});
	CHECK_THROWS_WITH(play.Load(damaged), "There is no tile 999 on layer 2");
	// The cell was empty before the damage and is empty again, while the stone and the hour stay
	// as they were.
	CHECK(play.Load(Rewritten(play, damaged, &World::Fix)).tiles == before.tiles);
	CHECK(play.GetWorld().Time().DayHour() == doctest::Approx(15).epsilon(0.001));
}

TEST_CASE("world saving: a repair forgets what was known of the cells that have lost their tile, and of no others") {
	// The subcases run the whole test twice: the tile is lost either to an unknown id or to a real
	// tile that keeps no such records.
	std::uint16_t lostTo = 999;
	SUBCASE("to one that does not exist") {}
	SUBCASE("to a rock") {
		lostTo = 4;
	}
	const char *const kinds[] = {"wooden_chest", "wooden_door", "wooden_chair", "respawn_fountain", "sapling"};
	Play play({.width = 64, .floor = "grass"});
	const auto furnish = [&](int y) {
		// The kinds stand in every second column, so the fountain, at index 3, is at x = 6.
		for (int i = 0; i < std::ssize(kinds); i++)
			play.Place(kinds[i], {2 * i, y});
	};
	auto &fountains = play.GetWorld().GetComponent<RespawnPointWorldComponent>();
	furnish(5);
	fountains.SetRespawnPoint({6, 5, WorldTilemap::OBJECT_INDEX}, play.Player());
	// The fountain in row 5 is used and released, so it has a past that the repair must leave
	// alone.
	fountains.UnSetRespawnPoint({6, 5, WorldTilemap::OBJECT_INDEX}, play.Player());
	// Taken before row 9 is furnished: the mended world must know of row 5 and nothing of row 9.
	const Digest before = play.Digest();
	furnish(9);
	fountains.SetRespawnPoint({6, 9, WorldTilemap::OBJECT_INDEX}, play.Player());
	const FileBytes damaged = Altered(play.SavedBytes(), [&](TagWorldSave &save) {
		for (int i = 0; i < std::ssize(kinds); i++) {
			TagWorldSave::Cell cell = save.ReadTileData(2 * i, 9);
			// Only the id changes, and the components still hold their records for these cells,
			// which now belong to nothing.
			cell.layers[WorldTilemap::OBJECT_INDEX].id = lostTo;
			save.WriteTileData(2 * i, 9, cell);
		}
	});
	for (const auto mend : {&World::Fix, &World::Migrate}) {
		CHECK(play.Load(Rewritten(play, damaged, mend)).components == before.components);
		// The row can be furnished again, which a record left behind for one of its cells could
		// prevent.
		CHECK_NOTHROW(furnish(9));
	}
}

TEST_CASE("world saving: a chest with an item that does not exist fails the load, and a repair takes only that") {
	Play play({.width = 64});
	auto &chests = play.Place("wooden_chest", {5, 5}).GetWorld().GetComponent<ChestWorldComponent>();
	chests.SetChestItem(5, 5, {"wood", 3}, 0);
	const Digest before = play.Digest();
	// The digest above has only the wood, so the repair must empty slot 1 and keep slot 0.
	chests.SetChestItem(5, 5, {ItemData(9999), 1}, 1);
	const FileBytes damaged = play.SavedBytes();
	CHECK_THROWS_WITH(play.Load(damaged), "Chest slot 1 holds item 9999, which does not exist");
	CHECK(play.Load(Rewritten(play, damaged, &World::Fix)).components == before.components);
}

TEST_CASE("world saving: a player with an item that does not exist fails the load, and a repair takes only that") {
	Play play({.width = 64});
	const Digest before = play.Give("wood", 3).Digest();
	const FileBytes good = play.SavedBytes();
	// Each pass damages the good file anew, so exactly one place is bad at a time and each must be
	// found by itself.
	for (int place = 0; place < 5; place++) {
		CAPTURE(place);
		const FileBytes damaged = Altered(good, [place](TagWorldSave &save) {
			auto records = save.GetDeserializeCompound<TagList<PlayerInfo>>("world_player");
			PlayerInfo &record = records.at(0);
			// Of the lists the last slot is taken, which a check that stops early would miss.
			ItemInfo *stacks[] = {&record.inventoryItems.back(), &record.helmetItem, &record.chestplateItem,
				&record.accesoriesItems.back(), &record.powerupItem};
			*stacks[place] = {ItemData(9999), 1};
			save.PlaceHolder("world_player", std::move(records));
		});
		CHECK_THROWS_WITH(play.Load(damaged), "A player has item 9999, which does not exist");
		CHECK(play.Load(Rewritten(play, damaged, &World::Fix)).inventories == before.inventories);
	}
}

TEST_CASE("world saving: an elf who offers an item that does not exist has new offers after a repair") {
	Play play({.width = 64});
	// Finds elf and offers from scratch at each call, because a load makes new ones; the elf must
	// be in the world by then.
	const auto offers = [&play]() -> std::vector<EntityTradeItem> & {
		auto &talks = play.GetWorld().GetComponent<EntityUserInterfaceWorldComponent>();
		const auto &elf = dynamic_cast<const ElfEntity &>(*play.Entities("elf").at(0));
		return talks.TryGetInterfaceNode(elf.persistGuid)->entityTrades;
	};
	play.Spawn<ElfEntity>("elf", {34, 32})->SetElfProperties(ElfGender::Female, ElfEntityJob::Hunter);
	offers().at(0).result.itemData.id = 9999;
	const FileBytes damaged = play.SavedBytes();
	CHECK_THROWS_WITH(play.Load(damaged), doctest::Contains("An offer cannot have item 9999"));
	play.Load(Rewritten(play, damaged, &World::Fix));
	// The elf appears only some steps after the load, and the lookup below needs it.
	REQUIRE(play.Until([&] { return !play.Entities("elf").empty(); }));
	CHECK(offers().at(0).result.itemData.id != 9999);
}

TEST_CASE("world saving: an item on the ground that does not exist is gone after a load") {
	Play play({.width = 64});
	for (const float x : {40.f, 42.f})
		play.GetWorld().Entities().ServerSpawnItemEntity({"wood", 1}, {x, 32}, 0, {});
	// The step comes first so that both items are there; then one of them is turned into an item
	// that does not exist.
	dynamic_cast<ItemEntity &>(*play.Steps().Entities("item").at(0)).itemInfo.data.id = 9999;
	play.SaveAndLoad();
	// The load does not fail as it does for chests and players: the bad item is dropped and the
	// other stays.
	CHECK(play.Steps(5).Entities("item").size() == 1);
}

TEST_CASE("world saving: a repair fails when the world would still not load") {
	Play play({.width = 64});
	const FileBytes good = play.SavedBytes();
	// Unlike the clock, which a repair sets to a default when it is no number, these values have
	// no replacement, so Fix must report an error and not hand back a file that cannot be loaded.
	for (const char *key : {"world_random", "world_player", "world_entity_active_save", "world_event_manager"}) {
		CAPTURE(key);
		const FileBytes damaged = Altered(good, [=](TagWorldSave &save) { save.PlaceHolder(key, "damaged"); });
		CHECK_THROWS_AS(play.Load(damaged), Error);
		CHECK_THROWS_AS(Rewritten(play, damaged, &World::Fix), Error);
	}
}

TEST_CASE("world saving: a migration brings version and clock up to date") {
	Play play({.width = 64});
	const FileBytes old = Altered(play.Give("wood", 3).SavedBytes(), [](TagWorldSave &save) {
		save.HeaderPlaceHolder("world_version_id", 1);
		// A float here, where the clock is now read as a double, so the migration has to convert
		// it.
		save.PlaceHolder("world_time_second", 50000.f);
	});
	play.Load(Rewritten(play, old, &World::Migrate));
	CHECK(play.GetWorld().CachedSave().HeaderGetDeserializeCompound<std::int32_t>("world_version_id") ==
		Assets::versionId);
	// The margin allows for the clock running on after the load.
	CHECK(play.GetWorld().Time().second == doctest::Approx(50000).epsilon(0.001));
	CHECK(play.Count("wood") == 3);
}

TEST_CASE("world saving: nothing is made of a file without a proper map") {
	Play play({.width = 64});
	const FileBytes good = play.SavedBytes();
	const auto ofWidth = [&](std::int32_t width) {
		// Changes only the header; the tile data stays that of a world 64 wide.
		return Altered(good, [=](TagWorldSave &save) { save.HeaderPlaceHolder("world_width", width); });
	};
	// 0 and 32 are no proper widths, 128 is one but needs twice the tiles that are there, and the
	// last file is a byte short. Each is refused by all three ways of reading.
	for (const FileBytes &file : {ofWidth(0), ofWidth(32), ofWidth(128), FileBytes(good.begin(), good.end() - 1)})
		for (const auto read : {&World::Load, &World::Fix, &World::Migrate})
			CHECK_THROWS_AS(Rewritten(play, file, read), Error);
}
