#pragma once

#include <cstdint>

namespace tolvaren {

// Smooth noise over the plane. Values span -1 to 1, or more with a negative weightedStrength.
struct Noise2D {
	std::int32_t seed = 0;
	float frequency = 0.01f;
	int octaves = 1;            // layers on top of each other, each finer than the one before
	float lacunarity = 2;       // a layer's frequency, as a multiple of the one before
	float gain = 0.5f;          // a layer's strength, as a multiple of the one before
	float weightedStrength = 0; // above 0: finer layers are weaker where values are low; below 0: stronger there

	float Get(float x, float y) const;
};

} // namespace tolvaren
