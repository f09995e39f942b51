#pragma once

#include "Text.h"

#include <array>
#include <span>

namespace forge {

class Art;

// 16 x 16 tones that repeat on all sides.
struct Texture {
	std::array<std::uint8_t, 256> tones{};

	int At(int x, int y) const { return tones[(y & 15) * 16 + (x & 15)]; }
};

Texture ReadTexture(const Line &head, std::span<const Line> lines);

// The ground or a wall, made of one texture or of five; the shapes of its edges follow from rules.
struct Tile {
	Place place;
	std::string name;
	std::string kind; // natural, water, built, bare; empty for blocks
	std::string ramp;
	std::vector<std::string> textures;
	std::string bank;     // ramp of the ground beyond a ragged edge, if it is not dirt
	std::string iconSide; // ramp of the lower half of a block's icon, if it has its own

	bool IsBlock() const { return kind.empty(); }
};

// `floor NAME KIND RAMP TEXTURE...` or `block NAME RAMP TEXTURE...`
Tile ReadTile(const Line &line);

// The eight tiles around one, as bits.
enum Neighbour : unsigned {
	north = 1,
	south = 2,
	west = 4,
	east = 8,
	northWest = 16,
	northEast = 32,
	southWest = 64,
	southEast = 128
};

// Numbers of cells in an atlas; 0 to 46 are one for each set of neighbours.
constexpr int surroundedCell = 13, frontCell = 48, variantCell = 52, atlasCells = 56, atlasColumns = 8;

// The cell that shows a tile with these neighbours of its kind.
int CellFor(unsigned neighbours);
// The cell of the front face under a tile, for its neighbours to the west and east.
int FrontFor(unsigned neighbours);

Picture DrawTileCell(const Art &art, const Tile &tile, int cell);
// All cells, in rows of eight.
Picture DrawTileAtlas(const Art &art, const Tile &tile);
// The tile as an item: a small cube or slab.
Picture DrawTileIcon(const Art &art, const Tile &tile);

} // namespace forge
