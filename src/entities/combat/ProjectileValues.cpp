#include "entities/combat/ProjectileValues.h"

#include "model/Assets.h"
#include "model/world/ParticleContent.h"

namespace tolvaren {

const BatchTextureAtlas *ProjectileLook::LoadPicture() const {
	return picture.empty() ? nullptr : &Assets::LoadTextureAtlas(std::string(picture), cellSize);
}

void ProjectileLook::CheckKeys() const {
	for (const std::string_view sound : {spawnSound, killSound})
		Assets::GetSoundGroup(sound);
	for (const std::string_view particle : {spawnParticle, killParticle})
		if (!particle.empty())
			ParticleContent::GetID(particle);
}

} // namespace tolvaren
