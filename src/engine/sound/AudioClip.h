#pragma once

#include <cstdint>
#include <future>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// A sound, decoded when it is first needed. An unreadable file gives a silent clip of length 0.
class AudioClip {
public:
	explicit AudioClip(std::string file) : _file(std::move(file)) {}
	// With two channels, their samples alternate, left first.
	AudioClip(std::vector<std::int16_t> samples, int channels, int rate);

	float Length() const; // waits until the clip is decoded

private:
	friend class MixerVoices;
	friend struct Voice;

	// Shared with the voices, so that the clip may be destroyed while they fade out.
	struct Sound {
		std::vector<std::int16_t> samples; // the first frame is repeated behind the last, to interpolate
		int channels = 1;
		int rate = 44100;
		std::int64_t frames = 0;
	};
	using SoundPointer = std::shared_ptr<const Sound>;
	static SoundPointer MakeSound(std::vector<std::int16_t> samples, int channels, int rate);
	static SoundPointer Decode(const std::string &file);
	// Decodes a short clip at once, a long one on another thread.
	const std::shared_future<SoundPointer> &GetSound() const;

	std::string _file;
	mutable std::shared_future<SoundPointer> _sound;
};

} // namespace engine
