/*
 * Makes a new particle from a loaded one, which stays unchanged and lends its texture pointer.
 */
#include "model/world/Particle.h"

namespace tolvaren {

std::unique_ptr<Particle> Particle::CreateNewInstance(Vector2 position) const {
	std::unique_ptr<Particle> instance = CreateSameClass<Particle>();
	instance->position = position;
	instance->texture = texture;
	return instance;
}

} // namespace tolvaren
