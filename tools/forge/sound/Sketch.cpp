/*
 * Synthesizes short sounds by adding layers into one buffer of samples. Bursts, tones, sweeps,
 * whistles and creaks write samples directly; Grains, Drops and Ring draw random values and hand
 * over to the Burst or Tone version of Add. All randomness comes from the sketch's dice, so the
 * order of calls is part of the sound. Drive, Echo and Finish work on what is in the buffer
 * already, so they belong after the layers.
 */
#include "sound/Sketch.h"

#include "sound/Reverb.h"

#include <array>

namespace forge {

namespace {

// Slow changes are computed once in this many samples.
constexpr std::size_t controlStep = 16;
// About -74 dB. A fade of 0.01 s gets there after 8.5 times that, or 85 ms, and the layer's loop
// stops early.
constexpr float inaudible = 0.0002f;

// One entry more than the 4096 steps of a period, so that Sine can read `index + 1` from the last
// step.
std::array<float, 4097> MakeSineTable() {
	std::array<float, 4097> table;
	for (std::size_t i = 0; i < table.size(); i++)
		table[i] = static_cast<float>(std::sin(2 * std::numbers::pi * static_cast<double>(i) / 4096));
	return table;
}

const std::array<float, 4097> sineTable = MakeSineTable();

// How much of a sound is over after the next control step, 0 to 1. Loudness moves towards its curve's value at that
// point, so that it does not lag behind.
float NextPlace(std::size_t index, std::size_t count) {
	return std::min(1.0f, static_cast<float>(index + controlStep) / static_cast<float>(count));
}

// A short straight rise, multiplied by a fade.
class Envelope {
public:
	Envelope(float rise, float fade)
		: _step(1 / std::max(1.0f, rise * sampleRate)), _keep(std::exp(-1 / (fade * sampleRate))) {}

