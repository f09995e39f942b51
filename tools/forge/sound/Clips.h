#pragma once

#include "sound/LoopSketch.h"
#include "sound/Sketch.h"

#include <string>

namespace forge {

// A finished clip; mono when the right channel is empty.
struct Clip {
	Samples left;
	Samples right;
};

struct ClipMaker {
	std::string name;
	float seconds = 0;
	std::function<Clip()> make;
};

// Every clip that the files in families/ have registered.
std::vector<ClipMaker> &ClipMakers();

struct EffectShape {
	float seconds = 0.2f;
	float loudnessDb = -20;           // See LoudnessDb.
	std::vector<float> pitches = {1}; // Each makes a variant of the sound.
};

// A short sound. Registers its variants as "name_0", "name_1" and so on. For example:
//     void Tap(Sketch &s) { s.Add(Tone{.hz = 900, .fade = 0.01f}); }
//     const Effect tap{"aud_tap", {.seconds = 0.05f, .loudnessDb = -28, .pitches = {0.9f, 1.1f}}, Tap};
struct Effect {
	Effect(const std::string &name, const EffectShape &shape, const std::function<void(Sketch &)> &recipe);
};

// A clip of ambience or music that repeats without a seam.
struct Loop {
	Loop(const std::string &name, float seconds, float loudnessDb, const std::function<void(LoopSketch &)> &recipe);
};

// A seed from the name, so that clips with the same recipe differ.
std::uint32_t SeedOf(const std::string &name);

} // namespace forge
