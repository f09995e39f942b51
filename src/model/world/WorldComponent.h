#pragma once

#include "model/AssetContent.h"

namespace tolvaren {

class IDataContainer;
class Sync;
class TagWorldSave;
class World;

// A service of a world, such as its chests or its growing plants. Each world has an instance of
// every one.
class WorldComponent : public AssetContent {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.WorldComponents";

	virtual void OnNewInstanceAtWorld(World &world) { _world = &world; }

	virtual void OnWorldSceneInitialize() {}
	virtual void PostWorldSceneInitialize() {} // all have run the one above

	virtual void OnSaving(TagWorldSave &) {}
	// When a world is loaded, exactly one of these: as it is, to repair it, or from an older version.
	virtual void OnReading(TagWorldSave &) {}
	virtual void OnFixing(TagWorldSave &) {}
	virtual void OnMigrate(TagWorldSave &) {}

	virtual void FixedUpdate() {}

	// The host writes, a guest reads: all of it when it joins, then the part of each
	// chunk (in chunk coordinates) that it loads.
	virtual void ServerWriteNewComponentInstanceMessage(IDataContainer &) {}
	virtual void ReceiveServerNewComponentInstanceMessage(IDataContainer &) {}
	virtual void ServerWriteChunkMessage(int /*x*/, int /*y*/, IDataContainer &) {}
	virtual void ReceiveServerChunkMessage(int /*x*/, int /*y*/, IDataContainer &) {}
	// Its own messages: from the host, and on the host from a guest.
	virtual void ReceiveServerComponentSyncMessage(IDataContainer &) {}
	virtual void ReceiveClientComponentSyncMessage(IDataContainer &, std::int32_t /*playerId*/) {}

	virtual std::unique_ptr<WorldComponent> CreateNewInstance() const { return CreateSameClass<WorldComponent>(); }

protected:
	// To its copies on the guests, and from there to the host.
	Sync GetSync() const;

	World *_world = nullptr; // none on the definition itself
};

} // namespace tolvaren
