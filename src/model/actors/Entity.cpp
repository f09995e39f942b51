/*
 * Implements what entities have in common: removal, messages to guests and cloning from a
 * definition.
 */
#include "model/actors/Entity.h"

#include "model/actors/CallerWorld.h"
#include "net/Sync.h"

namespace tolvaren {

CallerWorldType Entity::GetCallerType() const {
	return CallerWorldType::Entity;
}

void Entity::Destroy() {
	// Only a flag is set, so the entity stays usable for the rest of the step.
	if (!IsGuest())
		isDestroying = true;
}

Sync Entity::GetSync() const {
	return Sync({ClientActions::SyncEntity, worldId});
}

Sync Entity::GetOptionalSync() const {
	return Sync({ClientActions::SyncEntityOptional, worldId});
}

std::shared_ptr<Entity> Entity::CreateNewInstance(std::int32_t newWorldId, Vector2 initialPosition) const {
	// interpolatedPosition is not set here, only position.
	std::shared_ptr<Entity> instance = CreateSameClass<Entity>();
	instance->texture = texture;
	instance->worldId = newWorldId;
	instance->position = initialPosition;
	return instance;
}

} // namespace tolvaren
