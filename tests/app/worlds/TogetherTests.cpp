/*
 * Checks worlds that are shared over the network, from the handshake to what is left after
 * leaving. Most tests run one game and let a Peer speak for the other side, so that messages can
 * be sent which a real game would not send. The first test runs two real games side by side, which
 * keep in step through the shared notes: one tells a note, the other waits for it before it goes
 * on. Waiting is done by stepping the game until a condition holds, since connections, messages
 * and scene changes take several steps.
 */
#include "app/worlds/WorldSession.h"
#include "engine/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/physics/Physics.h"
#include "engine/system/Files.h"
#include "engine/system/Screen.h"
#include "entities/combat/CombatEntity.h"
#include "foundation/Format.h"
#include "foundation/Utility.h"
#include "io/TagSerializerIO.h"
#include "menu/LoadingListenerUI.h"
#include "model/Assets.h"
#include "model/actors/CallerWorld.h"
#include "model/actors/EntityContent.h"
#include "model/device/Progress.h"
#include "model/device/Settings.h"
#include "model/items/ItemContent.h"
#include "model/items/ItemInfo.h"
#include "model/items/ItemOptionContent.h"
#include "model/tiles/BlockContent.h"
#include "model/tiles/TileContent.h"
#include "net/NetworkMode.h"
#include "player/inventory/PlayerInventory.h"
#include "tests/OwnProcess.h"
#include "tests/app/Notes.h"
#include "tests/app/PlayGame.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

using InputKind = engine::InputEvent::Kind;

// ---- Guests and hosts that a test speaks for

Message SetupMessage(const std::string &user, int version = Assets::networkVersionId, std::uint16_t hero = 0) {
	// The defaults make a setup that the host accepts, as Enter shows, so a test case needs to
	// spoil a single field. The values are written in the order user, version, hero, followed by
	// the tag with the game data.
	Message setup = HandshakeMessage();
	setup.Write(user, version, hero);
	TagSerializerIO::WriteTag(setup, *Progress::CreateGameplayGameData());
	return setup;
}

// Must come before anything is sent, because a peer has no connection to send on until Listen has
// picked one up.
void Connect(Peer &peer) {
	StepUntil([&] { return peer.Listen().connection != nullptr; }, "a connection");
}

// Returns once the host has answered with its world. Each guest gets a new GUID by default,
// because a second guest with the same one pushes out the first.
void Enter(Peer &guest, const Guid &user = Guid::New()) {
	Connect(guest);
	guest.Send(SetupMessage(user.ToText()));
	StepUntil([&] { return !guest.Listen().handshake.empty(); }, "the snapshot");
}

// Keeps listening until the peer knows that it was cut off, then compares the code, so a wrong
// code is told apart from no end at all.
void ExpectEnd(Peer &guest, DisconnectId code, const std::string &why) {
	StepUntil([&] { return guest.Listen().ended.has_value(); }, "the end of " + why);
	Expect(guest.ended == code, "another code for " + why);
}

void ExpectPlayers(int count) {
	StepUntil(
		[&] {
			// Checked in each step before the players are counted, so that a world that ends
			// meanwhile fails with this reason instead of a long wait. The count includes the
			// host: one guest makes 2.
			Expect(Main::IsPlayingWorld(), "the world has ended");
			return World::MainPlayer().PlayerCount() == count;
		},
		Format("{0} players", count));
}

// Works on its own copy of the message. The bytes come from the caller's generator, which the
// tests start with the seed 1, so a failing round can be repeated.
Message WithNoise(Message message, TolvarenRandom &random) {
	// Mostly small numbers, which get past the first checks.
	for (int left = random.NextInt(0, 60); left > 0; left--)
		message.WriteByte(static_cast<std::uint8_t>(random.NextInt(0, random.NextInt(0, 3) ? 3 : 256)));
	return message;
}

// Takes the message that a joining guest would get, then leaves the world again, so that the same
// game can join a Peer that sends it.
Message SnapshotOf(const std::string &path) {
	PlayWorld(path);
	Message snapshot = World::Main().GetWorldDataMessage(1);
	Main::QuitWorld();
	StepOutOfWorld();
	return snapshot;
}

