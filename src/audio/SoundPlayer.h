#pragma once

#include "audio/SoundSources.h"
#include "audio/SoundType.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>

namespace tolvaren {

// Plays sounds without a place in the world, such as those of buttons and the bag.
class SoundPlayer : public engine::Component {
public:
	// Plays a clip once. False before Setup, if there is no such clip, or if too many play already.
	static bool Play(const std::string &path, SoundType type);

	// Call Setup once, at the start, and InternalUpdate every frame.
	void Setup();
	void InternalUpdate();

	// Destroys this object if another SoundPlayer has been set up.
	void OnCreate() override;

private:
	static inline engine::Handle<SoundPlayer> _instance;

	std::unique_ptr<SoundSources> _sources;
};

} // namespace tolvaren
