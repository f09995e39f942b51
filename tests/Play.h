#pragma once

#include "net/DisconnectId.h"
#include "net/Message.h"
#include "player/Controls.h"
#include "world/World.h"

#include <iosfwd>

namespace engine {
class SceneObject;
}

namespace tolvaren {

class Entity;
class IEffectUser;
class PlayerCharacter;
class PlayerInventory;
class WorldComponent;
class WorldUI;

// Texts that have to be the same on host and guests. On a guest that joined late, `components` may still differ,
// because entries can have another order there.
struct Digest {
	std::string tiles;       // ids, textures and offsets
	std::string entities;    // ids and kinds
	std::string players;     // hero, health, food, water, mana and experience
	std::string inventories; // what is in the bag or worn
	std::string components;  // what world components send to a new guest

	static Digest Of(const World &world);
	bool operator==(const Digest &) const = default;
	friend std::ostream &operator<<(std::ostream &out, const Digest &digest);
};

// What a component sends to a guest that loads a chunk. Empty if the chunk has no entries, because the first byte may
// then differ between host and guest.
std::vector<std::uint8_t> ToldOfChunk(WorldComponent &component, int x, int y);

bool IsUnder(IEffectUser &user, std::string_view effect);

enum PlayMode { alone, hosting };

class Play;

struct PlayOptions {
	int width = 128; // the player stands in the middle, at (64, 64)
	int height = 0;  // 0: the same as width
	PlayMode mode = alone;
	std::string floor = "dirt"; // of all cells; there are no blocks or objects
	std::string seed = "play";
	bool naturalSpawning = false;
	bool offscreen = false; // with a camera, for Screenshot
	bool hud = false;       // with the HUD, which sets the controls' slot, hero and skills in each frame
	// Adds to the scene of each world, just before World::OnWorldSceneInitialize.
	std::function<void(Play &, engine::SceneObject &root)> buildScene = {};
};

// A small world with the game's own content and a player in it, for the time of one test:
//     Play play({.mode = hosting});
//     play.Give("iron_pickaxe").Place("stone", {65, 64}).Press({65, 64}).Seconds(6);
//     CHECK(play.Tile({65, 64}) == "air");
//     const Digest host = play.Digest();
//     CHECK(play.ReplayAsGuest() == host);
//     CHECK(play.SaveAndLoad().tiles == host.tiles);
// Play runs the engine itself, with one frame per step. Time passes only in functions that say so or that enter a
// world; they also throw the world's errors.
class Play {
public:
	// A message that has left this device, and in which step.
	struct Packet {
		int step = 0;
		std::vector<std::uint8_t> bytes;

		Message Open() const; // to be read from the start of its body
	};

	// Another device, as the host sees it.
	struct Guest {
		std::int32_t id = 0;
		Guid guid;
		std::optional<Controls> controls;         // when set, its player obeys them
		Packet snapshot;                          // the world, as sent when it joined
		std::vector<Packet> received;             // all later messages
		std::optional<DisconnectId> disconnected; // set when it leaves or is sent away

		PlayerCharacter &Player() const;
		std::vector<Message> Received(ClientActions action) const;
	};

	explicit Play(PlayOptions options = {});
	~Play();

	World &GetWorld() const;
	PlayerCharacter &Player() const; // of this device
	PlayerInventory &Inventory() const;
	CallerWorld Caller() const;
	WorldUI &Hud() const;
	static std::uint16_t ItemId(std::string_view item);
	static std::uint16_t TileId(std::string_view tile, int layer);

	// ---- Setting the stage. No time passes.

	// Both take the item into the hand. For Hold it has to be in the bag.
	Play &Give(std::string_view item, int count = 1);
	Play &Hold(std::string_view item);
	// The new item's stats count from the next step.
	Play &Wear(std::string_view item);
	// Replaces what is there, without loot except a plant's fruits. Without a layer, the key is looked up among blocks,
	// then objects, then floors, and "air" clears the block and the object.
	Play &Place(std::string_view tile, Vector2Int cell);
	Play &Place(std::string_view tile, Vector2Int cell, int layer);
	// From the lower left corner to the upper right one, both included.
	Play &Fill(std::string_view tile, Vector2Int from, Vector2Int to, int layer);
	Play &Teleport(Vector2 position);
	Play &SetHour(double hour); // of the first day