// Starts from the first page of the menu and needs a world in the list. It does not wait for the
// outcome, because callers expect different ones: a world to enter, or a message about a taken
// port.
void HostFirstWorld(int port) {
	Click("tolvaren:ui.menu.multiplayer");
	Click("host");
	Type("host port", ToText(port));
	Click("choose world");
	Click("go_world_choose_button_ui");
	Click("yes");
}

// ---- What a world may leave behind

// Brings rain, loot and creatures, whose kinds differ from round to round.
void StirUpWorld(int round) {
	Answer("/startWorldEvent rain");
	const Vector2 center = LocalPlayer().GetPosition();
	const std::vector<Entity *> &kinds = EntityContent::All();
	for (int i = 0; i < 20; i++) {
		// Twenty places, 18 degrees apart, make a full circle at 3 units from the player.
		const Vector2 place = center + Utility::GetDirection(18.f * static_cast<float>(i)) * 3;
		World::MainEntity().ServerSpawnItemEntity(ItemData::Create("wood"), 1, place, 10, {});
		// Round 0 takes the kinds 0 to 19, round 1 those from 20 on, and so forth, starting over
		// at the end of the list. Kinds that are no CombatEntity are skipped, so a round may bring
		// fewer creatures than loot.
		if (const Entity *kind = kinds[(round * 20 + i) % kinds.size()]; dynamic_cast<const CombatEntity *>(kind))
			World::MainEntity().ServerQueueSpawnEntity(kind->id, place);
	}
	// Creatures are only queued above, so some steps must pass before they are part of the world.
	Step(10);
}

// These events are static and outlive any world, so a listener that a world forgets would stay in
// them. Their types differ, hence the generic visitor and the fold expression instead of a loop.
template<class Visit> void ForLastingEvents(Visit visit) {
	const auto each = [&](auto &...events) { (visit(events), ...); };
	each(TileContent::placeTileListener, TileContent::destroyTileListener, TileContent::harvestTileListener,
		ItemContent::craftItemListener, EntityContent::killEntityListener, Progress::onElementalRunesChanged,
		Progress::onUnlockedPlayerCharacterType, Progress::onChoosedPlayerCharacterType,
		Settings::onAdaptiveUIPositionScaleChange, engine::Screen::onResized, Main::onQuitWorld);
}

// The number itself means nothing; it is compared with a count taken earlier in the same scene.
int CountObjects() {
	int count = 0;
	engine::Scenes::ForEachObject([&count](engine::SceneObject &) { return count++, false; });
	return count;
}

// ---- Two games side by side

Notes notes;

void Hear(const std::string &note) {
	StepUntil([&] { return notes.Has(note); }, note);
}

// The key stays down across the steps and is released only on arrival, so the player may end a
// little past the limit.
void WalkWith(engine::Key key, const std::function<bool(Vector2)> &hasArrived) {
	engine::Input::Feed({InputKind::KeyDown, key});
	StepUntil([&] { return hasArrived(LocalPlayer().GetPosition()); }, "the end of the walk");
	engine::Input::Feed({InputKind::KeyUp, key});
}

void DigAt(Vector2Int cell) {
	const Vector2 point(static_cast<float>(cell.x), static_cast<float>(cell.y));
	const auto feed = [&](InputKind kind) {
		// The pixel is worked out anew for each event, so the pointer stays on the same cell while
		// the camera moves.
		engine::Input::Feed({.kind = kind, .position = engine::Camera::Main()->WorldToScreen(point)});
	};
	ItemOptionContent::GetItemOption("tool").SetOption(1); // aimed at one tile
	feed(InputKind::PointerDown);
	// Feeds a move in each step and then looks whether layer 1 of the cell is empty. The player
	// must already stand near enough to dig, which is why both games walk first.
	StepUntil([&] { return feed(InputKind::PointerMove), World::Main().GetTileID(cell.x, cell.y, 1) == 0; }, "a hole");
	feed(InputKind::PointerUp);
}

