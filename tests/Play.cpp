/*
 * Runs a world on the engine inside a test, with Device as both its owner and its network. What
 * the world sends is kept as packets, and messages for it wait in a queue until it asks for them.
 * The methods of Play change the controls or the world directly, and Device::Step then advances
 * one frame and throws what went wrong in it. A world is begun, filled by creating, loading,
 * generating or a guest's snapshot, and given a scene before steps can move it. Digests turn its
 * state into texts, so that a replayed or reloaded world can be compared with the first.
 */
#include "tests/Play.h"

#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/scene/Scenes.h"
#include "entities/ItemEntity.h"
#include "entities/WorldEntity.h"
#include "entities/combat/EffectList.h"
#include "foundation/Format.h"
#include "foundation/threads/MainThread.h"
#include "io/ByteReader.h"
#include "io/TagWorldSave.h"
#include "model/Assets.h"
#include "model/actors/EffectContent.h"
#include "model/actors/EntityContent.h"
#include "model/actors/PlayerCharacterType.h"
#include "model/device/Progress.h"
#include "model/items/ItemContent.h"
#include "model/tiles/TileContent.h"
#include "model/world/WorldComponent.h"
#include "model/world/WorldGenerationContent.h"
#include "net/IWorldTransport.h"
#include "net/NetworkMode.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerExperience.h"
#include "player/PlayerInput.h"
#include "player/PlayerMovement.h"
#include "player/PlayerSurvival.h"
#include "player/WorldPlayer.h"
#include "player/inventory/Equipment.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotId.h"
#include "tests/model/GameContent.h"
#include "ui/Widgets.h"
#include "ui/hud/WorldUI.h"
#include "ui/inventory/WorldInventoryUI.h"
#include "world/IWorldOwner.h"
#include "world/WorldGenerationConfig.h"
#include "world/WorldTime.h"
#include "world/view/WorldCamera.h"

#include <algorithm>
#include <deque>
#include <map>
#include <ostream>

namespace tolvaren {

namespace {

// Links the engine's callbacks to the world. BuildScene has to set both functions before the next
// frame, because calling an empty std::function throws.
struct PlayScene : engine::Component {
	std::function<void()> onStep;
	std::function<void()> onFrame;

