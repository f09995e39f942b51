/*
 * Takes world events from a queue through their running time to their removal, and mirrors this on
 * the guests. On the host, new and loaded events wait in _worldEventAddQueue until AddWorldEvents
 * begins them or merges them into a running one, and removals wait in _worldEventRemoveList until
 * RemoveWorldEvents. Both then send a message, which the matching Client method reads. Host and
 * guest share Begin and End, so an event gets the same setup and removal calls on both.
 */
#include "world/WorldEventManager.h"

#include "foundation/Format.h"
#include "io/DataContainer.h"
#include "io/TagCompound.h"
#include "io/TagWorldSave.h"
#include "model/world/WorldEventContent.h"
#include "net/Sync.h"
#include "world/World.h"

#include <utility>

namespace tolvaren {

namespace {

using EventSaves = TagList<std::shared_ptr<TagCompound>>;

constexpr const char *eventSavesKey = "world_event_manager";
constexpr const char *eventIdKey = "world_event_id";
constexpr const char *eventDataKey = "world_event_data";

// The message starts with the event's id, which the reading methods use to find or create the
// event; write then appends the event's own data.
void AnnounceEvent(ClientActions action, WorldEvent &event, void (WorldEvent::*write)(IDataContainer &)) {
	Sync({action, event.id}).Announce([&](IDataContainer &message) { (event.*write)(message); });
}

} // namespace

WorldEventManager::WorldEventManager(World &world) : _world(world) {}

WorldEventManager::~WorldEventManager() = default;

WorldEvent *WorldEventManager::TryGetWorldEvent(std::uint16_t id) const {
	const std::unique_ptr<WorldEvent> *event = _worldEvents.Find(id);
	return event ? event->get() : nullptr;
}

WorldEvent *WorldEventManager::ServerQueueCreateWorldEvent(std::uint16_t id) {
	if (IsGuest())
		return nullptr;
	// The queue owns the event, and the pointer stays good while the queue grows. Do not keep it
	// past AddWorldEvents: if an event with this id is already running, the queued one is merged
	// into it and destroyed.
	return _worldEventAddQueue.emplace_back(WorldEventContent::CreateWorldEvent(id)).get();
}

void WorldEventManager::ServerRemoveWorldEvent(std::uint16_t id) {
	if (!IsGuest())
		_worldEventRemoveList.Add(id);
}

void WorldEventManager::OnWorldSceneInitialize() {
	// These calls go to the shared definitions, whether or not such an event is running.
	for (WorldEvent *definition : WorldEventContent::All())
		definition->OnActiveWorldSceneInitialize(_world);
}

void WorldEventManager::PostWorldSceneInitialize() {
	for (WorldEvent *definition : WorldEventContent::All())
		definition->OnActiveWorldPostSceneInitialize(_world);
}

void WorldEventManager::AddWorldEvents() {
	// The queue is emptied before the loop, so an event queued by a callback goes into the new
	// queue and waits for the next call. Of two queued events with the same id, the first begins
	// and the second is merged into it.
	for (std::unique_ptr<WorldEvent> &queued : std::exchange(_worldEventAddQueue, {})) {
		if (WorldEvent *running = TryGetWorldEvent(queued->id)) {
			running->OnSameWorldEventOverride(*queued);
			AnnounceEvent(
				ClientActions::SameWorldEventOverride, *running, &WorldEvent::ServerOnSameWorldEventWriteMessage);
		} else {
			// Begin is an argument, so it finishes before the announcement is written, and guests
			// receive the state after setup.
			AnnounceEvent(
				ClientActions::AddWorldEvent, Begin(std::move(queued)), &WorldEvent::ServerOnNewWorldEventWriteMessage);
		}
	}
}

void WorldEventManager::FixedUpdate() {
	for (auto &[id, event] : _worldEvents)
		event->WorldEventFixedUpdate();
	// Definitions take their step after all running events, even if none of their kind is running.
	for (WorldEvent *definition : WorldEventContent::All())
		definition->OnActiveWorldMasterFixedUpdate(_world);
}

void WorldEventManager::RemoveWorldEvents() {
	// An id that is not running is skipped, and guests hear nothing of it.
	for (const std::uint16_t id : _worldEventRemoveList)
		if (WorldEvent *event = TryGetWorldEvent(id)) {
			End(*event);
			Sync(ClientActions::RemoveWorldEvent).Announce(id);
		}
	_worldEventRemoveList.Clear();
}

void WorldEventManager::Draw(SpriteBatch &batch) {
	for (auto &[id, event] : _worldEvents)
		event->WorldEventDraw(batch);
}

WorldEvent &WorldEventManager::Begin(std::unique_ptr<WorldEvent> event) {
	// The object itself does not move with its pointer, so this reference outlasts the move below.
	WorldEvent &begun = *event;
	_worldEvents.AddNew(begun.id, std::move(event));
	// The event is already registered here, so its setup can find it through the manager.
	begun.OnNewWorldEventSetup();
	return begun;
}

void WorldEventManager::End(WorldEvent &event) {
	event.OnWorldEventRemove();
	// Removing the entry destroys the event, so its id is copied first, and the event must not be
	// used afterwards.
	_worldEvents.Remove(std::uint16_t{event.id});
}

// For messages that make sense only while the event runs. ClientReadWorldEventSyncOptional uses
// TryGetWorldEvent instead and ignores a missing event.
WorldEvent &WorldEventManager::GetRunning(std::uint16_t id) const {
	if (WorldEvent *event = TryGetWorldEvent(id))
		return *event;
	throw KeyNotFoundError(Format("The world event {0} is not running!", id));
}

// ---- Saving

void WorldEventManager::OnSaving(TagWorldSave &save) {
	const auto entries = std::make_shared<EventSaves>();
	const auto add = [&entries](WorldEvent &event) {
		std::shared_ptr<TagCompound> data;
		// An event that returns false is left out of the save.
		if (!event.WorldEventSaving(data))
			return;
		TagCompound &entry = *entries->emplace_back(std::make_shared<TagCompound>());
		entry.SetSerialize(eventIdKey, event.id);
		entry.SetSerialize(eventDataKey, data);
	};
	for (auto &[id, event] : _worldEvents)
		add(*event);
	// If a loaded world is saved before its first step, its events are still queued.
	for (const std::unique_ptr<WorldEvent> &event : _worldEventAddQueue)
		add(*event);
	save.PlaceHolder(eventSavesKey, entries);
}

void WorldEventManager::OnReading(TagWorldSave &save) {
	const auto entries =
		save.GetDeserializeCompound<std::shared_ptr<EventSaves>>(eventSavesKey, std::make_shared<EventSaves>());
	for (const std::shared_ptr<TagCompound> &entry : *entries) {
		auto event = WorldEventContent::CreateWorldEvent(entry->GetDeserialize<std::uint16_t>(eventIdKey));
		event->ReadWorldEventSave(entry->GetDeserialize<std::shared_ptr<TagCompound>>(eventDataKey));
		// Loaded events are only queued, so they begin through AddWorldEvents like new ones, with
		// their saved data already read.
		_worldEventAddQueue.push_back(std::move(event));
	}
}

// ---- Guests

void WorldEventManager::ServerWriteActiveAddWorldEvent(IDataContainer &message) {
	message.WriteInt(_worldEvents.Count());
	for (auto &[id, event] : _worldEvents) {
		// Reserves room for the length of this event's part, which is filled in once its id and
		// data are written. The guest needs it to cut the part out without understanding it.
		const std::int32_t start = message.position;
		message.WriteEmpty(sizeof(std::int32_t));
		message.WriteUShort(id);
		event->ServerOnNewWorldEventWriteMessage(message);
		message.WriteCountStartPosition(start, true);
	}
}

void WorldEventManager::ClientReadActiveAddWorldEvent(IDataContainer &message) {
	// The bytes are copied out when the action is created, not when it runs, so the message can be
	// read on at once. Each copy starts with the id, just as ClientAddWorldEvent expects.
	for (std::int32_t left = message.ReadCount(); left > 0; left--)
		_world.AddPostWorldSceneIntializeMessageAction([this, bytes = message.ReadBytes(message.ReadInt())] {
			DataContainer start(bytes);
			start.SeekBegin();
			ClientAddWorldEvent(start);
		});
}

void WorldEventManager::ClientAddWorldEvent(IDataContainer &message) {
	std::unique_ptr<WorldEvent> event = WorldEventContent::CreateWorldEvent(message.ReadUShort());
	// Read before Begin, so that the setup already sees the host's values.
	event->ClientOnNewWorldEventReadMessage(message);
	Begin(std::move(event));
}

void WorldEventManager::ClientSameWorldEventOverride(IDataContainer &message) {
	GetRunning(message.ReadUShort()).ClientOnSameWorldEventReadMessage(message);
}

void WorldEventManager::ClientUpdateWorldEvent(IDataContainer &message) {
	GetRunning(message.ReadUShort()).ClientReadWorldEventDataUpdate(message);
}

void WorldEventManager::ClientReadWorldEventSync(IDataContainer &message) {
	GetRunning(message.ReadUShort()).ClientReadWorldEventMessage(message);
}

void WorldEventManager::ClientReadWorldEventSyncOptional(IDataContainer &message) {
	if (WorldEvent *event = TryGetWorldEvent(message.ReadUShort()))
		event->ClientReadWorldEventOtherMessage(message);
}

void WorldEventManager::ClientRemoveWorldEvent(IDataContainer &message) {
	End(GetRunning(message.ReadUShort()));
}

} // namespace tolvaren
