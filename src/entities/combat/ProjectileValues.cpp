/*
 * Resolves the keys in a ProjectileLook, the picture for drawing and the others as a check.
 */
#include "entities/combat/ProjectileValues.h"

#include "audio/SoundAssets.h"
#include "model/world/ParticleContent.h"
#include "render/PictureAssets.h"

namespace tolvaren {

const BatchTextureAtlas *ProjectileLook::LoadPicture() const {
	return picture.empty() ? nullptr : &PictureAssets::LoadTextureAtlas(std::string(picture), cellSize);
}

void ProjectileLook::CheckKeys() const {
	// The results are dropped, because only the error for an unknown key matters here.
	for (const std::string_view sound : {spawnSound, killSound})
		SoundAssets::GetSoundGroup(sound);
	for (const std::string_view particle : {spawnParticle, killParticle})
		if (!particle.empty())
			ParticleContent::GetID(particle);
}

} // namespace tolvaren
