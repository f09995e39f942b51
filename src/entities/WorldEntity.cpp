/*
 * Owns the entities of a world and takes them from queue to removal, while helpers handle saving,
 * natural spawning, pathfinding, tile physics, queries and floating numbers. On the host, a
 * Server... call creates an entity and queues it; SpawnEntities makes it active and announces it,
 * EntityFixedUpdate ticks it, and RemoveEntities drops it once it is marked as destroying. Guests
 * build the same entities from messages under the host's world ids. Much of the rest passes calls
 * on to a helper, so that callers need to know only this class.
 */
#include "entities/WorldEntity.h"

#include "entities/EntityPersistence.h"
#include "entities/ExperienceEntity.h"
#include "entities/FloatingNumbers.h"
#include "entities/IThreadPathfindEntity.h"
#include "entities/ItemEntity.h"
#include "entities/NaturalSpawning.h"
#include "entities/PathfindPass.h"
#include "entities/PhysicsQueries.h"
#include "entities/TileProxies.h"
#include "entities/combat/IGroundHumanoid.h"
#include "foundation/Format.h"
#include "foundation/Layer.h"
#include "model/ContentId.h"
#include "model/actors/EntityContent.h"
#include "model/items/Item.h"
#include "model/items/LootTable.h"
#include "net/Sync.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

const ContentId<EntityContent> droppedItemKind{"item"};
const ContentId<EntityContent> experienceOrbKind{"experience"};

// ClientSpawnEntity reads these fields in the same order. No flag tells whether a guid follows:
// the guest finds out from the class of the kind, so both sides must agree on which kinds are
// persistent.
void WriteEntitySpawn(IDataContainer &message, Entity &entity) {
	message.Write(entity.worldId, entity.id);
	if (const auto *persistent = dynamic_cast<const IPersistentEntity *>(&entity))
		message.Write(persistent->persistGuid);
	message.Write(entity.position);
	entity.OnServerSpawnWriteMessage(message);
}

// Sets the fields while the pickup is still queued. PickupEntity::OnSpawn applies launchImpulse
// once, so a later change would have no effect.
template<class Pickup>
Pickup *QueuePickup(WorldEntity &entities, std::uint16_t kind, Vector2 position, float delay, Vector2 impulse) {
	Pickup *pickup = entities.ServerQueueSpawnEntity<Pickup>(kind, position);
	if (pickup) {
		pickup->ignoreDelay = delay;
		pickup->launchImpulse = impulse;
	}
	return pickup;
}

} // namespace

// EntityPersistence receives a reference to NaturalSpawning. The header declares _naturalSpawning
// before _persistence, so it is built earlier and destroyed later; keep that order.
WorldEntity::WorldEntity(World &world)
	: _world(world), _naturalSpawning(std::make_unique<NaturalSpawning>(world)),
	  _pathfindPass(std::make_unique<PathfindPass>()), _tileProxies(std::make_unique<TileProxies>(world)),
	  _queries(std::make_unique<PhysicsQueries>(world)), _floatingNumbers(std::make_unique<FloatingNumbers>()),
	  _persistence(std::make_unique<EntityPersistence>(world, *_naturalSpawning)) {}

// Defined here because the header only declares the helper classes, and unique_ptr needs the whole
// class to delete its object.
WorldEntity::~WorldEntity() = default;

// ---- The world's life and steps

void WorldEntity::SetupAfterTilemap() {
	_persistence->ListenToChunks();
}

void WorldEntity::OnWorldSceneInitialize() {
	_floatingNumbers->FillPool();
	_tileProxies->FillPools();
}

void WorldEntity::OnSaving(TagWorldSave &save) {
	_persistence->OnSaving(save);
}

void WorldEntity::OnReading(TagWorldSave &save) {
	_persistence->OnReading(save);
}

// The bodies stay until the scene ends; isDestroying makes projectiles ignore contacts.
void WorldEntity::Close() {
	_pathfindPass->Close();
	_persistence->Clear();
	_spawnEntityQueue.clear();
	// Goes through all entities before the map is cleared, so that each still exists while the
	// others let go of it. Unlike Remove, this neither calls OnDestroy nor unregisters them one by
	// one, and guests are told nothing.
	for (const auto &[id, entity] : _activeEntities) {
		entity->isDestroying = true;
		entity->LetGoOfOthers();
	}
	_activeEntities.Clear();
}

