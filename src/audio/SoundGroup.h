#pragma once

#include <string>
#include <vector>

namespace tolvaren {

// Clips of which each play takes one by chance, so that repeated hits and steps vary.
class SoundGroup {
public:
	std::vector<std::string> soundIds;

	SoundGroup() = default;
	SoundGroup(const std::string &id, int startId, int lowerThanId) { AddSound(id, startId, lowerThanId); }

	// Adds "aud_hit_0" to "aud_hit_4" for ("aud_hit", 0, 5).
	void AddSound(const std::string &id, int startId, int lowerThanId);
	void AddSound(std::string id) { soundIds.push_back(std::move(id)); }

	// Throws for an empty group.
	const std::string &GetRandomizedId() const;
};

} // namespace tolvaren
