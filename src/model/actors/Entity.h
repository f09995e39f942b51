#pragma once

#include "foundation/Types.h"
#include "model/AssetContent.h"
#include "model/actors/Actor.h"

namespace tolvaren {

class BatchTextureAtlas;
class IDataContainer;
class SpriteBatch;
class Sync;

// All that moves or acts in a world without being a tile or a player: creatures, projectiles,
// dropped items. The definition is never part of a world; what lives there are clones of it.
class Entity : public AssetContent, public Actor {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.Entities";

	const BatchTextureAtlas *texture = nullptr;
	bool isDestroying = false;  // asked for on the host; it is gone at the end of the step
	bool isInitialized = false; // the hooks up to OnSpawn have run
	std::int32_t worldId = 0;   // the same on all devices
	Vector2 position;
	Vector2 interpolatedPosition; // where it is drawn

	CallerWorldType GetCallerType() const override;
	std::int32_t GetCallerId() const override { return worldId; }

	// It is removed at the end of the step. On a guest nothing happens: the host will tell.
	void Destroy();

	// To the same entity on the guests, which gets the values in ReadServerEntityMessage:
	//     GetSync().Announce(Kind::Kill, caller);
	Sync GetSync() const;
	// The same for ReadServerOptionalEntityMessage; a guest that lacks the entity drops it. Often also Lossy.
	Sync GetOptionalSync() const;

	// The start of its life, in this order. A guest reads what the host has written after its
	// OnSpawn, but before its own.
	virtual void PreSpawnScaling() {}
	virtual void OnPreClientSpawn(IDataContainer &) {}
	virtual void OnSpawn() {}
	virtual void OnServerSpawnWriteMessage(IDataContainer &) {}
	virtual void PostSpawn() {}

	virtual void Draw(SpriteBatch &) {}
	virtual void FixedUpdate() {}
	virtual void OnDestroy() {}
	// A world that closes calls this in place of OnDestroy. Two that hold each other would never be freed.
	virtual void LetGoOfOthers() {}

	// Messages of the host's entity to the same one on a guest.
	virtual void ReadServerEntityMessage(IDataContainer &) {}
	virtual void ReadServerOptionalEntityMessage(IDataContainer &) {}

	// Gets the textures; a class that loads more into its definition copies that too.
	virtual std::shared_ptr<Entity> CreateNewInstance(std::int32_t worldId, Vector2 initialPosition) const;
};

} // namespace tolvaren
