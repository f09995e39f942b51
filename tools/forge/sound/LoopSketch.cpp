/*
 * Builds stereo loops by treating the buffers as circles. Layers are added to both channels and
 * wrap at the end, while filters and echoes go through PassThrough, which lets them hear the
 * loop's tail before they process its beginning. Finish comes last, because it scales whatever has
 * been added by then.
 */
#include "sound/LoopSketch.h"

namespace forge {

namespace {

// Passes the loop through a filter or an echo that has just heard the loop's end, so that there is no seam.
template<typename Process> void PassThrough(Samples &samples, float memorySeconds, Process process) {
	// The first pass discards its results and only fills the memory of `process`; the second
	// overwrites the samples. `memorySeconds` must outlast what the filter or echo remembers.
	const std::size_t memory = std::min(samples.size(), static_cast<std::size_t>(memorySeconds * sampleRate));
	for (std::size_t i = samples.size() - memory; i < samples.size(); i++)
		process(samples[i], i);
	for (std::size_t i = 0; i < samples.size(); i++)
		samples[i] = process(samples[i], i);
}

} // namespace

LoopSketch::LoopSketch(float seconds, std::uint32_t seed)
	: seconds(seconds), left(static_cast<std::size_t>(std::lround(seconds * sampleRate))), right(left.size()),
	  dice(seed) {}

void LoopSketch::Add(const Bed &bed) {
	constexpr float lag = 0.2f;
	constexpr std::size_t controlStep = 64;
	Samples noise(left.size());
	for (Samples *channel : {&left, &right}) {
		for (float &sample : noise)
			sample = dice.Noise();
		// The right ear follows the curves 0.2 s later. In a loop of 10 s the shift is 0.98, so
		// its first sample reads the curve at 0.98.
		const float shift = channel == &right ? 1 - lag / seconds : 0;
		Filter filter(bed.band, 1000, bed.q);
		float level = 0;
		float step = 0;
		PassThrough(noise, 1, [&](float in, std::size_t i) {
			if (i % controlStep == 0) {
				const float place = static_cast<float>(i) / static_cast<float>(noise.size()) + shift;
				filter.Tune(bed.hz(place - std::floor(place)));
				step = (bed.loudness(place - std::floor(place)) - level) / controlStep;
			}
			level += step;
			return filter(in) * level;
		});
		for (std::size_t i = 0; i < noise.size(); i++)
			(*channel)[i] += noise[i];
	}
}

void LoopSketch::Add(const Samples &sound, float at, float loudness, float pan) {
	// The squares of cosine and sine add up to 1, so panning keeps the power; the centre gets 0.71
	// on each side.
	const float angle = (pan + 1) * std::numbers::pi_v<float> / 4;
	const float toLeft = loudness * std::cos(angle);
	const float toRight = loudness * std::sin(angle);
	std::size_t place =
		static_cast<std::size_t>((at / seconds - std::floor(at / seconds)) * static_cast<float>(left.size()));
	for (const float sample : sound) {
		// Checked before writing, since rounding can already put the first place at the end.
		// Sounds longer than the loop wrap repeatedly.
		if (place >= left.size())
			place = 0;
		left[place] += sample * toLeft;
		right[place] += sample * toRight;
		place++;
	}
}

// `other` must have at least as many samples as this loop.
void LoopSketch::Add(const LoopSketch &other, float loudness) {
	for (std::size_t i = 0; i < left.size(); i++) {
		left[i] += other.left[i] * loudness;
		right[i] += other.right[i] * loudness;
	}
}

void LoopSketch::Echo(const Reverb::Room &room, float share) {
	// A slightly larger room on the right makes the sound wide.
	Reverb::Room otherSide = room;
	otherSide.size *= 1.06f;
	for (Samples *channel : {&left, &right}) {
		Reverb reverb(channel == &left ? room : otherSide);
		PassThrough(*channel, 3, [&](float in, std::size_t) { return in + (reverb(in) - in) * share; });
	}
}

void LoopSketch::Finish(float loudnessDb) {
	for (Samples *channel : {&left, &right}) {
		Filter rumble(Band::High, 45, 0.7f);
		PassThrough(*channel, 0.5f, [&](float in, std::size_t) { return rumble(in); });
	}
	SetLoudness({&left, &right}, loudnessDb);
}

float Gusts(float place, float phase) {
	// Whole multiples of `place` complete whole periods, so the ends meet. The weights of the
	// sines add up to 0.5, which keeps the sum between 0 and 1.
	return 0.5f + 0.25f * Sine(2 * place + phase) + 0.15f * Sine(3 * place + 2.3f * phase) +
		0.1f * Sine(5 * place + 3.7f * phase);
}

} // namespace forge