	void OnFixedStep() override { onStep(); }
	void OnFrame() override { onFrame(); }
};

// For content whose loader is chosen at run time, such as that of a tile layer; the overload below
// asks a content type's static lookup. Both throw for an unknown key, so that a misspelt one ends
// the test at once.
std::uint16_t IdOfKey(const ContentLoader &loader, std::string_view key) {
	std::uint16_t id;
	if (!loader.TryFindID(key, id))
		throw KeyNotFoundError(Format("There is no {0} {1}", loader.keyName, key));
	return id;
}

template<class Loader> std::uint16_t IdOfKey(std::string_view key) {
	std::uint16_t id;
	if (!Loader::TryGetID(key, id))
		throw KeyNotFoundError(Format("There is no {0}", key));
	return id;
}

// Compares bare function numbers, so the packets must go in the direction that Action belongs to:
// Received passes what the host sent, SentToHost what the guest sent.
template<class Action> std::vector<Message> OpenPackets(const std::vector<Play::Packet> &packets, Action action) {
	std::vector<Message> messages;
	for (const Play::Packet &packet : packets)
		if (Message message = packet.Open(); message.FunctionId() == static_cast<std::uint16_t>(action))
			messages.push_back(std::move(message));
	return messages;
}

// Short enough to read in a failed comparison: the remainder has at most ten digits. std::hash
// need only agree with itself within one run, so these texts must not be stored as expected
// values.
std::string Fingerprint(std::span<const std::uint8_t> bytes) {
	const std::string_view text(reinterpret_cast<const char *>(bytes.data()), bytes.size());
	return Format("{0} bytes #{1}", bytes.size(), std::hash<std::string_view>()(text) % 1000000007);
}

// Goes column by column through the cells and takes in only their sequence, not the width or
// height of the grid.
template<class T> std::string Fingerprint(const TileGrid<T> &grid) {
	DataContainer cells;
	for (int x = 0; x < grid.Width(); x++)
		for (const Relaxed<T> &cell : grid.Column(x))
			cells.WriteRaw(cell.Get());
	return Fingerprint(cells.ToArraySegment());
}

std::string DescribeTiles(const WorldTilemap &tilemap) {
	std::string text;
	for (const WorldTilemap::WorldTilemapData &layer : tilemap.tilemapLayer)
		text += Format("ids {0}, textures {1}; ", Fingerprint(layer.tileID), Fingerprint(layer.tileTextureID));
	// Leaves out empty cells: when an object breaks, its cell gets a new random offset, which the host does not send.
	DataContainer offsets;
	for (int x = 0; x < tilemap.width; x++)
		for (int y = 0; y < tilemap.height; y++)
			if (tilemap.GetTileID(x, y, WorldTilemap::OBJECT_INDEX) != 0)
				offsets.WriteRaw(tilemap.tileObjectOffset.At(x, y));
	return text + "offsets " + Fingerprint(offsets.ToArraySegment());
}

std::string DescribeStack(ItemInfo stack) {
	return Format("{0} {1}", stack.count, stack.GetItem().idName);
}

std::string DescribeEntities(const WorldEntity &entities) {
	// The map sorts by id, so the text does not depend on the order in which All() yields the
	// entities.
	std::map<std::int32_t, std::string> byId;
	for (const auto &[id, entity] : entities.All())
		byId[id] = entity->idName;
	std::string text;
	for (const auto &[id, description] : byId)
		text += Format("{0}: {1}; ", id, description);
	return text;
}

std::string DescribePlayer(const PlayerCharacter &player) {
	return Format("{0}: {1}, health {2}, food {3}, water {4}, mana {5}, experience {6}; ", player.id,
		player.CharacterType().idName, player.GetHealth(), player.survival.GetHungerPoint(),
		player.survival.GetThirstPoint(), player.GetMana(), player.experience.GetExperienceValue());
}

// Lists the bag first and then what is worn, leaving out empty slots. The slot number is part of
// the text, so moving a stack changes it: three stones in the first slot of player 1 give "1: [0]
// 3 stone; ".
std::string DescribeInventory(const PlayerCharacter &player) {
	std::string text = Format("{0}:", player.id);
	const auto add = [&](std::int32_t slot, ItemInfo stack) {
		if (stack.IsValid())
			text += Format(" [{0}] {1}", slot, DescribeStack(stack));
	};
	for (std::uint8_t slot = 0; slot < SlotId::bagCount; slot++)
		add(slot, player.inventory.GetItemInfo(slot));
	for (const Equipment::Slot &slot : player.inventory.Worn().All())
		add(slot.id, slot.stack);
	return text + "; ";
}

// Joins the message for a new guest and those of the chunks in a fixed order. A chunk without
// entries adds nothing.
std::string DescribeComponent(const World &world, WorldComponent &component) {
	DataContainer told;
	component.ServerWriteNewComponentInstanceMessage(told);
	for (int x = 0; x < world.GetWorldChunkWidth(); x++)
		for (int y = 0; y < world.GetWorldChunkHeight(); y++)
			told.WriteBytes(ToldOfChunk(component, x, y));
	return Format("{0} {1}; ", component.idName, Fingerprint(told.ToArraySegment()));
}

} // namespace

std::vector<std::uint8_t> ToldOfChunk(WorldComponent &component, int x, int y) {
	DataContainer told;
	component.ServerWriteChunkMessage(x, y, told);
	const std::span<const std::uint8_t> bytes = told.ToArraySegment();
	// Looks at the bytes after the first: {5, 0, 0} counts as empty, while {5, 0, 2} is returned
	// whole, with its first byte. The min keeps subspan within range when nothing was written.
	const bool isEmpty = std::ranges::none_of(bytes.subspan(std::min<std::size_t>(bytes.size(), 1)), std::identity());
	return isEmpty ? std::vector<std::uint8_t>() : std::vector(bytes.begin(), bytes.end());
}

bool IsUnder(IEffectUser &user, std::string_view effect) {
	return user.Effects().HasEffect(EffectContent::GetID(effect));
}

Digest Digest::Of(const World &world) {
	Digest digest;
	digest.tiles = DescribeTiles(world.Tilemap());
	digest.entities = DescribeEntities(world.Entities());
	std::vector<std::shared_ptr<PlayerCharacter>> players = world.Players().GetPlayers();
	// Sorted by id, so that the texts do not depend on the order in which GetPlayers returns the
	// players.
	std::ranges::sort(players, {}, &PlayerCharacter::id);
	for (const std::shared_ptr<PlayerCharacter> &player : players) {
		digest.players += DescribePlayer(*player);
		digest.inventories += DescribeInventory(*player);
	}
	for (const std::unique_ptr<WorldComponent> &component : world.Components())
		digest.components += DescribeComponent(world, *component);
	return digest;
}

std::ostream &operator<<(std::ostream &out, const Digest &digest) {
	return out << "\n  tiles: " << digest.tiles << "\n  entities: " << digest.entities
			   << "\n  players: " << digest.players << "\n  inventories: " << digest.inventories
			   << "\n  components: " << digest.components << "\n";
}

// The program around a world: its owner, its scene, and a network that records what is sent.
class Play::Device final : public IWorldOwner, public IWorldTransport {
public:
	Device(Play &play, PlayOptions options) : options(std::move(options)), _play(play) {}
	~Device() override {
		End();
		// ReplayAsGuest puts a guest's GUID into this global, which outlives the play. The next
		// play in this process has to find the own one again.
		Progress::localGuid = ownGuid;
	}

