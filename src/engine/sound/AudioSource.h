#pragma once

#include "engine/scene/Component.h"

#include <memory>

namespace engine {

class AudioClip;
struct MixerGroup;
struct Voice;

// Plays one clip at a time. Changes take effect while it plays, except for a new clip, which waits for the next Play.
// A source falls silent when its object is hidden or destroyed.
class AudioSource : public Component {
public:
	~AudioSource() override;

	AudioClip *clip = nullptr;
	MixerGroup *group = nullptr;
	float volume = 1;
	float pitch = 1;
	float spatialBlend = 0; // 1: fades with the distance to the main camera, 0: the same everywhere
	bool loop = false;

	void Play(); // from the start
	void Stop();
	bool IsPlaying() const;

	void OnDisable() override { Stop(); }

private:
	friend class MixerVoices;
	std::shared_ptr<Voice> _voice;
};

} // namespace engine
