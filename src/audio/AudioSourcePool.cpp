/*
 * Keeps silent sources in a queue: made and returned ones join the back, and lending takes the
 * front, or null when empty.
 */
#include "audio/AudioSourcePool.h"

namespace tolvaren {

void AudioSourcePool::NewAudioSources(int count) {
	for (int i = 0; i < count; i++)
		ReturnAudioSource(engine::Scenes::Instantiate(_audioSource, _parent.Get()).Require<SceneAudioSource>());
}

SceneAudioSource *AudioSourcePool::GetAudioSource() {
	if (_free.empty())
		return nullptr;
	SceneAudioSource &source = *_free.front();
	_free.erase(_free.begin());
	return &source;
}

} // namespace tolvaren
