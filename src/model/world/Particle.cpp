#include "model/world/Particle.h"

namespace tolvaren {

std::unique_ptr<Particle> Particle::CreateNewInstance(std::int32_t worldId, Vector2 position) const {
	std::unique_ptr<Particle> instance = CreateSameClass<Particle>();
	instance->worldId = worldId;
	instance->position = position;
	instance->texture = texture;
	return instance;
}

} // namespace tolvaren
