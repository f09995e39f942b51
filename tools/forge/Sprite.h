#pragma once

#include "Grid.h"

#include <optional>
#include <variant>

namespace forge {

class Art;

// Reads `SHARE,COLOUR`, see OutlineStyle.
OutlineStyle ReadOutline(const Place &place, const std::string &text);

// Splits `A,B,C`: one word for all frames, or one for each.
std::vector<std::string> SplitFrames(const Place &place, const std::string &text, int frames);

// A drawing whose frames are each made of several grids, such as heads and legs.
struct Rig {
	// Lays one grid on the cell, or an outline round all that is there so far.
	struct Step {
		enum Kind { Put, Lump, Outline };

		Place place;
		Kind kind = Put;
		int x = 0, y = 0;
		int alpha = 255;
		bool snow = false;
		int waveFrom = 1 << 20; // from this row of the cell on, not counting dy, the grid sways
		std::vector<int> ramps; // for each ramp of the grid, the sprite's ramp to draw with
		// Each of these lists has one entry for all frames, or one per frame. An outline has no grids.
		std::vector<std::string> grids; // `-`: none; `$slot`: the sprite names the grid
		std::vector<int> dx{0}, dy{0}, tone{0}, turn{0}, mirror{0};
		OutlineStyle outline;
	};

	int width = 0, height = 0, frames = 0;
	std::vector<Step> steps;
};

Rig ReadRig(const Line &head, std::span<const Line> lines);

// A drawing without colours.
using Drawing = std::variant<Grid, Crown, Rig>;

// A drawing in colour: a grid, one grid per frame, a crown or a rig.
struct Sprite {
	Place place;
	std::string name;
	std::vector<std::string> drawing;
	std::vector<std::string> ramps;
	std::map<std::string, std::string> slots;
	std::optional<OutlineStyle> outline = OutlineStyle();
	std::optional<int> seed;
	bool cut = false; // may run over the border of its cell

	std::vector<Picture> frames; // empty until drawn
};

Sprite ReadSprite(const Line &line);

std::vector<Picture> DrawSprite(const Art &art, const Sprite &sprite);

} // namespace forge
