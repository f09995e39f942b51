/*
 * Looks up clips, sound groups and mixer groups by name. LoadAudioMixer has to run before
 * GetAudioMixerGroup, which throws without a mixer.
 */
#include "audio/SoundAssets.h"

#include "audio/SoundGroup.h"
#include "engine/Resources.h"
#include "engine/sound/Mixer.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <array>
#include <memory>

namespace tolvaren {

namespace {

// The groups lie behind pointers, so the addresses handed out stay valid while more groups are
// added.
UnsafeDictionary<std::string, std::unique_ptr<SoundGroup>> soundGroups;

std::unique_ptr<engine::Mixer> MakeMixer() {
	std::vector<engine::MixerGroup> groups;
	for (const auto &[name, parameter] : {std::pair{"Master", "master_volume"}, {"Music", "music_volume"},
			 {"Ambience", "ambience_volume"}, {"Sound", "sound_volume"}, {"UI", "ui_volume"}})
		groups.push_back({name, parameter});
	return std::make_unique<engine::Mixer>(std::move(groups));
}

} // namespace

void SoundAssets::LoadAudioMixer() {
	if (audioMixer)
		return;
	constexpr const char *mixerPath = "Audio/am_master";
	// Resources takes over the mixer, and audioMixer only points to it.
	engine::Resources::Add(mixerPath, MakeMixer());
	audioMixer = engine::Resources::LoadMixer(mixerPath);
}

engine::AudioClip *SoundAssets::GetAudioClip(const std::string &id) {
	return id.empty() ? nullptr : engine::Resources::LoadClip(soundAssetPath + id);
}

SoundGroup &SoundAssets::CreateSoundGroup(const std::string &id) {
	return *soundGroups.AddNew(id, std::make_unique<SoundGroup>());
}

const SoundGroup *SoundAssets::GetSoundGroup(std::string_view id) {
	if (const std::unique_ptr<SoundGroup> *group = soundGroups.Find(id))
		return group->get();
	if (!id.empty() && mustFindSounds)
		throw KeyNotFoundError("There is no sound with the key " + std::string(id));
	return nullptr;
}

void SoundAssets::ForgetSounds() {
	// Destroys the groups, so no pointer or reference to one may be used afterwards.
	soundGroups = {};
}

engine::MixerGroup &SoundAssets::GetAudioMixerGroup(SoundType type) {
	// The names follow the order of SoundType, whose value is the index: Ambience is 1 and gives
	// names[1]. A type added there needs its name here, or index 4 fails the size test and the
	// method throws.
	constexpr std::array names = {"Music", "Ambience", "Sound", "UI"};
	const auto index = static_cast<std::size_t>(type);
	engine::MixerGroup *group = audioMixer && index < names.size() ? audioMixer->FindGroup(names[index]) : nullptr;
	if (!group)
		throw Error("Cannot find audio mixer group!");
	return *group;
}

} // namespace tolvaren
