#pragma once

#include "foundation/MinMax.h"
#include "model/ContentId.h"
#include "model/world/ParticleContent.h"

#include <memory>
#include <optional>
#include <vector>

namespace tolvaren {

// Names a kind of particle, at the top of a source file:
//     const ParticleId killParticle{"entity_kill_particle"};
using ParticleId = ContentId<ParticleContent>;

// The particles of a world. Each device makes its own; none is sent or saved. A new particle starts when the next frame
// is drawn, so that its values can be set first.
class WorldParticle {
public:
	std::shared_ptr<Particle> SpawnParticle(std::uint16_t particleId, Vector2 position);
	// The same for a kind whose class is T.
	template<class T> std::shared_ptr<T> SpawnParticle(std::uint16_t particleId, Vector2 position) {
		const std::shared_ptr<Particle> particle = SpawnParticle(particleId, position);
		return {particle, &dynamic_cast<T &>(*particle)};
	}
	// For things that break or die: the colours replace the kind's own. Kinds without colours or velocity ignore them.
	void SpawnBurst(
		std::uint16_t particleId, Vector2 position, std::optional<MinMax<Color32>> colors, Vector2 velocity = {});

	const std::vector<std::shared_ptr<Particle>> &QueuedParticles() const { return _spawnParticleQueue; }
	const std::vector<std::shared_ptr<Particle>> &ActiveParticles() const { return _activeParticles; }

	// ---- For the world, in every frame

	void SpawnParticlesFromQueue();
	// Moves and draws the particles, and drops those that have ended.
	void Draw(SpriteBatch &batch);

private:
	std::vector<std::shared_ptr<Particle>> _spawnParticleQueue;
	std::vector<std::shared_ptr<Particle>> _activeParticles;
};

} // namespace tolvaren
