#pragma once

#include "model/AssetContent.h"

namespace tolvaren {

class IDataContainer;
class Sync;
class TagWorldSave;
class World;

// A service of a world, such as its chests. Each world has its own instance of each component. Before
// OnWorldSceneInitialize, its functions may run on a worker.
class WorldComponent : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.WorldComponents";

	virtual void OnNewInstanceAtWorld(World &world) { _world = &world; }

	virtual void OnWorldSceneInitialize() {}
	virtual void PostWorldSceneInitialize() {} // after OnWorldSceneInitialize of all components

	virtual void OnSaving(TagWorldSave &) {}
	// Loading a world calls OnReading. A repair calls OnFixing first; a migration from an older version calls only
	// OnMigrate.
	virtual void OnReading(TagWorldSave &) {}
	virtual void OnFixing(TagWorldSave &) {}
	virtual void OnMigrate(TagWorldSave &) {}

	virtual void FixedUpdate() {}

	// The host writes, a guest reads: first what a guest needs to join, then the component's data for each chunk that
	// the guest loads. Here x and y count chunks.
	virtual void ServerWriteNewComponentInstanceMessage(IDataContainer &) {}
	virtual void ReceiveServerNewComponentInstanceMessage(IDataContainer &) {}
	virtual void ServerWriteChunkMessage(int /*x*/, int /*y*/, IDataContainer &) {}
	virtual void ReceiveServerChunkMessage(int /*x*/, int /*y*/, IDataContainer &) {}
	// The component's own messages: on a guest from the host, and on the host from a guest.
	virtual void ReceiveServerComponentSyncMessage(IDataContainer &) {}
	virtual void ReceiveClientComponentSyncMessage(IDataContainer &, std::int32_t /*playerId*/) {}

	virtual std::unique_ptr<WorldComponent> CreateNewInstance() const { return CreateSameClass<WorldComponent>(); }

protected:
	// For messages from the host to this component on the guests, and back.
	Sync GetSync() const;

	World *_world = nullptr; // null in the registered content, which makes the instances
};

} // namespace tolvaren
