#pragma once

#include "engine/base/Handle.h"
#include "entities/IPersistentEntity.h"
#include "model/actors/Entity.h"

#include <optional>

namespace tolvaren {

class PickupBody;

// Something on the ground that players find by a physics query and take. After five minutes near players, it vanishes.
class PickupEntity : public Entity, public IPersistentEntity {
public:
	Vector2 launchImpulse;
	float ignoreDelay = 1.5f; // how long nobody can take or attract the pickup
	bool isCollected = false;

	// Queries ignore the entity at once.
	void Kill();
	// Attracts it to a player for this step.
	void MagnetTowards(Vector2 player);

	void OnSpawn() override;
	void Draw(SpriteBatch &batch) override;
	void FixedUpdate() override;
	void OnDestroy() override;
	void ReadServerEntityMessage(IDataContainer &message) override;

	PersistentEntityType GetPersistType() const override { return PersistentEntityType::Chunk; }
	void OnSavingEntity(TagCompound &data) override;
	void OnReadingSaveEntity(const TagCompound &data) override;

protected:
	struct Picture {
		const BatchTextureAtlas *atlas;
		std::int32_t cell;
		Vector2 size;
		float lift; // how far above its position it is drawn
	};

	virtual PickupBody &SpawnBody() = 0;
	virtual Picture GetPicture() const = 0;

private:
	void CountIgnoreDelay();

	engine::Handle<PickupBody> _body;
	float _destroyDelay = 300;
	std::optional<Vector2> _magnet; // the nearest player who attracts it in this step
	Vector2 _lastPos;               // the last position sent to the guests
	float _hoverStart = 0;
	Vector2 _missingSize{0.5f, 0.75f}; // how much smaller it is drawn; soon falls to 0
};

} // namespace tolvaren
