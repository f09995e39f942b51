/*
 * Gives each clip one looping source, whose volume Update raises while time is left and then
 * lowers to zero before the pool gets it back.
 */
#include "audio/MultipleAudioPlayGroup.h"

#include "audio/SoundAssets.h"

namespace tolvaren {

void MultipleAudioPlayGroup::Play(engine::AudioClip &clip, float timeDelay) {
	if (MultipleAudioEntry *entry = _entries.Find(&clip)) {
		// A clip that is already fading rises again from its present volume instead of starting
		// anew.
		entry->timeLeft = timeDelay;
		return;
	}
	engine::MixerGroup &mixerGroup = SoundAssets::GetAudioMixerGroup(_type);
	SceneAudioSource &source = _pool.Take();
	source.clip = &clip;
	source.group = &mixerGroup;
	source.spatialBlend = 0;
	source.volume = 0;
	source.loop = true;
	source.Play();
	_entries.Add(&clip, {timeDelay, source});
}

void MultipleAudioPlayGroup::Update(float deltaTime) {
	for (auto &[clip, entry] : _entries) {
		SceneAudioSource &source = *entry.audioSource;
		if (entry.timeLeft > 0) {
			entry.timeLeft -= deltaTime;
			source.IncreaseVolume(deltaTime);
			continue;
		}
		source.DecraseVolume(deltaTime);
		if (source.IsVolumeZero()) {
			source.Stop();
			_pool.Return(source);
			_entries.Remove(clip);
		}
	}
}

} // namespace tolvaren
