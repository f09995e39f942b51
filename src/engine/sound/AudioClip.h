#pragma once

#include <cstdint>
#include <future>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// A sound, decoded when it is first played. A file that cannot be read is a silent clip without length.
class AudioClip {
public:
	explicit AudioClip(std::string file) : _file(std::move(file)) {}
	// One made in code. With two channels their samples alternate, left first.
	AudioClip(std::vector<std::int16_t> samples, int channels, int rate);

	float Length() const; // seconds

private:
	friend class MixerVoices;
	friend struct Voice;

	// Voices share the sound with its clip, which may go while they fade out.
	struct Sound {
		std::vector<std::int16_t> samples; // the first frame stands once more behind the last
		int channels = 1;
		int rate = 44100;
		std::int64_t frames = 0;
	};
	using SoundPointer = std::shared_ptr<const Sound>;
	static SoundPointer MakeSound(std::vector<std::int16_t> samples, int channels, int rate);
	static SoundPointer Decode(const std::string &file);
	// There at once, but for music: that takes a few frames, and another thread.
	const std::shared_future<SoundPointer> &GetSound() const;

	std::string _file;
	mutable std::shared_future<SoundPointer> _sound;
};

} // namespace engine
