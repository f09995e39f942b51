#pragma once

#include "audio/SoundType.h"

#include <string>
#include <string_view>

namespace engine {
class AudioClip;
class Mixer;
struct MixerGroup;
} // namespace engine

namespace tolvaren {

class SoundGroup;

// The game's clips, their groups and the mixer.
class SoundAssets {
public:
	static constexpr const char *soundAssetPath = "Audio/Sounds/";

	// None when there is no such clip.
	static engine::AudioClip *GetAudioClip(const std::string &id);
	// Throws when the name is taken.
	static SoundGroup &CreateSoundGroup(const std::string &id);
	// None for an empty name (content without a sound), and for an unknown one unless mustFindSounds is set.
	static const SoundGroup *GetSoundGroup(std::string_view id);
	static engine::MixerGroup &GetAudioMixerGroup(SoundType type);
	// Call this before the first sound.
	static void LoadAudioMixer();

	static inline engine::Mixer *audioMixer = nullptr;

	// Drops all sound groups.
	static void ForgetSounds();

	// True while content loads: GetSoundGroup then throws for an unknown name, so that a misspelt one is noticed.
	static inline bool mustFindSounds = false;
};

} // namespace tolvaren
