/*
 * Renders the registered clips whose names contain a filter text, writes each as a wave file and
 * prints a table of measurements. Each clip is rendered, written and measured in one task, which
 * leaves its finished text in a slot of its own. Printing waits until all tasks are done, so the
 * rows keep the order of registration.
 */
#include "Output.h"
#include "sound/Clips.h"
#include "sound/Sounds.h"
#include "sound/WaveFile.h"

#include <algorithm>
#include <complex>
#include <cstdio>

namespace forge {

namespace {

// Replaces the samples by their spectrum. Their number must be a power of two.
void Transform(std::vector<std::complex<float>> &values) {
	const std::size_t count = values.size();
	// Sorts the values by their mirrored index bits, with j as the mirror of i. Of 8 values, 1
	// (001) and 4 (100) change places; `i < j` prevents swapping them back.
	for (std::size_t i = 1, j = 0; i < count; i++) {
		std::size_t bit = count >> 1;
		for (; j & bit; bit >>= 1)
			j ^= bit;
		j ^= bit;
		if (i < j)
			std::swap(values[i], values[j]);
	}
	// Joins pairs of half-size spectra into one of twice the size, until a single one is left.
	for (std::size_t size = 2; size <= count; size *= 2) {
		const std::complex<float> turn = std::polar(1.0f, -2 * std::numbers::pi_v<float> / static_cast<float>(size));
		for (std::size_t start = 0; start < count; start += size) {
			std::complex<float> factor = 1;
			for (std::size_t i = start; i < start + size / 2; i++, factor *= turn) {
				const std::complex<float> odd = values[i + size / 2] * factor;
				// Must come before the next line, which overwrites values[i].
				values[i + size / 2] = values[i] - odd;
				values[i] += odd;
			}
		}
	}
}

// The average frequency in Hz, weighted by power.
float SpectralCentre(const Samples &samples) {
	constexpr std::size_t size = 1024;
	double power = 0;
	double moment = 0;
	// Windows overlap by half, so that what one fades out at its edge lies in the middle of the
	// next. Places past the end stay 0.
	for (std::size_t start = 0; start < samples.size(); start += size / 2) {
		std::vector<std::complex<float>> window(size);
		for (std::size_t i = 0; i < size && start + i < samples.size(); i++)
			window[i] = samples[start + i] *
				(0.5f - 0.5f * std::cos(2 * std::numbers::pi_v<float> * static_cast<float>(i) / size));
		Transform(window);
		// Skips the constant offset in bin 0 and the upper half, which mirrors the lower one for
		// real input. Bin 100 stands for 100 * 44100 / 1024 = 4307 Hz.
		for (std::size_t i = 1; i < size / 2; i++) {
			power += std::norm(window[i]);
			moment += std::norm(window[i]) * static_cast<double>(i) * sampleRate / size;
		}
	}
	return static_cast<float>(moment / std::max(power, 1e-12));
}

// The time from the peak until the sound stays 20 dB below it.
float SecondsToFade(const Samples &samples) {
	const float peak = Peak(samples);
	const auto first = std::ranges::find_if(samples, [=](float sample) { return std::abs(sample) >= peak; });
	// A tenth of the peak is -20 dB. base() points just behind the sample found; in silence
	// nothing is found, and the result is 0.
	const auto last =
		std::find_if(samples.rbegin(), samples.rend(), [=](float sample) { return std::abs(sample) > peak / 10; });
	return static_cast<float>(last.base() - first) / sampleRate;
}

} // namespace

void MeasureSounds(const std::filesystem::path &folder, const std::string &filter) {
	std::vector<const ClipMaker *> chosen;
	for (const ClipMaker &maker : ClipMakers())
		if (maker.name.find(filter) != std::string::npos)
			chosen.push_back(&maker);
	std::vector<std::string> lines(chosen.size());
	// The tasks share no slot, so they need no lock. `chosen` points into the list of makers,
	// which must not grow meanwhile.
	OnAllCores(static_cast<int>(chosen.size()), [&](int index) {
		const ClipMaker &maker = *chosen[static_cast<std::size_t>(index)];
		const Clip clip = maker.make();
		const Samples &samples = clip.left;
		WriteIfChanged(folder / (maker.name + ".wav"), ToWaveFile(clip));
		// The step between a loop's last and first sample, to compare with the largest step within the loop.
		float seam = 0;
		float largest = 0;
		if (!clip.right.empty()) {
			seam = std::abs(samples.front() - samples.back());
			for (std::size_t i = 1; i < samples.size(); i++)
				largest = std::max(largest, std::abs(samples[i] - samples[i - 1]));
		}
		char line[200];
		std::snprintf(line, sizeof line, "%-28s %6.2f s %6.1f dB %6.1f dB %6.0f ms %6.0f Hz   %.3f of %.3f",
			maker.name.c_str(), static_cast<double>(samples.size()) / sampleRate, ToDb(Peak(samples)),
			LoudnessDb(samples), SecondsToFade(samples) * 1000, SpectralCentre(samples), seam, largest);
		lines[static_cast<std::size_t>(index)] = line;
	});
	std::printf("%-28s %8s %9s %9s %9s %9s   %s\n", "", "length", "peak", "loudness", "to -20 dB", "centre", "seam");
	for (const std::string &line : lines)
		std::printf("%s\n", line.c_str());
}

} // namespace forge
