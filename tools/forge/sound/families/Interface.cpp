// Buttons and the bag: very soft, because they are heard so often.
#include "sound/Clips.h"

namespace forge {

namespace {

void UiClick(Sketch &s) {
	s.Add(Burst{.band = Band::Middle, .hz = 2100, .q = 1.5f, .fade = 0.0025f, .loudness = 0.7f});
	// The fourth value is the start time; it is written out as 0 only to reach the fifth, the
	// rise. The second partial is an octave above the first.
	s.Ring(0.6f, {{780, 1, 0.007f, 0, 0.001f}, {1560, 0.4f, 0.004f, 0, 0.001f}});
}

const Effect uiClick{"aud_ui_click", {.seconds = 0.05f, .loudnessDb = -28}, UiClick};

void InventoryClick(Sketch &s) {
	s.Add(Burst{.hz = 1500, .fade = 0.003f, .loudness = 0.7f, .rise = 0.001f});
	s.Ring(0.7f, {{430, 1, 0.010f, 0, 0.001f}, {810, 0.6f, 0.007f, 0, 0.001f}, {1390, 0.25f, 0.004f, 0, 0.001f}});
}

const Effect inventoryClick{"aud_inventory_click", {.seconds = 0.05f, .loudnessDb = -27}, InventoryClick};

// The order of the two frequencies sets the direction: InventoryOpen rises from 1300 to 2900,
// InventoryClose falls from 2400 to 1000.
void Rustle(Sketch &s, float seconds, float fromHz, float toHz, float loudness) {
	s.Add(Sweep{.seconds = seconds,
		.q = 0.9f,
		.hz = [=](float u) { return fromHz + (toHz - fromHz) * u; },
		.loudness =
			[=](float u) {
				// Over one rustle the sine runs through 19 radians, about three waves, so the
				// loudness dips three times. The factor stays between 0.1 and 1 and never turns
				// negative.
				const float folds = 0.55f + 0.45f * std::sin(19 * u);
				return loudness * folds * Arch(std::pow(u, 0.7f));
			}});
}

void InventoryOpen(Sketch &s) {
	Rustle(s, 0.2f, 1300, 2900, 0.8f);
	// Two pairs of partials, at 0.015 and 0.045, make two small clinks inside the rustle.
	s.Ring(0.3f,
		{{1850, 0.8f, 0.012f, 0.015f}, {3120, 0.6f, 0.010f, 0.015f}, {2240, 0.6f, 0.014f, 0.045f},
			{3710, 0.4f, 0.010f, 0.045f}});
}

const Effect inventoryOpen{"aud_inventory_open", {.seconds = 0.25f, .loudnessDb = -27}, InventoryOpen};

void InventoryClose(Sketch &s) {
	Rustle(s, 0.15f, 2400, 1000, 0.7f);
	// The thud falls inside the rustle, which lasts until 0.15.
	s.Add(Burst{.hz = 520, .fade = 0.018f, .loudness = 0.9f, .at = 0.09f, .rise = 0.004f});
}

const Effect inventoryClose{"aud_inventory_close", {.seconds = 0.2f, .loudnessDb = -27}, InventoryClose};

} // namespace

} // namespace forge