// The cells around the players, and their bags.
std::string DescribeWorld() {
	// Both games build this text and compare it as a whole, so the order of cells and slots must
	// not depend on the game. It reads the players 0 and 1 and therefore needs both in the world.
	const World &world = World::Main();
	std::string text;
	for (int layer = 0; layer < 3; layer++)
		for (int y = 54; y < 74; y++)
			for (int x = 54; x < 74; x++)
				text += Format("{0}.{1} ", world.GetTileID(x, y, layer), world.GetTileTextureIDUnchecked(x, y, layer));
	for (const std::int32_t id : {0, 1})
		for (std::uint8_t slot = 0; slot < 40; slot++) {
			const ItemInfo stack = world.Players().GetPlayer(id).inventory.GetItemInfo(slot);
			text += Format("{0}x{1} ", stack.data.id, stack.count);
		}
	return text;
}

// The host walks west and digs the first stone, the guest walks east and digs the second, so each
// game has to learn of a hole that the other made.
constexpr Vector2Int westStone{60, 64}, eastStone{68, 64};

void PlayHost(int port) {
	StartInMenu("host");
	MakeWorld("Ours");
	HostFirstWorld(port);
	StepIntoWorld();

	World &world = World::Main();
	// Empties 24 by 24 cells, two more on each side than DescribeWorld reads, so that the ground
	// holds nothing but the two stones.
	for (int layer = 0; layer < 3; layer++)
		for (int x = 52; x < 76; x++)
			for (int y = 52; y < 76; y++)
				world.LimitedServerSetTile(x, y, layer, 0, {});
	for (const Vector2Int cell : {westStone, eastStone})
		world.LimitedServerSetTile(cell.x, cell.y, 1, BlockContent::GetID("stone"), {});
	// Told only after the ground is laid, so the guest does not join a half-prepared world.
	notes.Tell("host is ready");

	ExpectPlayers(2);
	for (const std::shared_ptr<PlayerCharacter> &player : world.Players().GetPlayers())
		player->inventory.SetItem(0, {ItemData::Create("iron_pickaxe"), 1});
	// The guest checks these 9 pieces after it has left and come back, and 10 after the last gift.
	Answer("/give 1 wood 9");
	WalkWith(engine::Key::A, [](Vector2 at) { return at.x < 62; });
	DigAt(westStone);
	// Waits for the position as the host knows it. The guest keeps walking until it hears the note
	// below, so neither side relies on timing.
	StepUntil([&] { return world.Players().GetPlayer(1).GetPosition().x > 67; }, "the guest's walk");
	notes.Tell("host has seen the guest");

	// The guest waits for the note before it returns. Otherwise it could be back before the host
	// has counted one player, and this wait would never end.
	ExpectPlayers(1);
	notes.Tell("guest was missed");
	ExpectPlayers(2);
	Hit(engine::Key::Escape);
	// With a guest in the world the clock must run on behind the menu; in a world played alone the
	// menu stops it.
	Expect(IsShown("leave") && engine::Clock::Scale() == 1, "a host's menu stops the world");
	// Describes the world anew in every step, because loot may still be on its way into a bag.
	StepUntil([] { return notes.Tell("world", DescribeWorld()), notes.Has("guest agrees"); }, "agreement");

	// Waits for the guest: the host's goodbye is sent only once, and a socket still full of messages would lose it.
	Answer("/give 1 wood 1");
	Await([] { return notes.Has("guest has heard all"); }, "the guest's last word");
	Click("leave");
	StepOutOfWorld();
}

void JoinTheHeardHost() {
	Click("tolvaren:ui.menu.multiplayer");
	Click("join");
	StepUntil([] { return IsShown("go_join_discovery_button_ui"); }, "the host's broadcast");
	Click("go_join_discovery_button_ui");
	Click("join world");
	StepIntoWorld();
}

