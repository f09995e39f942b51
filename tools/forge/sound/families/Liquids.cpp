// Water, food and drink, and breaking glass.
#include "sound/Clips.h"

namespace forge {

namespace {

void WaterHit(Sketch &s) {
	// This burst glides upwards, from 700 to 1500 Hz, while the blows in a fight glide down.
	s.Add(Burst{.band = Band::Middle,
		.hz = 1500,
		.q = 0.8f,
		.fade = 0.022f,
		.loudness = 0.9f,
		.rise = 0.003f,
		.fromHz = 700,
		.glide = 0.02f});
	s.Add(Burst{
		.band = Band::High, .hz = 3600, .q = 0.7f, .fade = 0.025f, .loudness = 0.12f, .at = 0.01f, .rise = 0.01f});
	s.Add(Drops{.count = 10,
		.from = 0.01f,
		.to = 0.14f,
		.lowHz = 500,
		.highHz = 2000,
		.rising = 0.5f,
		.fade = 0.012f,
		.loudness = 0.45f,
		.weaken = 0.1f});
}

const Effect waterHit{
	"aud_water_hit", {.seconds = 0.2f, .loudnessDb = -25, .pitches = {0.9f, 0.95f, 1, 1.05f, 1.1f}}, WaterHit};

void WaterBreak(Sketch &s) {
	s.Add(Burst{.hz = 600, .fade = 0.05f, .loudness = 1.3f, .rise = 0.004f});
	s.Add(Burst{.band = Band::Middle,
		.hz = 2100,
		.q = 0.7f,
		.fade = 0.09f,
		.loudness = 0.9f,
		.at = 0.015f,
		.rise = 0.02f,
		.fromHz = 900,
		.glide = 0.05f});
	// The drops begin after both bursts have started and go on to 0.42, long after the bursts have
	// faded.
	s.Add(Drops{.count = 34,
		.from = 0.03f,
		.to = 0.42f,
		.lowHz = 350,
		.highHz = 2200,
		.rising = 0.6f,
		.fade = 0.016f,
		.loudness = 0.5f,
		.weaken = 0.2f});
}

const Effect waterBreak{"aud_water_break", {.seconds = 0.5f, .loudnessDb = -18}, WaterBreak};

void BottleFill(Sketch &s) {
	// The less air is left, the higher the bottle sounds.
	const auto air = [](float u) { return 480 + 900 * u * u; };
	// The flow swells over the first twelfth and dies away over the last eighth: u = 0.05 gives
	// 0.6, u = 0.95 gives 0.4. It is zero at both ends, so the layers start and stop without a
	// click.
	const auto stream = [](float u) { return std::min({1.0f, u * 12, (1 - u) * 8}); };
	s.Add(Sweep{.seconds = 0.78f, .q = 5, .hz = air, .loudness = [=](float u) { return 0.35f * stream(u); }});
	s.Add(Sweep{.seconds = 0.78f,
		.q = 0.8f,
		.hz = [](float u) { return 2300 + 900 * u; },
		.loudness = [=](float u) { return 0.14f * stream(u); }});
	for (int i = 0; i < 30; i++) {
		// Each bubble gets its own slot of 1/31 and a random place in it, so they keep their order
		// and leave no long gaps. u stays below 0.97, which puts the last start before 0.7.
		const float u = (static_cast<float>(i) + s.dice.Between(0, 1)) / 31;
		// Following the air curve makes the bubbles climb with the bottle; each then slides up by
		// a factor of 1.4.
		const float hz = air(u) * s.dice.Between(0.8f, 1.5f);
		s.Add(Tone{.hz = hz * 1.4f,
			.loudness = 0.6f * s.dice.Between(0.4f, 1),
			.fade = 0.014f,
			.at = 0.02f + 0.7f * u,
			.rise = 0.002f,
			.fromHz = hz});
	}
}

const Effect bottleFill{"aud_bottle_fill", {.seconds = 0.8f, .loudnessDb = -20}, BottleFill};

void Drink(Sketch &s) {
	// Variant 0 has two gulps and variant 1 has three.
	const int gulps = 2 + s.variant;
	for (int i = 0; i < gulps; i++) {
		// The gulps share the same 0.52 s however many there are: two start at 0.01 and 0.27,
		// three at about 0.01, 0.18 and 0.36. The casts keep the division from dropping its
		// fraction.
		const float at = 0.01f + 0.52f * static_cast<float>(i) / static_cast<float>(gulps);
		const float depth = 1 - 0.07f * static_cast<float>(i);
		s.Add(
			Tone{.hz = 230 * depth, .loudness = 0.9f, .fade = 0.026f, .at = at, .rise = 0.004f, .fromHz = 520 * depth});
		// The first tone of a gulp falls, and this one rises 70 ms later. Both are scaled by
		// depth, so each gulp is 0.07 lower than the one before.
		s.Add(Tone{.hz = 640 * depth,
			.loudness = 0.7f,
			.fade = 0.022f,
			.at = at + 0.07f,
			.rise = 0.005f,
			.fromHz = 250 * depth});
		s.Add(Burst{
			.band = Band::Middle, .hz = 900, .q = 1.5f, .fade = 0.018f, .loudness = 0.5f, .at = at, .rise = 0.004f});
		s.Add(Drops{.count = 4,
			.from = at + 0.02f,
			.to = at + 0.12f,
			.lowHz = 500,
			.highHz = 1100,
			.rising = 0.5f,
			.fade = 0.009f,
			.loudness = 0.3f});
	}
}

const Effect drink{"aud_drink", {.seconds = 0.6f, .loudnessDb = -20, .pitches = {1, 1.12f}}, Drink};

void Eat(Sketch &s) {
	// Both pitches of this effect are 1, so the variants differ only through this flag.
	const bool crunchy = s.variant == 1;
	for (int bite = 0; bite < 3; bite++) {
		const float at = 0.155f * static_cast<float>(bite);
		// The three bites have strengths 1, 0.78 and 0.56.
		const float weaker = 1 - 0.22f * static_cast<float>(bite);
		s.Add(
			Burst{.hz = crunchy ? 700.0f : 480.0f, .fade = 0.02f, .loudness = 1.1f * weaker, .at = at, .rise = 0.004f});
		// Crunchy food gets more grains in less time, and they are higher, shorter and sharper: 16
		// within 0.06 s against 9 within 0.085 s.
		s.Add(Grains{.count = crunchy ? 16 : 9,
			.from = at,
			.to = at + (crunchy ? 0.06f : 0.085f),
			.lowHz = crunchy ? 1300.0f : 500.0f,
			.highHz = crunchy ? 4300.0f : 1500.0f,
			.q = 2.2f,
			.fade = crunchy ? 0.004f : 0.010f,
			.loudness = 0.9f * weaker,
			.rise = crunchy ? 0.0005f : 0.004f});
	}
}

const Effect eat{"aud_eat", {.seconds = 0.5f, .loudnessDb = -21, .pitches = {1, 1}}, Eat};

void GlassBreak(Sketch &s) {
	s.Add(Burst{.band = Band::High, .hz = 2600, .q = 0.8f, .fade = 0.007f, .loudness = 0.8f});
	s.Ring(0.5f, {{1240, 0.8f, 0.020f}, {2180, 0.8f, 0.030f}, {3420, 0.6f, 0.026f}, {5130, 0.4f, 0.018f}});
	// These splinters ring for longer, with a fade of 0.024; the grains below fade in 0.003 and
	// give only the crackle.
	s.Add(Drops{.count = 30,
		.from = 0.01f,
		.to = 0.4f,
		.lowHz = 1900,
		.highHz = 7200,
		.fade = 0.024f,
		.loudness = 0.42f,
		.weaken = 0.16f});
	s.Add(Grains{.count = 16,
		.from = 0.02f,
		.to = 0.3f,
		.lowHz = 3000,
		.highHz = 8000,
		.fade = 0.003f,
		.loudness = 0.5f,
		.weaken = 0.12f});
}

const Effect glassBreak{"aud_glass_break", {.seconds = 0.5f, .loudnessDb = -19}, GlassBreak};

} // namespace

} // namespace forge
