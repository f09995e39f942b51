#pragma once

#include "sound/Filter.h"

#include <array>

namespace forge {

// The reverb of a room for one channel.
class Reverb {
public:
	struct Room {
		float size = 1;
		float damping = 0.35f;
		float feedback = 0.8f;
	};

	explicit Reverb(const Room &room);

	// Returns the reverb alone, without the sample.
	float operator()(float in);

private:
	struct Line {
		Samples samples;
		std::size_t at = 0;
		float damped = 0;
	};

	Room _room;
	std::array<Line, 4> _combs;
	std::array<Line, 2> _allPasses;
};

} // namespace forge