void WorldEntity::ClearGarbageColliders() {
	_tileProxies->ClearGarbage();
}

void WorldEntity::SpawnEntities() {
	// Loops by index, because the hooks may queue more entities, which then spawn in this pass too.
	for (std::size_t i = 0; i < _spawnEntityQueue.size(); i++) {
		// A copy, not a reference: a hook that queues another entity can make the vector
		// reallocate, which would leave a reference dangling.
		const std::shared_ptr<Entity> entity = _spawnEntityQueue[i];
		// An entity destroyed while it was queued never becomes active, and guests never hear of
		// it. Only what was registered at queueing has to be undone.
		if (entity->isDestroying) {
			Forget(*entity);
			continue;
		}
		Add(entity);
		entity->PreSpawnScaling();
		entity->OnSpawn();
		entity->isInitialized = true;
		// Announced after OnSpawn, so the message carries the state that the hooks have set up,
		// and before PostSpawn, so whatever that hook sends about the entity comes after its spawn
		// message.
		Sync(ClientActions::SpawnEntity).Announce([&](IDataContainer &message) { WriteEntitySpawn(message, *entity); });
		entity->PostSpawn();
		// Cleared last, so the flag keeps its value through all the spawn hooks.
		if (auto *persistent = dynamic_cast<IPersistentEntity *>(entity.get()))
			persistent->newInitializedPersistent = false;
	}
	_spawnEntityQueue.clear();
}

void WorldEntity::EntityFixedUpdate() {
	if (!IsGuest())
		_naturalSpawning->Run();
	_pathfindPass->Run();
	// Entities may queue or destroy others while they tick, because neither changes
	// _activeEntities before its own point in the step. Adding or removing directly in here would
	// disturb the loop.
	for (const auto &[worldId, entity] : _activeEntities)
		entity->FixedUpdate();
}

void WorldEntity::CullSaveableEntities() {
	if (!IsGuest())
		_persistence->ParkThoseLeftBehind();
}

// Guests return early, as their entities go only when the host's message reaches
// ClientDestroyEntity.
void WorldEntity::RemoveEntities() {
	if (IsGuest())
		return;
	for (const auto &item : _activeEntities)
		if (item.value->isDestroying) {
			// Copied first, because Remove erases the entry to which `item` refers, and the
			// announcement still needs the id.
			const std::int32_t worldId = item.key;
			Remove(item.value);
			Sync(ClientActions::DestroyEntity).Announce(worldId);
		}
}

void WorldEntity::AddColliderToWorld() {
	_tileProxies->ServeRequests();
}

void WorldEntity::DrawEntities(SpriteBatch &batch) {
	for (const auto &[worldId, entity] : _activeEntities)
		entity->Draw(batch);
}

void WorldEntity::UpdateFloatingText() {
	_floatingNumbers->Update(_world.Time().internalDeltaTime);
}

void WorldEntity::Add(const std::shared_ptr<Entity> &entity) {
	_activeEntities.AddNew(entity->worldId, entity);
	if (auto *walker = dynamic_cast<IThreadPathfindEntity *>(entity.get()))
		_pathfindPass->Add(*walker);
}

// Takes the pointer by value on purpose: the caller's may be the one inside the map, and this copy
// keeps the entity alive until the function ends. OnDestroy runs first, while the entity is still
// registered everywhere.
void WorldEntity::Remove(std::shared_ptr<Entity> entity) {
	entity->OnDestroy();
	Forget(*entity);
	// The pass was given a plain reference, with no share in the ownership, so the walker must
	// leave it before the entity can be freed.
	if (auto *walker = dynamic_cast<IThreadPathfindEntity *>(entity.get()))
		_pathfindPass->Remove(*walker);
	_activeEntities.Remove(entity->worldId);
}

// Undoes what queueing has registered, hence its use for active entities and for those that never
// spawned. An entity queued without a weight passes through here as well.
void WorldEntity::Forget(Entity &entity) {
	_persistence->Remove(entity);
	_naturalSpawning->weights.Remove(entity.worldId);
}

// ---- Messages