void PlayGuest(int port) {
	StartInMenu("guest");
	Hear("host is ready");
	JoinTheHeardHost();
	Expect(Answer("/give 1 wood 5") == "Unautorized call for give command!", "a guest may cheat");
	StepUntil([] { return World::Main().GetTileID(eastStone.x, eastStone.y, 1) != 0; }, "the stone");
	// Ignores its own position and walks until the host reports it, which proves that the movement
	// has crossed the network.
	WalkWith(engine::Key::D, [](Vector2) { return notes.Has("host has seen the guest"); });
	DigAt(eastStone);
	// The host stops its walk left of 62, so 63 leaves a unit of room for how the position arrives
	// here.
	StepUntil([] { return World::MainPlayer().GetPlayer(0).GetPosition().x < 63; }, "the host's walk");

	Click("open menu");
	Click("leave");
	StepOutOfWorld();
	// A guest must not write the host's world to its own folder, and leaving of its own will shows
	// no message.
	Expect(!IsShown("message") && WorldFiles::ReadWorldHeaders().empty(), "a guest leaves without a trace");
	Hear("guest was missed");
	JoinTheHeardHost();
	Expect(WoodInBag() == 9, "the bag is lost");
	Hear("world");
	// Described anew in each step, as on the host's side, because either text can change until all
	// messages have arrived.
	StepUntil([] { return notes.Read("world") == DescribeWorld(); }, "the same world");
	notes.Tell("guest agrees");
	StepUntil([] { return WoodInBag() == 10; }, "the last message");
	notes.Tell("guest has heard all");
	ExpectMessage(Format("Disconnected from 127.0.0.1 port {0}, Server closed", port));
}

} // namespace

TEST_CASE("together: a host and a guest find each other, walk and dig, and the guest comes back to the same world") {
	// Set before both games are launched, so that they use the same folder for their notes
	// although each has its own data.
	notes.folder = engine::App::DataFolder();
	const int port = FreePort();
	// Launched without waiting and collected by AwaitGame after the guest has ended, because both
	// have to run at the same time.
	const pid_t host = LaunchGame([port] { PlayHost(port); });
	CHECK(RunGame([port] { PlayGuest(port); }) == 0);
	CHECK(AwaitGame(host) == 0);
}

TEST_CASE("together: the handshake sends away whoever does not keep to it") {
	CHECK(RunGame([] {
		StartInMenu();
		const int port = FreePort();
		HostWorld(MakeWorld("Ours"), port);
		const Guid user = Guid::New();
		const struct {
			const char *why;
			Message message;
			DisconnectId code = DisconnectId::UNAUTHORIZED_MESSAGE;
		} cases[]{
			{"another version", SetupMessage(user.ToText(), 5), DisconnectId::INVALID_NETWORK_SYNC_VERSION},
			{"no GUID", SetupMessage("me")},
			{"the host's GUID", SetupMessage(Progress::localGuid.ToText())},
			{"no such hero", SetupMessage(user.ToText(), Assets::networkVersionId, 999)},
			{"no body", HandshakeMessage()},
			{"a confirmation of nothing", HandshakeMessage(1)},
			{"an unknown id", HandshakeMessage(77)},
		};
		for (const auto &[why, message, code] : cases) {
			Peer guest(port);
			Connect(guest);
			guest.Send(message);
			ExpectEnd(guest, code, why);
			// A rejected guest must not get the snapshot first, so an empty handshake counts as
			// much as the code.
			Expect(guest.handshake.empty(), "it has seen the world");
		}

		Peer first(port), second(port);
		Enter(first, user);
		Enter(second, user);
		ExpectEnd(first, DisconnectId::INCOMING_PLAYER_SAME_ID, "the older connection");
		// The host and the second guest make 2: the newer connection has replaced the older one. A
		// second setup then costs this guest its place too, and the host remains alone.
		ExpectPlayers(2);
		second.Send(SetupMessage(Guid::New().ToText()));
		ExpectEnd(second, DisconnectId::UNAUTHORIZED_MESSAGE, "a second setup");
		ExpectPlayers(1);

		// A guest that is disconnected in the step in which it joined leaves no player behind.
		Peer hasty(port);
		Connect(hasty);
		hasty.endpoint.Send(*hasty.connection, SetupMessage(user.ToText()));
		hasty.Send(HandshakeMessage(77));
		ExpectEnd(hasty, DisconnectId::UNAUTHORIZED_MESSAGE, "the hasty one");
		// Leaves time for a player who would appear late, so that the count cannot pass too early.
		Step(3);
		Expect(World::MainPlayer().PlayerCount() == 1, "a ghost stays");
	}) == 0);
}

