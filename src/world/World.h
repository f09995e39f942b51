#pragma once

#include "foundation/Reference.h"
#include "foundation/TolvarenRandom.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "model/IActiveWorld.h"
#include "model/tiles/WorldTilemap.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>
#include <vector>

namespace engine {
class Camera;
}

namespace tolvaren {

class ActiveChunks;
class ByteReader;
class CameraShake;
class ChunkStreaming;
class IWorldOwner;
class IWorldTransport;
class IWorldView;
class Message;
class SpriteBatch;
class TagWorldSave;
class ThreadRequests;
class Tile;
class TileDrawing;
class TileEdits;
class TileHitEffects;
class WorldBiome;
class WorldBoss;
class WorldBuffer;
class WorldComponent;
class WorldDebug;
class WorldEntity;
class WorldEventManager;
class WorldLighting;
class WorldMessages;
class WorldParticle;
class WorldPlayer;
class WorldSaving;
class WorldSoundPlayer;
class WorldTime;
struct CallerWorld;
struct DamageProperties;
struct WorldGenerationConfig;

// The world being played, with its tiles and managers. Its owner makes it with make_shared and then
//     gives it a map      Create, Load, Fix, Migrate or LoadWorldDataPacket, exactly one of them
//     hands it the scene  OnWorldSceneInitialize
//     steps it            Update in every frame, FixedUpdate in every fixed step
//     ends it             Close
// Until OnWorldSceneInitialize a single worker may use it, from then on only the main thread. But any thread may read
// cells, a worker writes CachedSave to the file, and other workers help Update and FixedUpdate.
class World final : public IActiveWorld, public std::enable_shared_from_this<World> {
public:
	// Centres of cells lie on whole numbers, so the map begins this far before 0.
	static constexpr float TILE_BORDER_OFFSET = 0.5f;
	static constexpr float normalTemperature = 27; // of a player

	// Owner and network must outlive the world.
	World(IWorldOwner &owner, IWorldTransport &network);
	~World() override;

	// ---- The world made last, until it is closed. Without one, all throw.

	static World &Main();
	static WorldEntity &MainEntity() { return Main().Entities(); }
	static WorldPlayer &MainPlayer() { return Main().Players(); }
	static WorldTime &MainTime() { return Main().Time(); }
	static WorldSoundPlayer &MainSound() { return Main().Sound(); }
	static WorldParticle &MainParticle() { return Main().Particles(); }

	// ---- Shared with the owner

	std::string name;
	std::string seed;
	std::string saveName; // the stem of its file
	std::atomic<bool> canSave = false;
	std::atomic<bool> isGenerating = false;
	bool isPaused = false;                    // by the menu, in single player
	SharedReference<std::string> loadingText; // may be none
	// Set these before OnWorldSceneInitialize; they must live until Close. Without a camera nothing is drawn.
	engine::Camera *camera = nullptr;
	IWorldView *view = nullptr;

	// ---- Its life

	// Makes an empty map for world generation.
	void Create(const WorldGenerationConfig &config);
	// These read the unpacked bytes of the world's file; Migrate is for older versions. After Fix and Migrate, write
	// CachedSave without calling Save.
	void Load(ByteReader &reader);
	void Fix(ByteReader &reader);
	void Migrate(ByteReader &reader);
	// On a guest: reads the host's GetWorldDataMessage, still compressed.
	void LoadWorldDataPacket(Message &snapshot);
	Message GetWorldDataMessage(std::int32_t forId);

	void OnWorldSceneInitialize();
	// Once Update or FixedUpdate has thrown, neither does anything.
	void Update();
	void FixedUpdate();

	// If canSave is set, brings CachedSave up to date. Writes no file.
	void Save();
	TagWorldSave &CachedSave();

	// A second call does nothing.
	void Close();

	bool IsSceneReady() const { return _isSceneReady; }

	// ---- Its managers

