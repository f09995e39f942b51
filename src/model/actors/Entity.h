#pragma once

#include "foundation/Types.h"
#include "model/AssetContent.h"
#include "model/actors/Actor.h"

namespace tolvaren {

class BatchTextureAtlas;
class IDataContainer;
class SpriteBatch;
class Sync;

// What moves or acts in a world, except for players and tiles: creatures, projectiles, dropped items. The definition is
// never part of a world; what lives there are clones of it.
class Entity : public AssetContent, public Actor {
public:
	static constexpr std::string_view contentNamespace = "Tolvaren.Content.Entities";

	const BatchTextureAtlas *texture = nullptr;
	bool isDestroying = false;  // the host removes it at the end of the step
	bool isInitialized = false; // the hooks up to OnSpawn have run
	std::int32_t worldId = 0;   // the same on all devices
	Vector2 position;
	Vector2 interpolatedPosition; // where it is drawn

	CallerWorldType GetCallerType() const override;
	std::int32_t GetCallerId() const override { return worldId; }

	// Takes effect at the end of the step. Does nothing on a guest, which waits for the host's message.
	void Destroy();

	// Sends values to the same entity on the guests, which reads them in ReadServerEntityMessage:
	//     GetSync().Announce(Kind::Kill, caller);
	Sync GetSync() const;
	// The same for ReadServerOptionalEntityMessage, but a guest without the entity drops the message.
	Sync GetOptionalSync() const;

	// Called in this order when the entity spawns. The host writes a message, also for each guest that joins later; a
	// guest reads it in OnPreClientSpawn.
	virtual void PreSpawnScaling() {}
	virtual void OnPreClientSpawn(IDataContainer &) {}
	virtual void OnSpawn() {}
	virtual void OnServerSpawnWriteMessage(IDataContainer &) {}
	virtual void PostSpawn() {}

	virtual void Draw(SpriteBatch &) {}
	virtual void FixedUpdate() {}
	virtual void OnDestroy() {}
	// A closing world calls this in place of OnDestroy. Drop each shared_ptr to another entity here, because
	// entities that hold each other would never be freed.
	virtual void LetGoOfOthers() {}

	virtual void ReadServerEntityMessage(IDataContainer &) {}
	virtual void ReadServerOptionalEntityMessage(IDataContainer &) {}

	// Copies the definition's texture. A class whose definition loads more may override this to copy that, too.
	virtual std::shared_ptr<Entity> CreateNewInstance(std::int32_t worldId, Vector2 initialPosition) const;
};

} // namespace tolvaren
