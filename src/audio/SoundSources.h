#pragma once

#include "audio/MultipleAudioPlayGroup.h"
#include "engine/scene/Scenes.h"
#include "foundation/Types.h"

#include <memory>
#include <string>
#include <vector>

namespace tolvaren {

// The sources of one sound player: a fixed number for clips that play once, and as many as its loops need.
class SoundSources {
public:
	static constexpr int maxAudioSources = 50;

	struct Sound {
		const std::string &id;
		SoundType type;
		Vector2 position = {};
		float spatialBlend = 0;
	};

	// The sources are destroyed with the parent, or with the scene if there is none.
	explicit SoundSources(const engine::Template &audioSource, engine::SceneObject *parent = nullptr);

	static void BuildAudioSource(engine::SceneObject &root) { root.Add<SceneAudioSource>(); }

	// False when there is no such clip, or no source left. A sound with a `key` cuts off one that still plays
	// with the same key.
	bool Play(const Sound &sound, const std::string &key = {});

	void CreateMultipleAudioGroup(const std::string &key, SoundType type);
	void PlayOnMultipleGroup(const std::string &key, engine::AudioClip *clip, float timeDelay);

	// Call this every frame.
	void Update(float deltaTime);

private:
	struct Playing {
		engine::Handle<SceneAudioSource> source;
		std::string key;
	};

	SceneAudioSource *TryTakeSource(const std::string &key);

	Pool<SceneAudioSource> _free;
	Pool<SceneAudioSource> _freeForLoops;
	std::vector<Playing> _playing;
	UnsafeDictionary<std::string, std::unique_ptr<MultipleAudioPlayGroup>> _groups;
};

} // namespace tolvaren
