/*
 * Builds the parts of the world, steps them in a fixed order and forwards calls to the part in
 * charge. The map comes first, then the components, then the scene, and only at the end of
 * OnWorldSceneInitialize do Update and FixedUpdate take effect. Both go through Step, whose flags
 * block them before that point, after a failure and once closing has begun. Tile methods without
 * Unchecked in their name test role and bounds before they reach TileEdits. Close stops the
 * workers before it closes the entities, the players and the network.
 */
#include "world/World.h"

#include "engine/App.h"
#include "engine/base/Utf8.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "entities/WorldEntity.h"
#include "model/Assets.h"
#include "model/actors/Entity.h"
#include "model/tiles/TileContent.h"
#include "model/world/WorldComponentContent.h"
#include "model/world/WorldGenerationContent.h"
#include "net/IWorldTransport.h"
#include "physics/WorldBorder.h"
#include "player/PlayerCharacter.h"
#include "player/WorldPlayer.h"
#include "render/SpriteBatch.h"
#include "world/ActiveChunks.h"
#include "world/IWorldView.h"
#include "world/ThreadRequests.h"
#include "world/WorldBiome.h"
#include "world/WorldBoss.h"
#include "world/WorldBuffer.h"
#include "world/WorldEventManager.h"
#include "world/WorldGenerationConfig.h"
#include "world/WorldTime.h"
#include "world/sync/ChunkStreaming.h"
#include "world/sync/JoinSnapshot.h"
#include "world/sync/WorldMessages.h"
#include "world/sync/WorldSaving.h"
#include "world/tiles/TileEdits.h"
#include "world/tiles/TileSpawning.h"
#include "world/view/CameraShake.h"
#include "world/view/TileDrawing.h"
#include "world/view/TileHitEffects.h"
#include "world/view/WorldCamera.h"
#include "world/view/WorldDebug.h"
#include "world/view/WorldLighting.h"
#include "world/view/WorldParticle.h"
#include "world/view/WorldSoundPlayer.h"