	IWorldOwner &Owner() const { return _owner; }
	WorldPlayer &Players() const { return *_players; }
	WorldEntity &Entities() const { return *_entities; }
	WorldTime &Time() const { return *_time; }
	IWorldTransport &Network() const { return _network; }
	WorldEventManager &Events() const { return *_events; }
	WorldBiome &Biomes() const { return *_biomes; }
	WorldBoss &Boss() const { return *_boss; }
	WorldBuffer &Buffer() const { return *_buffer; }
	WorldLighting &Lighting() const { return *_lighting; }
	WorldSoundPlayer &Sound() const { return *_sound; }
	WorldParticle &Particles() const { return *_particles; }
	WorldDebug &Debug() const { return *_debug; }
	TileDrawing &Drawing() const { return *_drawing; }
	TileHitEffects &HitEffects() const { return *_hitEffects; }
	CameraShake &Shake() const { return *_shake; }
	// Mostly for the world's own classes.
	ActiveChunks &Chunks() const { return *_chunks; }
	TileEdits &Edits() const { return *_edits; }
	ChunkStreaming &Streaming() const { return *_streaming; }
	WorldSaving &Saving() const { return *_saving; }

	TolvarenRandom &Random() override { return _random; }
	TolvarenRandom &UnsyncedRandom() { return _unsyncedRandom; } // for what is only seen or heard
	// Depends only on the seed, not on the machine. A guest has no seed.
	std::int32_t SeedHash() const;

	// In the order of their ids.
	const std::vector<std::unique_ptr<WorldComponent>> &Components() const { return _components; }
	// By its id or its exact class. Throws when there is none.
	WorldComponent &GetComponent(std::uint16_t id) const;
	template<class T> T &GetComponent() const { return static_cast<T &>(FindComponent(typeid(T))); }

	Actor *FindPlayer(std::int32_t spawnId) const override;
	Actor *FindPlayer(const Guid &guid) const override;
	Actor *FindEntity(std::int32_t worldId) const override;

	// ---- Places. Any thread may call these, and the next section's.

	const WorldTilemap &Tilemap() const override { return *_tilemap; }
	WorldTilemap &Tilemap() { return *_tilemap; }
	int Width() const { return _tilemap->width; }
	int Height() const { return _tilemap->height; }
	bool WithinBounds(int x, int y) const { return _tilemap->WithinBounds(x, y); }
	// The Length ones allow one more than the last cell, for the exclusive end of a range.
	int WorldClampWidth(int x) const { return std::max(std::min(x, Width() - 1), 0); }
	int WorldClampHeight(int y) const { return std::max(std::min(y, Height() - 1), 0); }
	int WorldClampWidthLength(int x) const { return std::clamp(x, 0, Width()); }
	int WorldClampHeightLength(int y) const { return std::clamp(y, 0, Height()); }

	// Clamps to the centres of the outermost cells.
	Vector2 ClampToMap(Vector2 point) const {
		return {std::clamp(point.x, 0.f, static_cast<float>(Width() - 1)),
			std::clamp(point.y, 0.f, static_cast<float>(Height() - 1))};
	}

	// The nearest cell; halfway between two, the even one. NaN and huge values give a cell far outside of the map.
	static Vector2Int GetWorldPositionIndex(Vector2 position) {
		return {ToIndex(std::rint(position.x)), ToIndex(std::rint(position.y))};
	}
	Vector2Int GetWorldPositionIndexClamped(Vector2 position) const {
		const Vector2Int cell = GetWorldPositionIndex(position);
		return {WorldClampWidth(cell.x), WorldClampHeight(cell.y)};
	}

	// What stands at a lower y is drawn nearer to the camera.
	float GetDepth(float y) const { return 1 + _tilemap->tileDepthMultiplier * y; }
	float GetFloorDepth(float x, float y) const {
		return _tilemap->floorDepthOffset + _tilemap->floorDepthYMultiplier * y +
			_tilemap->floorDepthXMultiplier * (static_cast<float>(Width()) - x);
	}

