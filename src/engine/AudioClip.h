#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// A sound, decoded when it is first played.
class AudioClip {
public:
	explicit AudioClip(std::string file) : _file(std::move(file)) {}
	float Length() const; // seconds

private:
	friend class MixerVoices;
	void Decode() const;

	std::string _file;
	mutable std::vector<std::int16_t> _samples; // interleaved
	mutable int _channels = 0;
	mutable int _rate = 0;
};

} // namespace engine
