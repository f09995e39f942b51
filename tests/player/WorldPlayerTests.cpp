/*
 * Tests how players join, leave, return and are saved in a hosted game, and what host and guest
 * accept from each other. On the host's side the tests seat guests, hand in their messages and
 * look at the players that result. ReplayAsGuest turns play into the world of a guest, whose state
 * can be compared with a Digest taken from the host beforehand; SaveAndLoad leads back to a host's
 * world. A message that is handed in takes effect in the next step, so Steps has to run before the
 * result is checked.
 */
#include "player/WorldPlayer.h"

#include "entities/combat/EffectList.h"
#include "io/TagWorldSave.h"
#include "model/actors/CompleteStats.h"
#include "model/actors/EffectContent.h"
#include "model/actors/PlayerCharacterType.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/items/Item.h"
#include "model/items/RecipeMaster.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerHealth.h"
#include "player/PlayerInfo.h"
#include "player/PlayerInput.h"
#include "player/PlayerMovement.h"
#include "player/PlayerSync.h"
#include "player/inventory/InventorySync.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotActions.h"
#include "tests/Play.h"
#include "tests/world/StandInBoss.h"
#include "world/WorldBoss.h"

#include <doctest/doctest.h>
#include <limits>

using namespace tolvaren;

namespace {

// Every ordered comparison with NaN is false, so a range check written as "refuse if too large"
// lets it through. It therefore needs cases of its own.
constexpr float noNumber = std::numeric_limits<float>::quiet_NaN();

struct InputPacket {
	std::uint16_t wish = 0;
	Vector2 move{};
	Vector2Int cell{};
	Vector2 pointer{};
	bool isPressing = false;
	std::int32_t slot = 0;
	std::uint16_t hero = 0;

	// Claims that two skills are held: the first, and one that no hero has.
	void WriteData(IDataContainer &message) const {
		// The order and width of the values have to match what the host reads; the 2 is the number
		// of skill indices that follow.
		message.Write(wish, move, cell, pointer, isPressing, false, slot, std::uint16_t{0}, 0, hero, std::uint8_t{2},
			std::uint8_t{0}, std::uint8_t{200});
	}
};

} // namespace

TEST_CASE("players: one who comes back finds all again, and a second join takes the place of the first") {
	Play play({.mode = hosting});
	WorldPlayer &players = play.GetWorld().Players();
	Play::Guest &first = play.FirstGuest();
	first.Player().inventory.AddItem(ItemData(Play::ItemId("wood")), 7, true);
	first.Player().SetHealth(42);
	const EffectInflicts vigor[] = {{"wind_vigor", 30}};
	first.Player().Effects().Inflict(vigor, CallerWorld::empty);

	// What the first connection is told in the end: NONE if it left by itself,
	// INCOMING_PLAYER_SAME_ID if the newcomer pushed it out. doctest runs the test once for each
	// subcase.
	std::optional<DisconnectId> farewell = DisconnectId::NONE;
	SUBCASE("after leaving") {
		play.Leave(first).Steps();
		CHECK_FALSE(players.TryGetPlayerByGuid(first.guid));
	}
	SUBCASE("with the same id, before the player has gone") {
		// Without a step in between, the host still has the player when the same GUID joins again.
		play.Leave(first);
	}
	SUBCASE("while still there") {
		farewell = DisconnectId::INCOMING_PLAYER_SAME_ID;
	}
	SUBCASE("twice in one step") {
		farewell = DisconnectId::INCOMING_PLAYER_SAME_ID;
		// This join is still waiting when SeatGuest below brings the same GUID again, so three
		// connections claim one player, who must end up there once.
		CHECK(players.ServerSpawnPlayer(9, first.guid, 0, nullptr));
	}
	Play::Guest &second = play.SeatGuest(first.guid);
	play.Steps(2);
	CHECK(first.disconnected == farewell);
	CHECK_FALSE(second.disconnected);
	CHECK(players.PlayerCount() == 2);
	CHECK(second.Player().inventory.GetItemCount(Play::ItemId("wood")) == 7);
	CHECK(second.Player().GetHealth() == 42);

	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest(second) == host);
	CHECK(play.Player().Effects().GetEffect(EffectContent::GetID("wind_vigor")).duration > 29);
}