	// ---- Cells. Outside of the map GetTileID gives 0, and the others throw.

	std::uint16_t GetTileID(int x, int y, int layer) const { return _tilemap->GetTileID(x, y, layer); }
	std::uint16_t GetTileIDUnchecked(int x, int y, int layer) const { return Tilemap().Layer(layer).tileID.At(x, y); }
	std::uint8_t GetTileTextureIDUnchecked(int x, int y, int layer) const {
		return Tilemap().Layer(layer).tileTextureID.At(x, y);
	}
	const Tile &GetTileAsset(int x, int y, int layer) const { return GetTile(GetTileIDUnchecked(x, y, layer), layer); }
	Vector2 GetObjectOffset(int x, int y) const { return _tilemap->GetObjectOffset(x, y); }
	// Like Assets::GetTile, but fast enough for every cell.
	const Tile &GetTile(std::uint16_t id, int layer) const {
		if (static_cast<std::size_t>(layer) >= _tiles.size() || id >= _tiles[layer].size())
			FailTile(id, layer);
		return *_tiles[layer][id];
	}
	// To find the nearest cell of a kind, see TileQueries.h.

	// ---- Chunks

	int GetWorldChunkWidth() const { return Width() / WorldTilemap::CHUNK_SIZE; }
	int GetWorldChunkHeight() const { return Height() / WorldTilemap::CHUNK_SIZE; }
	bool ChunkWithinBounds(Vector2Int chunk) const {
		return chunk.x >= 0 && chunk.x < GetWorldChunkWidth() && chunk.y >= 0 && chunk.y < GetWorldChunkHeight();
	}
	// The chunk of a cell, and of a point. They differ by half a cell: 63.6 lies in cell 64, but still in chunk 0.
	static Vector2Int GetChunkIndexPosition(int x, int y) {
		return {x / WorldTilemap::CHUNK_SIZE, y / WorldTilemap::CHUNK_SIZE};
	}
	static Vector2Int GetChunkIndexPosition(Vector2 position) {
		return {ToIndex(std::floor(position.x / WorldTilemap::CHUNK_SIZE)),
			ToIndex(std::floor(position.y / WorldTilemap::CHUNK_SIZE))};
	}
	Vector2Int GetChunkIndexPositionClamped(Vector2 position) const;

	// Raised when a chunk becomes active; see ActiveChunks.h.
	Event<Vector2Int> onChunkActivate;

	// Whether the chunk of that cell has arrived on a guest; false on the host.
	bool IsChunkLoadedOnTilePosition(int x, int y) const;
	// On a guest, false while its player or a chunk around that player has not arrived.
	bool AreChunksInViewLoaded() const;

	// ---- Changing tiles; see TileEdits.h. A guest changes none. The Limited forms are for what generates and grows:
	// no loot, no sound, no particle, nothing for quests.

	// Only in an empty cell; false when the tile was not placed.
	bool ServerPlaceTile(int x, int y, int layer, std::uint16_t id, const CallerWorld &caller);
	void ServerDamageTile(
		int x, int y, int layer, const DamageProperties &damage, std::int16_t damagePower, const CallerWorld &caller);
	// Destroys the tile that is there and places the new one, unless both are the same.
	void ServerSetTile(int x, int y, int layer, std::uint16_t id, const CallerWorld &caller);
	// Tells the tile that its hitbox was tapped.
	void ServerPointerDownTile(int x, int y, int layer, const CallerWorld &caller);
	// Changes only the texture, in which a tile may keep its state.
	void ServerUpdateTile(int x, int y, int layer, std::uint8_t textureId);

	void LimitedServerSetTile(int x, int y, int layer, std::uint16_t id, const CallerWorld &caller);
	// Never call these on a guest. A cell outside of the map throws.
	void LimitedServerSetTileUnchecked(int x, int y, int layer, std::uint16_t id, const CallerWorld &caller);
	bool LimitedPlaceTileUnchecked(int x, int y, int layer, std::uint16_t id, const CallerWorld &caller);
	void LimitedDestroyTileUnchecked(int x, int y, int layer, const CallerWorld &caller);

