/*
 * Loads each sound named in sounds.tsv from the resources folder beside the running program and
 * compares it with its row. The checks run from format and length to loudness and then to the ends
 * of the clip, where effects and loops follow different rules. Two totals gathered on the way, the
 * number of files and their size on disk, are checked last.
 */
#include <SDL.h>
#include <doctest/doctest.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <span>
#include <sstream>
#include <string>

namespace {

namespace fs = std::filesystem;

struct SoundRow {
	std::string path;
	std::string kind;
	double seconds = 0;
	int channels = 0;
};

SoundRow ReadSoundRow(const std::string &line) {
	SoundRow row;
	std::istringstream(line) >> row.path >> row.kind >> row.seconds >> row.channels;
	return row;
}

} // namespace

TEST_CASE("forge: every listed sound is there, as long as it should be, heard, whole and without a seam") {
	// Found through the running program itself, so the test does not depend on the directory it is
	// started from.
	const fs::path built = fs::canonical("/proc/self/exe").parent_path() / "resources";
	std::ifstream list(fs::path(RESOURCES) / "sounds.tsv");
	std::string line;
	// Takes the first line off, so that the loop below does not read it as a sound.
	REQUIRE(std::getline(list, line));

	int sounds = 0;
	std::uintmax_t size = 0;
	while (std::getline(list, line)) {
		const SoundRow row = ReadSoundRow(line);
		CAPTURE(row.path);
		const fs::path file = built / (row.path + ".wav");
		REQUIRE(fs::exists(file));
		sounds++;
		size += fs::file_size(file);

		SDL_AudioSpec spec;
		Uint8 *bytes = nullptr;
		Uint32 length = 0;
		REQUIRE_MESSAGE(SDL_LoadWAV(file.c_str(), &spec, &bytes, &length), SDL_GetError());
		CHECK(spec.format == AUDIO_S16LSB);
		CHECK(spec.freq == 44100);
		REQUIRE(spec.channels == row.channels);
		const std::span samples(reinterpret_cast<const std::int16_t *>(bytes), length / 2);
		const auto channels = static_cast<std::size_t>(row.channels);
		// Samples of all channels are interleaved, so dividing by the channels gives frames. One
		// frame lasts about 0.00002 s, far more than the 1e-9 tolerance, so a loop may not be even
		// one frame longer or shorter than listed.
		const double seconds = static_cast<double>(samples.size() / channels) / spec.freq;
		// Decoding may add silence at the end of an effect, but never between two repeats of a loop.
		CHECK(seconds == doctest::Approx(row.seconds).epsilon(row.kind == "effect" ? 0.02 : 1e-9));

		// An int, because the absolute value of -32768 does not fit into 16 bits.
		int peak = 0;
		for (const std::int16_t sample : samples)
			peak = std::max(peak, std::abs(sample));
		CHECK(peak > 2000);
		CHECK(peak < 32000);

		if (row.kind == "effect") {
			// A clip that starts or ends loudly would click.
			CHECK(std::abs(samples.front()) < peak / 4);
			CHECK(std::abs(samples.back()) < 64);
		} else {
			// The wave does not jump from the loop's end to its start, and neither is silent.
			for (std::size_t channel = 0; channel < channels; channel++) {
				double steps = 0;
				for (std::size_t i = channel + channels; i < samples.size(); i += channels)
					steps += std::pow(samples[i] - samples[i - channels], 2);
				// The root mean square of the steps between neighbouring samples of this channel.
				// With a usual step of 100, the jump from end to start must stay below 502.
				const double usual =
					std::sqrt(steps * static_cast<double>(channels) / static_cast<double>(samples.size()));
				CHECK(std::abs(samples[channel] - samples[samples.size() - channels + channel]) < 5 * usual + 2);
			}
			const auto isHeard = [&](std::span<const std::int16_t> part) {
				return std::ranges::any_of(part, [&](int sample) { return std::abs(sample) > peak / 50; });
			};
			// Needs at least 2000 samples, which in a stereo loop are 1000 frames.
			CHECK(isHeard(samples.first(2000)));
			CHECK(isHeard(samples.last(2000)));
		}
		SDL_FreeWAV(bytes);
	}
	// Has to change together with the number of rows in the list.
	CHECK(sounds == 108);
	CHECK(size < 14'000'000);
}
