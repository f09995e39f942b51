#pragma once

#include "Text.h"

#include "model/tiles/TileAtlas.h"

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

// A floor or a block, made of one texture or of five; the shapes of its edges are computed.
struct Tile {
	Place place;
	std::string name;
	std::string kind; // natural, water, built, bare; empty for blocks
	std::string ramp;
	std::vector<std::string> textures;
	std::string bank; // ramp of the ground beyond a ragged edge, if it is not dirt
	std::string side; // ramp of the earth below the turf, for blocks made of both

	bool IsBlock() const { return kind.empty(); }
};

// `floor NAME KIND RAMP TEXTURE... [bank=RAMP]` or `block NAME RAMP TEXTURE... [side=RAMP]`
Tile ReadTile(const Line &line);

using tolvaren::TileAtlas;
using enum TileAtlas::Neighbour;
constexpr int atlasColumns = 8;

Picture DrawTileCell(const Art &art, const Tile &tile, int cell);
Picture DrawTileAtlas(const Art &art, const Tile &tile);
// The tile as an item: a small cube or slab.
Picture DrawTileIcon(const Art &art, const Tile &tile);

} // namespace forge
