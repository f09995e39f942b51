#pragma once

#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace tolvaren {

class IDataContainer;
class SpriteBatch;
class TagCompound;
class TagWorldSave;
class World;
class WorldEvent;

// The events that run in a world, such as rain. A second one of the same kind is merged into the first. The host
// decides when they begin and end, and tells the guests.
//
// An event speaks to its copies on the guests with Sync({ClientActions::SyncWorldEvent, id}).
class WorldEventManager {
public:
	explicit WorldEventManager(World &world);
	~WorldEventManager();

	// Events that are still queued do not count.
	bool HasWorldEvent(std::uint16_t id) const { return _worldEvents.ContainsKey(id); }
	WorldEvent *TryGetWorldEvent(std::uint16_t id) const;

	// The caller may set up the event until it begins in the next step. Returns null on a guest.
	WorldEvent *ServerQueueCreateWorldEvent(std::uint16_t id);
	// Ends the event with this step.
	void ServerRemoveWorldEvent(std::uint16_t id);

	// ---- For the world

	void OnWorldSceneInitialize();
	void PostWorldSceneInitialize();
	void AddWorldEvents();
	void FixedUpdate();
	void RemoveWorldEvents();
	void Draw(SpriteBatch &batch);

	void OnSaving(TagWorldSave &save);
	void OnReading(TagWorldSave &save);

	// For the join snapshot. On the guest, the events begin once its scene is there.
	void ServerWriteActiveAddWorldEvent(IDataContainer &message);
	void ClientReadActiveAddWorldEvent(IDataContainer &message);

	// Each of these reads one kind of message, which begins with the id of its event.
	void ClientAddWorldEvent(IDataContainer &message);
	void ClientSameWorldEventOverride(IDataContainer &message);
	void ClientUpdateWorldEvent(IDataContainer &message);
	void ClientReadWorldEventSync(IDataContainer &message);
	void ClientReadWorldEventSyncOptional(IDataContainer &message);
	void ClientRemoveWorldEvent(IDataContainer &message);

private:
	WorldEvent &Begin(std::unique_ptr<WorldEvent> event);
	void End(WorldEvent &event);
	WorldEvent &GetRunning(std::uint16_t id) const;

	World &_world;
	UnsafeDictionary<std::uint16_t, std::unique_ptr<WorldEvent>> _worldEvents;
	std::vector<std::unique_ptr<WorldEvent>> _worldEventAddQueue;
	OrderedSet<std::uint16_t> _worldEventRemoveList;
};

} // namespace tolvaren