	// ---- The player's hands. They stay as they are put.

	Controls controls;
	Event<> onFrame; // raised before the world's frame

	Play &Press(Vector2 point);
	Play &Release();
	Play &Walk(Vector2 direction); // {} stands still

	// ---- Time passes

	Play &Steps(int count = 1);
	Play &Seconds(float seconds);
	// Steps until the condition is true. False after that many seconds of the game.
	[[nodiscard]] bool Until(const std::function<bool()> &condition, float seconds = 30);
	// Presses for one step, and releases for another.
	Play &Tap(Vector2 point);
	// Steps once, so that the entity appears.
	std::shared_ptr<Entity> Spawn(std::string_view entity, Vector2 position);
	template<class T> std::shared_ptr<T> Spawn(std::string_view entity, Vector2 position) {
		const std::shared_ptr<Entity> spawned = Spawn(entity, position);
		return {spawned, &dynamic_cast<T &>(*spawned)};
	}

	// ---- Looking

	// The key of the cell's object, or else of its block.
	std::string Tile(Vector2Int cell) const;
	std::string Tile(Vector2Int cell, int layer) const;
	int Count(std::string_view item) const; // in the bag
	int Lying(std::string_view item) const; // on the ground
	std::vector<std::shared_ptr<Entity>> Entities(std::string_view entity) const;
	tolvaren::Digest Digest() const;
	int quickSaves = 0; // how many the world has asked for
	// A PNG of the last frame; offscreen only.
	void Screenshot(const std::string &path) const;

	// ---- Hosting. The first guest is seated from the start, twelve cells below the player.

	// Lets a guest join in the middle of the map or at its fountain, and sends it all chunks, which takes a step. A
	// guest with the GUID of an earlier one gets its bag back.
	Guest &SeatGuest(std::optional<Guid> guid = {});
	Guest &FirstGuest() const;
	// The guest is gone after the next step.
	Play &Leave(Guest &guest);
	// Delivers a message in the next step: to the host, or, after ReplayAsGuest, to this guest.
	template<class... Values> Play &Hand(const Guest &from, ServerActions action, const Values &...values) {
		Message message(action);
		message.Write(values...);
		return Hand(message, from.id);
	}
	template<class... Values> Play &Hand(ClientActions action, const Values &...values) {
		Message message(action);
		message.Write(values...);
		return Hand(message, 0);
	}
	Play &Hand(const Message &message, std::int32_t fromId);

	// ---- Becoming another world. The old one ends, and with it all references into it. A Guest stays valid.

	// Joins with the guest's snapshot and replays all messages that the guest has received. From then on this play is
	// that guest.
	tolvaren::Digest ReplayAsGuest();
	tolvaren::Digest ReplayAsGuest(const Guest &guest);
	std::vector<Message> SentToHost(ServerActions action) const;
	// After a replay, loads the host's world as it was before. The player is back in the middle or at its fountain.
	tolvaren::Digest SaveAndLoad();
	// SavedBytes and Load are the two halves of SaveAndLoad. The bytes are not compressed.
	std::vector<std::uint8_t> SavedBytes();
	static std::vector<std::uint8_t> BytesOf(TagWorldSave &document);
	tolvaren::Digest Load(const std::vector<std::uint8_t> &bytes);
	// Starts a new world without a map and a scene, to be filled by hand.
	World &FreshWorld();
	// Gives a world that was loaded by hand its player, its scene and, on a host, its first guest.
	Play &Enter();
	// A new world made by all passes of the generation, or by the first few. To play it: Load(SavedBytes()).
	World &Generate(int width, const std::string &seed, std::size_t passes = -1);

private:
	class Device;

	std::unique_ptr<Device> _device;
};

} // namespace tolvaren
