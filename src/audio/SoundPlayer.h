#pragma once

#include "audio/SoundSources.h"
#include "audio/SoundType.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>

namespace tolvaren {

class SoundGroup;

// Plays what has no place in the world: buttons, the bag, music. There is one for the whole program,
// made at its start; as long as there is none, everything is silent.
class SoundPlayer : public engine::Component {
public:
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
	static inline engine::Handle<SoundPlayer> _instance;

	std::unique_ptr<SoundSources> _sources;
};

} // namespace tolvaren
