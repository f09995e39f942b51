#pragma once

#include "audio/SceneAudioSource.h"
#include "engine/scene/Scenes.h"

#include <vector>

namespace tolvaren {

// Sources that are silent now. Each is an object of its own, made from a template.
class AudioSourcePool {
public:
	// Below a parent they live as long as that, else as long as the scene.
	explicit AudioSourcePool(engine::Template audioSource, engine::SceneObject *parent = nullptr)
		: _audioSource(std::move(audioSource)), _parent(parent) {}

	// Makes that many more.
	void NewAudioSources(int count);
	// Lends out the one that has waited longest, or none.
	SceneAudioSource *GetAudioSource();
	void ReturnAudioSource(SceneAudioSource &source) { _free.emplace_back(source); }

private:
	engine::Template _audioSource;
	engine::Handle<engine::SceneObject> _parent;
	std::vector<engine::Handle<SceneAudioSource>> _free;
};

} // namespace tolvaren
