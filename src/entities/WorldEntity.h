#pragma once

#include "engine/physics/Physics.h"
#include "foundation/Guid.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace tolvaren {

class Actor;
class Entity;
class EntityPersistence;
class FloatingNumbers;
class IDataContainer;
class LootTable;
class NaturalSpawning;
class PathfindPass;
class PhysicsQueries;
class SpriteBatch;
class TagCompound;
class TagWorldSave;
class TileProxies;
class World;
struct DamageProperties;
struct EntitySpawnData;
struct FloatingText;
struct HealProperties;
struct ItemData;
struct ItemInfo;
struct PersistentEntityData;

// All entities of a world. They are added and removed only at fixed points of the step, by the host, which tells the
// guests; on a guest, the Server... functions that spawn do nothing.
class WorldEntity {
public:
	using Colliders = std::vector<engine::BoxCollider *>;
	using Families = std::span<const std::string>;

	static constexpr float defaultItemPickupDelay = 0.5f;
	static constexpr float entityActiveRadius = 35;     // creatures with autoDespawn stay while a player is this near
	static constexpr float entityDespawningRadius = 45; // creatures with autoDespawn vanish if no player is this near

	// At 2, natural spawns and new villagers are half as frequent; 0 stops them.
	float spawnCycleChanceMultiplier = 1;
	// Each can forbid a natural spawn by returning false.
	std::vector<std::function<bool(Vector2Int cell, const EntitySpawnData &rule)>> spawnGates;

	explicit WorldEntity(World &world);
	~WorldEntity();

	// ---- The world's life, and its steps in their order

	void SetupAfterTilemap();
	void OnWorldSceneInitialize();
	void OnSaving(TagWorldSave &save);
	void OnReading(TagWorldSave &save);
	void Close();

	void ClearGarbageColliders(); // removes the last step's hitboxes and check colliders
	void SpawnEntities();
	void EntityFixedUpdate();
	void CullSaveableEntities();
	void RemoveEntities();
	void AddColliderToWorld();

	void DrawEntities(SpriteBatch &batch);
	void UpdateFloatingText();

	// ---- Messages; the Client... functions each read a whole body

	void ClientSpawnEntity(IDataContainer &message);
	void ClientDestroyEntity(IDataContainer &message);
	void ClientSyncEntity(IDataContainer &message);
	void ClientSyncEntityOptional(IDataContainer &message);
	// For a guest that joins: writes a length and the entities. The Receive... function starts after the length.
	void ServerWriteActiveEntitySpawnMessage(IDataContainer &message) const;
	void ReceiveServerActiveEntitySpawnMessage(IDataContainer &message);

	// ---- Spawning; to remove an entity, see Entity::Destroy

	// Queues an entity, whose fields may be set until it spawns. Returns none on a guest.
	Entity *ServerQueueSpawnEntity(std::uint16_t id, Vector2 position, std::optional<Guid> guid = {});
	// The same for a kind whose class is T.
	template<class T> T *ServerQueueSpawnEntity(std::uint16_t id, Vector2 position) {
		Entity *entity = ServerQueueSpawnEntity(id, position);
		return entity ? &dynamic_cast<T &>(*entity) : nullptr;
	}
	// Also gives the entity a weight, which limits the natural spawns around it.
	Entity *ServerQueueSpawnEntityRegistered(std::uint16_t id, Vector2 position, float weight);

	void ServerSpawnItemEntity(ItemInfo stack, Vector2 position, float pickupDelay, Vector2 launchImpulse);
	// Splits the count into stacks.
	void ServerSpawnItemEntity(
		ItemData item, std::int32_t count, Vector2 position, float pickupDelay, Vector2 launchImpulse);
	void ServerSpawnExperienceEntity(std::int32_t value, Vector2 position, float pickupDelay, Vector2 launchImpulse);
	// Each stack and orb flies off in a random direction.
	void ServerSpawnLootEntity(const LootTable &loot, Vector2 position, float pickupDelay, float launchImpulse);

	// ---- Who is there

	const UnsafeDictionary<std::int32_t, std::shared_ptr<Entity>> &All() const { return _activeEntities; }
	int EntityCount() const { return _activeEntities.Count(); }
	Entity &GetEntity(std::int32_t worldId) const { return *_activeEntities.At(worldId); }
	Entity *TryGetEntity(std::int32_t worldId) const;
	bool TryGetPersistEntityData(const Guid &guid, PersistentEntityData &data) const;

	void RegisterDefeatedEntity(const std::string &idName);
	bool IsEntityDefeated(std::string_view idName) const;

	// ---- Tiles in physics; a check size of N takes in the cells up to N away

