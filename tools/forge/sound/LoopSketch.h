#pragma once

#include "sound/Reverb.h"
#include "sound/Sketch.h"

namespace forge {

// Endless noise, different in each ear: wind, rain, a distant roar. The curves must end where they begin.
struct Bed {
	Band band = Band::Low;
	float q = 0.7f;
	Curve hz;
	Curve loudness;
};

// Ambience or music in the making. Sounds, filters and echoes that run past the end go on at the start, so that the
// loop has no seam.
class LoopSketch {
public:
	LoopSketch(float seconds, std::uint32_t seed);

	const float seconds;
	Samples left;
	Samples right;
	Dice dice;

	void Add(const Bed &bed);
	// Pan -1 is left, 1 is right.
	void Add(const Samples &sound, float at, float loudness, float pan);
	void Add(const LoopSketch &other, float loudness);

	void Echo(const Reverb::Room &room, float share);
	void Finish(float loudnessDb);
};

// A slow, uneven curve between 0 and 1 that ends where it begins.
float Gusts(float place, float phase);

} // namespace forge