void WorldEntity::ClientSpawnEntity(IDataContainer &message) {
	const std::int32_t worldId = message.ReadInt();
	const Entity &kind = EntityContent::GetEntity(message.ReadUShort());
	// Tests the kind's prototype, since the instance does not exist yet. Reading a guid that was
	// not written, or skipping one that was, would shift all fields after it.
	const Guid guid = dynamic_cast<const IPersistentEntity *>(&kind) ? message.ReadGuid() : Guid{};
	const Vector2 position = message.ReadPosition();

	const std::shared_ptr<Entity> entity = kind.CreateNewInstance(worldId, position);
	Add(entity);
	_persistence->Add(*entity, guid);
	entity->PreSpawnScaling();
	// Reads what OnServerSpawnWriteMessage wrote, and does so before OnSpawn, which can then use
	// it. It must consume exactly that part: in the message for a joining guest, the next entity
	// follows directly.
	entity->OnPreClientSpawn(message);
	entity->OnSpawn();
	entity->isInitialized = true;
	entity->PostSpawn();
}

void WorldEntity::ClientDestroyEntity(IDataContainer &message) {
	Remove(_activeEntities.At(message.ReadInt()));
}

void WorldEntity::ClientSyncEntity(IDataContainer &message) {
	const std::int32_t worldId = message.ReadInt();
	// Wraps the error to add the world id, which tells whose message failed.
	try {
		GetEntity(worldId).ReadServerEntityMessage(message);
	} catch (const std::exception &error) {
		throw Error(Format("Sync Entity Error {0}, ex : {1}", worldId, error.what()));
	}
}

void WorldEntity::ClientSyncEntityOptional(IDataContainer &message) {
	// An unknown id is no error here: the message is dropped, with the rest of its body unread.
	if (Entity *entity = TryGetEntity(message.ReadInt()))
		entity->ReadServerOptionalEntityMessage(message);
}

void WorldEntity::ServerWriteActiveEntitySpawnMessage(IDataContainer &message) const {
	// The length is known only after the entities are written, so its place is reserved now and
	// filled in at the end. Entities still in the queue are left out; SpawnEntities announces them
	// later.
	const std::int32_t start = message.GetPosition();
	message.WriteEmpty(sizeof(std::int32_t));
	message.WriteInt(EntityCount());
	for (const auto &[worldId, entity] : _activeEntities)
		WriteEntitySpawn(message, *entity);
	message.WriteCountStartPosition(start, true);
}

void WorldEntity::ReceiveServerActiveEntitySpawnMessage(IDataContainer &message) {
	// The bodies have no lengths of their own, so each entity starts where the previous one
	// stopped reading.
	for (std::int32_t left = message.ReadCount(); left > 0; left--)
		ClientSpawnEntity(message);
}

// ---- Spawning

Entity *WorldEntity::ServerQueueSpawnEntity(std::uint16_t id, Vector2 position, std::optional<Guid> guid) {
	if (IsGuest())
		return nullptr;
	// The world id is given at queueing, so callers can use it, for example to register a weight,
	// before the entity spawns.
	std::shared_ptr<Entity> entity = EntityContent::GetEntity(id).CreateNewInstance(_nextEntityId++, position);
	_persistence->Add(*entity, guid);
	// The queue, and later the map, owns the entity. The returned pointer stays valid when the
	// queue grows, because only the shared pointers move, but it must not be kept beyond the
	// entity's removal.
	return _spawnEntityQueue.emplace_back(std::move(entity)).get();
}

Entity *WorldEntity::ServerQueueSpawnEntityRegistered(std::uint16_t id, Vector2 position, float weight) {
	Entity *entity = ServerQueueSpawnEntity(id, position);
	// The weight counts from now on, not only from the spawn, so entities still in the queue are
	// included.
	if (entity)
		_naturalSpawning->weights.Add(entity->worldId, weight);
	return entity;
}

void WorldEntity::ServerSpawnItemEntity(ItemInfo stack, Vector2 position, float pickupDelay, Vector2 launchImpulse) {
	if (!stack.IsValid())
		return;
	if (auto *item = QueuePickup<ItemEntity>(*this, droppedItemKind, position, pickupDelay, launchImpulse))
		item->itemInfo = stack;
}

void WorldEntity::ServerSpawnItemEntity(
	ItemData item, std::int32_t count, Vector2 position, float pickupDelay, Vector2 launchImpulse) {
	if (!item.IsValid())
		return;
	// At least 1, because a maximum of 0 would never lower the count and the loop would not end.
	const std::int32_t maxStack = std::max<std::int32_t>(item.GetItem().maxStack, 1);
	// With a maximum of 99, a count of 250 gives stacks of 99, 99 and 52. A count of 0 or less
	// gives none. All stacks get the same position and impulse.
	for (; count > 0; count -= maxStack)
		ServerSpawnItemEntity(
			{item, static_cast<std::int16_t>(std::min(count, maxStack))}, position, pickupDelay, launchImpulse);
}