	const PlayOptions options;
	// May be empty at first; Begin then takes it from the global again once the content is loaded.
	Guid ownGuid = Progress::localGuid;
	std::shared_ptr<World> world;
	WorldUI *hud = nullptr;
	int step = 0; // how many steps have ended

	// A deque, because emplace_back leaves references to its elements valid. Tests keep the Guest
	// that SeatGuest returns, and seated and firstGuest point into here.
	std::deque<Guest> guests; // also those of earlier worlds
	std::vector<Guest *> seated;
	Guest *firstGuest = nullptr;
	std::deque<Message> arrived;
	std::vector<Packet> sentToHost;
	std::vector<std::uint8_t> hostFile; // saved when this play changed from host to guest

	// Restarts the engine, and makes a world without a map.
	World &Begin() {
		// The old world has to go first, since the engine, Message::route and Progress::localGuid
		// are shared by the whole process.
		End();
		engine::Scenes::Register("play", [](engine::SceneObject &) {});
		engine::App::Start(options.offscreen ? engine::AppMode::Offscreen : engine::AppMode::Headless, "play");
		// Counts from what the list already holds, so that Step throws only errors that are added
		// from here on.
		_seenErrors = engine::App::CaughtErrors().size();
		_play.controls = {};
		if (!HasGameContent())
			LoadGameContent();
		if (ownGuid.IsEmpty())
			ownGuid = Progress::localGuid;
		// Undoes the guest's GUID that an earlier replay has left here.
		Progress::localGuid = ownGuid;
		Message::route = this;
		world = std::make_shared<World>(*this, *this);
		// Seeds the random numbers of what is only seen and heard, so that every run is the same.
		world->UnsyncedRandom() = TolvarenRandom(step);
		// The step count runs on from one world to the next: the first world gets the seeds 0 and
		// 1, one begun after ten steps gets 10 and 11.
		TolvarenRandom::instanceRandom = TolvarenRandom(step + 1);
		return *world;
	}

	// Does nothing without a world, so both Begin and the destructor can call it. The route is
	// cleared last, so that this device is still there for what the world sends while it closes.
	void End() {
		if (!world)
			return;
		world->Close();
		engine::App::End();
		world.reset();
		Message::route = nullptr;
	}

	// Needs a world that is already filled. The camera, the HUD and the test's own additions are
	// in place before the world initializes its scene.
	void BuildScene() {
		engine::SceneObject &root = engine::Scenes::AddObject("play");
		WorldCamera *camera = options.offscreen ? &WorldCamera::Build(root) : nullptr;
		world->camera = camera;
		PlayScene &scene = root.Add<PlayScene>();
		// The input goes in before FixedUpdate, so controls that a test has set count in the very
		// next step. A guest's player is looked up anew each time, because it may be gone.
		scene.onStep = [this] {
			world->Players().ListenInput(_play.controls);
			for (const Guest *guest : seated)
				if (PlayerCharacter *player = world->Players().TryGetPlayer(guest->id); player && guest->controls)
					player->input.Listen(*guest->controls);
			world->FixedUpdate();
		};
		// The order matters: handlers of onFrame run before the HUD reads and changes the
		// controls, and the world's own frame comes last, so it sees the result of both.
		scene.onFrame = [this, camera] {
			MainThread::RunPosted();
			_play.onFrame.Raise();
			if (camera)
				camera->Follow(*world);
			if (hud)
				hud->ListenInput(_play.controls);
			world->Update();
		};
		if (options.hud)
			engine::Scenes::Instantiate(
				{"", [this](engine::SceneObject &top) { hud = &WorldUI::Build(AddCanvas(top, "interface"), *world); }});
		if (options.buildScene)
			options.buildScene(_play, root);
		world->OnWorldSceneInitialize();
	}

