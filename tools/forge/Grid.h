#pragma once

#include "Text.h"

#include <array>
#include <optional>
#include <span>

namespace forge {

// A material: six tones from dark to light, 0 being the outline.
using Ramp = std::array<Color, 6>;

Ramp ReadRamp(const Place &place, std::span<const std::string> colors);

// A drawing without colours, one character per pixel:
// `.` empty, `0`-`5` tones of the first ramp, letters tones 1 to 5 of the others, `#` near-black, `*` white,
// `~` a pixel of outline placed by hand.
struct Grid {
	int width = 0, height = 0;
	std::string cells;

	char Get(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height ? cells[y * width + x] : '.'; }
	void Set(int x, int y, char cell) { cells[y * width + x] = cell; }
};

Grid ReadGrid(const Line &head, std::span<const Line> rows);

struct RampTone {
	int ramp = 0, tone = 0;
};

// None for `.`, `#`, `*`, `~` and unknown characters.
std::optional<RampTone> FindTone(char cell);
// Only the first ramp has a character for tone 0. In the others, tone 0 counts as tone 1.
char ToneCell(int ramp, int tone);

// A number from 0 to less than 1 that looks random, but is the same for the same arguments.
double Hash(int x, int y, int seed);

// A mass of leaves made of ellipses, from back to front, shaded automatically.
class Crown {
public:
	Crown(const Line &head, std::span<const Line> rows);

	int Seed() const { return _seed; }
	// With snow, the upper sides of the ellipses take light tones of the third ramp.
	Grid Grow(int seed, bool snow) const;

private:
	struct Ellipse {
		double x, y, width, height;
	};

	int _width, _height, _seed;
	double _noise;
	std::vector<Ellipse> _ellipses;
};

} // namespace forge
