#pragma once

#include <string>
#include <vector>

namespace tolvaren {

// The clips of one sound, of which a random one is played each time.
class SoundGroup {
public:
	std::vector<std::string> soundIds;

	// AddSound("aud_hit", 0, 5) adds the five clips "aud_hit_0" to "aud_hit_4".
	void AddSound(const std::string &id, int startId, int lowerThanId);

	// Throws for an empty group.
	const std::string &GetRandomizedId() const;
};

} // namespace tolvaren