	// For a world that this device owns.
	void Enter() {
		world->canSave = true;
		if (!options.naturalSpawning)
			world->Entities().spawnCycleChanceMultiplier = 0;
		// Has to be set before SeatGuest below, which throws unless this is a host.
		if (options.mode == hosting)
			activeWorldNetMode = NetworkMode::HostClient;
		world->Players().ServerLocalSpawnPlayer();
		BuildScene();
		Step();
		if (options.mode != hosting)
			return;
		// Noted before the guest is seated, because that takes a step in which the player may
		// move. Both are put in their places afterwards: with the player at (64, 64), the guest
		// stands at (64, 52).
		const Vector2 middle = _play.Player().GetPosition();
		// A later world seats its first guest under the same GUID as before, so that it gets its
		// bag back from a loaded save.
		firstGuest = &_play.SeatGuest(firstGuest ? std::optional(firstGuest->guid) : std::nullopt);
		firstGuest->Player().movement.SetPosition(middle - Vector2{0, 12});
		_play.Player().movement.SetPosition(middle);
	}

	// Errors are thrown only after the frame, once the engine has returned and the step is
	// counted.
	void Step() {
		engine::App::StepFrame(engine::Clock::fixedStep);
		step++;
		const std::vector<std::string> &errors = engine::App::CaughtErrors();
		// The new count is stored before the throw, so the next step does not report the same
		// error again. If the list grows from 2 to 4 in one frame, errors[2] is thrown and 4 is
		// remembered.
		if (const std::size_t seen = std::exchange(_seenErrors, errors.size()); seen < errors.size())
			throw Error(errors[seen]);
		if (_quit)
			throw Error("The world has quit: " + *std::exchange(_quit, {}));
	}

	// Copies the bytes, so the packet outlives the message. The step is the number of those that
	// have ended: a packet sent during the first step carries 0.
	Packet Pack(const Message &message) const {
		const std::span<const std::uint8_t> bytes = message.RawToArraySegment();
		return {step, {bytes.begin(), bytes.end()}};
	}

	// Only notes the message; Step throws it after the frame, and clears it so that it is thrown
	// once.
	void QuitWorld(const std::string &message, bool) override { _quit = message; }
	// Saves at once, so the callback runs before this returns.
	void QuickSaveWorld(std::function<void(bool)> callback) override {
		_play.quickSaves++;
		world->Save();
		callback(world->canSave);
	}

