/*
 * Plays single clips on a limited set of sources and loops on a second set that can grow. Play
 * takes a source and notes it in _playing; Update returns it once it is silent, so without Update
 * the sources run out.
 */
#include "audio/SoundSources.h"

#include "audio/SoundAssets.h"
#include "foundation/TolvarenDebug.h"

#include <algorithm>

namespace tolvaren {

namespace {

// The lambda outlives this call, so it holds its own template and handle.
Pool<SceneAudioSource> MakeSourcePool(const engine::Template &audioSource, engine::Handle<engine::SceneObject> parent) {
	return Pool<SceneAudioSource>([audioSource, parent]() -> SceneAudioSource & {
		return engine::Scenes::Instantiate(audioSource, parent.Get()).Require<SceneAudioSource>();
	});
}

} // namespace

SoundSources::SoundSources(const engine::Template &audioSource, engine::SceneObject *parent)
	: _free(MakeSourcePool(audioSource, parent)), _freeForLoops(MakeSourcePool(audioSource, parent)) {
	// These are all the sources single clips get: TryTakeSource never asks the pool to make
	// another.
	_free.Fill(maxAudioSources);
	_playing.reserve(maxAudioSources);
}

bool SoundSources::Play(const Sound &sound, const std::string &key) {
	engine::AudioClip *clip = SoundAssets::GetAudioClip(sound.id);
	if (!clip)
		return false;
	// Looked up before a source is taken, because it can throw and the source would then be in
	// neither _free nor _playing.
	engine::MixerGroup &mixerGroup = SoundAssets::GetAudioMixerGroup(sound.type);
	SceneAudioSource *source = TryTakeSource(key);
	if (!source)
		return false;
	source->Object().SetPosition({sound.position, 0});
	source->clip = clip;
	source->group = &mixerGroup;
	source->spatialBlend = sound.spatialBlend;
	source->Play();
	return true;
}

SceneAudioSource *SoundSources::TryTakeSource(const std::string &key) {
	// The source found is already in _playing. A second entry would return it to the pool twice.
	if (!key.empty())
		if (const auto same = std::ranges::find(_playing, key, &Playing::key); same != _playing.end())
			return same->source.Get();
	SceneAudioSource *source = _free.TryTake();
	if (source)
		_playing.push_back({source, key});
	return source;
}

void SoundSources::CreateMultipleAudioGroup(const std::string &key, SoundType type) {
	if (_groups.ContainsKey(key))
		TolvarenDebug::LogWarning("Same multiple audio group creating detected!");
	else
		_groups.Add(key, std::make_unique<MultipleAudioPlayGroup>(type, _freeForLoops));
}

void SoundSources::PlayOnMultipleGroup(const std::string &key, engine::AudioClip *clip, float timeDelay) {
	// A null clip is skipped before the key is looked up; otherwise the group must have been
	// created.
	if (clip)
		_groups.At(key)->Play(*clip, timeDelay);
}

void SoundSources::Update(float deltaTime) {
	std::erase_if(_playing, [this](const Playing &playing) {
		if (!playing.source->IsDead())
			return false;
		_free.Return(*playing.source);
		return true;
	});
	for (auto &[key, group] : _groups)
		group->Update(deltaTime);
}

} // namespace tolvaren
