/*
 * Lets other code read a boss's name, music and health without knowing which entity it is.
 */
#pragma once

#include <string>

namespace engine {
class AudioClip;
}

namespace tolvaren {

class IBossEntity {
public:
	virtual ~IBossEntity() = default;

	virtual engine::AudioClip *GetBossMusic() const = 0; // or none
	virtual std::string GetBossName() const = 0;
	virtual int GetBossHealth() const = 0;
	virtual int GetBossMaxHealth() const = 0;
};

} // namespace tolvaren