TEST_CASE("players: of one who leaves as new as it came the world keeps nothing") {
	Play play({.mode = hosting});
	const auto countRecords = [&play] {
		// Saving refreshes CachedSave, from which the next line reads; without it the count would
		// be that of an earlier save.
		play.SavedBytes();
		return play.GetWorld().CachedSave().GetDeserializeCompound<TagList<PlayerInfo>>("world_player").size();
	};
	REQUIRE(countRecords() == 2); // the players who are present
	for (const PlayerCharacterType *hero : PlayerCharacterTypeContent::All()) {
		CHECK(play.GetWorld().Players().ServerSpawnPlayer(9, Guid::New(), hero->id, nullptr));
		play.Seconds(1);
		// Called for the save alone. It happens while the player is present, so a record may be
		// written for somebody without progress, and that must be gone after the kick.
		countRecords();
		play.GetWorld().Players().ServerKickPlayer(9);
		play.Steps();
	}
	CHECK(countRecords() == 2);

	// A player without any progress is dropped from a loaded file, too.
	auto records = play.GetWorld().CachedSave().GetDeserializeCompound<TagList<PlayerInfo>>("world_player");
	records.push_back(PlayerInfo::CreateDefault(Guid::New()));
	play.GetWorld().CachedSave().PlaceHolder("world_player", std::move(records));
	play.Load(Play::BytesOf(play.GetWorld().CachedSave()));
	CHECK(countRecords() == 2);
}

TEST_CASE("players: the host's own GUID and unknown heroes are refused, and who leaves at once never appears") {
	Play play({.mode = hosting});
	WorldPlayer &players = play.GetWorld().Players();
	CHECK_FALSE(players.ServerSpawnPlayer(5, play.Player().guid, 0, nullptr));
	CHECK_FALSE(players.ServerSpawnPlayer(5, Guid::New(), 6, nullptr));
	CHECK(players.ServerSpawnPlayer(5, Guid::New(), 0, nullptr));
	// The join has been accepted but no step has passed, so the kick has to cancel it. Kicking 77,
	// an id that nobody has, must do nothing.
	players.ServerKickPlayer(5);
	players.ServerKickPlayer(77);
	play.Steps();
	CHECK(players.PlayerCount() == 2);
}

TEST_CASE("players: a stack that is being dragged is neither lost nor doubled") {
	Play play({.mode = hosting});
	Play::Guest &guest = play.FirstGuest();
	REQUIRE(guest.Player().inventory.Actions().BeginDrag(0));
	play.Leave(guest).Steps(2);
	// The dragged sword goes to the ground and is missing from the record; in both places it would
	// be doubled, in neither lost.
	CHECK(play.Lying("wooden_sword") == 1);
	CHECK(play.SeatGuest(guest.guid).Player().inventory.GetItemCount(Play::ItemId("wooden_sword")) == 0);

	REQUIRE(play.Inventory().Actions().BeginDrag(1));
	bool isQuit = false;
	SUBCASE("in a save") {}
	SUBCASE("in a quit") {
		isQuit = true;
		// Puts the stack on the ground before the save. Without this call the save has to return
		// the stack to the bag, so exactly one of the two counts below is 1.
		play.GetWorld().Players().DropDragItems();
	}
	play.SaveAndLoad();
	play.Steps(2);
	CHECK(play.Count("wooden_shovel") == !isQuit);
	CHECK(play.Lying("wooden_shovel") == isQuit);
}

TEST_CASE("players: a malformed packet costs its sender the connection, and nobody else anything") {
	Play play({.mode = hosting});
	const auto isRefused = [&](ServerActions action, const auto &...values) {
		const Play::Guest &guest = play.SeatGuest();
		play.Hand(guest, action, values...).Steps(2);
		return guest.disconnected == DisconnectId::UNAUTHORIZED_MESSAGE;
	};
	// Slots run from 0 to 39 and heroes from 0 to 5, so 40, -1 and 6 lie just outside.
	for (const InputPacket &packet : {InputPacket{.wish = 6}, {.move = {noNumber, 0}}, {.pointer = {0, noNumber}},
			 {.slot = 40}, {.slot = -1}, {.hero = 6}})
		CHECK(isRefused(ServerActions::InputData, packet));
	// This packet ends too early: the direction takes two floats, and only one is there.
	CHECK(isRefused(ServerActions::InputData, std::uint16_t{0}, 1.f));
	CHECK(isRefused(ServerActions::ClientPlayerCoreMessage, ToServerCoreSyncMessage::Dash, noNumber, 0.f));
	CHECK(isRefused(ServerActions::PlayerCrafting, -1, 1));
	// The counterpart: the plain packet passes, although it claims a skill 200, which does not
	// cost the connection.
	CHECK_FALSE(isRefused(ServerActions::InputData, InputPacket{}));
}

