/*
 * Keeps persistent entities across unloaded chunks and saved worlds. Those in the world are listed
 * in _alive; the others wait in _parked as compounds, and _parkedInChunk tells which ones to bring
 * back when a chunk activates. Save and Park lead out of the world, Wake and Respawn lead back in,
 * and the guid stays the same throughout. Reading a world feeds its saved entities into the same
 * two paths, depending on their type.
 */
#include "entities/EntityPersistence.h"

#include "entities/NaturalSpawning.h"
#include "io/TagCompound.h"
#include "io/TagWorldSave.h"
#include "model/actors/EntityContent.h"
#include "net/NetworkMode.h"
#include "world/ActiveChunks.h"
#include "world/World.h"

namespace tolvaren {

namespace {

constexpr const char *defeatedSaveKey = "world_entity_defeated_entity_ids";
constexpr const char *defeatedIdsKey = "defeated_entity_ids";
constexpr const char *activeSaveKey = "world_entity_active_save";
constexpr const char *chunkSaveKey = "world_entity_chunk_save";
constexpr float farthestSavedPosition = 1e5f; // far beyond any map

// The checked content of a saved compound. Building one throws on bad data, so callers do it
// before they change any table.
struct SavedEntity {
	explicit SavedEntity(const TagCompound &master)
		: id(master.GetDeserialize<std::uint16_t>("id")), guid(master.GetDeserialize<Guid>("guid")),
		  position(master.GetDeserialize<Vector2>("position")),
		  data(master.GetDeserialize<std::shared_ptr<TagCompound>>("data", std::make_shared<TagCompound>())),
		  kind(dynamic_cast<const IPersistentEntity *>(&EntityContent::GetEntity(id))) {
		// Written as a negated "less than" so that a position that is not a number fails too. kind
		// is null if the id belongs to an entity that is not persistent.
		if (!kind || !(position.Length() < farthestSavedPosition))
			throw Error("The saved entity " + guid.ToText() + " is damaged.");
	}

