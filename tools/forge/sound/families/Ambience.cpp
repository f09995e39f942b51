// What the biomes sound like when nothing happens.
#include "sound/Clips.h"

#include <array>

namespace forge {

namespace {

// Light wind. `rustle` is the loudness of the foliage.
void AddWind(LoopSketch &loop, float phase, float loudness, float rustle) {
	// Pitch, loudness and rustle follow Gusts with the same phase, so a gust raises them together.
	// The rustle is squared, which keeps it back in weak gusts.
	loop.Add(Bed{.hz = [=](float u) { return 290 + 230 * Gusts(u, phase); },
		.loudness = [=](float u) { return loudness * (0.35f + 0.65f * Gusts(u, phase)); }});
	if (rustle > 0)
		loop.Add(Bed{.band = Band::Middle,
			.hz = [](float) { return 4200; },
			.loudness = [=](float u) { return rustle * (0.2f + 0.8f * std::pow(Gusts(u, phase), 2.0f)); }});
}

// A few chirps that bend up or down and back.
void AddBirdPhrase(LoopSketch &loop, float at) {
	Dice &dice = loop.dice;
	// The cast cuts off the fraction, so this gives 2 to 6 chirps.
	const int chirps = static_cast<int>(dice.Between(2, 6.99f));
	const float gap = dice.Between(0.09f, 0.17f);
	// A chirp is at most as long as the gap, so that it ends before the next one starts.
	const float length = std::min(gap, dice.Between(0.05f, 0.11f));
	const float bend = dice.Noise() > 0 ? 0.22f : -0.18f;
	// From chirp to chirp the pitch stays, climbs by 7% or falls by 5%. The limit 2.99 keeps the
	// index at 2 or less.
	const float next = std::array{1.0f, 1.07f, 0.95f}[static_cast<std::size_t>(dice.Between(0, 2.99f))];
	const float pan = 0.8f * dice.Noise();
	// Climbing phrases start lower. Six chirps from 3300 Hz end near 4630 Hz, while a start at
	// 4300 Hz would take them past 6000 Hz.
	float hz = dice.Between(2300, next > 1 ? 3300 : 4300);
	Sketch phrase(gap * static_cast<float>(chirps), 1);
	for (int i = 0; i < chirps; i++, hz *= next)
		phrase.Add(Whistle{.at = gap * static_cast<float>(i),
			.seconds = length,
			.hz = [=](float u) { return hz * (1 + bend * Arch(u)) * (1 + 0.02f * Sine(38 * u * length)); },
			.loudness = [](float u) { return std::pow(Arch(u), 1.5f); }});
	// The phrase is mixed in as a whole, so its chirps share one loudness and one place between
	// left and right.
	loop.Add(phrase.samples, at, dice.Between(0.15f, 0.5f), pan);
}

void ForestDay(LoopSketch &loop) {
	constexpr int phrases = 6;
	// In a loop of 20 seconds the phrases start 3.3 seconds apart, plus up to 1.1. A phrase lasts
	// at most 6 * 0.17 = 1.02 seconds, so two of them do not overlap.
	for (int i = 0; i < phrases; i++)
		AddBirdPhrase(loop, static_cast<float>(i) * loop.seconds / phrases + loop.dice.Between(0, 1.1f));
	// The echo comes before the wind is added, so that only the birds get it.
	loop.Echo({.size = 1, .damping = 0.35f, .feedback = 0.8f}, 0.45f);
	AddWind(loop, 0.1f, 0.9f, 0.07f);
}

const Loop forestDay{"aud_forest_ambience_day_0", 20, -25, ForestDay};

// `chirps` is the number per loop, silent ones included.
void AddCricket(LoopSketch &loop, float hz, int chirps, float loudness, float pan) {
	// The chirp is rendered once and then reused. Its pulses last 20 ms and start every 26 ms, so
	// the last ends at 72 ms, within the 90 ms of the sketch.
	Sketch chirp(0.09f, 1);
	for (int pulse = 0; pulse < 3; pulse++)
		chirp.Add(Whistle{.at = 0.026f * static_cast<float>(pulse),
			.seconds = 0.020f,
			.hz = [=](float u) { return hz * (1 - 0.015f * u); },
			.loudness = [](float u) { return Arch(u); }});
	for (int i = 0; i < chirps; i++) {
		// Even spacing around the loop: 44 chirps in 20 seconds are one every 0.45 seconds, and
		// the step from the last back to the first is about as long.
		const float place = static_cast<float>(i) / static_cast<float>(chirps);
		// Now and then the cricket falls silent for a while.
		const float mood = std::clamp(4 * Gusts(place, hz / 1000) - 1, 0.0f, 1.0f);
		// The cricket is silent where Gusts gives 0.25 or less, and at its full loudness from 0.5
		// on. Its pitch serves as the phase, so that crickets of different pitch do not pause
		// together.
		loop.Add(chirp.samples, place * loop.seconds + loop.dice.Between(0, 0.012f), loudness * mood, pan);
	}
}

// Three hoots, each given as start, length and loudness, and each built from three partials. The
// partials weaken with the cube of their number: 1, 1/8, 1/27. The square root in the loudness
// reaches the middle of the arch after a quarter of the hoot, so it swells fast and dies away
// slowly.
void AddOwl(LoopSketch &loop, float at, float pan) {
	Sketch call(2.2f, 1);
	for (const auto &[start, length, loudness] :
		{std::array{0.0f, 0.42f, 0.8f}, std::array{0.85f, 0.16f, 0.6f}, std::array{1.1f, 0.75f, 1.0f}})
		for (const float partial : {1.0f, 2.0f, 3.0f}) {
			const float hz = 395 * partial;
			const float height = loudness / (partial * partial * partial);
			call.Add(Whistle{.at = start,
				.seconds = length,
				.hz = [=](float u) { return hz * (1 + 0.05f * Arch(u)) * (1 + 0.006f * Sine(6 * u * length)); },
				.loudness = [=](float u) { return height * std::pow(Arch(std::sqrt(u)), 1.3f); }});
		}
	loop.Add(call.samples, at, 0.25f, pan);
}

void ForestNight(LoopSketch &loop) {
	AddOwl(loop, 3.4f, -0.6f);
	AddOwl(loop, 13.9f, 0.5f);
	loop.Echo({.size = 1.2f, .damping = 0.5f, .feedback = 0.84f}, 0.55f);
	// The crickets get a sketch of their own because their echo is smaller than the owls'. It has
	// the length of the loop, so that places in both agree.
	LoopSketch crickets(loop.seconds, 5);
	AddCricket(crickets, 3900, 44, 0.5f, -0.7f);
	AddCricket(crickets, 4350, 38, 0.35f, 0.6f);
	AddCricket(crickets, 4700, 53, 0.2f, 0.1f);
	crickets.Echo({.size = 0.8f, .damping = 0.4f, .feedback = 0.7f}, 0.3f);
	loop.Add(crickets, 0.5f);
	// Added last, so that neither echo touches the wind.
	AddWind(loop, 0.6f, 0.55f, 0.02f);
}

const Loop forestNight{"aud_forest_ambience_night_0", 20, -26, ForestNight};

void Snow(LoopSketch &loop) {
	// A rustle of 0 leaves out the foliage.
	AddWind(loop, 0.25f, 0.8f, 0);
	// A thin whistle over the crust, and ice dust in the air.
	loop.Add(Bed{.band = Band::Middle,
		.q = 7,
		.hz = [](float u) { return 560 + 330 * Gusts(u, 0.3f); },
		.loudness = [](float u) { return 0.05f * std::pow(Gusts(u, 0.3f), 2.0f); }});
	// The phase differs from the whistle's, so the dust swells at other moments.
	loop.Add(Bed{.band = Band::Middle,
		.q = 0.8f,
		.hz = [](float u) { return 2600 + 1500 * Gusts(u, 0.8f); },
		.loudness = [](float u) { return 0.06f * std::pow(Gusts(u, 0.8f), 1.5f); }});
}

const Loop snow{"aud_snow_ambience_0", 20, -26, Snow};

void Desert(LoopSketch &loop) {
	// Wind and sand share the phase 0.45. The sand takes the cube of the gust, so at half a gust
	// it has only an eighth of its loudness.
	loop.Add(Bed{.q = 0.6f,
		.hz = [](float u) { return 360 + 330 * Gusts(u, 0.45f); },
		.loudness = [](float u) { return 0.25f + 0.6f * Gusts(u, 0.45f); }});
	// Sand that runs over the dunes with each gust.
	loop.Add(Bed{.band = Band::Middle,
		.q = 0.9f,
		.hz = [](float u) { return 4600 + 1600 * Gusts(u, 0.45f); },
		.loudness = [](float u) { return 0.22f * std::pow(Gusts(u, 0.45f), 3.0f); }});
	// A separate, faint layer with its own phase, which moves independently of the gusts above.
	loop.Add(Bed{.band = Band::Middle,
		.q = 2,
		.hz = [](float u) { return 850 + 400 * Gusts(u, 0.9f); },
		.loudness = [](float u) { return 0.05f * Gusts(u, 0.9f); }});
}

const Loop desert{"aud_desert_ambience_0", 20, -26, Desert};

void Rocky(LoopSketch &loop) {
	// Pebbles that jump down a slope.
	for (const float start : {1.7f, 6.2f, 8.9f, 14.3f, 17.8f}) {
		// Drawn once per slide, so that its pebbles come from one direction.
		const float pan = 0.8f * loop.dice.Noise();
		float at = start;
		float gap = loop.dice.Between(0.16f, 0.3f);
		// Each jump is weaker and follows sooner. Starting at 1 the loudness passes 0.08 after 8
		// jumps, starting at 0.5 after 6. The gaps of the longest slide add up to about 1.25
		// seconds, so the last one still fits into the loop.
		for (float loudness = loop.dice.Between(0.5f, 1); loudness > 0.08f; loudness *= 0.72f, gap *= 0.82f) {
			// The start in milliseconds and the drawn pitch make each pebble sound a little
			// different.
			Sketch pebble(0.05f, static_cast<std::uint32_t>(at * 1000), loop.dice.Between(0.9f, 1.2f));
			pebble.Add(Burst{.band = Band::Middle, .hz = 2300, .q = 2, .fade = 0.003f, .loudness = 0.5f});
			pebble.Ring(0.6f, {{920, 0.8f, 0.010f}, {1730, 0.7f, 0.008f}, {2890, 0.4f, 0.005f}});
			loop.Add(pebble.samples, at, loudness, pan);
			at += gap;
		}
	}
	// Only the pebbles echo. Wind and hum are added afterwards.
	loop.Echo({.size = 1.3f, .damping = 0.3f, .feedback = 0.84f}, 0.4f);
	AddWind(loop, 0.7f, 0.6f, 0);
	// The gaps between the rocks hum like bottles.
	for (const auto &[hz, phase] : {std::array{215.0f, 0.15f}, std::array{322.0f, 0.5f}, std::array{478.0f, 0.85f}})
		loop.Add(Bed{.band = Band::Middle,
			.q = 11,
			.hz = [=](float u) { return hz * (0.97f + 0.06f * Gusts(u, phase)); },
			.loudness = [=](float u) { return 0.07f * std::pow(Gusts(u, phase), 2.0f); }});
}

const Loop rocky{"aud_rocky_ambience", 20, -26, Rocky};

} // namespace

} // namespace forge
