// The sounds of fights: weapons, hits, deaths and the dash.
#include "sound/Clips.h"

namespace forge {

namespace {

// One blow, built from a gliding tone, a burst and a short middle band, and shared by Hit, Kill
// and BigKill. pitch scales every frequency and loudness every level, but the times stay as they
// are, so a deeper blow is not a longer one. It only adds to the sketch; the caller drives the
// sum.
void StrikeBody(Sketch &s, float at, float pitch, float loudness) {
	s.Add(Tone{.hz = 92 * pitch,
		.loudness = 0.4f * loudness,
		.fade = 0.042f,
		.at = at,
		.fromHz = 260 * pitch,
		.glide = 0.022f});
	s.Add(Burst{.hz = 1100 * pitch, .fade = 0.022f, .loudness = 2 * loudness, .at = at});
	// The middle band comes 2 ms after the other two parts, so a blow at 0.21 has it at 0.212.
	s.Add(Burst{.band = Band::Middle,
		.hz = 1900 * pitch,
		.q = 1.5f,
		.fade = 0.009f,
		.loudness = 2 * loudness,
		.at = at + 0.002f});
}

void Hit(Sketch &s) {
	StrikeBody(s, 0, 1, 1);
	s.Drive(1.8f);
}

// The pitches lie evenly around 1, at most a tenth up or down, so repeated hits differ but stay
// one sound.
const Effect hit{"aud_hit", {.seconds = 0.2f, .loudnessDb = -19, .pitches = {0.9f, 0.95f, 1, 1.05f, 1.1f}}, Hit};

void Kill(Sketch &s) {
	// A blow, a sinking last breath, then the body on the ground.
	StrikeBody(s, 0, 1, 0.8f);
	s.Add(Tone{.hz = 95, .loudness = 0.55f, .fade = 0.13f, .at = 0.01f, .rise = 0.01f, .fromHz = 520, .glide = 0.09f});
	// Both frequencies are twice those of the tone above, with the same glide, so the pair stays
	// an octave apart all the way down.
	s.Add(Tone{.hz = 190, .loudness = 0.22f, .fade = 0.1f, .at = 0.01f, .rise = 0.01f, .fromHz = 1040, .glide = 0.09f});
	s.Add(Burst{.band = Band::Middle,
		.hz = 300,
		.q = 1.2f,
		.fade = 0.1f,
		.loudness = 0.6f,
		.at = 0.01f,
		.rise = 0.01f,
		.fromHz = 1600,
		.glide = 0.08f});
	// The fall is the same blow made deeper and weaker: its tone goes from 208 to 73.6 Hz.
	StrikeBody(s, 0.21f, 0.8f, 0.6f);
	s.Drive(1.5f);
}

// The two pitches are 1.5 times apart, so the variants are easy to tell from each other.
const Effect kill{"aud_kill", {.seconds = 0.5f, .loudnessDb = -16, .pitches = {1.2f, 0.8f}}, Kill};

void BigKill(Sketch &s) {
	StrikeBody(s, 0, 0.8f, 1);
	// The partials are not whole multiples, which keeps them from blending into one clear note.
	// Dividing by the partial makes high ones quieter: 2.02 gives about 105 Hz at 0.25.
	for (const float partial : {1.0f, 2.02f, 2.97f, 4.1f})
		s.Add(Tone{.hz = 52 * partial,
			.loudness = 0.5f / partial,
			.fade = 0.4f,
			.at = 0.02f,
			.rise = 0.03f,
			.fromHz = 240 * partial,
			.glide = 0.28f});
	s.Add(Burst{.hz = 260, .fade = 0.42f, .loudness = 1.6f, .rise = 0.06f, .fromHz = 1500, .glide = 0.25f});
	for (const float at : {0.3f, 0.52f, 0.62f, 0.86f}) {
		// Later blows lose strength: the one at 0.3 gets a factor of 0.72, the one at 0.86 only
		// 0.38.
		const float weaker = std::exp(-at / 0.9f);
		// The drawn pitch stays below the 0.8 of the opening blow, so what follows is always
		// deeper.
		StrikeBody(s, at, s.dice.Between(0.55f, 0.75f), 1.3f * weaker);
	}
	// The grains start together with the first of the later blows and stop 0.25 s before the clip
	// ends.
	s.Add(Grains{.count = 50,
		.from = 0.3f,
		.to = 1.25f,
		.lowHz = 350,
		.highHz = 2400,
		.q = 2,
		.fade = 0.012f,
		.loudness = 0.7f,
		.weaken = 0.7f});
	s.Drive(1.3f);
	s.Echo(1.2f, 0.72f, 0.2f);
}

const Effect bigKill{"aud_big_kill", {.seconds = 1.5f, .loudnessDb = -13}, BigKill};

void Smash(Sketch &s) {
	s.Add(Burst{.band = Band::High, .hz = 1500, .q = 0.7f, .fade = 0.006f, .loudness = 0.6f});
	s.Add(Tone{.hz = 55, .loudness = 0.45f, .fade = 0.11f, .fromHz = 230, .glide = 0.035f});
	s.Add(Burst{.hz = 380, .fade = 0.085f, .loudness = 2.2f, .fromHz = 1800, .glide = 0.03f});
	s.Add(Grains{.count = 30,
		.from = 0.05f,
		.to = 0.46f,
		.lowHz = 450,
		.highHz = 2600,
		.q = 2.5f,
		.fade = 0.007f,
		.loudness = 0.9f,
		.weaken = 0.2f});
	s.Drive(1.6f);
}

const Effect smash{"aud_smash", {.seconds = 0.6f, .loudnessDb = -16}, Smash};

void Swing(Sketch &s) {
	// Bending u by 0.7 brings the middle of Arch forward: it is reached at u = 0.37, not 0.5. Arch
	// must not go below zero here, because std::pow gives no number for a negative base with a
	// broken exponent.
	const auto rush = [](float u) { return std::pow(Arch(std::pow(u, 0.7f)), 2.2f); };
	// With 0.95 the middle of Arch comes at u = 0.53, so the frequency gets there later than the
	// loudness does.
	const auto hz = [](float u) { return 450 + 2300 * std::pow(Arch(0.95f * u), 1.5f); };
	s.Add(Sweep{.seconds = 0.26f, .q = 2.2f, .hz = hz, .loudness = rush});
	// The second layer is built from the same two curves, so a change to hz or rush moves both
	// layers. The curves are captured by value and do not depend on the locals of Swing.
	s.Add(Sweep{.seconds = 0.26f,
		.q = 3,
		.hz = [=](float u) { return 2.3f * hz(u); },
		.loudness = [=](float u) { return 0.35f * rush(u); }});
}

const Effect swing{"aud_swing", {.seconds = 0.26f, .loudnessDb = -30}, Swing};

void Dash(Sketch &s) {
	// The loudness bends u more than the frequency does: they reach the middle of Arch at u = 0.21
	// and 0.31.
	s.Add(Sweep{.seconds = 0.25f,
		.q = 1.1f,
		.hz = [](float u) { return 500 + 1500 * Arch(std::pow(u, 0.6f)); },
		.loudness = [](float u) { return std::pow(Arch(std::pow(u, 0.45f)), 1.8f); }});
	s.Add(Burst{.hz = 350, .fade = 0.03f, .loudness = 0.6f, .rise = 0.006f});
}

const Effect dash{"aud_dash", {.seconds = 0.25f, .loudnessDb = -20}, Dash};

void Bow(Sketch &s) {
	s.Add(Burst{.band = Band::Middle, .hz = 1700, .q = 1.3f, .fade = 0.006f, .loudness = 0.8f});
	// A plucked string starts a little too high.
	constexpr float string = 172;
	// Counting starts at 1 because the number divides the loudness and the fade. Higher partials
	// are quieter and shorter: the fourth slides from 750 to 688 Hz, with loudness 0.23 and half
	// the fade of the first.
	for (int i = 1; i <= 7; i++) {
		const auto partial = static_cast<float>(i);
		s.Add(Tone{.hz = string * partial,
			.loudness = 0.7f / std::pow(partial, 0.8f),
			.fade = 0.085f / std::sqrt(partial),
			.fromHz = string * partial * 1.09f,
			.glide = 0.03f});
	}
	// This layer falls from 3200 to 1600 Hz and is over at 0.17, half way through the clip.
	s.Add(Sweep{.at = 0.01f,
		.seconds = 0.16f,
		.q = 1.5f,
		.hz = [](float u) { return 3200 - 1600 * u; },
		.loudness = [](float u) { return 0.3f * Arch(std::sqrt(u)); }});
}

const Effect bow{"aud_bow", {.seconds = 0.35f, .loudnessDb = -19}, Bow};

void ArrowImpact(Sketch &s) {
	s.Add(Burst{.band = Band::High, .hz = 1800, .q = 0.8f, .fade = 0.003f, .loudness = 0.8f});
	s.Add(Burst{.hz = 1500, .fade = 0.010f, .loudness = 1.2f});
	s.Ring(0.8f, {{255, 1, 0.034f}, {540, 0.7f, 0.022f}, {930, 0.4f, 0.012f}});
	// The shaft trembles.
	for (const float at : {0.02f, 0.047f, 0.074f, 0.101f})
		s.Add(Tone{.hz = 410, .loudness = 0.35f * std::exp(-at / 0.05f), .fade = 0.009f, .at = at, .rise = 0.003f});
}

const Effect arrowImpact{"aud_arrow_impact", {.seconds = 0.2f, .loudnessDb = -20}, ArrowImpact};

void BulletImpact(Sketch &s) {
	s.Add(Burst{.band = Band::High, .hz = 2800, .q = 0.8f, .fade = 0.004f, .loudness = 1});
	s.Add(Burst{.hz = 1600, .fade = 0.012f, .loudness = 1});
	// The higher a partial, the quieter and shorter it is.
	s.Ring(0.4f, {{880, 0.9f, 0.020f}, {1510, 0.8f, 0.016f}, {2640, 0.6f, 0.012f}, {3900, 0.4f, 0.008f}});
	s.Add(Grains{.count = 12,
		.from = 0.015f,
		.to = 0.14f,
		.lowHz = 2400,
		.highHz = 6000,
		.fade = 0.003f,
		.loudness = 0.7f,
		.weaken = 0.06f});
}

const Effect bulletImpact{"aud_bullet_impact", {.seconds = 0.2f, .loudnessDb = -20}, BulletImpact};

void Gunfire(Sketch &s) {
	s.Add(Burst{.band = Band::High, .hz = 1800, .q = 0.7f, .fade = 0.003f, .loudness = 1.2f});
	s.Add(Burst{.hz = 700, .fade = 0.030f, .loudness = 3, .fromHz = 5000, .glide = 0.012f});
	s.Add(Tone{.hz = 62, .loudness = 0.4f, .fade = 0.05f, .fromHz = 260, .glide = 0.018f});
	// This tail starts at 0.012, just when the glide of the loud burst above has ended.
	s.Add(Burst{.hz = 1100, .fade = 0.085f, .loudness = 0.35f, .at = 0.012f, .rise = 0.01f});
	s.Drive(2.2f);
}

const Effect gunfire{"aud_gunfire", {.seconds = 0.5f, .loudnessDb = -15}, Gunfire};

} // namespace

} // namespace forge
