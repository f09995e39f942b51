#pragma once

#include "model/AssetContent.h"

namespace tolvaren {

class IDataContainer;
class SpriteBatch;
class TagCompound;
class World;

// Something that comes over the whole world for a while, such as rain. What runs is a clone of the definition, and
// never two of the same kind.
class WorldEvent : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.WorldEvents";

	// Called on the definition.
	virtual void OnActiveWorldSceneInitialize(World &) {}
	virtual void OnActiveWorldPostSceneInitialize(World &) {}
	virtual void OnActiveWorldMasterFixedUpdate(World &) {} // every step; the host may start an event

	// The rest, except CreateNewInstance, are called on the clone.
	virtual void OnNewWorldEventSetup() {}
	virtual void OnWorldEventRemove() {}
	virtual void WorldEventDraw(SpriteBatch &) {}
	virtual void WorldEventFixedUpdate() {}

	// Called on the host when the same event begins again. This one goes on, and the new one is dropped after the call.
	virtual void OnSameWorldEventOverride(WorldEvent &) {}

	// The host writes, a guest reads.
	virtual void ServerOnNewWorldEventWriteMessage(IDataContainer &) {}
	virtual void ClientOnNewWorldEventReadMessage(IDataContainer &) {}
	virtual void ServerOnSameWorldEventWriteMessage(IDataContainer &) {}
	virtual void ClientOnSameWorldEventReadMessage(IDataContainer &) {}
	virtual void ClientReadWorldEventDataUpdate(IDataContainer &) {}
	virtual void ClientReadWorldEventMessage(IDataContainer &) {}
	virtual void ClientReadWorldEventOtherMessage(IDataContainer &) {}

	// False: the event is not saved. True with a null `saveCompound`: it is saved without data, and ReadWorldEventSave
	// gets an empty compound.
	virtual bool WorldEventSaving(std::shared_ptr<TagCompound> &saveCompound) {
		saveCompound = nullptr;
		return false;
	}
	// A worker may call this and CreateNewInstance.
	virtual void ReadWorldEventSave(const std::shared_ptr<TagCompound> &) {}

	virtual std::unique_ptr<WorldEvent> CreateNewInstance() const { return CreateSameClass<WorldEvent>(); }
};

} // namespace tolvaren