	// Lets the solid tiles around a cell stop bodies in the next step of physics. Call it in every step.
	void AddPositionToQueue(int x, int y, int checkSize);
	// Gives the tiles around a cell a TileHitbox until the next step, on the layers in checkLayerBits (-1: all). Those
	// on other layers lose theirs.
	void AddHitboxColliderToWorld(int x, int y, int checkLayerBits, int checkSize);
	int OverlapTileHitboxCircleAll(
		Colliders &found, int x, int y, int checkLayerBits, int checkSize, Vector2 position, float radius);
	// These find a solid tile in the way, if any. CircleOverlapTileCollider takes in one cell less to the right and
	// upwards.
	engine::BoxCollider *CircleOverlapTileCollider(Vector2 position, int checkSize, float radius);
	engine::Hit DDATileColliderLinecast(Vector2 position, Vector2 target, int checkSize);
	engine::Hit DDATileColliderCircleCast(Vector2 position, Vector2 target, int checkSize, float radius);

	// ---- Players and creatures in physics; lists are replaced, and ActorPart::OwnerOf gives the owner of a collider

	engine::BoxCollider *CircleOverlapClosestPosition(Vector2 position, float radius, std::int32_t layerMask);
	engine::BoxCollider *CircleOverlapClosestPlayerHitbox(Vector2 position, float radius);
	engine::BoxCollider *CircleOverlapClosestFamilyHitbox(Vector2 position, float radius, Families families);
	int CircleCastFamilyHitboxAll(std::vector<engine::Hit> &hits, Vector2 position, float radius, Vector2 direction,
		float distance, Families families);
	static engine::BoxCollider *CircleOverlapPlayerAlwaysActiveBox(Vector2 position, float radius);
	static int CircleOverlapEntityInteractableHitboxAll(Colliders &found, Vector2 position, float radius);
	static int BoxOverlapHumanoidHitboxAll(Colliders &found, Vector2 position, Vector2 size, float degrees);
	// Whether the target is a player or creature with its feet at groundPoint (a y) or above, even if it hovers.
	static bool IsTouchingGrounded(float groundPoint, const Actor &target);

	// ---- The tiles around a cell, on all layers; any thread may ask

	bool IsHasColliderNeighbour(int x, int y, int neighbourSize) const;
	bool IsEmitLightNeighour(int x, int y, int neighbourSize) const;
	bool IsSolidTileColliderNeighbour(int x, int y, int neighbourSize) const;
	// `data` holds the walker's properties; `penalty` gets the extra cost of entering `to`.
	bool IsWalkableFrom(const TagCompound *data, Vector2Int from, Vector2Int to, std::int32_t &penalty) const;
	// The same for a step to a neighbour. Of the two cells beside a diagonal step, at least one must be free, too.
	bool IsWalkableNeighbour(const TagCompound *data, Vector2Int from, Vector2Int to, std::int32_t &penalty) const;

	// ---- Following a path of the Pathfinder

	// The index of the path's cell that is (roughly) nearest to a walker; 0 for an empty path.
	static int GetCurrentPathfindPosition(std::span<const Vector2Int> path, Vector2 position);
	// The point to which the walker goes next.
	static Vector2 GetWalkableFromPathfind(std::span<const Vector2Int> path, Vector2 position);
	// `velocity` plus a push away from the creatures nearby.
	Vector2 GetEntitySeperationSteeredVelocity(std::int32_t entityOwnerId, Vector2 position, Vector2 velocity,
		float checkRadius, float multiplier, float minimumForce, float maximumForce);

	// ---- Floating numbers; one with a key replaces the last under that key

	void PlayFloatingText(const FloatingText &text);
	int GetFloatingTextCountHelper(std::string_view key) const;
	// `isOwn` marks damage to the local player, which stands out.
	void PlayDefaultDamageFloatingText(
		Vector3 position, const std::string &key, const DamageProperties &damage, bool isOwn = false);
	void PlayDefaultHealFloatingText(Vector3 position, const std::string &key, const HealProperties &heal);

private:
	void Add(const std::shared_ptr<Entity> &entity);
	void Remove(std::shared_ptr<Entity> entity);
	void Forget(Entity &entity);

	World &_world;
	std::int32_t _nextEntityId = 0;
	std::vector<std::shared_ptr<Entity>> _spawnEntityQueue;
	UnsafeDictionary<std::int32_t, std::shared_ptr<Entity>> _activeEntities; // they tick and are drawn in this order

	std::unique_ptr<NaturalSpawning> _naturalSpawning;
	std::unique_ptr<PathfindPass> _pathfindPass;
	std::unique_ptr<TileProxies> _tileProxies;
	std::unique_ptr<PhysicsQueries> _queries;
	std::unique_ptr<FloatingNumbers> _floatingNumbers;
	std::unique_ptr<EntityPersistence> _persistence;
};

} // namespace tolvaren
