#pragma once

#include "entities/IPersistentEntity.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace tolvaren {

class Entity;
class NaturalSpawning;
class TagWorldSave;
class World;

// Knows the persistent entities by their GUIDs, and parks and saves them as PersistentEntityType says. Also saves which
// kinds were defeated.
class EntityPersistence {
public:
	EntityPersistence(World &world, NaturalSpawning &spawning) : _world(world), _spawning(spawning) {}

	OrderedSet<std::string> defeated;

	void ListenToChunks();
	// Add and Remove ignore entities that are not persistent. Without a GUID, Add makes a new one; it throws if another
	// living entity has the GUID.
	void Add(Entity &entity, std::optional<Guid> guid);
	void Remove(Entity &entity);
	void Clear() { _alive.Clear(); }
	std::optional<PersistentEntityData> Find(const Guid &guid) const;

	// Parks the entities of type Chunk whose chunk is not near any player. Called at the end of the host's step, before
	// the removals.
	void ParkThoseLeftBehind();

	void OnSaving(TagWorldSave &save) const;
	void OnReading(TagWorldSave &save);

private:
	using Compound = std::shared_ptr<TagCompound>;
	using Saves = UnsafeDictionary<Guid, Compound>;

	struct Alive {
		Entity *entity = nullptr;
		IPersistentEntity *persistent = nullptr; // the same object as `entity`
	};

	Compound Save(Alive alive) const;
	void Read(const Compound &master);
	void Park(const Compound &master);
	void Wake(Vector2Int chunk);
	void Respawn(const TagCompound &master);

	World &_world;
	NaturalSpawning &_spawning;
	UnsafeDictionary<Guid, Alive> _alive;
	Saves _parked;
	UnsafeDictionary<Vector2Int, std::vector<Guid>> _parkedInChunk;
	Subscription _chunkActivated;
};

} // namespace tolvaren
