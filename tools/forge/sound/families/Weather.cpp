// Rain, snow storms and thunder.
#include "sound/Clips.h"

#include <algorithm>
#include <array>
#include <iterator>

namespace forge {

namespace {

void Rain(LoopSketch &loop) {
	// Makes a loudness curve for each bed. The inner function must capture by value, since the
	// parameter is gone once the outer one returns.
	const auto steady = [](float loudness) {
		return [=](float u) { return loudness * (0.85f + 0.3f * Gusts(u, 0.35f)); };
	};
	loop.Add(Bed{.q = 0.5f, .hz = [](float) { return 800; }, .loudness = steady(0.3f)});
	// The frequency uses the same 0.35 as the loudness curves, so the beds change together.
	loop.Add(Bed{.q = 0.6f, .hz = [](float u) { return 3000 + 700 * Gusts(u, 0.35f); }, .loudness = steady(0.17f)});
	loop.Add(Bed{.band = Band::Middle, .hz = [](float) { return 5500; }, .loudness = steady(0.04f)});
	// Single drops that fall close by.
	std::array<Samples, 24> drops;
	// The loop must take references: the index below comes from the address of the element, and a
	// copy would not lie in the array. The indices 0 to 23 give each sketch a number of its own.
	for (Samples &drop : drops) {
		Sketch sketch(0.05f, static_cast<std::uint32_t>(&drop - drops.data()));
		sketch.Add(Burst{
			.band = Band::Middle, .hz = sketch.dice.Between(1500, 4500), .q = 1.5f, .fade = 0.003f, .loudness = 0.7f});
		sketch.Add(Drops{.count = 1,
			.from = 0.002f,
			.to = 0.006f,
			.lowHz = 900,
			.highHz = 3200,
			.rising = 0.3f,
			.fade = 0.006f,
			.loudness = 0.6f});
		drop = sketch.samples;
	}
	// That makes 45 drops per second over 20 seconds, and each of the 24 recordings is used 37 or
	// 38 times.
	for (int i = 0; i < 900; i++) {
		// Cubing makes most drops faint and a few loud: 0.5 gives 0.09, 0.9 gives 0.51.
		const float near = loop.dice.Between(0, 1);
		loop.Add(drops[static_cast<std::size_t>(i) % drops.size()], loop.dice.Between(0, loop.seconds),
			0.7f * near * near * near, 0.9f * loop.dice.Noise());
	}
}

const Loop rain{"aud_rain", 20, -25, Rain};

void Blizzard(LoopSketch &loop) {
	// Frequency and loudness use the same 0.2, so the wind gets higher as it gets stronger.
	loop.Add(Bed{.hz = [](float u) { return 330 + 420 * Gusts(u, 0.2f); },
		.loudness = [](float u) { return 0.4f + 0.6f * Gusts(u, 0.2f); }});
	// Two howls: one rises with the storm, the other at its own time.
	for (const auto &[hz, phase] : {std::array{430.0f, 0.2f}, std::array{640.0f, 0.65f}})
		loop.Add(Bed{.band = Band::Middle,
			.q = 12,
			.hz = [=](float u) { return hz * (0.75f + 0.7f * Gusts(u, phase)); },
			.loudness = [=](float u) { return 0.13f * std::pow(Gusts(u, phase), 1.7f); }});
	loop.Add(Bed{.band = Band::Middle,
		.q = 0.6f,
		.hz = [](float u) { return 3000 + 1800 * Gusts(u, 0.2f); },
		.loudness = [](float u) { return 0.04f + 0.16f * std::pow(Gusts(u, 0.2f), 2.0f); }});
}

const Loop blizzard{"aud_blizzard", 20, -22, Blizzard};

// One swell in a clap of thunder. Each comes from a different part of the lightning.
struct Swell {
	// Seconds from the start of the clip. It must not be negative, as Clap turns it into an index.
	float at;
	float rise;
	// Seconds until the level has dropped to about 37 percent.
	float fade;
	// The level at which the decay begins. It already sinks during the rise, so the real peak is a
	// little lower.
	float height;
};

// The first swell stands exactly at the start with full height; the others fall at random within
// the given seconds. They are not sorted, which does no harm because Clap adds them up.
std::vector<Swell> MakeRoll(Dice &dice, float at, float seconds, int count, float height) {
	std::vector<Swell> swells{{at, 0.03f, 0.7f, height}};
	for (int i = 1; i < count; i++) {
		const float later = dice.Between(0, seconds);
		// Later swells are weaker: one second in, the factor is 0.72, and it never goes below 0.1.
		// The braces also fix the order of the draws, from left to right.
		swells.push_back({at + later, dice.Between(0.05f, 0.15f), dice.Between(0.35f, 0.8f),
			height * dice.Between(0.4f, 1) * std::max(0.1f, 1 - 0.28f * later)});
	}
	return swells;
}

// `crack` is the loudness of the sharp beginning, high for near lightning.
void Clap(Sketch &s, const std::vector<Swell> &swells, float crack) {
	// 790 is what the formula below gives at time zero. From there the filter closes towards 170
	// and is at about 398 after 0.8 s.
	Filter air(Band::Low, 790, 0.7f);
	Filter rumble(Band::High, 55, 0.7f);
	float brown = 0;
	for (std::size_t i = 0; i < s.samples.size(); i++) {
		const float time = static_cast<float>(i) / sampleRate;
		// Tuning only every 64 samples saves work, and the curve is slow enough for that.
		if (i % 64 == 0)
			air.Tune(170 + 620 * std::exp(-time / 0.8f));
		// Summing the noise favours the low frequencies; keeping only 0.985 of the sum stops it
		// from drifting away.
		brown = 0.985f * brown + 0.12f * s.dice.Noise();
		// This overwrites the samples, so nothing may be added to the sketch before Clap.
		s.samples[i] = 3 * rumble(air(brown));
	}
	Samples height(s.samples.size());
	for (const Swell &swell : swells) {
		float level = swell.height;
		const float keep = std::exp(-1 / (swell.fade * sampleRate));
		const auto start = static_cast<std::size_t>(swell.at * sampleRate);
		// A swell that starts after the end of the clip is simply skipped, as the loop does not
		// run.
		for (std::size_t i = start; i < height.size(); i++, level *= keep)
			height[i] += level * std::min(1.0f, static_cast<float>(i - start) / (swell.rise * sampleRate));
	}
	const float length = static_cast<float>(s.samples.size());
	for (std::size_t i = 0; i < s.samples.size(); i++)
		s.samples[i] *= height[i];
	// The crack is added after the swells have shaped the noise, so they do not change it.
	s.Add(Burst{.hz = 200, .fade = 0.16f, .loudness = crack, .rise = 0.004f, .fromHz = 1700, .glide = 0.15f});
	s.Drive(1.1f);
	// Swells may still sound where the clip was cut, so the last 1.2 s are faded out; 0.6 s before
	// the end half is left.
	constexpr float fadeOut = 1.2f * sampleRate;
	for (std::size_t i = 0; i < s.samples.size(); i++)
		s.samples[i] *= std::min(1.0f, (length - static_cast<float>(i)) / fadeOut);
}

void Thunder(Sketch &s) {
	std::vector<Swell> swells;
	float crack = 0.3f;
	switch (s.variant) {
	case 0: // One long roll.
		// Cutting has to come before Clap, which takes the length of noise, swells and fade from
		// the samples.
		s.Cut(4.5f);
		swells = MakeRoll(s.dice, 0.02f, 2.4f, 10, 1);
		break;
	case 1: // One short roll.
		s.Cut(3.5f);
		swells = MakeRoll(s.dice, 0.02f, 1.1f, 6, 1);
		break;
	case 2: // Two rolls.
		s.Cut(5);
		swells = MakeRoll(s.dice, 0.02f, 1, 5, 0.8f);
		std::ranges::copy(MakeRoll(s.dice, 2, 1.3f, 7, 1), std::back_inserter(swells));
		break;
	case 3: // A rumble that grows slowly.
		// Twelve swells, about 0.28 s apart, grow from 0.15 to 1.085. This case keeps the full
		// length and has no crack.
		for (int i = 0; i < 12; i++) {
			const float at = 0.28f * static_cast<float>(i);
			swells.push_back({at + s.dice.Between(0, 0.2f), 0.4f, 0.6f, 0.15f + 0.085f * static_cast<float>(i)});
		}
		crack = 0;
		break;
	default: // A crack, then a roll.
		s.Cut(4);
		// The roll waits 0.16 s, so the crack at the start stands alone.
		swells = MakeRoll(s.dice, 0.16f, 1.8f, 8, 0.9f);
		crack = 0.9f;
	}
	Clap(s, swells, crack);
}

// The pitches are all 1; their number gives the five variants that Thunder tells apart.
const Effect thunder{"aud_rain_thunder", {.seconds = 6, .loudnessDb = -18, .pitches = {1, 1, 1, 1, 1}}, Thunder};

} // namespace

} // namespace forge
