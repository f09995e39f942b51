#pragma once

#include <cstdint>

namespace tolvaren {

// Smooth random hills over the plane, the same for the same seed: lakes, biomes and rocks follow
// them. Values span -1 to 1.
struct Noise2D {
	std::int32_t seed = 0;
	float frequency = 0.01f;    // the coordinates are multiplied by it first
	int octaves = 1;            // layers on top of each other, each finer than the one before
	float lacunarity = 2;       // how much finer
	float gain = 0.5f;          // how much weaker
	float weightedStrength = 0; // above 0 fine layers fade in the valleys, below 0 on the hills

	float Get(float x, float y) const;
};

} // namespace tolvaren