	float Next() {
		_level = std::min(1.0f, _level + _step);
		_height *= _keep;
		return _level * _height;
	}
	// Leaves out the rise: `_level` is still 0 before the first sample, and the sound would end
	// before it began.
	bool IsOver() const { return _height < inaudible; }

private:
	float _step;
	float _keep;
	float _level = 0;
	float _height = 1;
};

} // namespace

float Sine(float phase) {
	const float place = (phase - std::floor(phase)) * 4096;
	const auto index = static_cast<std::size_t>(place);
	return sineTable[index] + (sineTable[index + 1] - sineTable[index]) * (place - static_cast<float>(index));
}

float Arch(float place) {
	return std::max(0.0f, std::sin(std::numbers::pi_v<float> * place));
}

float FromDb(float db) {
	return std::pow(10.0f, db / 20);
}

float ToDb(float factor) {
	// The lower limit turns silence into -120 dB instead of minus infinity.
	return 20 * std::log10(std::max(factor, 1e-6f));
}

float LoudnessDb(const Samples &samples) {
	constexpr std::size_t window = sampleRate / 20;
	Filter speaker(Band::High, 200, 0.7f);
	Samples squares(samples.size());
	double sum = 0;
	double most = 0;
	for (std::size_t i = 0; i < samples.size(); i++) {
		const float heard = speaker(samples[i]);
		squares[i] = heard * heard;
		// Keeps a running sum over the last 2205 squares by dropping the one that leaves the
		// window.
		sum += squares[i] - (i >= window ? squares[i - window] : 0);
		most = std::max(most, sum);
	}
	// Divides by the whole window even if the clip is shorter, so a steady sound of 25 ms measures
	// 3 dB less than a long one.
	return ToDb(std::sqrt(static_cast<float>(most / window)));
}

float Peak(const Samples &samples) {
	float peak = 0;
	for (const float sample : samples)
		peak = std::max(peak, std::abs(sample));
	return peak;
}

void SetLoudness(std::initializer_list<Samples *> channels, float loudnessDb) {
	float present = -120;
	float peak = 1e-6f;
	for (const Samples *channel : channels) {
		present = std::max(present, LoudnessDb(*channel));
		peak = std::max(peak, Peak(*channel));
	}
	// The smaller factor wins. From -30 dB to -20 dB takes 3.16, but a peak of 0.5 allows only
	// 0.708 / 0.5 = 1.42. The loudest channel decides for all.
	const float factor = std::min(FromDb(loudnessDb - present), FromDb(-3) / peak);
	for (Samples *channel : channels)
		for (float &sample : *channel)
			sample *= factor;
}

Sketch::Sketch(float seconds, std::uint32_t seed, float pitch, int variant)
	: samples(static_cast<std::size_t>(std::lround(seconds * sampleRate))), dice(seed), pitch(pitch), variant(variant) {
}

// Clamps to the buffer, so layers that start early or end late need no checks of their own.
std::size_t Sketch::Index(float seconds) const {
	return std::min(samples.size(), static_cast<std::size_t>(std::max(0.0f, seconds) * sampleRate));
}

void Sketch::Add(const Burst &burst) {
	const float fromHz = burst.fromHz > 0 ? burst.fromHz : burst.hz;
	Filter filter(burst.band, fromHz * pitch, burst.q);
	Envelope envelope(burst.rise, burst.fade);
	float away = 1;
	// `away` is the share of the glide still to go, and falls to 1/e in `glide` seconds: from 3000
	// to 1000 Hz, the filter is then near 1736 Hz.
	const float keep = std::exp(-static_cast<float>(controlStep) / (burst.glide * sampleRate));
	const std::size_t start = Index(burst.at);
	for (std::size_t i = start; i < samples.size() && !envelope.IsOver(); i++) {
		if (fromHz != burst.hz && (i - start) % controlStep == 0) {
			filter.Tune((burst.hz + (fromHz - burst.hz) * away) * pitch);
			away *= keep;
		}
		samples[i] += filter(dice.Noise()) * envelope.Next() * burst.loudness;
	}
}

void Sketch::Add(const Tone &tone) {
	Envelope envelope(tone.rise, tone.fade);
	// Frequencies are in periods per sample here: 440 Hz is about 0.01.
	const float end = tone.hz * pitch / sampleRate;
	float away = tone.fromHz > 0 ? (tone.fromHz - tone.hz) * pitch / sampleRate : 0;
	const float keep = std::exp(-1 / (tone.glide * sampleRate));
	float phase = 0;
	for (std::size_t i = Index(tone.at); i < samples.size() && !envelope.IsOver(); i++) {
		samples[i] += Sine(phase) * envelope.Next() * tone.loudness;
		phase += end + away;
		// Keeps the phase small, since a growing float would lose precision.
		phase -= std::floor(phase);
		away *= keep;
	}
}

void Sketch::Add(const Grains &grains) {
	for (int i = 0; i < grains.count; i++) {
		// Braces evaluate their values in order, so the draws have a fixed sequence; one draw more
		// or less changes everything that follows. `pitch` is left to the Add for bursts, or it
		// would count twice.
		const float at = dice.Between(grains.from, grains.to);
		Add(Burst{.band = grains.band,
			.hz = dice.Between(grains.lowHz, grains.highHz),
			.q = grains.q,
			.fade = grains.fade * dice.Between(0.7f, 1.3f),
			.loudness = grains.loudness * dice.Between(0.6f, 1) * std::exp(-at / grains.weaken),
			.at = at,
			.rise = grains.rise});
	}
}

void Sketch::Add(const Drops &drops) {
	for (int i = 0; i < drops.count; i++) {
		const float at = dice.Between(drops.from, drops.to);
		// Spreads the pitches evenly over the octaves.
		const float hz = drops.lowHz * std::pow(drops.highHz / drops.lowHz, dice.Between(0, 1));
		// The tone starts at `hz` and glides to its target: with `rising` 0.5, from 500 to 750 Hz.
		// With 0 both are equal and nothing glides.
		Add(Tone{.hz = hz * (1 + drops.rising),
			.loudness = drops.loudness * dice.Between(0.5f, 1) * std::exp(-at / drops.weaken),
			.fade = drops.fade * dice.Between(0.7f, 1.3f),
			.at = at,
			.rise = 0.001f,
			.fromHz = hz,
			.glide = drops.fade});
	}
}

void Sketch::Add(const Creak &creak) {
	struct Resonance {
		float ratio, loudness;
		Filter filter;
	};
	std::array<Resonance, 3> resonances{{{1, 1, {Band::Middle, creak.hz, 14}},
		{2.4f, 0.8f, {Band::Middle, creak.hz, 16}}, {4.02f, 0.5f, {Band::Middle, creak.hz, 12}}}};
	float nextTick = 0;
	const std::size_t start = Index(creak.at);
	const std::size_t end = Index(creak.at + creak.seconds);
	for (std::size_t i = start; i < end; i++) {
		const float time = static_cast<float>(i - start) / sampleRate;
		const float u = time / creak.seconds;
		// Also true for the first sample, so each filter has its own ratio and the pitch before it
		// hears a tick.
		if ((i - start) % controlStep == 0)
			for (Resonance &resonance : resonances)
				resonance.filter.Tune(creak.hz * resonance.ratio * (1 + creak.rising * u) * pitch);
		// A tick lasts a single sample; what is heard is the filters ringing after it.
		float tick = 0;
		if (time >= nextTick) {
			tick = dice.Between(0.6f, 1.4f);
			const float rate = creak.rate + (creak.lastRate - creak.rate) * u + 9 * std::sin(30 * time);
			// At 40 ticks per second the pause is 19 to 31 ms. The minimum rate of 5 keeps the
			// divisor positive and pauses within 0.25 s.
			nextTick = time + dice.Between(0.75f, 1.25f) / std::max(5.0f, rate);
		}
		float out = 0;
		for (Resonance &resonance : resonances)
			out += resonance.filter(tick) * resonance.loudness;
		// The power moves the loudest point forward, to 42% of the duration.
		const float swell = Arch(std::pow(u, 0.8f));
		samples[i] += out * swell * swell * creak.loudness;
	}
}

void Sketch::Add(const Sweep &sweep) {
	Filter filter(sweep.band, sweep.hz(0) * pitch, sweep.q);
	const std::size_t start = Index(sweep.at);
	const std::size_t end = Index(sweep.at + sweep.seconds);
	float level = 0;
	float step = 0;
	for (std::size_t i = start; i < end; i++) {
		if ((i - start) % controlStep == 0) {
			const float u = static_cast<float>(i - start) / static_cast<float>(end - start);
			filter.Tune(sweep.hz(u) * pitch);
			// Spreads the way to the next value over 16 samples, since a jump in loudness would be
			// heard as a click.
			step = (sweep.loudness(NextPlace(i - start, end - start)) - level) / controlStep;
		}
		level += step;
		samples[i] += filter(dice.Noise()) * level;
	}
}

void Sketch::Add(const Whistle &whistle) {
	const std::size_t start = Index(whistle.at);
	const std::size_t end = Index(whistle.at + whistle.seconds);
	float phase = 0;
	float turn = 0;
	float level = 0;
	float step = 0;
	for (std::size_t i = start; i < end; i++) {
		if ((i - start) % controlStep == 0) {
			const float u = static_cast<float>(i - start) / static_cast<float>(end - start);
			turn = whistle.hz(u) * pitch / sampleRate;
			step = (whistle.loudness(NextPlace(i - start, end - start)) - level) / controlStep;
		}
		// Adds up the turns instead of computing the phase from the time, so the wave stays
		// continuous when the pitch changes.
		phase += turn;
		phase -= std::floor(phase);
		level += step;
		samples[i] += Sine(phase) * level;
	}
}

void Sketch::Ring(float loudness, std::initializer_list<Tone> partials) {
	for (Tone tone : partials) {
		tone.loudness *= loudness * dice.Between(0.85f, 1.15f);
		Add(tone);
	}
}

void Sketch::Drive(float amount) {
	for (float &sample : samples)
		sample = std::tanh(sample * amount);
}

// The buffer does not grow, so the echo is cut off at the clip's end.
void Sketch::Echo(float size, float feedback, float share) {
	Reverb reverb({.size = size, .feedback = feedback});
	for (float &sample : samples)
		sample += (reverb(sample) - sample) * share;
}

void Sketch::Finish(float loudnessDb) {
	// The first filter also removes a constant offset. Subtracting the mean instead would make the clip start with a
	// click.
	Filter rumble(Band::High, 35, 0.7f);
	Filter soften(Band::Low, 10000, 0.6f);
	for (float &sample : samples)
		sample = soften(rumble(sample));
	// 264 samples at most: the last one becomes 0, the one before it 1/264 of itself. Loudness is
	// set afterwards, because filters and fade change it.
	const std::size_t rounded = std::min(samples.size(), static_cast<std::size_t>(0.006f * sampleRate));
	for (std::size_t i = 0; i < rounded; i++)
		samples[samples.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(rounded);
	SetLoudness({&samples}, loudnessDb);
}

} // namespace forge