	// A guest's messages are recorded for SentToHost. Those of a host go to the guests seated at
	// this moment, so one that joins later has to learn of them from its snapshot.
	void Send(const Message &message) override {
		if (IsGuest())
			sentToHost.push_back(Pack(message));
		for (Guest *guest : seated)
			guest->received.push_back(Pack(message));
	}
	// A message to an id that is not seated is dropped.
	void SendTo(std::int32_t clientId, const Message &message) override {
		if (const auto guest = std::ranges::find(seated, clientId, &Guest::id); guest != seated.end())
			(*guest)->received.push_back(Pack(message));
	}
	void Receive(const std::function<void(Message &)> &handle) override {
		if (arrived.empty()) // a new deque allocates, which benchmarks would count
			return;
		// Empties the queue before handling, so a message that is added meanwhile waits for the
		// next call and does not disturb the loop. A host drops messages from ids that are not
		// seated, such as one handed in after Leave; a guest takes them all.
		for (Message &message : std::exchange(arrived, {}))
			if (IsGuest() || std::ranges::count(seated, message.fromId, &Guest::id))
				handle(message);
	}
	std::vector<std::int32_t> ReadyGuests() const override {
		std::vector<std::int32_t> ids;
		for (const Guest *guest : seated)
			ids.push_back(guest->id);
		return ids;
	}
	void Disconnect(std::int32_t clientId, bool kickPlayer, DisconnectId code) override {
		const auto guest = std::ranges::find(seated, clientId, &Guest::id);
		if (guest == seated.end())
			return;
		(*guest)->disconnected = code;
		// Removes only the pointer. The Guest stays in guests, so a test can still read what it
		// received. This comes before the kick, so that messages which the kick sends no longer
		// reach this guest.
		seated.erase(guest);
		if (kickPlayer)
			world->Players().ServerKickPlayer(clientId);
	}
	void SendDiscovery() override {}
	// Back to playing alone, so the next world is no host or guest until Enter or ReplayAsGuest
	// makes it one.
	void Close() override {
		seated.clear();
		arrived.clear();
		activeWorldNetMode = NetworkMode::SingleplayerClient;
	}

private:
	Play &_play;
	std::size_t _seenErrors = 0;
	std::optional<std::string> _quit;
};

// Builds a new message each time, so the same packet can be opened repeatedly. The sender is given
// as 0, the id that stands for the host in a replay.
Message Play::Packet::Open() const {
	Message message = Message::FromPacket(bytes, 0).value();
	message.SeekBegin();
	return message;
}

// Looks the id up in the present main world. A Guest kept from an earlier world therefore finds
// whoever has its id now.
PlayerCharacter &Play::Guest::Player() const {
	return World::MainPlayer().GetPlayer(id);
}

std::vector<Message> Play::Guest::Received(ClientActions action) const {
	return OpenPackets(received, action);
}

Play::Play(PlayOptions options) : _device(std::make_unique<Device>(*this, options)) {
	World &world = _device->Begin();
	world.Create({options.width, options.height > 0 ? options.height : options.width, options.seed, "Play"});
	const std::uint16_t floor = TileId(options.floor, WorldTilemap::FLOOR_INDEX);
	// With the floor id 0 the loop does not run, and the floor stays as Create made it. The floor
	// is laid before Enter, so the player spawns on the finished map.
	for (int x = 0; floor != 0 && x < world.Width(); x++)
		for (int y = 0; y < world.Height(); y++)
			world.LimitedPlaceTileUnchecked(x, y, WorldTilemap::FLOOR_INDEX, floor, CallerWorld::empty);
	_device->Enter();
}

// Defined here, where Device is complete. As the last member, _device is destroyed first, while
// the controls and onFrame that its scene uses still exist.
Play::~Play() = default;

World &Play::GetWorld() const {
	return *_device->world;
}

// Looked up on each call, so it is also right after another world has begun. A reference kept from
// before is not.
PlayerCharacter &Play::Player() const {
	return GetWorld().Players().GetPlayer(GetWorld().Players().localPlayerId);
}

PlayerInventory &Play::Inventory() const {
	return Player().inventory;
}

WorldUI &Play::Hud() const {
	if (!_device->hud)
		throw Error("This play has no HUD: Play({.hud = true})");
	return *_device->hud;
}

CallerWorld Play::Caller() const {
	return Player().Caller();
}

std::uint16_t Play::ItemId(std::string_view item) {
	return IdOfKey<ItemContent>(item);
}

// The id comes from the content of this layer, so use it only with the same layer.
std::uint16_t Play::TileId(std::string_view tile, int layer) {
	return IdOfKey(Assets::GetTileContent(layer), tile);
}

// ---- Setting the stage

Play &Play::Give(std::string_view item, int count) {
	// Hold takes the first slot with this item, which may be an older stack. If the bag has no
	// such item even now, it throws.
	Inventory().AddItem(ItemData(ItemId(item)), count, true);
	return Hold(item);
}

Play &Play::Hold(std::string_view item) {
	const std::uint16_t id = ItemId(item);
	for (std::uint8_t slot = 0; slot < SlotId::bagCount; slot++) {
		const ItemInfo stack = Inventory().GetItemInfo(slot);
		if (stack.data.id != id)
			continue;
		// An item outside of the hand slots changes places with that in the last hand slot.
		controls.inventorySlotId = std::min<std::int32_t>(slot, SlotId::handCount - 1);
		// The stack was copied above, so it is still at hand after its slot is overwritten. If
		// there were ten hand slots, an item in slot 15 would go to slot 9, and that of slot 9 to
		// slot 15. An item already in a hand slot stays there.
		if (controls.inventorySlotId != slot) {
			Inventory().SetItem(slot, Inventory().GetItemInfo(SlotId::handCount - 1));
			Inventory().SetItem(controls.inventorySlotId, stack);
		}
		// The HUD sets the controls' slot in each frame, so without this the next frame would undo
		// the choice.
		if (_device->hud)
			Hud().Inventory().slots.SetActiveSlot(controls.inventorySlotId);
		return *this;
	}
	throw KeyNotFoundError(Format("The player has no {0}", item));
}

// Makes a new item instead of taking one from the bag. The first round accepts only empty slots,
// the second also occupied ones. It throws if the equipment allows the item in none.
Play &Play::Wear(std::string_view item) {
	const ItemInfo stack(ItemData(ItemId(item)), 1);
	Equipment &worn = Inventory().Worn();
	// Prefers an empty slot.
	for (const bool mayReplace : {false, true})
		for (const Equipment::Slot &slot : worn.All())
			if ((mayReplace || !slot.stack.IsValid()) && worn.CanSet(slot.id, stack)) {
				worn.Set(slot.id, stack);
				return *this;
			}
	throw Error(Format("The player cannot wear {0}", item));
}

Play &Play::Place(std::string_view tile, Vector2Int cell) {
	// The search below stops at the first layer that has the key, so it would clear only one of
	// the two layers.
	if (tile == "air")
		Place(tile, cell, WorldTilemap::OBJECT_INDEX);
	for (const int layer : {WorldTilemap::BLOCK_INDEX, WorldTilemap::OBJECT_INDEX})
		if (std::uint16_t id; Assets::GetTileContent(layer).TryFindID(tile, id))
			return Place(tile, cell, layer);
	return Place(tile, cell, WorldTilemap::FLOOR_INDEX);
}

// An unknown key throws before the world is changed.
Play &Play::Place(std::string_view tile, Vector2Int cell, int layer) {
	GetWorld().LimitedServerSetTileUnchecked(cell.x, cell.y, layer, TileId(tile, layer), CallerWorld::empty);
	return *this;
}

// From {60, 60} to {62, 61} this fills six cells. If a corner of `to` lies below or left of
// `from`, nothing is placed.
Play &Play::Fill(std::string_view tile, Vector2Int from, Vector2Int to, int layer) {
	for (int x = from.x; x <= to.x; x++)
		for (int y = from.y; y <= to.y; y++)
			Place(tile, {x, y}, layer);
	return *this;
}

Play &Play::Teleport(Vector2 position) {
	Player().movement.SetPosition(position);
	return *this;
}

Play &Play::SetHour(double hour) {
	WorldTime &time = GetWorld().Time();
	// 13.5 becomes 48600 for both. Setting them equal is what makes it the first day.
	time.second = time.daySecond = hour * 3600;
	return *this;
}

// ---- The player's hands

Play &Play::Press(Vector2 point) {
	controls.pointer = point;
	controls.isPressing = true;
	return *this;
}

Play &Play::Release() {
	controls.isPressing = false;
	return *this;
}

Play &Play::Walk(Vector2 direction) {
	// Only the direction counts, not the length: (3, 4) becomes (0.6, 0.8).
	controls.move = direction.Normalized();
	return *this;
}

// ---- Time passes

Play &Play::Steps(int count) {
	for (int i = 0; i < count; i++)
		_device->Step();
	return *this;
}

Play &Play::Seconds(float seconds) {
	// Rounds to the nearest whole step, because the division may end just below a whole number and
	// a plain cast would then lose a step.
	return Steps(static_cast<int>(std::lround(seconds / engine::Clock::fixedStep)));
}

bool Play::Until(const std::function<bool()> &condition, float seconds) {
	// Tests the condition before the first step and again after the last: a time worth three steps
	// gives up to four tests, and a time of 0 gives one test without a step.
	for (long left = std::lround(seconds / engine::Clock::fixedStep); !condition(); left--) {
		if (left <= 0)
			return false;
		Steps();
	}
	return true;
}

Play &Play::Tap(Vector2 point) {
	// Without the step in between, the release would take back the press before the world had seen
	// it.
	return Press(point).Steps().Release().Steps();
}

std::shared_ptr<Entity> Play::Spawn(std::string_view entity, Vector2 position) {
	Entity *queued = GetWorld().Entities().ServerQueueSpawnEntity(IdOfKey<EntityContent>(entity), position);
	if (!queued)
		throw Error(Format("A guest cannot spawn a {0}", entity));
	// Shares ownership before the step, so the entity stays valid for the caller even if it is
	// removed during that step.
	const std::shared_ptr<Entity> spawned(queued->shared_from_this(), queued);
	Steps();
	return spawned;
}

// ---- Looking

std::string Play::Tile(Vector2Int cell) const {
	const bool hasObject = GetWorld().GetTileID(cell.x, cell.y, WorldTilemap::OBJECT_INDEX) != 0;
	return Tile(cell, hasObject ? WorldTilemap::OBJECT_INDEX : WorldTilemap::BLOCK_INDEX);
}

std::string Play::Tile(Vector2Int cell, int layer) const {
	return GetWorld().GetTileAsset(cell.x, cell.y, layer).idName;
}

int Play::Count(std::string_view item) const {
	return Inventory().GetItemCount(ItemId(item));
}

// Adds up the stacks, not the entities: stacks of 3 and 5 on the ground give 8.
int Play::Lying(std::string_view item) const {
	const std::uint16_t itemId = ItemId(item);
	int count = 0;
	for (const auto &[id, entity] : GetWorld().Entities().All())
		if (const auto *lying = dynamic_cast<const ItemEntity *>(entity.get());
			lying && lying->itemInfo.data.id == itemId)
			count += lying->itemInfo.count;
	return count;
}

std::vector<std::shared_ptr<Entity>> Play::Entities(std::string_view entity) const {
	const std::uint16_t kind = IdOfKey<EntityContent>(entity);
	std::vector<std::shared_ptr<Entity>> found;
	for (const auto &[id, present] : GetWorld().Entities().All())
		if (present->id == kind)
			found.push_back(present);
	return found;
}

Digest Play::Digest() const {
	// Qualified, because inside Play the name Digest means this method.
	return tolvaren::Digest::Of(GetWorld());
}

void Play::Screenshot(const std::string &path) const {
	engine::App::SaveScreenshot(path);
}

// ---- Hosting

Play::Guest &Play::SeatGuest(std::optional<Guid> guid) {
	if (!IsHost())
		throw Error("Only a host has guests: Play({.mode = hosting})");
	World &world = GetWorld();
	// Ids start at 1, since 0 is used for the host: with 1 and 3 seated, the new guest gets 2.
	Guest &guest = _device->guests.emplace_back();
	guest.guid = guid.value_or(Guid::New());
	// Takes the lowest free id, as the network does.
	do
		guest.id++;
	while (std::ranges::count(_device->seated, guest.id, &Guest::id));

	// Spawned before it is seated, so what this sends to the seated guests is not among its
	// received packets; the snapshot is taken afterwards.
	if (!world.Players().ServerSpawnPlayer(guest.id, guest.guid, 0, Progress::CreateGameplayGameData()))
		throw Error(Format("The host has refused guest {0} with the GUID {1}", guest.id, guest.guid.ToText()));
	_device->seated.push_back(&guest);
	// No step passes between seating and the snapshot, so a replay can start from it and go on
	// with the received packets without a gap.
	guest.snapshot = _device->Pack(world.GetWorldDataMessage(guest.id));
	// Asks for the chunks as the guest itself would. The requests wait in the queue until the step
	// below, and count only because the guest is already seated.
	for (int x = 0; x < world.GetWorldChunkWidth(); x++)
		for (int y = 0; y < world.GetWorldChunkHeight(); y++)
			Hand(guest, ServerActions::RequestWorldChunk, x, y);
	Steps();
	return guest;
}

Play::Guest &Play::FirstGuest() const {
	if (!_device->firstGuest)
		throw Error("Only a host has guests: Play({.mode = hosting})");
	return *_device->firstGuest;
}

Play &Play::Leave(Guest &guest) {
	_device->Disconnect(guest.id, true, DisconnectId::NONE);
	return *this;
}

// Makes a new message from the raw bytes, which gives it its sender. The caller keeps its own.
Play &Play::Hand(const Message &message, std::int32_t fromId) {
	_device->arrived.push_back(Message::FromPacket(message.RawToArraySegment(), fromId).value());
	return *this;
}

// ---- Becoming another world

Digest Play::ReplayAsGuest() {
	return ReplayAsGuest(FirstGuest());
}

Digest Play::ReplayAsGuest(const Guest &guest) {
	// Saved before FreshWorld ends the host's world. In a replay that follows another, this is
	// already a guest's world, so the older file is kept.
	if (!IsGuest())
		_device->hostFile = SavedBytes();
	World &world = FreshWorld();
	// The mode and the GUID are set only now, because FreshWorld closes the old world and sets the
	// GUID back to the own one.
	activeWorldNetMode = NetworkMode::MultiplayerClient;
	Progress::localGuid = guest.guid;
	_device->sentToHost.clear();
	Message snapshot = Message::FromPacket(guest.snapshot.bytes, 0).value();
	world.LoadWorldDataPacket(snapshot);
	_device->BuildScene();

	auto next = guest.received.begin();
	// Delivers each packet in the step that matches the one it was sent in. With a snapshot of
	// step 5 and packets of steps 5, 5 and 7, the first step gets two, the second none and the
	// third one. This relies on the packets being in order of their steps. Without packets no step
	// is taken.
	for (int step = guest.snapshot.step; next != guest.received.end(); step++) {
		for (; next != guest.received.end() && next->step == step; ++next)
			_device->arrived.push_back(Message::FromPacket(next->bytes, 0).value());
		Steps();
	}
	return Digest();
}

std::vector<Message> Play::SentToHost(ServerActions action) const {
	return OpenPackets(_device->sentToHost, action);
}

Digest Play::SaveAndLoad() {
	// A guest's world is not the host's, so after a replay the file that was kept before it is
	// loaded.
	return Load(IsGuest() ? _device->hostFile : SavedBytes());
}

std::vector<std::uint8_t> Play::SavedBytes() {
	GetWorld().Save();
	return BytesOf(GetWorld().CachedSave());
}

// The document has to be serialized before it is written. The tile data are held apart from it and
// follow it in the same buffer.
std::vector<std::uint8_t> Play::BytesOf(TagWorldSave &document) {
	document.SerializeAll();
	ByteWriter writer;
	document.Write(writer);
	writer.bytes.WriteBytes(document.GetTileData());
	const std::span<const std::uint8_t> bytes = writer.bytes.ToArraySegment();
	return {bytes.begin(), bytes.end()};
}

// The digest is taken after Enter, which takes one step, and on a host another for seating the
// guest. It thus shows the world after these steps, not the bare file.
Digest Play::Load(const std::vector<std::uint8_t> &bytes) {
	ByteReader reader(bytes);
	FreshWorld().Load(reader);
	return Enter().Digest();
}

// Until Enter or a replay has built the scene, steps do not move this world, since nothing passes
// the engine's callbacks on to it.
World &Play::FreshWorld() {
	return _device->Begin();
}

Play &Play::Enter() {
	_device->Enter();
	return *this;
}

World &Play::Generate(int width, const std::string &seed, std::size_t passes) {
	World &world = FreshWorld();
	world.Create({width, width, seed, "Play"});
	world.isGenerating = world.canSave = true;
	// The default of -1 becomes the largest size_t, so the min selects the whole list. A smaller
	// number takes that many passes from its start.
	const auto chosen =
		std::span(WorldGenerationContent::All()).first(std::min(passes, WorldGenerationContent::All().size()));
	Reference<std::string> progress;
	// The passes are shared by the worlds of this process, so what an earlier generation left in
	// them is cleared first.
	for (WorldGeneration *pass : chosen)
		pass->Clear();
	// Each stage runs through the chosen passes before the next one begins: with passes A and B,
	// both PreGenerate calls come before A's OnGenerate. A pass can thus build on what others did
	// in an earlier stage.
	for (const auto stage :
		{&WorldGeneration::PreGenerate, &WorldGeneration::OnGenerate, &WorldGeneration::PostGenerate})
		for (WorldGeneration *pass : chosen)
			(pass->*stage)(world, progress);
	for (WorldGeneration *pass : chosen)
		pass->ExitGenerate(world, true, progress);
	world.Save();
	world.isGenerating = false;
	return world;
}

} // namespace tolvaren