namespace tolvaren {

namespace {

// Characters above 0xffff become a surrogate pair. 0xd7c0 is 0xd800 less the 0x40 that 0x10000
// contributes after the shift. U+1F600, for example, gives 0xd7c0 + 0x7d = 0xd83d and 0xdc00 +
// 0x200 = 0xde00.
std::u16string ToUtf16(std::string_view text) {
	std::u16string units;
	for (std::size_t position = 0; position < text.size();) {
		const char32_t character = engine::utf8::Next(text, position);
		if (character > 0xffff)
			units += static_cast<char16_t>(0xd7c0 + (character >> 10));
		units += static_cast<char16_t>(character > 0xffff ? 0xdc00 + (character & 0x3ff) : character);
	}
	return units;
}

} // namespace

// The map of size 0 lets Width and Height work before a real one exists, and CreateTilemap
// recognizes by it that none was made yet.
World::World(IWorldOwner &owner, IWorldTransport &network)
	: _owner(owner), _network(network), _tilemap(std::make_unique<WorldTilemap>(0, 0)) {
	// GetTile uses the id as an index into these lists, so the content has to be enumerated in the
	// order of the ids, without gaps.
	for (int layer = 0; layer < WorldTilemap::LAYER_LENGTH; layer++)
		for (const std::unique_ptr<AssetContent> &tile : Assets::GetTileContent(layer).GetContentEnumerator())
			_tiles[layer].push_back(static_cast<const Tile *>(tile.get()));

	// Each part may use the earlier ones in its constructor and destructor.
	_saving = std::make_unique<WorldSaving>(*this);
	// Members are destroyed against the order of their declaration, so a new part needs a matching
	// place here and in the class.
	_edits = std::make_unique<TileEdits>(*this);
	_chunks = std::make_unique<ActiveChunks>(*this);
	_streaming = std::make_unique<ChunkStreaming>(*this);
	_messages = std::make_unique<WorldMessages>(*this);
	_buffer = std::make_unique<WorldBuffer>();
	_time = std::make_unique<WorldTime>(*this);
	_sound = std::make_unique<WorldSoundPlayer>(*this);
	_particles = std::make_unique<WorldParticle>();
	_lighting = std::make_unique<WorldLighting>(*this);
	_debug = std::make_unique<WorldDebug>(*this);
	_hitEffects = std::make_unique<TileHitEffects>();
	_shake = std::make_unique<CameraShake>(*this);
	_boss = std::make_unique<WorldBoss>(*this);
	_requests = std::make_unique<ThreadRequests>();
	_players = std::make_unique<WorldPlayer>(*this);
	_entities = std::make_unique<WorldEntity>(*this);
	_biomes = std::make_unique<WorldBiome>(*this);
	_events = std::make_unique<WorldEventManager>(*this);
	_drawing = std::make_unique<TileDrawing>(*this);
	// Set last, so that Main does not hand out this world while its parts are still missing.
	_main = this;
}

// Close returns at once if it was begun before, even if it then threw. StepDown is therefore
// repeated here, so that Main cannot return a destroyed world.
World::~World() {
	engine::App::Guard([this] { Close(); });
	StepDown();
}

World &World::Main() {
	// Read once into a local, so that the test and the result agree even if another thread closes
	// the world in between.
	if (World *world = _main)
		return *world;
	throw Error("No world is being played!");
}

// ---- Its life

void World::Create(const WorldGenerationConfig &config) {
	name = saveName = config.name;
	CreateTilemap(config.width, config.height);
	seed = config.seed;
	if (seed.empty())
		DrawSeed();
	InitializeComponent();
	// Seeded after the components are set up, so that numbers they may have drawn from the old
	// generator do not shift those for world generation.
	_random = TolvarenRandom(SeedHash());
}

// Draws until every generation pass accepts the seed. If none of the 1000 draws suits them all,
// the last one stays.
void World::DrawSeed() {
	constexpr int seedLength = 12, mostDraws = 1000; // usually some ten are enough
	const auto accepts = [this](const WorldGeneration *pass) { return pass->AcceptsSeed(*this); };
	for (int draw = 0; draw < mostDraws; draw++) {
		seed = Assets::GetRandomString(seedLength);
		if (std::ranges::all_of(WorldGenerationContent::All(), accepts))
			return;
	}
}

// Even positions feed the first sum and odd ones the second, so "abc" puts a and c in one and b in
// the other. For "A" the first sum becomes 5381 * 33 ^ 65 = 177636. The sums are unsigned because
// they overflow, which then wraps in the same way everywhere. A changed formula would give
// existing seeds other worlds.
std::int32_t World::SeedHash() const {
	std::uint32_t sums[] = {5381, 5381};
	const std::u16string units = ToUtf16(seed);
	// Needs no length check, since a string has a 0 after its last unit. A 0 within the seed ends
	// the hash early.
	for (std::size_t i = 0; units[i] != 0; i++)
		sums[i % 2] = sums[i % 2] * 33 ^ units[i];
	return static_cast<std::int32_t>(sums[0] + sums[1] * 1566083941);
}

void World::CreateTilemap(int width, int height) {
	if (Width() > 0)
		throw Error("The world already has a map!");
	// Checked before the allocation, so a refused size leaves the empty map in place.
	WorldTilemap::CheckSize(width, height);
	_tilemap = std::make_unique<WorldTilemap>(width, height);
}

void World::InitializeComponent() {
	_entities->SetupAfterTilemap();
	// The position in _components is the id that GetComponent takes, so the order of the
	// definitions matters. Each instance is in the list before its OnNewInstanceAtWorld runs, and
	// can already find itself and the earlier ones there.
	for (const WorldComponent *definition : WorldComponentContent::All())
		_components.emplace_back(definition->CreateNewInstance())->OnNewInstanceAtWorld(*this);
}

void World::OnWorldSceneInitialize() {
	cameraPosition = FindCameraPosition();
	if (camera) {
		_batch = std::make_unique<SpriteBatch>(20, 100, 0, 5, *camera, 0);
		_batch->order = 1; // its translucent sprites lie above those of the tiles
	}
	_drawing->OnWorldSceneInitialize();
	WorldBorder::SpawnAround(Width(), Height());

	_sound->OnWorldSceneInitialize();
	_entities->OnWorldSceneInitialize();
	_events->OnWorldSceneInitialize();
	_lighting->OnWorldSceneInitialize();
	_debug->OnWorldSceneInitialize();
	if (view)
		view->OnWorldSceneInitialize();
	for (const std::unique_ptr<WorldComponent> &component : _components)
		component->OnWorldSceneInitialize();

	// A second pass, begun only when the first has reached every part and component, so that these
	// calls may rely on what the others set up.
	_biomes->PostWorldSceneInitialize();
	_events->PostWorldSceneInitialize();
	_boss->PostWorldSceneInitialize();
	for (const std::unique_ptr<WorldComponent> &component : _components)
		component->PostWorldSceneInitialize();

	// The list is moved out first, so that an action which queues another does not disturb the
	// loop.
	for (const std::function<void()> &action : std::exchange(_postSceneActions, {}))
		action();
	// Set last: if anything above throws, the world is not stepped.
	_isSceneReady = true;
}

void World::Close() {
	// The flag is set before the work, so a call to Close from within one of the calls below
	// returns at once.
	if (std::exchange(_isClosing, true))
		return;
	// The workers stop first, because they call Main, which throws after StepDown.
	_drawing->Close();
	_lighting->Close();
	_requests->Close();

	// The pointer is cleared before the view closes, so nothing reaches the view through it from
	// then on.
	if (view)
		std::exchange(view, nullptr)->Close();
	_entities->Close();
	_players->Close();
	_network.Close();
	StepDown();
}

void World::StepDown() {
	// The exchange clears _main only if it still holds this world. If a newer one was made
	// meanwhile, that one stays.
	World *self = this;
	_main.compare_exchange_strong(self, nullptr);
	Resign();
}

// ---- Its steps

void World::Update() {
	Step(&World::Frame);
}

void World::FixedUpdate() {
	Step(&World::Tick);
}

void World::Step(void (World::*step)()) {
	// _isHalfStepped also keeps a step from starting inside another, for instance when a callback
	// calls Update.
	if (!_isSceneReady || _isHalfStepped || _isClosing)
		return;
	_isHalfStepped = true;
	(this->*step)();
	// Deliberately skipped when the step throws: the parts may then disagree, and further steps
	// would build on that.
	_isHalfStepped = false;
}

void World::Frame() {
	// Taken before everything else, so that the rest of the frame works with the new position.
	cameraPosition = FindCameraPosition();
	_messages->Update();
	_time->Update();
	_drawing->DrawBeside([this] {
		_saving->AutoSave();
		if (_batch)
			Draw(*_batch);
		_biomes->Update();
		_sound->Update();
		_debug->Update();
		if (view)
			view->Update();
		_lighting->Update();
	});
	_hitEffects->UpdateHitEffect();
	_shake->UpdateCameraShake();
}

// Whatever adds sprites must come between Clear and UpdateMeshes. Queued particles are spawned
// first, so that they show in this same frame.
void World::Draw(SpriteBatch &batch) {
	batch.Clear();
	_particles->SpawnParticlesFromQueue();
	_players->Draw(batch);
	_entities->DrawEntities(batch);
	_entities->UpdateFloatingText();
	_particles->Draw(batch);
	_events->Draw(batch);
	if (view)
		view->DrawMarks(batch);
	batch.UpdateMeshes();
	batch.Render();
}

void World::Tick() {
	// Stands before the test for a pause, so that jobs still start and their callbacks still run
	// while the game is paused.
	_requests->Execute();
	if (isPaused)
		return;
	_debug->Clear();
	_messages->FixedUpdate();
	_chunks->QueryLogicalChunk();
	_time->FixedUpdate();
	_entities->ClearGarbageColliders();

	// Add what was queued.
	_players->ServerSpawnPlayerFromQueue();
	_entities->SpawnEntities();
	_events->AddWorldEvents();

	// Run everything.
	_players->TickInputLogic();
	_biomes->AnalyzeBiome();
	_boss->FixedUpdate();
	TileSpawning(*this).RunTileSpawning();
	_players->FixedUpdate();
	_entities->EntityFixedUpdate();
	_events->FixedUpdate();
	for (const std::unique_ptr<WorldComponent> &component : _components)
		component->FixedUpdate();

	// Remove what has ended.
	_entities->CullSaveableEntities();
	_players->ServerRemovePlayerFromQueue();
	_entities->RemoveEntities();
	_events->RemoveWorldEvents();

	_entities->AddColliderToWorld();
	_hitEffects->ServerSendTileHitEffect();
	_buffer->FixedUpdate();
}

// ---- Finding things

WorldComponent &World::GetComponent(std::uint16_t id) const {
	// Ids are positions in the list, which is empty until InitializeComponent. Being unsigned, an
	// id needs no test against 0.
	if (id >= _components.size())
		throw KeyNotFoundError("The world has no component " + std::to_string(id));
	return *_components[id];
}

WorldComponent &World::FindComponent(const std::type_info &type) const {
	// Compares addresses, not names, to be fast when tiles are drawn. The program has one type_info for each class.
	for (const std::unique_ptr<WorldComponent> &component : _components)
		if (const WorldComponent &instance = *component; &typeid(instance) == &type)
			return *component;
	// Also reached when T is merely a base class of a component, because only the exact class
	// matches.
	throw KeyNotFoundError(std::string("The world has no component ") + type.name());
}

Actor *World::FindPlayer(std::int32_t spawnId) const {
	return _players->TryGetPlayerBySpawnId(spawnId);
}

Actor *World::FindPlayer(const Guid &guid) const {
	return _players->TryGetPlayerByGuid(guid);
}

Actor *World::FindEntity(std::int32_t worldId) const {
	return _entities->TryGetEntity(worldId);
}

Vector3 World::FindCameraPosition() const {
	if (camera)
		return camera->Object().Position();
	return {WorldCamera::GetTarget(*this, {}), WorldCamera::depth};
}

// Not clamped: near the edge the camera's cell may lie outside of the map.
Vector2Int World::GetMainCameraIndexPosition() const {
	return GetWorldPositionIndex({cameraPosition.x, cameraPosition.y});
}

// With chunks of 64 cells and a map 128 wide, x = 200 falls in chunk 3 and gives 1, while x = -3
// falls in chunk -1 and gives 0. The map must have at least one chunk each way, because std::clamp
// needs a lower bound that is not above the upper.
Vector2Int World::GetChunkIndexPositionClamped(Vector2 position) const {
	const Vector2Int chunk = GetChunkIndexPosition(position);
	return {std::clamp(chunk.x, 0, GetWorldChunkWidth() - 1), std::clamp(chunk.y, 0, GetWorldChunkHeight() - 1)};
}

// Kept out of the inline GetTile, so that the fast path there carries no string building.
void World::FailTile(std::uint16_t id, int layer) {
	throw OutOfRangeError("There is no tile " + std::to_string(id) + " on layer " + std::to_string(layer));
}

// ---- Changing tiles

bool World::MayEdit(int x, int y) const {
	return !IsGuest() && WithinBounds(x, y);
}

bool World::ServerPlaceTile(int x, int y, int layer, std::uint16_t id, const CallerWorld &caller) {
	return MayEdit(x, y) && _edits->Place({x, y, layer}, id, caller, TileUpdateMode::Default);
}

void World::ServerDamageTile(
	int x, int y, int layer, const DamageProperties &damage, std::int16_t damagePower, const CallerWorld &caller) {
	if (MayEdit(x, y))
		_edits->Damage({x, y, layer}, damage, damagePower, caller);
}

void World::ServerSetTile(int x, int y, int layer, std::uint16_t id, const CallerWorld &caller) {
	if (MayEdit(x, y))
		_edits->Set({x, y, layer}, id, caller, TileUpdateMode::Default);
}

void World::ServerPointerDownTile(int x, int y, int layer, const CallerWorld &caller) {
	if (MayEdit(x, y))
		_edits->PointerDown({x, y, layer}, caller);
}

void World::ServerUpdateTile(int x, int y, int layer, std::uint8_t textureId) {
	if (MayEdit(x, y))
		_edits->Update({x, y, layer}, textureId);
}

void World::LimitedServerSetTile(int x, int y, int layer, std::uint16_t id, const CallerWorld &caller) {
	if (MayEdit(x, y))
		LimitedServerSetTileUnchecked(x, y, layer, id, caller);
}

// Skips MayEdit, so the caller answers for role and bounds. This suits loops that have already
// limited their range to the map.
void World::LimitedServerSetTileUnchecked(int x, int y, int layer, std::uint16_t id, const CallerWorld &caller) {
	_edits->Set({x, y, layer}, id, caller, TileUpdateMode::Limited);
}

bool World::LimitedPlaceTileUnchecked(int x, int y, int layer, std::uint16_t id, const CallerWorld &caller) {
	return _edits->Place({x, y, layer}, id, caller, TileUpdateMode::Limited);
}

void World::LimitedDestroyTileUnchecked(int x, int y, int layer, const CallerWorld &caller) {
	_edits->Destroy({x, y, layer}, caller, TileUpdateMode::Limited);
}

// ---- What its parts do

void World::Load(ByteReader &reader) {
	_saving->Load(reader);
}

void World::Fix(ByteReader &reader) {
	_saving->Fix(reader);
}

void World::Migrate(ByteReader &reader) {
	_saving->Migrate(reader);
}

void World::Save() {
	_saving->Save();
}

// Gives the document itself, not a copy, so a later Save changes what the caller holds.
TagWorldSave &World::CachedSave() {
	return _saving->document;
}

void World::LoadWorldDataPacket(Message &snapshot) {
	JoinSnapshot::Read(*this, snapshot);
}

Message World::GetWorldDataMessage(std::int32_t forId) {
	return JoinSnapshot::Write(*this, forId);
}

// OnWorldSceneInitialize runs and empties this list, so an action has to be added before it gets
// there.
void World::AddPostWorldSceneIntializeMessageAction(std::function<void()> action) {
	_postSceneActions.push_back(std::move(action));
}

bool World::IsChunkLoadedOnTilePosition(int x, int y) const {
	return _streaming->IsChunkLoaded(GetChunkIndexPosition(x, y));
}

// True on the host without asking, whereas IsChunkLoadedOnTilePosition gives false there.
bool World::AreChunksInViewLoaded() const {
	return !IsGuest() || _streaming->AreChunksInViewLoaded();
}

void World::ShakeCamera(const std::string &key, Vector2 position, float magnitude, float dropoffSpeed) {
	_shake->ShakeCamera(key, position, magnitude, dropoffSpeed);
}

void World::ShakeCamera(
	const std::string &key, SharedReference<Vector2> position, float magnitude, float dropoffSpeed) {
	_shake->ShakeCamera(key, std::move(position), magnitude, dropoffSpeed);
}

bool World::RequestOnThread(const std::string &key, std::function<void()> method, std::function<void()> onSucceed,
	std::function<void()> onCanceled, float timeOut) {
	// The braces fill Request in the order of its fields. Both callbacks have the same type, so
	// swapping them would still compile. When Add returns false, neither of them is called.
	return _requests->Add({key, std::move(method), std::move(onSucceed), std::move(onCanceled), timeOut});
}

void World::RequestCancelMethod(const std::string &key) {
	_requests->Cancel(key);
}

} // namespace tolvaren
