/*
 * Names the table of particles; the look-ups give const particles, from which CreateNewInstance
 * makes the ones to show.
 */
#pragma once

#include "model/ContentLoader.h"
#include "model/world/Particle.h"

namespace tolvaren {

class ParticleContent : public ContentTable<ParticleContent, Particle> {
public:
	ParticleContent() : ContentTable("particle") {}

	static const Particle &GetParticle(std::int32_t id) { return At(id); }
	static const Particle &GetParticle(std::string_view idName) { return At(idName); }
};

} // namespace tolvaren
