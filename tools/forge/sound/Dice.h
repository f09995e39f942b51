#pragma once

#include <cstdint>

namespace forge {

// Random numbers that are the same on every machine.
class Dice {
public:
	explicit Dice(std::uint32_t seed) : _state((seed ^ 0x9e3779b9u) * 2654435761u | 1) {
		for (int i = 0; i < 4; i++)
			Noise();
	}

	// From -1 to 1.
	float Noise() {
		_state ^= _state << 13;
		_state ^= _state >> 17;
		_state ^= _state << 5;
		return static_cast<float>(static_cast<std::int32_t>(_state)) * (1 / 2147483648.0f);
	}

	float Between(float low, float high) { return low + (high - low) * (0.5f + 0.5f * Noise()); }

private:
	std::uint32_t _state;
};

} // namespace forge
