#pragma once

#include "Grid.h"

#include <optional>

namespace forge {

class Art;

// `NAME=VALUE` words at the end of a line.
using Options = std::map<std::string, std::string>;

// `none` or `SHARE,COLOUR`
std::optional<OutlineStyle> ReadOutline(const Place &place, const std::string &text);

// Several grids on one cell, for each frame: people from heads and legs, golems from lumps.
struct Rig {
	// One grid laid on the cell, or the outline round all that is there.
	struct Step {
		enum Kind { Put, Lump, Outline };

		Place place;
		Kind kind = Put;
		std::vector<std::string> grids; // one for all frames or one a frame; `-` none, `$slot` named by the sprite
		int x = 0, y = 0;
		int alpha = 255;
		bool snow = false;
		int waveFrom = 1 << 20;                      // rows from here on sway from side to side
		std::vector<int> dx, dy, tone, turn, mirror; // empty, one for all frames, or one a frame
		std::vector<int> ramps;                      // which ramp of the sprite each ramp of the grid becomes
		OutlineStyle outline;
	};

	int width = 0, height = 0, frames = 0;
	std::vector<Step> steps;
};

Rig ReadRig(const Line &head, std::span<const Line> lines);

// A drawing in colour: a grid, one grid a frame, a crown or a rig, with its ramps.
struct Sprite {
	Place place;
	std::string name;
	std::vector<std::string> drawing;
	std::vector<std::string> ramps;
	Options slots;
	std::optional<OutlineStyle> outline = OutlineStyle();
	std::optional<int> seed;

	std::vector<Picture> frames; // once drawn
};

Sprite ReadSprite(const Line &line);

// All frames of the sprite; mistakes are reported at its line.
std::vector<Picture> DrawSprite(const Art &art, const Sprite &sprite);

} // namespace forge
