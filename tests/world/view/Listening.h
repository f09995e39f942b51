/*
 * Finds the audio sources in the scene that are playing a given clip, so that tests can check
 * sounds without hearing them.
 */
#pragma once

#include "audio/SceneAudioSource.h"
#include "audio/SoundAssets.h"
#include "engine/scene/Scenes.h"

#include <string>
#include <vector>

namespace tolvaren {

inline std::vector<SceneAudioSource *> SourcesOf(const std::string &clipId) {
	std::vector<SceneAudioSource *> sources;
	engine::Scenes::ForEachObject([&](engine::SceneObject &object) {
		auto *source = object.Get<SceneAudioSource>();
		if (source && source->IsPlaying() && source->clip == SoundAssets::GetAudioClip(clipId))
			sources.push_back(source);
		return false;
	});
	return sources;
}

// The volume of a loop; 0 if it does not play.
inline float VolumeOf(const std::string &clipId) {
	const std::vector<SceneAudioSource *> sources = SourcesOf(clipId);
	// When several sources play the clip, the first one found counts.
	return sources.empty() ? 0 : sources[0]->volume;
}

} // namespace tolvaren
