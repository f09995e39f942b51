/*
 * Keeps new particles in a queue until SpawnParticlesFromQueue starts them, then draws them until
 * they report that they are destroyed.
 */
#include "world/view/WorldParticle.h"

#include "world/view/EmmisionParticle.h"

namespace tolvaren {

std::shared_ptr<Particle> WorldParticle::SpawnParticle(std::uint16_t particleId, Vector2 position) {
	// Queue and caller share the particle, so values set through the returned pointer are in place
	// when OnSpawn runs.
	return _spawnParticleQueue.emplace_back(ParticleContent::GetParticle(particleId).CreateNewInstance(position));
}

void WorldParticle::SpawnBurst(
	std::uint16_t particleId, Vector2 position, std::optional<MinMax<Color32>> colors, Vector2 velocity) {
	const std::shared_ptr<Particle> particle = SpawnParticle(particleId, position);
	// Changes only this particle, since each emitter holds its own look.
	if (auto *emitter = dynamic_cast<ParticleEmitter *>(particle.get()); emitter && colors)
		emitter->look.colors = *colors;
	if (auto *burst = dynamic_cast<EmmisionParticle *>(particle.get()))
		burst->emmisionStartVelocity = velocity;
}

void WorldParticle::SpawnParticlesFromQueue() {
	for (std::shared_ptr<Particle> &particle : _spawnParticleQueue)
		_activeParticles.emplace_back(std::move(particle))->OnSpawn();
	_spawnParticleQueue.clear();
}

void WorldParticle::Draw(SpriteBatch &batch) {
	for (const std::shared_ptr<Particle> &particle : _activeParticles)
		particle->Draw(batch);
	// Ended particles are dropped after the loop, because erasing inside it would invalidate its
	// iterators.
	std::erase_if(_activeParticles, [](const std::shared_ptr<Particle> &particle) { return particle->IsDestroyed(); });
}

} // namespace tolvaren