	// Members are initialised in the order of declaration: id must stay before kind, which is
	// looked up by it.
	std::uint16_t id;
	Guid guid;
	Vector2 position;
	std::shared_ptr<TagCompound> data;
	const IPersistentEntity *kind;
};

} // namespace

void EntityPersistence::ListenToChunks() {
	// The callback keeps `this`, so the object must stay at its address as long as it listens.
	_chunkActivated = _world.onChunkActivate.Listen([this](Vector2Int chunk) { Wake(chunk); });
}

// A respawned entity passes its old guid, any other gets a new one. Entities that are not
// persistent are ignored; a guid that is already alive throws.
void EntityPersistence::Add(Entity &entity, std::optional<Guid> guid) {
	auto *persistent = dynamic_cast<IPersistentEntity *>(&entity);
	if (!persistent)
		return;
	persistent->persistGuid = guid ? *guid : Guid::New();
	if (_alive.ContainsKey(persistent->persistGuid)) {
		// Indexed by the value of PersistentEntityStatus, so the names must follow the order of
		// that enum.
		constexpr const char *statusNames[] = {"Spawning", "Active", "Saved", "Destroying"};
		throw Error(std::string("Cannot spawn another non saved persistent entity! ") +
			statusNames[static_cast<int>(Find(persistent->persistGuid)->status)]);
	}
	// An entity that is alive must not be parked as well, or it would come back a second time. A
	// guid left in _parkedInChunk does no harm, since Wake skips those without a compound.
	_parked.Remove(persistent->persistGuid);
	_alive.Add(persistent->persistGuid, {&entity, persistent});
}

void EntityPersistence::Remove(Entity &entity) {
	const auto *persistent = dynamic_cast<IPersistentEntity *>(&entity);
	if (!persistent)
		return;
	const Guid &guid = persistent->persistGuid;
	_alive.Remove(guid);
	// A parked entity has only left for a while. Only one that is not parked is reported as gone
	// for good, through the registered entity of its id, and not on a guest.
	if (!IsGuest() && !_parked.ContainsKey(guid))
		dynamic_cast<const IPersistentEntity &>(EntityContent::GetEntity(entity.id))
			.MasterOnPersistentEntityRemoved(guid);
}

std::optional<PersistentEntityData> EntityPersistence::Find(const Guid &guid) const {
	using enum PersistentEntityStatus;
	// Looks among the living first: an entity just parked can still be in both tables and then
	// reports Destroying, not Saved.
	if (const Alive *alive = _alive.Find(guid)) {
		const Entity &entity = *alive->entity;
		return {{entity.isDestroying   ? Destroying
				: entity.isInitialized ? Active
									   : Spawning,
			entity.worldId, entity.id}};
	}
	if (const Compound *master = _parked.Find(guid))
		return {{Saved, 0, (*master)->GetDeserialize<std::uint16_t>("id")}};
	return {};
}

void EntityPersistence::ParkThoseLeftBehind() {
	for (const auto &[guid, alive] : _alive) {
		Entity &entity = *alive.entity;
		// Leaves out entities that are still spawning or already on their way out; the latter
		// would be parked again.
		if (entity.isInitialized && !entity.isDestroying &&
			alive.persistent->GetPersistType() == PersistentEntityType::Chunk &&
			!_world.Chunks().All().Contains(_world.GetChunkIndexPositionClamped(entity.position))) {
			// Parking has to come before Destroy, because Remove looks for the guid in _parked to
			// tell leaving from dying.
			Park(Save(alive));
			entity.Destroy();
		}
	}
}

EntityPersistence::Compound EntityPersistence::Save(Alive alive) const {
	const Compound master = std::make_shared<TagCompound>(), data = std::make_shared<TagCompound>();
	alive.persistent->OnSavingEntity(*data);
	// Clamps the position to the map, because a save with an entity far outside could not be loaded.
	const Vector2 position = alive.entity->position;
	const Vector2Int cell = _world.GetWorldPositionIndexClamped(position);
	// If clamping changed nothing, the exact position is kept; otherwise the entity moves to the
	// centre of the nearest cell on the map.
	const bool isOnMap = cell == World::GetWorldPositionIndex(position);
	master->SetSerialize("id", alive.entity->id);
	master->SetSerialize("position", isOnMap ? position : CenterOf(cell));
	master->SetSerialize("guid", alive.persistent->persistGuid);
	master->SetSerialize("type", alive.persistent->GetPersistType());
	master->SetSerialize("data", data);
	// Weights are registered by worldId, which belongs to one spawned entity. The value therefore
	// travels in the compound, and Respawn registers it under the id of the new entity.
	if (const float *weight = _spawning.weights.Find(alive.entity->worldId)) {
		master->SetSerialize("registered_weight", true);
		master->SetSerialize("weight", *weight);
	}
	master->SetSerialize("new_initialized_persistent", alive.persistent->newInitializedPersistent);
	return master;
}

void EntityPersistence::Park(const Compound &master) {
	const SavedEntity saved(*master);
	_parked.AddNew(saved.guid, master);
	// Uses the saved position, which may have been clamped, so that the chunk matches the place
	// where the entity will reappear.
	const Vector2Int chunk = _world.GetChunkIndexPositionClamped(saved.position);
	std::vector<Guid> *held = _parkedInChunk.Find(chunk);
	(held ? *held : _parkedInChunk.Add(chunk, {})).push_back(saved.guid);
}

void EntityPersistence::Wake(Vector2Int chunk) {
	// Works on a copy and drops the entry first, so a respawn that parks something in this chunk
	// cannot disturb the loop.
	const std::vector<Guid> held = _parkedInChunk.GetValueOrDefault(chunk);
	_parkedInChunk.Remove(chunk);
	for (const Guid &guid : held)
		if (const Compound master = _parked.GetValueOrDefault(guid)) {
			// The local pointer keeps the compound alive for Respawn after its entry is gone.
			_parked.Remove(guid);
			Respawn(*master);
		}
}

void EntityPersistence::Respawn(const TagCompound &master) {
	const SavedEntity saved(master);
	// A refusal by its kind ends the entity for good, so the removal is reported here.
	if (!saved.kind->MasterCanSpawnSavedEntity(master, *saved.data))
		return saved.kind->MasterOnPersistentEntityRemoved(saved.guid);
	Entity *entity = _world.Entities().ServerQueueSpawnEntity(saved.id, saved.position, saved.guid);
	if (!entity)
		return;
	if (master.GetDeserialize<bool>("registered_weight"))
		_spawning.weights.Add(entity->worldId, master.GetDeserialize<float>("weight"));
	// Needs Add to have run for this guid within the spawn call above, as the entry in _alive is
	// read at once.
	_alive.At(saved.guid).persistent->OnReadingSaveEntity(*saved.data);
}

void EntityPersistence::OnSaving(TagWorldSave &save) const {
	const auto names = std::make_shared<std::vector<std::string>>();
	for (const std::string &idName : defeated)
		names->push_back(idName);
	const Compound defeatedSave = std::make_shared<TagCompound>();
	defeatedSave->SetSerialize(defeatedIdsKey, names);
	save.PlaceHolder(defeatedSaveKey, defeatedSave);

	// Living entities are saved afresh. Those being destroyed are left out: a parked one is
	// already written with _parked and would otherwise be stored twice.
	Saves active;
	for (const auto &[guid, alive] : _alive)
		if (!alive.entity->isDestroying && alive.persistent->GetPersistType() != PersistentEntityType::None)
			active.Add(guid, Save(alive));
	save.PlaceHolder(activeSaveKey, std::move(active));
	save.PlaceHolder(chunkSaveKey, _parked);
}

void EntityPersistence::OnReading(TagWorldSave &save) {
	if (const Compound defeatedSave = save.GetDeserializeCompound<Compound>(defeatedSaveKey, nullptr))
		if (const auto names = defeatedSave->GetDeserialize<TagArray<std::string>>(defeatedIdsKey, nullptr))
			for (const std::string &idName : *names)
				defeated.Add(idName);

	// Both groups go through Read, where the stored type decides, not the key under which an
	// entity was found.
	for (const char *key : {activeSaveKey, chunkSaveKey})
		for (const auto &[guid, master] : save.GetDeserializeCompound<Saves>(key, Saves()))
			if (master)
				Read(master);
}

// Parks entities of type Chunk, even if they were alive when saved.
void EntityPersistence::Read(const Compound &master) {
	const SavedEntity saved(*master);
	const auto type = master->GetDeserialize<PersistentEntityType>("type");
	// Global entities return at once. Those of type Chunk wait until their chunk activates, unless
	// their kind declines to be held, which counts as removal. Any other type is dropped silently.
	if (type == PersistentEntityType::Global)
		Respawn(*master);
	else if (type == PersistentEntityType::Chunk && saved.kind->MasterCanSavingHoldOnChunk(*master, *saved.data))
		Park(master);
	else if (type == PersistentEntityType::Chunk)
		saved.kind->MasterOnPersistentEntityRemoved(saved.guid);
}

} // namespace tolvaren