TEST_CASE("players: what a guest sends is kept within reason") {
	Play play({.mode = hosting});
	Play::Guest &guest = play.FirstGuest();
	const PlayerInput &input = guest.Player().input;

	const Vector2 start = guest.Player().GetPosition();
	// The refused steps come first, as start has to remain the guest's position until the last
	// one. 1.2 tiles at once are too many, 0.8 are believed.
	for (const auto &[step, isBelieved] : {std::pair{1.2f, false}, {noNumber, false}, {0.8f, true}}) {
		play.Hand(guest, ServerActions::ClientPlayerPrediction, start + Vector2(step, 0)).Steps();
		CHECK((guest.Player().GetPosition() != start) == isBelieved);
	}

	// Huge but finite values are not refused but cut down. The square of 1e30 overflows a float to
	// infinity, so simply dividing by the length would turn the direction into 0 instead of (0,
	// 1).
	const InputPacket wild{.move = {0, 1e30f}, .cell = {-2000000000, 70}, .pointer = {1e30f, 70}, .isPressing = true};
	play.Hand(guest, ServerActions::InputData, wild).Steps(2);
	CHECK(input.moveNormalDirection == Vector2(0, 1));
	// The cell is the one under the pointer, not the one sent: a guest could otherwise build out of reach.
	CHECK(input.pointerTileIndexPosition == Vector2Int{128 + 64, 70});
	CHECK(input.pointerWorldPosition == Vector2(128 + 64, 70));
	CHECK(input.IsPressingSkill(0));
	play.Hand(guest, ServerActions::InputData, InputPacket{.hero = 1}).Steps();
	CHECK_FALSE(input.IsPressingSkill(0));
}

TEST_CASE("players: a guest is believed up to the border of the map, and not beyond it") {
	Play play({.mode = hosting});
	const PlayerCharacter &guest = play.FirstGuest().Player();
	for (const Vector2 way : {Vector2(-1, -1), Vector2(1, 1)}) {
		play.Teleport(Vector2(64, 64) + way * 62).Walk(way.Normalized()).Seconds(2);
		const Vector2 corner = play.Player().GetPosition(); // as far as anybody can walk
		play.Walk({}).Teleport({64, 64});

		guest.movement.SetPosition(corner - way * 0.4f);
		play.Hand(play.FirstGuest(), ServerActions::ClientPlayerPrediction, corner).Steps();
		CHECK(Distance(guest.GetPosition(), corner) < 0.01f);
		// Each of these lies 0.6 * sqrt(2) = 0.85 tiles past the one before, short enough to be
		// believed one by one if only the distance counted.
		for (int step = 1; step <= 10; step++)
			play.Hand(play.FirstGuest(), ServerActions::ClientPlayerPrediction, corner + way * (step * 0.6f));
		play.Steps();
		CHECK(Distance(guest.GetPosition(), corner) < 0.01f);
	}
}

TEST_CASE("players: a guest's tap counts though its end arrives in the same step") {
	Play play({.mode = hosting});
	Play::Guest &guest = play.FirstGuest();
	for (const float x : {65.f, 66.f}) // held while the picture moves
		play.Hand(guest, ServerActions::InputData, InputPacket{.pointer = {x, 52}, .isPressing = true});
	// Three packets reach the host in one step: pressed at 65, still held at 66, released at 70.
	// The tap must survive the release, and at the place where it began.
	play.Hand(guest, ServerActions::InputData, InputPacket{.pointer = {70, 52}}).Steps();
	CHECK(guest.Player().GetIsPointerTickDown());
	CHECK(guest.Player().GetPointerPosition() == Vector2(65, 52));
	play.Hand(guest, ServerActions::InputData, InputPacket{}).Steps();
	CHECK_FALSE(guest.Player().input.isPressing);
}

TEST_CASE("players: guests see others walk, die and come back, also when they join in between") {
	Play play({.mode = hosting});
	play.Walk({1, 0}).Seconds(1).Walk({}).Steps();
	play.Player().Damage({.damage = 100}, {}, {}, CallerWorld::empty);
	const Play::Guest *guest = &play.FirstGuest();
	bool isBack = false;
	SUBCASE("from the start") {}
	SUBCASE("late") {
		guest = &play.SeatGuest();
	}
	SUBCASE("to the end") {
		isBack = true;
		// Longer than the wait of five seconds, so the player is back before the guest looks.
		play.Seconds(5.2f);
	}
	play.Steps();
	const Vector2 position = play.Player().GetPosition();
	const Digest host = play.Digest();

	CHECK(play.ReplayAsGuest(*guest) == host);
	const PlayerCharacter &seen = play.GetWorld().Players().GetPlayer(0);
	CHECK(seen.IsDead() != isBack);
	CHECK(Distance(seen.GetPosition(), position) < 0.01f);
}

