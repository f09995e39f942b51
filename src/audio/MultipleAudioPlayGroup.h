#pragma once

#include "audio/SceneAudioSource.h"
#include "audio/SoundType.h"
#include "foundation/containers/Pool.h"
#include "foundation/containers/UnsafeDictionary.h"

namespace tolvaren {

// Loops that fade into one another, such as the ambience of neighbouring biomes.
class MultipleAudioPlayGroup {
public:
	MultipleAudioPlayGroup(SoundType type, Pool<SceneAudioSource> &pool) : _type(type), _pool(pool) {}

	// Plays the clip, or keeps it playing, for `timeDelay` from now. Then it fades out.
	void Play(engine::AudioClip &clip, float timeDelay);
	// Call this every frame.
	void Update(float deltaTime);

private:
	struct MultipleAudioEntry {
		float timeLeft = 0;
		engine::Handle<SceneAudioSource> audioSource;
	};

	SoundType _type;
	Pool<SceneAudioSource> &_pool;
	UnsafeDictionary<engine::AudioClip *, MultipleAudioEntry> _entries;
};

} // namespace tolvaren
