// Spells, and the small bright sounds of a reward.
#include "sound/Clips.h"

#include <array>

namespace forge {

namespace {

// Two semitones between the variants.
const std::vector<float> wholeTones{1, 1.12246f, 1.25992f};

void ItemPick(Sketch &s) {
	// Each array holds frequency, loudness and start. All values must be floats, since std::array
	// takes its one element type from them. The second note is 1.5 times as high and starts 55 ms
	// later.
	for (const auto &[hz, loudness, at] : {std::array{330.0f, 1.0f, 0.0f}, std::array{495.0f, 0.7f, 0.055f}}) {
		s.Add(Tone{.hz = hz * 2.2f,
			.loudness = loudness,
			.fade = 0.022f,
			.at = at,
			.rise = 0.002f,
			.fromHz = hz,
			.glide = 0.018f});
		// Twice the frequencies of the tone above with the same times, so it stays an octave
		// higher and only adds brightness. The first note pairs 330 to 726 Hz with 660 to 1452 Hz.
		s.Add(Tone{.hz = hz * 4.4f,
			.loudness = 0.18f * loudness,
			.fade = 0.022f,
			.at = at,
			.rise = 0.002f,
			.fromHz = hz * 2,
			.glide = 0.018f});
	}
}

// wholeTones has to be defined above its users, because objects like these are initialised in the
// order they stand in the file.
const Effect itemPick{"aud_item_pick", {.seconds = 0.16f, .loudnessDb = -20, .pitches = wholeTones}, ItemPick};

void ExpPick(Sketch &s) {
	// The second note, about a fifth higher, comes at 0.03 together with its own octave.
	s.Ring(
		1, {{1175, 0.8f, 0.022f, 0, 0.002f}, {1760, 1, 0.030f, 0.03f, 0.002f}, {3520, 0.15f, 0.016f, 0.03f, 0.002f}});
}

const Effect expPick{"aud_exp_pick", {.seconds = 0.15f, .loudnessDb = -24, .pitches = wholeTones}, ExpPick};

// One bell note of four partials, used for each note of ExpUpgrade. The upper ones are slightly
// off whole multiples and fade sooner: with a fade of 0.24 the highest gets 0.036.
void Chime(Sketch &s, float at, float hz, float fade, float loudness) {
	s.Ring(loudness,
		{{hz, 1, fade, at, 0.002f}, {hz * 2.005f, 0.35f, fade * 0.6f, at, 0.002f},
			{hz * 3.01f, 0.18f, fade * 0.35f, at, 0.002f}, {hz * 5.4f, 0.08f, fade * 0.15f, at, 0.001f}});
}

void ExpUpgrade(Sketch &s) {
	// G, C, E, G, and then the next C together with the E.
	Chime(s, 0, 392, 0.12f, 0.7f);
	Chime(s, 0.09f, 523.3f, 0.13f, 0.75f);
	Chime(s, 0.18f, 659.3f, 0.14f, 0.8f);
	Chime(s, 0.27f, 784, 0.16f, 0.85f);
	// The last step is 0.13 instead of 0.09, and this note is the loudest and fades slowest, so
	// the tune comes to rest on it.
	Chime(s, 0.4f, 1046.5f, 0.24f, 1);
	Chime(s, 0.4f, 659.3f, 0.24f, 0.5f);
	s.Add(
		Drops{.count = 12, .from = 0.42f, .to = 0.8f, .lowHz = 2600, .highHz = 5200, .fade = 0.03f, .loudness = 0.09f});
	s.Echo(0.9f, 0.72f, 0.2f);
}

const Effect expUpgrade{"aud_exp_upgrade", {.seconds = 1.2f, .loudnessDb = -18}, ExpUpgrade};

void MagicCast(Sketch &s) {
	s.Add(Tone{.hz = 620, .loudness = 0.8f, .fade = 0.07f, .rise = 0.003f, .fromHz = 1900, .glide = 0.05f});
	s.Add(Tone{.hz = 935, .loudness = 0.45f, .fade = 0.06f, .rise = 0.003f, .fromHz = 2900, .glide = 0.045f});
	// The loudness is at full strength after a fifteenth of the sweep, then sinks with the square
	// of what is left: at u = 0.5 it is 0.125, at the end zero.
	s.Add(Sweep{.seconds = 0.22f,
		.q = 2,
		.hz = [](float u) { return 4200 - 2600 * u; },
		.loudness = [](float u) { return 0.5f * std::min(1.0f, u * 15) * (1 - u) * (1 - u); }});
	s.Add(Drops{.count = 12,
		.from = 0.02f,
		.to = 0.26f,
		.lowHz = 2000,
		.highHz = 5000,
		.fade = 0.022f,
		.loudness = 0.22f,
		.weaken = 0.15f});
	s.Echo(0.6f, 0.6f, 0.18f);
}

const Effect magicCast{"aud_magic_cast", {.seconds = 0.4f, .loudnessDb = -18}, MagicCast};

void SpawnCast(Sketch &s) {
	// The spell gathers, then bursts open.
	constexpr float burst = 0.16f;
	// The sweep lasts exactly until the burst, and both its curves climb with u squared, so it is
	// loudest and highest, at 2700 Hz, at that moment. Changing the constant moves the parts below
	// as well, but not the end of the drops at 0.6.
	s.Add(Sweep{.seconds = burst,
		.q = 2.5f,
		.hz = [](float u) { return 500 + 2200 * u * u; },
		.loudness = [](float u) { return 0.5f * u * u; }});
	s.Add(Tone{.hz = 110, .loudness = 0.9f, .fade = 0.09f, .at = burst, .rise = 0.002f, .fromHz = 420, .glide = 0.05f});
	s.Add(Burst{.hz = 700, .fade = 0.08f, .loudness = 1, .at = burst, .rise = 0.002f, .fromHz = 4000, .glide = 0.04f});
	// Each note starts half as high again and sinks into place within 50 ms: 440 begins at 660.
	for (const float hz : {293.7f, 440.0f, 622.3f, 880.0f})
		s.Add(Tone{.hz = hz,
			.loudness = 0.3f,
			.fade = 0.16f,
			.at = burst,
			.rise = 0.008f,
			.fromHz = hz * 1.5f,
			.glide = 0.05f});
	s.Add(Drops{.count = 22,
		.from = burst,
		.to = 0.6f,
		.lowHz = 1600,
		.highHz = 4600,
		.fade = 0.03f,
		.loudness = 0.2f,
		.weaken = 0.35f});
	s.Echo(1, 0.7f, 0.22f);
}

const Effect spawnCast{"aud_spawn_cast", {.seconds = 0.8f, .loudnessDb = -17}, SpawnCast};

} // namespace

} // namespace forge
