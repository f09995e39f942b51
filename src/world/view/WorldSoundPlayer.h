#pragma once

#include "audio/SoundType.h"
#include "foundation/Types.h"

#include <memory>
#include <string>

namespace engine {
class AudioClip;
}

namespace tolvaren {

class SoundGroup;
class SoundSources;
class World;

// Plays the sounds of a world at their places, and its ambience and music. Every device plays its own. Before the world
// has its scene, everything is silent.
class WorldSoundPlayer {
public:
	static constexpr float hearingDistance = 30; // tiles from the camera

	explicit WorldSoundPlayer(World &world);
	~WorldSoundPlayer();

	// Plays a clip once. False when there is no such clip, when it is too far away, or when too many play already. With
	// a spatialBlend of 0 the clip is equally loud everywhere.
	bool Play(const SoundGroup *group, Vector2 position, SoundType type = SoundType::Sound);
	bool Play(const std::string &id, Vector2 position, SoundType type, float spatialBlend);
	// Plays a clip, even if it is too far away to be heard, in place of what still plays under the same key.
	bool Play(const std::string &key, const SoundGroup *group, Vector2 position, SoundType type = SoundType::Sound);
	bool Play(const std::string &key, const std::string &id, Vector2 position, SoundType type, float spatialBlend);

	// Plays the step sound of the floor that lies yOffset above the position.
	void PlayStepSound(Vector2 worldPosition, float yOffset);

	// Makes a group of loops that fade in and out. Call it once for each key.
	void CreateMultipleAudioGroup(const std::string &key, SoundType type);
	// Starts the loop, or keeps it playing, for timeDelay from now. Does nothing without a clip.
	void PlayOnMultipleGroup(const std::string &key, engine::AudioClip *clip, float timeDelay);

	// ---- For the world

	void OnWorldSceneInitialize();
	void Update();

private:
	World &_world;
	std::unique_ptr<SoundSources> _sources;
};

} // namespace tolvaren
