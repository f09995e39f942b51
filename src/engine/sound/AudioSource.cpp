/*
 * Passes playback on to MixerVoices, and stops on destruction because the voice holds a plain
 * pointer to its source.
 */
#include "engine/sound/AudioSource.h"

#include "engine/sound/MixerVoices.h"

namespace engine {

AudioSource::~AudioSource() {
	Stop();
}

void AudioSource::Play() {
	MixerVoices::Start(*this);
}

void AudioSource::Stop() {
	MixerVoices::Stop(*this);
}

bool AudioSource::IsPlaying() const {
	return _voice && MixerVoices::IsRunning(*_voice);
}

} // namespace engine