TEST_CASE("players: a guest walks and dashes ahead of the host, who corrects it only beyond a tile") {
	Play play({.mode = hosting});
	const std::int32_t id = play.FirstGuest().id;
	play.ReplayAsGuest();
	play.Wear("athletic_equipment").Seconds(1.1f).Walk({1, 0}).Steps();
	play.Player().movement.ListenDash();
	const Vector2 start = play.Player().GetPosition();
	play.Walk({}).Seconds(1);
	const Vector2 end = play.Player().GetPosition();
	CHECK(end.x - start.x > 0.9f);
	CHECK(play.SentToHost(ServerActions::ClientPlayerCoreMessage).size() == 1);
	CHECK(play.SentToHost(ServerActions::ClientPlayerPrediction).back().Read<Vector2>() == end);

	// 0.8 has to come first: the guest stays at end, from which the second correction is measured.
	// Only 1.2, beyond a tile, moves it.
	for (const float apart : {0.8f, 1.2f}) {
		const Vector2 told = end + Vector2(apart, 0);
		play.Hand(ClientActions::SyncPlayersExtra, id, told, 0.f, false, false, 0.f, false, 27.f, 3).Steps();
		CHECK(play.Player().GetPosition() == (apart > 1 ? told : end));
	}

	play.Hand(ClientActions::KickPlayer, id);
	CHECK_THROWS_WITH(play.Steps(), doctest::Contains("Kicked by host."));
}

TEST_CASE("players: the host understands the input that a guest sends") {
	Play play({.mode = hosting});
	play.ReplayAsGuest();
	play.controls = {.move = {0, -1},
		.pointer = {66.25f, 50},
		.isPressing = true,
		.isPointerJoystick = true,
		.inventorySlotId = 2,
		.playerCharacterType = 1,
		.skills = 0b10};
	play.Steps(2);
	const Message sent = std::move(play.SentToHost(ServerActions::InputData).back());
	const std::vector<std::uint8_t> &bytes = sent.GetBuffer();
	// 2 + 8 + 8 + 8 + 1 + 1 + 4 + 2 + 4 + 2 + 1 = 41 bytes for the values in the order that
	// InputPacket writes them, and one more for the single held skill.
	REQUIRE(bytes.size() == Message::MESSAGE_OFFSET + 41 + 1);

	play.SaveAndLoad();
	play.Hand(*Message::FromPacket(bytes, 0), play.FirstGuest().id).Steps();
	const PlayerCharacter &player = play.FirstGuest().Player();
	CHECK(player.input.moveNormalDirection == Vector2(0, -1));
	CHECK(player.GetPointerPosition() == Vector2(66.25f, 50));
	CHECK(player.GetPointerPositionIndex() == Vector2Int{66, 50});
	CHECK((player.input.isPressing && player.input.isPointerJoystick && player.input.IsPressingSkill(1)));
	CHECK(player.inventory.GetActiveSlotIndex() == 2);
	CHECK(player.input.itemOptionId == player.inventory.GetHoldItem().GetItem().itemOptionId);
	CHECK(player.CharacterType().idName == "gaiani");
}

TEST_CASE("players: guests hear of a hit in four messages, and of a death beside a boss with a longer wait") {
	// Declared before play, so that it outlives the world it is registered in.
	StandInBoss boss;
	Play play({.mode = hosting});
	Play::Guest &guest = play.FirstGuest();
	const auto kindsOfHit = [&](std::int32_t damage) {
		guest.received.clear();
		play.Player().Damage({.damage = damage}, {}, {1, 0}, CallerWorld::empty);
		std::vector<int> kinds;
		// Five bytes into the payload, behind four for the player's id and one for the kind of
		// message, stands the more exact kind.
		for (const Message &message : guest.Received(ClientActions::SyncPlayers))
			kinds.push_back(message.GetBuffer().at(Message::MESSAGE_OFFSET + 5));
		return kinds;
	};
	CHECK(kindsOfHit(10) == std::vector{1, 12, 0, 18});
	// The second lets the immunity after the first hit run out. That hit left 90 health, so the
	// 100 below are deadly.
	play.Seconds(1).GetWorld().Boss().RegisterBoss(boss);
	CHECK(kindsOfHit(100) == std::vector{1, 0, 20, 25, 3});
	CHECK(play.Player().health.RespawnTimeLeft() == 15);
}

