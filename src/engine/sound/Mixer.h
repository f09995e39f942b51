#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {

// A volume that many sources share.
struct MixerGroup {
	std::string name;
	std::string parameter; // its volume's name, as in "music_volume"
	float db = 0;
	const MixerGroup *master = nullptr; // set by the mixer

	float Gain() const; // a factor, which includes the master's
};

// Volumes are in decibels, from -80 (silent) to 0. The first group is the master of the others.
class Mixer {
public:
	explicit Mixer(std::vector<MixerGroup> groups);

	MixerGroup *FindGroup(const std::string &name); // or none
	// False for an unknown parameter.
	bool SetDb(const std::string &parameter, float db);
	bool GetDb(const std::string &parameter, float &db) const;

private:
	std::vector<std::unique_ptr<MixerGroup>> _groups;
};

} // namespace engine