void WorldEntity::ServerSpawnExperienceEntity(
	std::int32_t value, Vector2 position, float pickupDelay, Vector2 launchImpulse) {
	if (value < 1)
		return;
	if (auto *orb = QueuePickup<ExperienceEntity>(*this, experienceOrbKind, position, pickupDelay, launchImpulse))
		orb->experienceValue = value;
}

void WorldEntity::ServerSpawnLootEntity(
	const LootTable &loot, Vector2 position, float pickupDelay, float launchImpulse) {
	// The spawn functions would refuse on a guest anyway; returning here also keeps the loot from
	// drawing numbers from the world's random generator.
	if (IsGuest())
		return;
	TolvarenRandom &random = _world.Random();
	std::vector<ItemInfo> stacks;
	loot.GetLootItemInfo(stacks, random);
	for (const ItemInfo stack : stacks)
		ServerSpawnItemEntity(stack, position, pickupDelay, random.NextNormVec2() * launchImpulse);
	std::vector<std::int32_t> values;
	loot.GetExperience(values, random);
	for (const std::int32_t value : values)
		ServerSpawnExperienceEntity(value, position, pickupDelay, random.NextNormVec2() * launchImpulse);
}

// ---- Who is there

Entity *WorldEntity::TryGetEntity(std::int32_t worldId) const {
	const std::shared_ptr<Entity> *entity = _activeEntities.Find(worldId);
	return entity ? entity->get() : nullptr;
}

bool WorldEntity::TryGetPersistEntityData(const Guid &guid, PersistentEntityData &data) const {
	const std::optional<PersistentEntityData> found = _persistence->Find(guid);
	// `data` is overwritten even if nothing is found, so callers cannot go on with old values by
	// mistake.
	data = found.value_or(PersistentEntityData{});
	return found.has_value();
}

void WorldEntity::RegisterDefeatedEntity(const std::string &idName) {
	_persistence->defeated.Add(idName);
}

bool WorldEntity::IsEntityDefeated(std::string_view idName) const {
	return _persistence->defeated.Contains(idName);
}

// ---- Tiles in physics

void WorldEntity::AddPositionToQueue(int x, int y, int checkSize) {
	_tileProxies->RequestColliders({x, y}, checkSize);
}

void WorldEntity::AddHitboxColliderToWorld(int x, int y, int checkLayerBits, int checkSize) {
	_tileProxies->PlaceHitboxes({x, y}, checkLayerBits, checkSize);
}

int WorldEntity::OverlapTileHitboxCircleAll(
	Colliders &found, int x, int y, int checkLayerBits, int checkSize, Vector2 position, float radius) {
	// Only the cells within checkSize are refreshed. Hitboxes placed elsewhere earlier in the step
	// remain, whatever their layer, and are found too if the circle reaches them.
	AddHitboxColliderToWorld(x, y, checkLayerBits, checkSize);
	return engine::Physics::OverlapCircle(position, radius, Layer::tileHitboxLayerMask, found);
}

engine::BoxCollider *WorldEntity::CircleOverlapTileCollider(Vector2 position, int checkSize, float radius) {
	return _tileProxies->OverlapCircle(position, checkSize, radius);
}

engine::Hit WorldEntity::DDATileColliderLinecast(Vector2 position, Vector2 target, int checkSize) {
	return _tileProxies->LineCast(position, target, checkSize);
}

engine::Hit WorldEntity::DDATileColliderCircleCast(Vector2 position, Vector2 target, int checkSize, float radius) {
	return _tileProxies->CircleCast(position, target, checkSize, radius);
}

// ---- Players and creatures in physics

engine::BoxCollider *WorldEntity::CircleOverlapClosestPosition(Vector2 position, float radius, std::int32_t layerMask) {
	return _queries->Closest(position, radius, layerMask);
}

engine::BoxCollider *WorldEntity::CircleOverlapClosestPlayerHitbox(Vector2 position, float radius) {
	return _queries->Closest(position, radius, Layer::playerHitboxLayerMask);
}

engine::BoxCollider *WorldEntity::CircleOverlapClosestFamilyHitbox(Vector2 position, float radius, Families families) {
	return _queries->ClosestOfFamilies(position, radius, families);
}

