#include "model/actors/Entity.h"

#include "model/actors/CallerWorld.h"

namespace tolvaren {

CallerWorldType Entity::GetCallerType() const {
	return CallerWorldType::Entity;
}

std::shared_ptr<Entity> Entity::CreateNewInstance(std::int32_t newWorldId, Vector2 initialPosition) const {
	std::shared_ptr<Entity> instance = CreateSameClass<Entity>();
	instance->texture = texture;
	instance->shadowTexture = shadowTexture;
	instance->worldId = newWorldId;
	instance->position = initialPosition;
	return instance;
}

} // namespace tolvaren
