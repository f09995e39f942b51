/*
 * Sets up one shared player and forwards sounds to its sources, which Setup must create before
 * InternalUpdate runs.
 */
#include "audio/SoundPlayer.h"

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
	// The sources hang below this object, so they too outlive a change of scene.
	_sources = std::make_unique<SoundSources>(engine::Template{"", SoundSources::BuildAudioSource}, &Object());
}

void SoundPlayer::InternalUpdate() {
	_sources->Update(engine::Clock::UnscaledDelta());
}

bool SoundPlayer::Play(const std::string &path, SoundType type) {
	return _instance && _instance->_sources->Play({path, type});
}

} // namespace tolvaren
