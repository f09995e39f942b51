/*
 * Turns a WAV file or given samples into a Sound held in a shared future. GetSound starts the
 * decoding at the first call and returns the same future from then on, which Length waits for.
 * Decode turns errors into an empty sound, and MakeSound brings both kinds of input into the same
 * layout.
 */
#include "engine/sound/AudioClip.h"

#include "engine/base/Log.h"

#include <SDL.h>

#include <cstring>
#include <filesystem>
#include <stdexcept>

namespace engine {

namespace {

// Converts the samples to 16 bits and at most two channels.
std::vector<std::int16_t> ReadWav(const std::string &file, int &channels, int &rate) {
	SDL_AudioSpec spec;
	Uint8 *bytes = nullptr;
	Uint32 size = 0;
	if (!SDL_LoadWAV(file.c_str(), &spec, &bytes, &size))
		throw std::runtime_error(SDL_GetError());
	const std::unique_ptr<Uint8, void (*)(Uint8 *)> owner(bytes, SDL_FreeWAV);

	channels = spec.channels == 1 ? 1 : 2;
	rate = spec.freq;
	SDL_AudioCVT convert;
	// The rate stays as it is; the result is 0 when nothing needs converting.
	const int needed = SDL_BuildAudioCVT(
		&convert, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, static_cast<Uint8>(channels), spec.freq);
	if (needed < 0 || spec.freq <= 0)
		throw std::runtime_error("unknown sample format");
	// The buffer has room for a conversion in place and for the frame that MakeSound adds, so that long music is not
	// copied again.
	const std::size_t room = std::size_t{size} * (needed ? static_cast<unsigned>(convert.len_mult) : 1);
	// 1000 bytes with a len_mult of 4 give 2000 samples, plus 2 for one stereo frame.
	std::vector<std::int16_t> samples(room / sizeof(std::int16_t) + 2);
	std::memcpy(samples.data(), bytes, size);
	convert.buf = reinterpret_cast<Uint8 *>(samples.data());
	// len_cvt starts as the full size, which is already right when no conversion runs.
	convert.len = convert.len_cvt = static_cast<int>(size);
	if (needed && SDL_ConvertAudio(&convert) < 0)
		throw std::runtime_error(SDL_GetError());
	samples.resize(static_cast<std::size_t>(convert.len_cvt) / sizeof(std::int16_t));
	return samples;
}

} // namespace

AudioClip::AudioClip(std::vector<std::int16_t> samples, int channels, int rate) {
	std::promise<SoundPointer> made;
	made.set_value(MakeSound(std::move(samples), channels, rate));
	_sound = made.get_future().share();
}

float AudioClip::Length() const {
	const Sound &sound = *GetSound().get();
	return static_cast<float>(sound.frames) / static_cast<float>(sound.rate);
}

AudioClip::SoundPointer AudioClip::MakeSound(std::vector<std::int16_t> samples, int channels, int rate) {
	auto sound = std::make_shared<Sound>();
	sound->channels = channels;
	sound->rate = rate;
	// Channels must not be 0. Seven samples in two channels make 3 frames: the odd sample is
	// dropped, and the repeated first frame brings the total to 8.
	sound->frames = static_cast<std::int64_t>(samples.size()) / channels;
	samples.resize(static_cast<std::size_t>(sound->frames * channels));
	if (sound->frames > 0)
		for (int channel = 0; channel < channels; channel++)
			samples.push_back(samples[static_cast<std::size_t>(channel)]);
	sound->samples = std::move(samples);
	return sound;
}

AudioClip::SoundPointer AudioClip::Decode(const std::string &file) {
	try {
		int channels = 1, rate = 44100;
		std::vector<std::int16_t> samples = ReadWav(file, channels, rate);
		return MakeSound(std::move(samples), channels, rate);
	} catch (const std::exception &error) {
		Log::Warning("cannot play " + file + ": " + error.what());
		// The rate must not be 0, so that Length divides 0 by 44100.
		return MakeSound({}, 1, 44100);
	}
}

const std::shared_future<AudioClip::SoundPointer> &AudioClip::GetSound() const {
	if (!_sound.valid()) {
		// Leaves out the padding at the end of compressed files.
		SDL_SetHint(SDL_HINT_WAVE_FACT_CHUNK, "truncate");
		std::error_code error;
		// A file whose size can't be read counts as short, so Decode reports it at once.
		const bool isLong = std::filesystem::file_size(_file, error) > 200000 && !error;
		_sound = std::async(isLong ? std::launch::async : std::launch::deferred, Decode, _file).share();
		// A deferred task never counts as ready when the voices poll it, so it has to run here.
		if (!isLong)
			_sound.wait(); // decodes it on this thread
	}
	return _sound;
}

} // namespace engine