	// ---- The camera

	Vector3 cameraPosition; // in this frame; without a camera, where one would be
	Vector2Int GetMainCameraIndexPosition() const;
	// See CameraShake.h.
	void ShakeCamera(const std::string &key, Vector2 position, float magnitude, float dropoffSpeed);
	void ShakeCamera(const std::string &key, SharedReference<Vector2> position, float magnitude, float dropoffSpeed);

	// ---- Work that would stall a step; see ThreadRequests.h

	bool RequestOnThread(const std::string &key, std::function<void()> method, std::function<void()> onSucceed,
		std::function<void()> onCanceled, float timeOut);
	void RequestCancelMethod(const std::string &key);
	const ThreadRequests &Requests() const { return *_requests; }

	// ---- Messages. To send one, see Sync.h; those that arrive, WorldMessages.h.

	// Runs the action at the end of OnWorldSceneInitialize. For those parts of the join snapshot that need the scene.
	void AddPostWorldSceneIntializeMessageAction(std::function<void()> action);

private:
	friend class JoinSnapshot;
	friend class WorldSaving;

	static int ToIndex(float whole) {
		constexpr float far = 1 << 30;
		return static_cast<int>(whole > -far ? std::min(whole, far) : -far);
	}

	void CreateTilemap(int width, int height);
	void DrawSeed();            // after CreateTilemap, because seeds are judged by the middle of the map
	void InitializeComponent(); // after CreateTilemap, because components may need a map
	WorldComponent &FindComponent(const std::type_info &type) const;
	[[noreturn]] static void FailTile(std::uint16_t id, int layer);
	bool MayEdit(int x, int y) const;
	Vector3 FindCameraPosition() const;

	void Step(void (World::*step)());
	void Frame();
	void Draw(SpriteBatch &batch);
	void Tick();
	// Makes Main stop returning this world.
	void StepDown();

	static inline std::atomic<World *> _main = nullptr;

	IWorldOwner &_owner;
	IWorldTransport &_network;
	TolvarenRandom _random;
	TolvarenRandom _unsyncedRandom;
	std::unique_ptr<WorldTilemap> _tilemap;
	std::array<std::vector<const Tile *>, WorldTilemap::LAYER_LENGTH> _tiles; // by layer and id

	std::unique_ptr<WorldSaving> _saving;
	std::unique_ptr<TileEdits> _edits;
	std::unique_ptr<ActiveChunks> _chunks;
	std::unique_ptr<ChunkStreaming> _streaming;
	std::unique_ptr<WorldMessages> _messages;
	std::unique_ptr<WorldBuffer> _buffer;
	std::unique_ptr<WorldTime> _time;
	std::unique_ptr<WorldSoundPlayer> _sound;
	std::unique_ptr<WorldParticle> _particles;
	std::unique_ptr<WorldLighting> _lighting;
	std::unique_ptr<WorldDebug> _debug;
	std::unique_ptr<TileHitEffects> _hitEffects;
	std::unique_ptr<CameraShake> _shake;
	std::unique_ptr<WorldBoss> _boss;
	std::unique_ptr<ThreadRequests> _requests;
	std::unique_ptr<WorldPlayer> _players;
	std::unique_ptr<WorldEntity> _entities;
	std::unique_ptr<WorldBiome> _biomes;
	std::unique_ptr<WorldEventManager> _events;
	std::vector<std::unique_ptr<WorldComponent>> _components;
	std::unique_ptr<TileDrawing> _drawing;
	std::unique_ptr<SpriteBatch> _batch; // none without a camera

	std::vector<std::function<void()>> _postSceneActions;
	bool _isSceneReady = false;
	bool _isHalfStepped = false; // stays true when a step throws
	bool _isClosing = false;
};

} // namespace tolvaren
