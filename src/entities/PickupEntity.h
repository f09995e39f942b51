#pragma once

#include "engine/base/Handle.h"
#include "entities/IPersistentEntity.h"
#include "model/actors/Entity.h"

#include <optional>

namespace tolvaren {

class PickupBody;

// Something that lies on the ground until a player takes it. After five minutes near players, it vanishes. It is thrown
// out, pops up, hovers, and glides to the nearest player who attracts it. Players find it by a physics query.
class PickupEntity : public Entity, public IPersistentEntity {
public:
	Vector2 launchImpulse;
	float ignoreDelay = 1.5f; // seconds; until it is over, nobody takes or attracts it
	bool isCollected = false;

	// Removes this entity, which was taken or is too old. Queries ignore it at once.
	void Kill();
	// Attracts it in this step to a player at that position.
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
	Vector2 _missingSize{0.5f, 0.75f}; // taken off its size while it pops up
};

} // namespace tolvaren