TEST_CASE("players: a new guest fells trees, crafts and wears a helmet, and finds all of it again") {
	Play play({.mode = hosting});
	Play::Guest &guest = play.FirstGuest();
	PlayerInventory &bag = guest.Player().inventory;
	const Vector2Int beside = guest.Player().GetPositionIndex() + Vector2Int{1, 0};
	guest.controls = Controls{.pointer = guest.Player().GetPosition() + Vector2(1, 0), .inventorySlotId = 3};
	for (int trees = 0; trees < 15 && bag.GetItemCount(Play::ItemId("wood")) < 20; trees++) {
		play.Place("forest_tree", beside);
		guest.controls->isPressing = true;
		REQUIRE(play.Until([&] { return play.Tile(beside) == "air"; }, 10));
		guest.controls->isPressing = false;
		// At four tiles a second this goes 1.2 tiles to the right and back, over what the tree
		// left, so the guest ends where it began, beside the next tree.
		for (const float way : {1.f, -1.f}) {
			guest.controls->move = {way, 0};
			play.Seconds(0.3f);
			guest.controls->move = {};
			play.Seconds(0.7f);
		}
	}

	play.Place("workbench", beside - Vector2Int{1, 0}).Steps(2);
	play.Hand(guest, ServerActions::PlayerCrafting, RecipeMaster::GetRecipeId("wooden_helmet").value(), 1).Steps();
	for (std::uint8_t slot = 0; slot < SlotId::bagCount; slot++)
		if (bag.GetItemInfo(slot).data.id == Play::ItemId("wooden_helmet"))
			bag.Actions().QuickAction(slot);
	guest.Player().GainExperience(70);
	play.Steps();
	REQUIRE(guest.Player().GetStats().defense > 0);

	const Digest host = play.Digest();
	CHECK(play.ReplayAsGuest() == host);
	CHECK(play.Player().GetStats().defense > 0);
	const Digest loaded = play.SaveAndLoad();
	CHECK(loaded.players == host.players);
	CHECK(loaded.inventories == host.inventories);
}

TEST_CASE(
	"players: a saved effect that the game does not know, or that comes twice, is forgotten, and the others stay") {
	Play play;
	play.SavedBytes();
	TagWorldSave &document = play.GetWorld().CachedSave();
	auto records = document.GetDeserializeCompound<TagList<PlayerInfo>>("world_player");
	// Ids count up from 0, so the number of effects is the first id that is not taken.
	const auto unknown = static_cast<std::uint16_t>(EffectContent::All().size());
	const Effect &known = *EffectContent::All().front();
	for (const std::uint16_t id : {unknown, known.id, known.id})
		records.at(0).effects.push_back({id, 60, 60, CallerWorld::empty, nullptr, nullptr});
	document.PlaceHolder("world_player", std::move(records));

	play.Load(Play::BytesOf(document));
	CHECK(IsUnder(play.Player(), known.idName));
}

TEST_CASE("players: a guest refuses what would end its world in a later step") {
	Play play({.mode = hosting});
	const std::int32_t id = play.FirstGuest().id;
	const auto isRefused = [&](const char *reason, const auto &...values) {
		// Starts from a new guest's world each time, because the exception leaves the last one in
		// the middle of a step.
		play.ReplayAsGuest();
		CHECK_THROWS_WITH(play.Hand(ClientActions::SyncPlayers, id, values...).Steps(), doctest::Contains(reason));
	};
	isRefused("Knockback out of range", SyncMessageType::PlayerCore, CoreSyncMessage::Knock, Vector2(NAN, 0),
		CallerWorld::empty);
	CompleteStats stats;
	stats.speed = NAN;
	isRefused("Speed or knockback drop-off out of range", SyncMessageType::PlayerInventory,
		InventorySyncMessage::StatsSync, stats);
	isRefused(
		"no itemOption", SyncMessageType::PlayerInventory, InventorySyncMessage::ItemOptionSync, std::uint16_t{999}, 0);
	isRefused("no item with", SyncMessageType::PlayerInventory, InventorySyncMessage::HelmetSlotUpdate,
		ItemInfo(ItemData(9999), 1));
}
