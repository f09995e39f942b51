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

// The clips that the game plays, their groups and the mixer, all kept for good. Main thread only.
class SoundAssets {
public:
	static constexpr const char *soundAssetPath = "Audio/Sounds/";

	// None when there is no such clip.
	static engine::AudioClip *GetAudioClip(const std::string &id);
	// A name twice throws.
	static SoundGroup &CreateSoundGroup(const std::string &id);
	// None for an empty name, which rows without a sound have. For an unknown one see mustFindSounds.
	static const SoundGroup *GetSoundGroup(std::string_view id);
	static engine::MixerGroup &GetAudioMixerGroup(SoundType type);
	// Makes the mixer, before the first sound.
	static void LoadAudioMixer();

	static inline engine::Mixer *audioMixer = nullptr;

	// Before all content is loaded anew.
	static void ForgetSounds();

	// True while content loads: an unknown name then throws, because nobody would hear that it is misspelt.
	static inline bool mustFindSounds = false;
};

} // namespace tolvaren
