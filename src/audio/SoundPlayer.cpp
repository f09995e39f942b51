#include "audio/SoundPlayer.h"

#include "audio/SoundGroup.h"
#include "engine/Clock.h"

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
	_sources = std::make_unique<SoundSources>(engine::Template{"", SoundSources::BuildAudioSource}, &Object());
}

void SoundPlayer::InternalUpdate() {
	_sources->Update(engine::Clock::UnscaledDelta());
}

bool SoundPlayer::Play(const std::string &path, SoundType type) {
	return _instance && _instance->_sources->Play({path, type});
}

bool SoundPlayer::Play(const SoundGroup *group, SoundType type) {
	return group && Play(group->GetRandomizedId(), type);
}

void SoundPlayer::CreateMultipleAudioGroup(const std::string &key, SoundType type) {
	if (_instance)
		_instance->_sources->CreateMultipleAudioGroup(key, type);
}

void SoundPlayer::PlayOnMultipleGroup(const std::string &key, engine::AudioClip *clip, float timeDelay) {
	if (_instance)
		_instance->_sources->PlayOnMultipleGroup(key, clip, timeDelay);
}

} // namespace tolvaren
