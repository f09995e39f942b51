// Wood that is struck, split or joined; doors, chests and roots.
#include "sound/Clips.h"

namespace forge {

namespace {

// One knock on wood, used for hits, breaking, crafting and roots. pitch moves the partials and the
// middle band, but not the click at 3200 Hz, so the attack stays equally sharp on large and small
// pieces.
void Knock(Sketch &s, float at, float pitch, float loudness) {
	s.Add(Burst{.hz = 3200, .fade = 0.003f, .loudness = 0.9f * loudness, .at = at});
	s.Ring(0.8f * loudness,
		{{196 * pitch, 1, 0.060f, at}, {402 * pitch, 0.7f, 0.042f, at}, {688 * pitch, 0.5f, 0.024f, at},
			{1090 * pitch, 0.35f, 0.013f, at}});
	s.Add(Burst{.band = Band::Middle,
		.hz = 900 * pitch,
		.q = 1.2f,
		.fade = 0.018f,
		.loudness = 1.1f * loudness,
		.at = at + 0.001f});
}

// A click and, 12 ms later, the answer of the wood. There is no pitch, so doors, chests and
// crafting share the same latch and differ only in loudness.
void Latch(Sketch &s, float at, float loudness) {
	s.Add(Burst{.band = Band::Middle, .hz = 2400, .q = 2, .fade = 0.004f, .loudness = 0.9f * loudness, .at = at});
	s.Ring(0.5f * loudness, {{310, 1, 0.020f, at + 0.012f}, {820, 0.8f, 0.012f, at + 0.012f}});
}

void WoodHit(Sketch &s) {
	Knock(s, 0, 1, 1);
	s.Add(Grains{.count = 4,
		.from = 0.02f,
		.to = 0.09f,
		.lowHz = 1500,
		.highHz = 2600,
		.q = 4,
		.fade = 0.003f,
		.loudness = 0.5f});
}

const Effect woodHit{
	"aud_wood_hit", {.seconds = 0.24f, .loudnessDb = -22, .pitches = {0.9f, 0.95f, 1, 1.05f, 1.1f}}, WoodHit};

void WoodBreak(Sketch &s) {
	// Fibres snap one after the other, each with a small knock of its own.
	Knock(s, 0, 0.85f, 1);
	// The snaps are all higher than the opening knock and get weaker: the one at 0.028 has
	// loudness 0.59, the one at 0.19 only 0.15.
	for (const float at : {0.028f, 0.05f, 0.085f, 0.135f, 0.19f})
		Knock(s, at, s.dice.Between(1.3f, 2.4f), 0.75f * std::exp(-at / 0.12f));
	s.Add(Grains{.count = 30,
		.from = 0.01f,
		.to = 0.3f,
		.lowHz = 1200,
		.highHz = 4200,
		.q = 4,
		.fade = 0.004f,
		.loudness = 1.1f,
		.weaken = 0.11f});
}

const Effect woodBreak{"aud_wood_break", {.seconds = 0.4f, .loudnessDb = -17}, WoodBreak};

void Craft(Sketch &s) {
	// Variant 0 knocks at 0 and 0.15, variant 1 at 0, 0.1 and 0.2. The knocks share 0.3 s, so the
	// last one always comes before the sliding at 0.29. Each is a little higher than the one
	// before, and only the last has full loudness.
	const int knocks = 2 + s.variant;
	for (int i = 0; i < knocks; i++)
		Knock(s, static_cast<float>(i) * 0.3f / static_cast<float>(knocks), 1.25f + 0.1f * static_cast<float>(i),
			i == knocks - 1 ? 1 : 0.75f);
	// The parts slide into each other.
	s.Add(Sweep{.at = 0.29f,
		.seconds = 0.1f,
		.q = 1.5f,
		.hz = [](float u) { return 1500 + 1400 * u; },
		.loudness = [](float u) { return 0.35f * u * (1 - u) * 4; }});
	// The latch closes just before the slide ends at 0.39, so there is no gap between them.
	Latch(s, 0.385f, 0.6f);
}

const Effect craft{"aud_craft", {.seconds = 0.5f, .loudnessDb = -19, .pitches = {1, 1.08f}}, Craft};

void DoorOpen(Sketch &s) {
	Latch(s, 0, 1);
	s.Add(Creak{.at = 0.05f, .seconds = 0.4f, .rate = 38, .lastRate = 93, .hz = 470, .loudness = 3.2f});
	// The door comes to a stop at 0.43, while the creak still has 20 ms to go. The two frequencies
	// return in DoorClose, so it is heard as the same door.
	s.Ring(0.35f, {{118, 1, 0.030f, 0.43f}, {236, 0.8f, 0.020f, 0.43f}});
}

const Effect doorOpen{"aud_door_open", {.seconds = 0.52f, .loudnessDb = -22}, DoorOpen};

void DoorClose(Sketch &s) {
	s.Add(Burst{.hz = 900, .fade = 0.016f, .loudness = 1.3f});
	s.Ring(0.9f, {{118, 1, 0.050f}, {236, 0.8f, 0.038f}, {415, 0.5f, 0.024f}, {730, 0.25f, 0.014f}});
	// The latch falls after the slam, in the reverse order of DoorOpen.
	Latch(s, 0.07f, 0.7f);
	// The door rattles in its frame.
	s.Ring(0.25f,
		{{150, 1, 0.020f, 0.15f}, {290, 0.8f, 0.014f, 0.15f}, {150, 0.5f, 0.018f, 0.22f}, {290, 0.4f, 0.012f, 0.22f}});
}

const Effect doorClose{"aud_door_close", {.seconds = 0.4f, .loudnessDb = -19}, DoorClose};

void ChestOpen(Sketch &s) {
	Latch(s, 0, 0.8f);
	// The creak is faster, higher and shorter than that of the door, which makes the lid seem
	// smaller. It runs until 0.3 and overlaps the stop at 0.28.
	s.Add(
		Creak{.at = 0.03f, .seconds = 0.27f, .rate = 60, .lastRate = 130, .hz = 620, .rising = 0.4f, .loudness = 1.8f});
	s.Ring(0.4f, {{210, 1, 0.035f, 0.28f}, {385, 0.7f, 0.024f, 0.28f}, {640, 0.3f, 0.012f, 0.28f}});
}

const Effect chestOpen{"aud_chest_open", {.seconds = 0.4f, .loudnessDb = -23}, ChestOpen};

void ChestClose(Sketch &s) {
	s.Add(Burst{.hz = 1300, .fade = 0.010f, .loudness = 1.2f});
	// The partials are all higher than those of the slamming door at first, 165 against 118 Hz for
	// the lowest, and the lowest two fade a little more slowly.
	s.Ring(0.8f, {{165, 1, 0.055f}, {290, 0.9f, 0.040f}, {505, 0.5f, 0.022f}, {870, 0.25f, 0.012f}});
	Latch(s, 0.06f, 0.6f);
}

const Effect chestClose{"aud_chest_close", {.seconds = 0.3f, .loudnessDb = -20}, ChestClose};

void RootsSpawn(Sketch &s) {
	s.Add(Burst{.hz = 380, .fade = 0.13f, .loudness = 1.3f, .rise = 0.05f});
	// The crackling covers the first half second and so lies under both creaks.
	s.Add(Grains{.count = 40,
		.from = 0,
		.to = 0.5f,
		.lowHz = 350,
		.highHz = 2200,
		.q = 2.5f,
		.fade = 0.008f,
		.loudness = 1,
		.weaken = 0.4f});
	s.Add(
		Creak{.at = 0.04f, .seconds = 0.5f, .rate = 45, .lastRate = 110, .hz = 300, .rising = 0.6f, .loudness = 2.6f});
	// This creak slows down from 70 to 35 while the other speeds up from 45 to 110, so the two
	// cross and sound like separate roots. It ends at 0.62, inside the clip of 0.7 s.
	s.Add(
		Creak{.at = 0.2f, .seconds = 0.42f, .rate = 70, .lastRate = 35, .hz = 430, .rising = -0.2f, .loudness = 1.8f});
	// A deep knock at half loudness falls while both creaks are still going.
	Knock(s, 0.36f, 0.8f, 0.5f);
}

const Effect rootsSpawn{"aud_roots_spawn", {.seconds = 0.7f, .loudnessDb = -17}, RootsSpawn};

} // namespace

} // namespace forge
