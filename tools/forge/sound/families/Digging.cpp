// The sounds of the ground. Except on rock, hits are soft, because steps play the same clips.
#include "sound/Clips.h"

namespace forge {

namespace {

// A burst of high noise for the blow, a ring for the stone, a low thud below, and crumbs that
// follow from 0.02 seconds on.
void RockHit(Sketch &s) {
	s.Add(Burst{.band = Band::High, .hz = 2600, .q = 0.8f, .fade = 0.006f, .loudness = 1});
	// Each entry is a frequency, a loudness and a fade. Higher partials die sooner, as they do in
	// real stone.
	s.Ring(0.65f,
		{{640, 0.55f, 0.028f}, {973, 0.6f, 0.024f}, {1427, 0.55f, 0.018f}, {2030, 0.5f, 0.012f}, {2750, 0.4f, 0.008f}});
	s.Add(Tone{.hz = 85, .loudness = 0.25f, .fade = 0.028f, .fromHz = 170, .glide = 0.020f});
	s.Add(Grains{
		.count = 8, .from = 0.02f, .to = 0.15f, .lowHz = 1800, .highHz = 4500, .loudness = 0.9f, .weaken = 0.07f});
}

const Effect rockHit{"aud_rock_hit", {.seconds = 0.22f, .loudnessDb = -19, .pitches = {0.9f, 1.1f}}, RockHit};

// Lower and longer than the hit: the ring starts at 410 instead of 640 Hz, and the low noise
// carries most of the weight.
void RockBreak(Sketch &s) {
	s.Add(Burst{.band = Band::High, .hz = 2000, .q = 0.8f, .fade = 0.007f, .loudness = 0.7f});
	s.Add(Burst{.hz = 1300, .fade = 0.035f, .loudness = 1.2f});
	s.Ring(0.5f, {{410, 0.9f, 0.045f}, {655, 0.7f, 0.032f}, {1010, 0.5f, 0.022f}, {1630, 0.35f, 0.014f}});
	s.Add(Tone{.hz = 70, .loudness = 0.45f, .fade = 0.045f, .fromHz = 190, .glide = 0.025f});
	// The rock splits in two, then the crumbs fall.
	s.Add(Burst{.band = Band::Middle, .hz = 1500, .q = 1.5f, .fade = 0.012f, .loudness = 0.8f, .at = 0.055f});
	s.Add(
		Grains{.count = 26, .from = 0.03f, .to = 0.33f, .lowHz = 700, .highHz = 3600, .fade = 0.006f, .weaken = 0.14f});
}

const Effect rockBreak{"aud_rock_break", {.seconds = 0.4f, .loudnessDb = -17}, RockBreak};

void RockRoll(Sketch &s) {
	// Loudness over the whole roll, with u from 0 to 1. It is full after an eighth (0.25 seconds)
	// and falls from about 0.55 (1.1 seconds) down to 0 at the end. Rumble, bumps and pebbles all
	// use it, so they swell and die together.
	const auto path = [](float u) { return std::min({1.0f, u * 8, (1 - u) * 2.2f}); };
	s.Add(Sweep{.seconds = 2,
		.band = Band::Low,
		.q = 0.8f,
		.hz = [](float u) { return 420 - 160 * u; },
		.loudness = [=](float u) { return 1.1f * path(u); }});
	// Every turn of the rock has its bumps, which come more and more slowly.
	int bump = 0;
	// The gap grows from about 0.1 seconds at the start to about 0.17 at the end. The limit 1.85
	// leaves the last bump time to fade within the 2 seconds.
	for (float at = 0.01f; at < 1.85f; at += 0.095f + 0.035f * at + s.dice.Between(0, 0.02f), bump++) {
		// Every third bump is strong, so that the rock seems to turn unevenly. Dividing by 2 turns
		// seconds into the 0 to 1 that path expects.
		const float height = path(at / 2) * (bump % 3 == 0 ? 1 : 0.55f) * s.dice.Between(0.7f, 1);
		s.Add(Tone{.hz = 105, .loudness = 0.9f * height, .fade = 0.05f, .at = at, .rise = 0.006f, .fromHz = 210});
		s.Add(Burst{.hz = 800, .fade = 0.022f, .loudness = 1.5f * height, .at = at, .rise = 0.004f});
	}
	for (int i = 0; i < 90; i++) {
		// Drawn before the burst, because its loudness depends on the time.
		const float at = s.dice.Between(0.02f, 1.8f);
		s.Add(Burst{.band = Band::Middle,
			.hz = s.dice.Between(800, 3200),
			.q = 2.5f,
			.fade = 0.005f,
			.loudness = 0.6f * path(at / 2) * s.dice.Between(0.3f, 1),
			.at = at});
	}
}

const Effect rockRoll{"aud_rock_roll", {.seconds = 2, .loudnessDb = -18}, RockRoll};

void RockStep(Sketch &s) {
	s.Add(Burst{.hz = 1900, .fade = 0.007f, .loudness = 1.1f, .rise = 0.001f});
	// Lower and shorter partials than those of the hit, so that a step sounds dull and does not
	// ring.
	s.Ring(0.45f, {{340, 0.9f, 0.016f}, {610, 0.7f, 0.012f}, {1120, 0.4f, 0.007f}});
	s.Add(Grains{.count = 5,
		.from = 0.015f,
		.to = 0.08f,
		.lowHz = 1900,
		.highHz = 4200,
		.q = 2,
		.loudness = 0.3f,
		.rise = 0.002f});
}

// A step is 6 dB quieter than a hit on rock, which is about half the amplitude.
const Effect rockStep{"aud_rock_step",
	{.seconds = 0.15f, .loudnessDb = -25, .pitches = {0.9f, 0.94f, 0.98f, 1.02f, 1.06f, 1.1f}}, RockStep};

// No ring here, only noise with slow rises, since soft ground has neither a clear pitch nor a
// sharp edge.
void GrassHit(Sketch &s) {
	s.Add(Burst{.hz = 420, .fade = 0.018f, .loudness = 1.1f, .rise = 0.003f});
	s.Add(Burst{.band = Band::Middle, .hz = 2500, .q = 0.7f, .fade = 0.028f, .loudness = 0.22f, .rise = 0.008f});
	s.Add(Grains{.count = 16,
		.from = 0,
		.to = 0.1f,
		.lowHz = 1500,
		.highHz = 4600,
		.q = 1.6f,
		.fade = 0.007f,
		.loudness = 0.4f,
		.rise = 0.003f,
		.weaken = 0.08f});
}

const Effect grassHit{"aud_grass_hit",
	{.seconds = 0.15f, .loudnessDb = -25, .pitches = {0.9f, 0.93f, 0.97f, 1, 1.03f, 1.07f, 1.1f}}, GrassHit};

void GrassBreak(Sketch &s) {
	// Roots tear in quick succession, then the soil drops.
	s.Add(Grains{.count = 18,
		.from = 0,
		.to = 0.09f,
		.lowHz = 1300,
		.highHz = 4200,
		.q = 2,
		.fade = 0.005f,
		.loudness = 0.6f,
		.rise = 0.001f});
	// Noise and tone start together at 0.05 seconds, so that they are heard as one thud while the
	// last roots still tear.
	s.Add(Burst{.hz = 650, .fade = 0.035f, .loudness = 1.6f, .at = 0.05f, .rise = 0.004f});
	s.Add(Tone{.hz = 82, .loudness = 0.6f, .fade = 0.035f, .at = 0.05f, .fromHz = 170});
	// Loose crumbs, which begin just after the thud and grow weaker.
	s.Add(Grains{.count = 20,
		.from = 0.08f,
		.to = 0.28f,
		.lowHz = 500,
		.highHz = 2600,
		.q = 2,
		.fade = 0.007f,
		.loudness = 0.6f,
		.rise = 0.002f,
		.weaken = 0.12f});
}

const Effect grassBreak{
	"aud_grass_break", {.seconds = 0.35f, .loudnessDb = -20, .pitches = {0.9f, 1, 1.1f}}, GrassBreak};

// Grains so small that they blur into a hiss.
void PourSand(Sketch &s, float seconds, float loudness) {
	// The hiss reaches its peak after a ninth of the time and then sinks along a curve, while its
	// pitch falls from 3000 to 1800 Hz.
	s.Add(Sweep{.seconds = seconds,
		.band = Band::Middle,
		.q = 0.9f,
		.hz = [](float u) { return 3000 - 1200 * u; },
		.loudness = [=](float u) { return loudness * std::min(1.0f, u * 9) * std::pow(1 - u, 2.2f); }});
	// The number follows the length, so the density stays the same: 25 grains for 0.14 seconds, 68
	// for 0.38. They stop at 80% of the time, before the hiss has quite gone.
	s.Add(Grains{.count = static_cast<int>(seconds * 180),
		.from = 0,
		.to = seconds * 0.8f,
		.lowHz = 1900,
		.highHz = 5200,
		.q = 2.5f,
		.fade = 0.002f,
		.loudness = loudness,
		.weaken = seconds * 0.4f});
}

// The pouring lasts 0.14 seconds and so just fits into the clip of 0.15.
void SandHit(Sketch &s) {
	s.Add(Burst{.hz = 520, .fade = 0.014f, .loudness = 0.9f, .rise = 0.003f});
	PourSand(s, 0.14f, 0.5f);
}

const Effect sandHit{
	"aud_sand_hit", {.seconds = 0.15f, .loudnessDb = -26, .pitches = {0.9f, 0.95f, 1, 1.05f, 1.1f}}, SandHit};

// The same pouring as in the hit but longer, under a heavier thump and a low tone.
void SandBreak(Sketch &s) {
	s.Add(Burst{.hz = 480, .fade = 0.035f, .loudness = 1.8f, .rise = 0.004f});
	s.Add(Tone{.hz = 85, .loudness = 0.5f, .fade = 0.03f, .fromHz = 150});
	PourSand(s, 0.38f, 0.6f);
}

const Effect sandBreak{"aud_sand_break", {.seconds = 0.4f, .loudnessDb = -20, .pitches = {0.9f, 1.1f}}, SandBreak};

// Packed snow gives way in small jerks and swallows high notes.
void CrunchSnow(Sketch &s, int jerks, float seconds, float loudness) {
	for (int i = 0; i < jerks; i++) {
		// Each jerk falls into the first 70% of its own slot. So they keep their order and a small
		// distance, yet do not tick evenly. With 11 jerks in 0.1 seconds a slot is 9 ms long, and
		// at least 2.7 ms separate two starts.
		const float at = seconds * (static_cast<float>(i) + s.dice.Between(0, 0.7f)) / static_cast<float>(jerks);
		// The jerks get weaker over time, down to 40% near the end.
		s.Add(Burst{.band = Band::Middle,
			.hz = s.dice.Between(650, 1900),
			.q = 1.7f,
			.fade = 0.006f,
			.loudness = loudness * s.dice.Between(0.5f, 1) * (1 - 0.6f * at / seconds),
			.at = at,
			.rise = 0.002f});
	}
}

// Hit and break have nearly the same density of jerks, about 100 per second. The break differs by
// its length, its loudness and the low tone.
void SnowHit(Sketch &s) {
	s.Add(Burst{.hz = 330, .fade = 0.022f, .loudness = 1.3f, .rise = 0.004f});
	CrunchSnow(s, 11, 0.1f, 0.8f);
}

const Effect snowHit{"aud_snow_hit",
	{.seconds = 0.15f, .loudnessDb = -25, .pitches = {0.9f, 0.94f, 0.98f, 1.02f, 1.06f, 1.1f}}, SnowHit};

void SnowBreak(Sketch &s) {
	s.Add(Burst{.hz = 420, .fade = 0.04f, .loudness = 2, .rise = 0.003f});
	s.Add(Tone{.hz = 88, .loudness = 0.6f, .fade = 0.035f, .fromHz = 180});
	CrunchSnow(s, 26, 0.26f, 1.1f);
}

const Effect snowBreak{"aud_snow_break", {.seconds = 0.35f, .loudnessDb = -20, .pitches = {0.9f, 1.1f}}, SnowBreak};

// There is no low tone, and the partials begin at 1180 Hz, far above those of rock, which makes
// the ice sound thin and hard.
void IceHit(Sketch &s) {
	s.Add(Burst{.band = Band::High, .hz = 3200, .q = 0.7f, .fade = 0.002f, .loudness = 0.5f});
	s.Add(Burst{.hz = 900, .fade = 0.009f, .loudness = 0.7f});
	s.Ring(0.5f, {{1180, 0.7f, 0.024f}, {2090, 0.7f, 0.020f}, {3310, 0.45f, 0.014f}, {4870, 0.25f, 0.008f}});
}

const Effect iceHit{
	"aud_ice_hit", {.seconds = 0.15f, .loudnessDb = -25, .pitches = {0.9f, 0.95f, 1, 1.05f, 1.1f}}, IceHit};

void IceBreak(Sketch &s) {
	// A crack runs through the sheet in leaps.
	for (const float at : {0.0f, 0.035f, 0.06f, 0.13f}) {
		// Later leaps are weaker: 1, 0.84, 0.73 and 0.42. The factor would turn negative for a
		// leap after 0.22 seconds.
		const float weaker = 1 - 4.5f * at;
		s.Add(Burst{.band = Band::High, .hz = 2400, .q = 0.8f, .fade = 0.004f, .loudness = 0.7f * weaker, .at = at});
		// New frequencies for each leap, so that the crack does not repeat one note. The three
		// ranges do not overlap, and the last number of each entry delays it to the leap.
		s.Ring(0.4f * weaker,
			{{s.dice.Between(700, 1000), 0.9f, 0.028f, at}, {s.dice.Between(1500, 2200), 0.7f, 0.022f, at},
				{s.dice.Between(2900, 3900), 0.5f, 0.014f, at}});
	}
	s.Add(Tone{.hz = 95, .loudness = 0.35f, .fade = 0.03f, .fromHz = 240});
	// Splinters that tinkle from 0.08 seconds on, so they already sound during the last leap.
	s.Add(Drops{.count = 14,
		.from = 0.08f,
		.to = 0.36f,
		.lowHz = 2200,
		.highHz = 6200,
		.fade = 0.014f,
		.loudness = 0.3f,
		.weaken = 0.16f});
}

const Effect iceBreak{"aud_ice_break", {.seconds = 0.45f, .loudnessDb = -19, .pitches = {0.9f, 1.1f}}, IceBreak};

} // namespace

} // namespace forge
