#include "audio/SoundPlayer.h"

#include "audio/SoundAssets.h"
#include "audio/SoundGroup.h"
#include "engine/Clock.h"
#include "foundation/TolvarenDebug.h"

namespace tolvaren {

void SoundPlayer::OnCreate() {
	if (_instance)
		engine::Scenes::Destroy(Object());
}

void SoundPlayer::Setup() {
	if (_instance)
		return;
	_instance = this;
	engine::Scenes::KeepAcrossScenes(Object());
	const engine::Template audioSource{"", BuildAudioSource};
	_freeAudioSources = std::make_unique<AudioSourcePool>(audioSource, &Object());
	_freeAudioSources->NewAudioSources(maxAudioSources);
	_playingAudioSources.reserve(maxAudioSources);
	_multipleAudioSources = std::make_unique<AudioSourcePool>(audioSource, &Object());
}

void SoundPlayer::InternalUpdate() {
	std::erase_if(_playingAudioSources, [this](const engine::Handle<SceneAudioSource> &source) {
		if (!source->IsDead())
			return false;
		_freeAudioSources->ReturnAudioSource(*source);
		return true;
	});
	for (auto &[key, group] : _multipleAudioGroups)
		group->Update(engine::Clock::UnscaledDelta());
}

bool SoundPlayer::Play(const std::string &path, SoundType type) {
	engine::AudioClip *clip = _instance ? SoundAssets::GetAudioClip(path) : nullptr;
	if (!clip)
		return false;
	engine::MixerGroup &mixerGroup = SoundAssets::GetAudioMixerGroup(type);
	SceneAudioSource *source = _instance->_freeAudioSources->GetAudioSource();
	if (!source)
		return false;
	source->clip = clip;
	source->group = &mixerGroup;
	source->Play();
	_instance->_playingAudioSources.emplace_back(source);
	return true;
}

bool SoundPlayer::Play(const SoundGroup *group, SoundType type) {
	return group && Play(group->GetRandomizedId(), type);
}

void SoundPlayer::CreateMultipleAudioGroup(const std::string &key, SoundType type) {
	if (!_instance)
		return;
	auto &groups = _instance->_multipleAudioGroups;
	if (groups.ContainsKey(key))
		TolvarenDebug::LogWarning("Same multiple audio group creating detected!");
	else
		groups.Add(key, std::make_unique<MultipleAudioPlayGroup>(type, *_instance->_multipleAudioSources));
}

void SoundPlayer::PlayOnMultipleGroup(const std::string &key, engine::AudioClip *clip, float timeDelay) {
	if (_instance && clip)
		_instance->_multipleAudioGroups.At(key)->Play(*clip, timeDelay);
}

} // namespace tolvaren
