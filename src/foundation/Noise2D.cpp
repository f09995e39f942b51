/*
 * Computes simplex noise and stacks it in octaves. Get scales the point by the frequency, then
 * adds up calls of Layer, each with its own seed, scale and amplitude. Layer finds the triangle
 * around the point and sums what Corner gives for its three corners. Nothing is stored between
 * calls, so equal settings and coordinates give equal values.
 */
#include "foundation/Noise2D.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

namespace {

// The gradient at a corner of the grid: one of 24 directions, 15 degrees apart.
struct Slope {
	float x, y;
};

constexpr Slope slopes[24] = {
	{0.99144486f, 0.13052619f},
	{0.92387953f, 0.38268343f},
	{0.79335334f, 0.60876143f},
	{0.60876143f, 0.79335334f},
	{0.38268343f, 0.92387953f},
	{0.13052619f, 0.99144486f},
	{-0.13052619f, 0.99144486f},
	{-0.38268343f, 0.92387953f},
	{-0.60876143f, 0.79335334f},
	{-0.79335334f, 0.60876143f},
	{-0.92387953f, 0.38268343f},
	{-0.99144486f, 0.13052619f},
	{-0.99144486f, -0.13052619f},
	{-0.92387953f, -0.38268343f},
	{-0.79335334f, -0.60876143f},
	{-0.60876143f, -0.79335334f},
	{-0.38268343f, -0.92387953f},
	{-0.13052619f, -0.99144486f},
	{0.13052619f, -0.99144486f},
	{0.38268343f, -0.92387953f},
	{0.60876143f, -0.79335334f},
	{0.79335334f, -0.60876143f},
	{0.92387953f, -0.38268343f},
	{0.99144486f, -0.13052619f},
};

// What a corner adds to the noise at the offset (x, y) from it.
float Corner(std::int32_t seed, std::int32_t i, std::int32_t j, float x, float y) {
	// Falls to 0 at a distance of about 0.707, the height of a triangle. A corner thus fades out
	// before the opposite side, and no seam shows where the next triangle drops it.
	const float near = 0.5f - x * x - y * y;
	if (near <= 0)
		return 0;
	std::uint32_t hash = static_cast<std::uint32_t>(seed) ^ static_cast<std::uint32_t>(i) * 0x9E3779B1u ^
		static_cast<std::uint32_t>(j) * 0x85EBCA77u;
	hash = (hash ^ hash >> 15) * 0x2C1B3C6Du;
	hash = (hash ^ hash >> 12) * 0x297A2D39u;
	// Scales the 32-bit hash to an index from 0 to 23 without a division: a folded hash of
	// 0x80000000 gives 12.
	const Slope &slope = slopes[static_cast<std::uint64_t>(hash ^ hash >> 15) * 24 >> 32];
	return near * near * near * near * (slope.x * x + slope.y * y);
}

// Simplex noise: the plane is cut into equal triangles; the corners of a triangle decide the values within.
float Layer(std::int32_t seed, float x, float y) {
	constexpr float squareRootOf3 = 1.7320508f;
	constexpr float skew = (squareRootOf3 - 1) / 2; // turns the triangles into halves of squares
	constexpr float unskew = (3 - squareRootOf3) / 6;
	const float skewed = (x + y) * skew;
	const float column = std::floor(x + skewed), row = std::floor(y + skewed);
	// Moves the corner from the skewed grid back to the plane, so that x0 and y0 are true
	// distances.
	const float back = (column + row) * unskew;
	const float x0 = x - (column - back), y0 = y - (row - back);
	const std::int32_t i = static_cast<std::int32_t>(column), j = static_cast<std::int32_t>(row);
	// Picks the half of the square: for x0 = 0.5 and y0 = 0.2 the middle corner is (i + 1, j),
	// otherwise (i, j + 1).
	const int right = x0 > y0 ? 1 : 0, up = 1 - right;
	return 99.836854f *
		(Corner(seed, i, j, x0, y0) +
			Corner(seed, i + right, j + up, x0 - static_cast<float>(right) + unskew,
				y0 - static_cast<float>(up) + unskew) +
			Corner(seed, i + 1, j + 1, x0 - 1 + 2 * unskew, y0 - 1 + 2 * unskew));
}

} // namespace

float Noise2D::Get(float x, float y) const {
	x *= frequency;
	y *= frequency;
	if (octaves <= 1)
		return Layer(seed, x, y);
	float strongest = 0, strength = 1;
	for (int octave = 0; octave < octaves; octave++, strength *= std::abs(gain))
		strongest += strength;
	// Divides by the sum of all strengths, to keep the total in range: three octaves with gain 0.5
	// give 1 + 0.5 + 0.25 = 1.75, so the first weighs about 0.57.
	float amplitude = 1 / strongest, sum = 0;
	// Unsigned, so that counting up past the largest seed wraps around.
	std::uint32_t layerSeed = static_cast<std::uint32_t>(seed);
	for (int octave = 0; octave < octaves; octave++) {
		const float height = Layer(static_cast<std::int32_t>(layerSeed++), x, y);
		sum += height * amplitude;
		// With weightedStrength 0 this is just gain. With 1, a height of 0 halves the next
		// amplitude further, and a height of -1 silences the finer layers.
		amplitude *= (1 + weightedStrength * (std::min(height + 1, 2.f) / 2 - 1)) * gain;
		x *= lacunarity;
		y *= lacunarity;
	}
	return sum;
}

} // namespace tolvaren