TEST_CASE("together: whatever guests send, the host plays on") {
	CHECK(RunGame([] {
		StartInMenu();
		const int port = FreePort();
		HostWorld(MakeWorld("Ours"), port);
		TolvarenRandom random(1);
		// With % 11, the 66 rounds go through the action ids 0 to 10 six times, each time with
		// other noise.
		for (int round = 0; round < 66; round++) {
			Peer guest(port);
			Enter(guest);
			for (int i = 0; i < 5; i++)
				guest.Send(WithNoise(Message(static_cast<ServerActions>(round % 11)), random));
			// Ends the round even if the host has put up with all the noise, and with the same
			// code, so the next round starts with the host alone.
			guest.Send(Message(ServerActions::ClientQuit));
			ExpectEnd(guest, DisconnectId::UNAUTHORIZED_MESSAGE, "the noise");
			ExpectPlayers(1);
		}
	}) == 0);
}

TEST_CASE("together: whatever a host sends, the guest lands in the menu") {
	CHECK(RunGame([] {
		StartInMenu();
		const Message snapshot = SnapshotOf(MakeWorld("Theirs"));
		const int port = FreePort();
		const auto join = [port](const std::function<void(Peer &)> &answer, const std::string &message) {
			// The peer must hold the port before the join starts, or there would be nobody to
			// connect to.
			Peer host(port, 1);
			Expect(Main::JoinWorld("127.0.0.1", port, {}), "the join was refused");
			Connect(host);
			answer(host);
			StepOutOfWorld();
			ExpectMessage(message);
		};
		TolvarenRandom random(1);
		// The cast lets a test send ids that name no action.
		const auto toGuest = [](std::uint16_t id) { return Message(static_cast<ClientHandshakeActions>(id)); };
		join([&](Peer &host) { host.Send(toGuest(7)); }, "Error joining server, ex : ");
		join([&](Peer &host) { host.Send(snapshot), host.Send(snapshot); }, "Error joining server, ex : ");
		// Sizes from nothing to 1048576. The last, 64, is a size in ordinary use, but no world
		// data follows it, so the join has to fail there as well.
		for (const int side : {0, 100, 1 << 20, 64})
			join(
				[&](Peer &host) {
					Message start = toGuest(0);
					start.Write(1, side, side, 3);
					start.Compress();
					host.Send(start);
				},
				"Error joining server, ex : ");
		// With % 22, each of the ids 0 to 21 gets three rounds. The snapshot goes first, so that
		// the noise meets a guest that has a world, and the id 99 ends the round if the noise has
		// not.
		for (int round = 0; round < 66; round++)
			join(
				[&](Peer &host) {
					host.Send(snapshot);
					for (int i = 0; i < 5; i++)
						host.Send(WithNoise(Message(static_cast<ClientActions>(round % 22)), random));
					host.Send(Message(static_cast<ClientActions>(99)));
				},
				"");
	}) == 0);
}

