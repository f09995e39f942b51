#pragma once

#include "audio/AudioSourcePool.h"
#include "audio/MultipleAudioPlayGroup.h"
#include "audio/SoundType.h"
#include "engine/scene/Component.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <memory>
#include <string>
#include <vector>

namespace tolvaren {

class SoundGroup;

// Plays what has no place in the world: buttons, the bag, music. There is one for the whole program,
// made at its start; as long as there is none, everything is silent.
class SoundPlayer : public engine::Component {
public:
	static constexpr int maxAudioSources = 50;

	// Plays a clip once. False when there is no such clip or group, or when too many play already.
	static bool Play(const std::string &path, SoundType type);
	static bool Play(const SoundGroup *group, SoundType type);

	// A group of loops that fade in and out, under a key that is made once.
	static void CreateMultipleAudioGroup(const std::string &key, SoundType type);
	// Keeps a loop of the group for that many more seconds from now; no clip does nothing.
	static void PlayOnMultipleGroup(const std::string &key, engine::AudioClip *clip, float timeDelay);

	// The start-up calls the first once, and then the second in every frame.
	void Setup();
	void InternalUpdate();

	// A later scene that brings another one loses it.
	void OnCreate() override;

private:
	static void BuildAudioSource(engine::SceneObject &root) { root.Add<SceneAudioSource>(); }

	static inline engine::Handle<SoundPlayer> _instance;

	std::unique_ptr<AudioSourcePool> _freeAudioSources;
	std::vector<engine::Handle<SceneAudioSource>> _playingAudioSources;
	std::unique_ptr<AudioSourcePool> _multipleAudioSources; // of the groups, as many as they need
	UnsafeDictionary<std::string, std::unique_ptr<MultipleAudioPlayGroup>> _multipleAudioGroups;
};

} // namespace tolvaren