int WorldEntity::CircleCastFamilyHitboxAll(std::vector<engine::Hit> &hits, Vector2 position, float radius,
	Vector2 direction, float distance, Families families) {
	return PhysicsQueries::CastForFamilies(hits, position, radius, direction, distance, families);
}

engine::BoxCollider *WorldEntity::CircleOverlapPlayerAlwaysActiveBox(Vector2 position, float radius) {
	// Asks the engine directly, without the choice of the closest that PhysicsQueries makes for
	// the functions above.
	return engine::Physics::OverlapCircle(position, radius, Layer::playerAlwaysActiveLayerMask);
}

int WorldEntity::CircleOverlapEntityInteractableHitboxAll(Colliders &found, Vector2 position, float radius) {
	return engine::Physics::OverlapCircle(position, radius, Layer::entityInteractionHitboxLayerMask, found);
}

int WorldEntity::BoxOverlapHumanoidHitboxAll(Colliders &found, Vector2 position, Vector2 size, float degrees) {
	return engine::Physics::OverlapBox(position, size, degrees, Layer::humanoidHitboxLayerMask, found);
}

bool WorldEntity::IsTouchingGrounded(float groundPoint, const Actor &target) {
	const auto *walker = dynamic_cast<const IGroundHumanoid *>(&target);
	// Implementing the interface is not enough, as IsGroundHumanoid can still say no. With
	// groundPoint at 3, feet at 3.2 count as touching and feet at 2.9 do not.
	return walker && walker->IsGroundHumanoid() && groundPoint <= walker->GetGroundVerticalPoint();
}

// ---- The tiles around a cell

bool WorldEntity::IsHasColliderNeighbour(int x, int y, int neighbourSize) const {
	return _queries->HasCollider({x, y}, neighbourSize);
}

bool WorldEntity::IsEmitLightNeighour(int x, int y, int neighbourSize) const {
	return _queries->HasLight({x, y}, neighbourSize);
}

bool WorldEntity::IsSolidTileColliderNeighbour(int x, int y, int neighbourSize) const {
	return _queries->HasSolidTile({x, y}, neighbourSize);
}

bool WorldEntity::IsWalkableFrom(const TagCompound *data, Vector2Int from, Vector2Int to, std::int32_t &penalty) const {
	return _queries->CanEnter(data, from, to, penalty);
}

bool WorldEntity::IsWalkableNeighbour(
	const TagCompound *data, Vector2Int from, Vector2Int to, std::int32_t &penalty) const {
	return _queries->CanStep(data, from, to, penalty);
}

// ---- Following a path

int WorldEntity::GetCurrentPathfindPosition(std::span<const Vector2Int> path, Vector2 position) {
	// Works from the position alone and remembers no progress, so a walker that is pushed back
	// along its path gets an earlier cell again.
	return PathfindPass::CurrentCell(path, position);
}

Vector2 WorldEntity::GetWalkableFromPathfind(std::span<const Vector2Int> path, Vector2 position) {
	return PathfindPass::NextWaypoint(path, position);
}

Vector2 WorldEntity::GetEntitySeperationSteeredVelocity(std::int32_t entityOwnerId, Vector2 position, Vector2 velocity,
	float checkRadius, float multiplier, float minimumForce, float maximumForce) {
	const Vector2 push = _queries->SeparationPush(entityOwnerId, position, checkRadius) * multiplier;
	// Keeps the push's direction but limits its length. A push of (0.6, 0.8) has length 1; with
	// limits of 0.2 and 0.5, it adds (0.3, 0.4) to the velocity. The maximum is applied last, so
	// it wins if the minimum is greater.
	return velocity + push.Normalized() * std::min(std::max(push.Length(), minimumForce), maximumForce);
}

// ---- Floating numbers

void WorldEntity::PlayFloatingText(const FloatingText &text) {
	_floatingNumbers->Play(text);
}

int WorldEntity::GetFloatingTextCountHelper(std::string_view key) const {
	return _floatingNumbers->GetCountHelper(key);
}

void WorldEntity::PlayDefaultDamageFloatingText(
	Vector3 position, const std::string &key, const DamageProperties &damage, bool isOwn) {
	_floatingNumbers->PlayDamage(position, key, damage, isOwn);
}

void WorldEntity::PlayDefaultHealFloatingText(Vector3 position, const std::string &key, const HealProperties &heal) {
	_floatingNumbers->PlayHeal(position, key, heal);
}

} // namespace tolvaren