TEST_CASE("together: a busy world that is entered and left a hundred times leaves nothing behind") {
	CHECK(RunGame([] {
		StartInMenu();
		const std::string path = MakeWorld("Ours");
		const std::vector<std::uint8_t> fresh = engine::Files::Read(path);
		const int port = FreePort();
		const auto visit = [&](int round) {
			const bool isHosted = round % 4 == 0;
			// Each visit starts from the same bytes, otherwise the saved loot and creatures of
			// earlier rounds would pile up.
			engine::Files::Replace(path, fresh);
			isHosted ? HostWorld(path, port) : PlayWorld(path);
			// Exists in every fourth round only, and lives until the end of the visit, so the host
			// quits while the guest is still connected.
			std::optional<Peer> guest;
			if (isHosted)
				Enter(guest.emplace(port));
			StirUpWorld(round);
			// Weak pointers watch without keeping anything alive, and void lets sessions, players
			// and entities share one list.
			std::vector<std::weak_ptr<void>> lives{Main::Session(), Main::Session()->world};
			for (const auto &player : World::MainPlayer().GetPlayers())
				lives.push_back(player);
			for (const auto &[id, entity] : World::MainEntity().All())
				lives.push_back(entity);
			// Guards the check below: with a nearly empty list it would pass without proving much.
			Expect(lives.size() > 20, "the world is not busy");

			Main::QuitWorld();
			StepOutOfWorld();
			Expect(!IsShown("message"), "the world has failed");
			Expect(std::ranges::all_of(lives, &std::weak_ptr<void>::expired), "something outlives its world");
		};
		// The counts below are a baseline, so the loading screen must be gone first, or its
		// objects would be counted too.
		StepUntil([] { return !Main::instance->loadingListener; }, "the end of the loading screen");
		// Removes what the start has added, so that listeners found at the end stem from the
		// visits.
		ForLastingEvents([](auto &event) { event.Clear(); });
		const OwnProcess before;
		const int objects = CountObjects();
		for (int round = 0; round < 100; round++)
			visit(round);

		Expect(CountObjects() == objects, "an object stays");
		Expect(!engine::Physics::OverlapCircle({}, 1e4f, engine::Physics::allLayers), "a body stays");
		before.AwaitNoMore();
		// The menu listens to some of these events itself. Only in a scene without listeners of
		// its own does a filled event mean that something was left behind.
		engine::Scenes::Register("nothing", [](engine::SceneObject &) {}); // without listeners, unlike the menu
		engine::Scenes::Load("nothing");
		Step(1);
		ForLastingEvents([](auto &event) { Expect(event.IsEmpty(), "a listener stays"); });
	}) == 0);
}

TEST_CASE("together: a taken port, a bad address and the back button each end on a page that can be used") {
	CHECK(RunGame([] {
		StartInMenu();
		const Message snapshot = SnapshotOf(MakeWorld("Ours"));
		const int port = FreePort();
		// Serves twice: it occupies the port so that hosting fails, and later plays the host whom
		// this game joins.
		Peer other(port, 1);
		HostFirstWorld(port);
		ExpectMessage("Cannot start server socket on port, ex : ");
		Expect(IsShown("world list") && IsShown("back") && !IsShown("transition"), "the list is not back");

		Click("back");
		Click("back");
		Click("join");
		Click("join world");
		Expect(IsShown("join form") && !IsShown("message"), "a join without an address");
		Click("join address");
		Type("join address", "my friend");
		Hit(engine::Key::Enter);
		ExpectMessage("Error joining server, ex : ");
		Expect(IsShown("join form") && IsAlone(), "the form is not back");

		Type("join address", " 127.0.0.1 "); // as it may be pasted
		Type("join port", ToText(port));
		Click("join world");
		Connect(other);
		// Ends the session between the snapshot and the scene of the guest.
		Main::Session()->onJoined.Add([] { Main::QuitWorld("Gone", true); });
		other.Send(snapshot);
		ExpectMessage("Gone");
		Expect(IsShown("join form"), "the page still waits");
		ExpectEnd(other, DisconnectId::NONE, "the first join");
		// Forgets the first join. With the old values still there, the waits below would be
		// fulfilled at once, before the second join has sent anything.
		other.handshake.clear();
		other.ended.reset();

		// Nothing is typed again: the form has kept the address and the port from the first
		// attempt.
		Click("join world");
		StepUntil([&] { return !other.Listen().handshake.empty(); }, "the setup");
		// Goes back while the join waits for an answer, since the peer sends no snapshot this
		// time.
		Click("back");
		StepOutOfWorld();
		Expect(IsShown("multiplayer page") && !IsShown("message"), "giving up is no error");
		ExpectEnd(other, DisconnectId::NONE, "the join");
	}) == 0);
}
