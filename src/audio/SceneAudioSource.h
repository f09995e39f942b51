#pragma once

#include "engine/sound/AudioSource.h"

#include <algorithm>

namespace tolvaren {

// A source that waits in a pool until a sound needs it.
class SceneAudioSource : public engine::AudioSource {
public:
	bool IsDead() const { return !IsPlaying(); }

	void IncreaseVolume(float amount) { volume = std::clamp(volume + amount, 0.f, 1.f); }
	void DecraseVolume(float amount) { IncreaseVolume(-amount); }
	bool IsVolumeZero() const { return volume == 0; }
};

} // namespace tolvaren
