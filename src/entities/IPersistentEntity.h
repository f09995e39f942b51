#pragma once

#include "entities/PersistentEntityType.h"
#include "foundation/Guid.h"

namespace tolvaren {

class TagCompound;

// An entity that may be parked (stored outside the world) with its chunk and saved with the world. It comes back with a
// new world id, but the same GUID.
class IPersistentEntity {
public:
	Guid persistGuid;                      // set by EntityPersistence::Add
	bool newInitializedPersistent = false; // set for a new creature; the host clears it after PostSpawn

	virtual PersistentEntityType GetPersistType() const = 0;
	virtual void OnSavingEntity(TagCompound &data) = 0;
	// Called before the entity spawns.
	virtual void OnReadingSaveEntity(const TagCompound &data) = 0;

	// Called on the definition of the kind. `master` is all that was saved of an entity, `data` what OnSavingEntity
	// wrote. If a MasterCan... function returns false, the entity is removed for good.
	virtual void MasterOnPersistentEntityRemoved(const Guid &) const {}
	virtual bool MasterCanSpawnSavedEntity(const TagCompound & /*master*/, const TagCompound & /*data*/) const {
		return true;
	}
	virtual bool MasterCanSavingHoldOnChunk(const TagCompound & /*master*/, const TagCompound & /*data*/) const {
		return true;
	}

protected:
	~IPersistentEntity() = default;
};

enum class PersistentEntityStatus {
	Spawning,
	Active,
	Saved, // parked with its chunk
	Destroying,
};

// An entity that was looked up by its GUID.
struct PersistentEntityData {
	PersistentEntityStatus status = PersistentEntityStatus::Spawning;
	std::int32_t worldId = 0; // 0 while it is parked
	std::uint16_t id = 0;     // id of the kind
};

} // namespace tolvaren
