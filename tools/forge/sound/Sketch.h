#pragma once

#include "sound/Dice.h"
#include "sound/Filter.h"

#include <functional>
#include <initializer_list>

namespace forge {

// The layers of a Sketch. `fade` is the time in which a burst or a tone falls to 1/e.

// Noise that bursts out and fades.
struct Burst {
	Band band = Band::Low;
	float hz = 1000;
	float q = 0.7f;
	float fade = 0.01f;
	float loudness = 1;
	float at = 0;
	float rise = 0.0005f;
	float fromHz = 0; // The filter glides from here to `hz`; 0: no glide.
	float glide = 0.05f;
};

// A sine that fades.
struct Tone {
	float hz = 440;
	float loudness = 1;
	float fade = 0.05f;
	float at = 0;
	float rise = 0.0004f;
	float fromHz = 0; // The pitch glides from here to `hz`; 0: no glide.
	float glide = 0.02f;
};

// Splinters, pebbles, crumbs: short bursts at random moments.
struct Grains {
	int count = 8;
	float from = 0;
	float to = 0.1f;
	Band band = Band::Middle;
	float lowHz = 1000;
	float highHz = 3000;
	float q = 3;
	float fade = 0.004f;
	float loudness = 1;
	float rise = 0.0005f;
	float weaken = 10; // A grain this long after the clip's start has 1/e of the loudness.
};

// Sines at random moments: bubbles when their pitch rises, else shards and sparks.
struct Drops {
	int count = 8;
	float from = 0;
	float to = 0.1f;
	float lowHz = 400;
	float highHz = 1600;
	float rising = 0; // 0.5: each sine ends at 1.5 times its first pitch.
	float fade = 0.015f;
	float loudness = 1;
	float weaken = 10;
};

// Something stiff that sticks and slips in ticks, such as a hinge.
struct Creak {
	float at = 0;
	float seconds = 0.4f;
	float rate = 40;     // Ticks per second at the start.
	float lastRate = 90; // At the end.
	float hz = 470;
	float rising = 0.25f;
	float loudness = 1;
};

// A value that changes during a sound: the argument is 0 at its beginning and 1 at its end.
using Curve = std::function<float(float)>;

// A rush of air: noise whose colour and loudness follow curves.
struct Sweep {
	float at = 0;
	float seconds = 0.25f;
	Band band = Band::Middle;
	float q = 2;
	Curve hz;
	Curve loudness;
};

// A sine whose pitch and loudness follow curves: a bird, an owl.
struct Whistle {
	float at = 0;
	float seconds = 0.1f;
	Curve hz;
	Curve loudness;
};

// A short sound in the making. `pitch` multiplies the frequencies of all its layers.
class Sketch {
public:
	Sketch(float seconds, std::uint32_t seed, float pitch = 1, int variant = 0);

	Samples samples;
	Dice dice;
	const float pitch;
	const int variant;

	void Add(const Burst &burst);
	void Add(const Tone &tone);
	void Add(const Grains &grains);
	void Add(const Drops &drops);
	void Add(const Creak &creak);
	void Add(const Sweep &sweep);
	void Add(const Whistle &whistle);
	// Adds the partials of something that is struck.
	void Ring(float loudness, std::initializer_list<Tone> partials);

	void Cut(float seconds) { samples.resize(Index(seconds)); }
	// Amplifies by this factor and clips softly.
	void Drive(float amount);
	// Mixes in reverb (see Reverb::Room); `share` is between 0 and 1.
	void Echo(float size, float feedback, float share);

	// Removes rumble and sharpness, fades out the end and sets the loudness.
	void Finish(float loudnessDb);

private:
	std::size_t Index(float seconds) const;
};

// A phase of 1 is a whole period; it must not be below 0.
float Sine(float phase);

// Rises from 0 to 1 and falls back to 0 while `place` goes from 0 to 1. Never below 0, so that powers of it are safe.
float Arch(float place);

// 0 dB is full scale.
float FromDb(float db);
float ToDb(float factor);

// The loudness of the loudest 50 ms on a small speaker, which plays little below 200 Hz.
float LoudnessDb(const Samples &samples);
float Peak(const Samples &samples);

// Scales all channels by one factor to this loudness, or to less where peaks would pass -3 dB.
void SetLoudness(std::initializer_list<Samples *> channels, float loudnessDb);

} // namespace forge
