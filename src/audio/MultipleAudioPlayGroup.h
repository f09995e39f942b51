#pragma once

#include "audio/SceneAudioSource.h"
#include "audio/SoundType.h"
#include "foundation/containers/Pool.h"
#include "foundation/containers/UnsafeDictionary.h"

namespace tolvaren {

// Loops that replace one another, such as the ambience of neighbouring biomes. A loop fades in within a second while
// Play keeps being called for it, and out afterwards.
class MultipleAudioPlayGroup {
public:
	// Takes its sources from the pool, which makes more of them when it is empty.
	MultipleAudioPlayGroup(SoundType type, Pool<SceneAudioSource> &pool) : _type(type), _pool(pool) {}

	// Plays the clip, or keeps it playing, for `timeDelay` seconds from now.
	void Play(engine::AudioClip &clip, float timeDelay);
	// Call this every frame, with the frame's length in seconds.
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
