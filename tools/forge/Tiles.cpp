/*
 * Draws floors and blocks as 16 x 16 cells and as icons, from the text lines that define them.
 * ReadTexture and ReadTile turn lines into tones and names; a TileBrush then looks the names up in
 * Art and paints. For a pixel it takes a tone from the texture, asks FindEdge how far away the
 * nearest open side is, and picks a colour of a ramp by both. The painting code uses tones as ramp
 * indices without a check, so it relies on ReadTexture letting through nothing but 0 to 5.
 */
#include "Tiles.h"

#include "Art.h"

#include <algorithm>
#include <cmath>

namespace forge {

namespace {

// How far edges stand back from the cell's border, and how round the corners are.
struct EdgeRule {
	// North and south are indexed by x, west and east by y. The order must match `sides` in
	// FindEdge.
	std::string_view insets[4]; // north, south, west, east: one digit for each pixel along the border
	int outerRadius, innerRadius;
};
// No inset: the edge runs along the border itself.
constexpr std::string_view straight = "0000000000000000";
constexpr EdgeRule naturalEdge{{"1122112211112211", "2111221122111221", "1121122112221121", "1221121112211221"}, 6, 2};
constexpr EdgeRule blockEdge{{straight, straight, straight, straight}, 4, 0};
constexpr EdgeRule builtEdge{{straight, straight, straight, straight}, 0, 0};

// The edge nearest to a pixel. Distance 0 is the outermost row of the tile, below 0 lies outside.
struct Edge {
	// Larger than any distance within a cell, so it stands for "no edge near". Side 0 matches none
	// of the side tests.
	int distance = 100;
	unsigned side = 0;
};

// A set bit in `neighbours` closes that side or corner, so that it has no edge. The result is the
// smallest distance among open sides, round corners and notches.
Edge FindEdge(const EdgeRule &rule, unsigned neighbours, int x, int y) {
	Edge nearest;
	const auto consider = [&nearest](int distance, unsigned side) {
		// On a tie the side considered first wins, so north and south go before west and east.
		if (distance < nearest.distance)
			nearest = {distance, side};
	};
	constexpr unsigned sides[] = {north, south, west, east};
	const int border[] = {y, 15 - y, x, 15 - x};
	const int along[] = {x, x, y, y};
	int distance[4];
	for (int i = 0; i < 4; i++) {
		// With naturalEdge, the pixel x = 2, y = 0 has the north digit 2 and gets distance 0 - 2 =
		// -2: it lies outside.
		distance[i] = border[i] - (rule.insets[i][along[i]] - '0');
		if (!(neighbours & sides[i]))
			consider(distance[i], sides[i]);
	}
	// Two sides without a neighbour meet in a round corner.
	for (int i = 0; i < 2; i++)
		for (int j = 2; j < 4; j++) {
			// Measures from the centre of a circle of radius r that touches both edges, which can
			// lower a distance but not raise it. With r = 4 and a = b = 0, floor(4 - 4.95) = -1
			// cuts the pixel off; with a = b = 1, floor(4 - 3.54) = 0 makes it the rim. With r = 0
			// and no insets the test a < r fails, so the corner stays square.
			const int a = distance[i], b = distance[j], r = rule.outerRadius;
			if (!(neighbours & (sides[i] | sides[j])) && a < r && b < r)
				consider(static_cast<int>(std::floor(r - std::hypot(r - a - 0.5, r - b - 0.5))),
					a <= b ? sides[i] : sides[j]);
		}
	// Where two sides have a neighbour but the corner between them has none, a notch remains.
	constexpr unsigned corners[2][2] = {{northWest, northEast}, {southWest, southEast}};
	// Distance grows from the cell's corner. The corner pixel gets floor(0.71 - 2) = -2 with an
	// inner radius of 2, so a piece is missing, but 0 with radius 0, which leaves a single rim
	// pixel there.
	for (int i = 0; i < 2; i++)
		for (int j = 2; j < 4; j++)
			if ((neighbours & sides[i]) && (neighbours & sides[j]) && !(neighbours & corners[i][j - 2]))
				consider(static_cast<int>(std::floor(std::hypot(border[j] + 0.5, border[i] + 0.5) - rule.innerRadius)),
					border[i] >= border[j] ? sides[i] : sides[j]);
	return nearest;
}

// Looks up ramps and textures once and then draws any number of cells. It holds references to the
// tile and pointers into Art, so both must outlive it.
class TileBrush {
public:
	TileBrush(const Art &art, const Tile &tile)
		: _tile(tile), _ramp(art.ramps.Find(tile.place, tile.ramp)),
		  _side(tile.side.empty() ? _ramp : art.ramps.Find(tile.place, tile.side)) {
		for (const std::string &name : tile.textures)
			_textures.push_back(&art.textures.Find(tile.place, name));
		// These two kinds show ground beyond their ragged edge, so they need a floor named "dirt".
		// A bank replaces the colours of that ground but not its texture.
		if (tile.kind == "natural" || tile.kind == "water") {
			const Tile &dirt = art.floors.Find(tile.place, "dirt");
			_dirt = tile.bank.empty() ? &art.ramps.Find(dirt.place, dirt.ramp) : &art.ramps.Find(tile.place, tile.bank);
			_dirtTexture = &art.textures.Find(dirt.place, dirt.textures[0]);
		}
	}

	Picture DrawCell(int cell) const {
		Picture picture(16, 16);
		// Fronts exist for blocks alone. For floors these cells stay blank, as does the cell just
		// before the fronts for all tiles.
		const bool front = cell >= TileAtlas::frontCell && cell < TileAtlas::variantCell;
		if (cell == TileAtlas::frontCell - 1 || (front && !_tile.IsBlock()))
			return picture;
		const Texture &texture = TextureOf(cell);
		const auto shape = static_cast<std::size_t>(cell);
		// Cells past the table of shapes, such as variants, count as closed on all sides.
		const unsigned neighbours =
			shape < TileAtlas::neighboursOfShape.size() ? TileAtlas::neighboursOfShape[shape] : 255;
		for (int y = 0; y < 16; y++)
			for (int x = 0; x < 16; x++) {
				const int tone = texture.At(x, y);
				picture.Set(x, y, front ? Front(cell, x, y, tone) : Ground(neighbours, x, y, tone));
			}
		return picture;
	}

	Picture DrawIcon() const {
		Picture picture = _tile.IsBlock() ? Cube() : Slab();
		picture.Outline(OutlineStyle());
		return picture;
	}

private:
	// Covers columns 2 to 13 and rows 2 to 14, which leaves a margin for the outline. Rows 0 to 6
	// of the cube are its top, row 7 the bright lip, the rest its front.
	Picture Cube() const {
		Picture picture(16, 16);
		for (int y = 0; y < 13; y++)
			for (int x = 0; x < 12; x++) {
				if ((x == 0 || x == 11) && (y == 0 || y == 12))
					continue;
				const int tone = _textures[0]->At(x + 2, y + 1);
				// Without a ramp for the side, the front is the top's texture two tones darker,
				// but not below 1: tone 4 becomes 2, tone 2 becomes 1.
				if (y > 7)
					picture.Set(x + 2, y + 2, _side[y == 12 ? 1 : std::max(tone - (_tile.side.empty() ? 2 : 0), 1)]);
				else
					picture.Set(x + 2, y + 2, _ramp[y == 7 ? 5 : y == 0 || x == 0 ? 4 : tone]);
			}
		return picture;
	}

	// A slab with one corner to the front. Below a natural floor or water, some of the ground shows.
	Picture Slab() const {
		constexpr int thickness = 3;
		const Ramp &ground = _dirt ? *_dirt : _ramp;
		Picture picture(16, 16);
		for (int x = 1; x < 15; x++) {
			const bool isLeft = x < 8;
			// The top is a rhombus whose edges step one row for two columns. Columns 1 and 2 have
			// half = 1 and rows 5 to 7, columns 7 and 8 have half = 4 and rows 2 to 10.
			const int half = (isLeft ? x + 1 : 16 - x) / 2, top = 6 - half, bottom = 6 + half;
			for (int y = top; y <= bottom; y++) {
				// The texture's rows run along one edge of the slab, its columns along the other.
				const int tone = _textures[0]->At(y + x / 2, y - x / 2 + 8);
				picture.Set(x, y, _ramp[y == bottom ? (isLeft ? 5 : 4) : y == top ? 4 : tone]);
			}
			picture.Set(x, bottom + 1, _ramp[isLeft ? 1 : 0]);
			// In the upper of these two rows each third column keeps the floor's own ramp, so that
			// the cover seems to hang over the ground. The left face is a tone brighter than the
			// right.
			for (int y = 2; y <= thickness; y++)
				picture.Set(x, bottom + y,
					(y == 2 && x % 3 == 0 ? _ramp : ground)[(isLeft ? 2 : 1) + (_dirt && x % 3 ? 1 : 0)]);
		}
		return picture;
	}

	// Of five textures, the first is for the surrounded cell, the others for its variants. All other cells use the
	// fourth (floors) or the first (blocks).
	const Texture &TextureOf(int cell) const {
		if (_textures.size() == 1)
			return *_textures[0];
		// The first variant uses texture 1. As ReadTile allows five textures at most, there may be
		// no more than four variant cells.
		if (cell >= TileAtlas::variantCell)
			return *_textures[cell - TileAtlas::variantCell + 1];
		return *_textures[cell == TileAtlas::surroundedCell || _tile.IsBlock() ? 0 : 3];
	}

	Color Ground(unsigned neighbours, int x, int y, int tone) const {
		if (_tile.IsBlock())
			return _tile.side.empty() ? Top(neighbours, x, y, tone) : Turf(neighbours, x, y, tone);
		if (_tile.kind == "natural")
			return Natural(neighbours, x, y, tone);
		if (_tile.kind == "water")
			return Water(neighbours, x, y, tone);
		// What remains is "bare", which has no edges; ReadTile has turned down other kinds.
		return _tile.kind == "built" ? Built(neighbours, x, y, tone) : _ramp[tone];
	}

	// Needs the pointers that the constructor sets for natural floors and water alone.
	Color Dirt(int x, int y) const { return (*_dirt)[_dirtTexture->At(x, y)]; }

	Color Natural(unsigned neighbours, int x, int y, int tone) const {
		const Edge edge = FindEdge(naturalEdge, neighbours, x, y);
		if (edge.distance < 0)
			return edge.distance == -1 && edge.side == south ? (*_dirt)[1] : Dirt(x, y);
		// Light comes from the top left: the south rim is darkest, then the east, while north and
		// west are bright.
		if (edge.distance == 0)
			return _ramp[edge.side == south ? 0 : edge.side == east ? 1 : 4];
		return _ramp[edge.distance == 1 && edge.side == south ? 2 : tone];
	}

	// Water lies low: the face of the bank shows on the north side.
	Color Water(unsigned neighbours, int x, int y, int tone) const {
		const Edge edge = FindEdge(naturalEdge, neighbours, x, y);
		if (edge.distance < 0)
			return Dirt(x, y);
		// Distances 0 to 2 are the bank, 3 is a bright waterline, 4 its dark lower side. From 5 on
		// the texture shows.
		if (edge.side == north) {
			if (edge.distance < 3)
				return (*_dirt)[edge.distance == 0 ? 0 : 1];
			return _ramp[edge.distance == 3 ? 5 : edge.distance == 4 ? 1 : tone];
		}
		switch (edge.distance) {
		case 0:
			return (*_dirt)[edge.side == south ? 5 : 1];
		case 1:
			// Breaks the bright line with a darker pixel at one place in seven, for example at x =
			// 3, y = 1, where 9 + 5 = 14.
			return _ramp[(3 * x + 5 * y) % 7 == 0 ? 4 : 5];
		case 2:
			return _ramp[2];
		default:
			return _ramp[tone];
		}
	}

	Color Built(unsigned neighbours, int x, int y, int tone) const {
		const Edge edge = FindEdge(builtEdge, neighbours, x, y);
		// builtEdge has neither insets nor radii, so distances don't fall below 0 and no pixel
		// lies outside.
		if (edge.distance == 0)
			return _ramp[0];
		return _ramp[edge.distance == 1 && (edge.side & (north | west)) ? std::max(tone, 4) : tone];
	}

	// The top of a block. Its bright lip on the south side makes the view look tilted.
	Color Top(unsigned neighbours, int x, int y, int tone) const {
		const Edge edge = FindEdge(blockEdge, neighbours, x, y);
		if (edge.distance < 0)
			return {};
		if (edge.distance == 0)
			return _ramp[0];
		if (edge.distance == 1)
			return _ramp[edge.side == south ? 5 : edge.side == east ? std::min(tone, 2) : 4];
		return _ramp[edge.distance == 2 && edge.side == south ? std::max(tone, 3) : tone];
	}

	// The top of a block of turf and earth. The wall of earth begins within the cell, so that it is high enough to look
	// like a wall. Turf hangs over the wall.
	Color Turf(unsigned neighbours, int x, int y, int tone) const {
		constexpr std::string_view fringe = "2112321122321123";
		// Counts rows up from the ragged lower end of the turf; below 0 is earth. In column 0,
		// with fringe 2, row 13 gives 0 and row 14 gives -1.
		const int aboveEarth = 15 - y - (fringe[x] - '0');
		// Where the south is open, the wall stands in for the south edge. So FindEdge is told that
		// the south and its corners are closed, or it would draw a second rim above the wall.
		if ((neighbours & south) || aboveEarth > 3) {
			const Edge edge =
				FindEdge(blockEdge, neighbours & south ? neighbours : neighbours | south | southWest | southEast, x, y);
			if (edge.distance < 0)
				return {};
			if (edge.distance < 2)
				return _side[edge.distance == 0 ? 0 : edge.side == east ? 2 : 4];
			return _ramp[edge.distance > 2 ? tone : edge.side == east ? 3 : 5];
		}
		if ((x == 0 && !(neighbours & west)) || (x == 15 && !(neighbours & east)))
			return aboveEarth < 0 ? _side[0] : _ramp[0];
		// Turf gets darker toward its hanging end. The index stays within 0 to 3, because larger
		// values have returned above and smaller ones take the other branch.
		constexpr int overhang[] = {1, 3, 4, 5};
		return aboveEarth >= 0 ? _ramp[overhang[aboveEarth]] : _side[aboveEarth == -1 ? 1 : 3];
	}

	// Valid for y from 10 to 14 alone. Front deals with the other rows before it calls this.
	Color Earth(int x, int y) const {
		constexpr std::string_view layers[] = {
			"3443333344433333", "3333233333333443", "2333222333223333", "2222232222222332", "1221122211222111"};
		return _side[layers[y - 10][x] - '0'];
	}

	// The front of a block. Its lowest six rows show below the top, and a little more at the top's round corners.
	Color Front(int cell, int x, int y, int tone) const {
		const int end = cell - TileAtlas::frontCell; // 0 alone, 1 left end, 2 middle, 3 right end
		// Open ends get a dark column, whose lowest pixel stays empty to round off the foot.
		if ((x == 0 && end < 2) || (x == 15 && (end == 0 || end == 3)))
			return y == 15 ? Color() : _side[0];
		if (y < 10 || y == 15)
			return _side[0];
		if (!_tile.side.empty())
			return Earth(x, y);
		// Row 10 is the shadow under the top, and the wall darkens downward: tone 4 becomes 3 in
		// rows 11 and 12, and 2 in rows 13 and 14.
		return _ramp[y == 10 ? 1 : std::clamp(tone - (y < 13 ? 1 : 2), 1, 3)];
	}

	const Tile &_tile;
	const Ramp &_ramp;
	// Must stay below _ramp, since it is initialised from it when the tile names no side.
	const Ramp &_side;
	std::vector<const Texture *> _textures;
	// Null for blocks and for built or bare floors; Slab tests this to see whether there is ground
	// to show.
	const Ramp *_dirt = nullptr;
	const Texture *_dirtTexture = nullptr;
};

int ReadTextureTone(const Place &place, char letter) {
	if (letter < '0' || letter > '5')
		Fail(place, std::string("a texture has tones 0 to 5, not '") + letter + "'");
	return letter - '0';
}

} // namespace

// Has two forms, told apart by a third word in the head: a ground tone with marks set on it, or 16
// full rows.
Texture ReadTexture(const Line &head, std::span<const Line> lines) {
	Texture texture;
	if (head.words.size() > 2) {
		if (head.words.size() > 3 || head.words[2].size() != 1)
			Fail(head.place, "a texture is NAME and the tone of its ground, or NAME alone");
		texture.tones.fill(static_cast<std::uint8_t>(ReadTextureTone(head.place, head.words[2][0])));
		for (const Line &line : lines) {
			if (line.words.size() != 3)
				Fail(line.place, "marks of a texture are X Y ROWS");
			const int left = ToInt(line.place, line.words[0]);
			int y = ToInt(line.place, line.words[1]);
			for (const std::string &row : Split(line.words[2], '/')) {
				// A dot keeps what is there, and later marks replace earlier ones. Positions wrap
				// around, so a row `123` at X 14 fills columns 14, 15 and 0, and the texture still
				// repeats without a seam.
				for (int x = 0; x < static_cast<int>(row.size()); x++)
					if (row[x] != '.')
						texture.tones[(y & 15) * 16 + ((left + x) & 15)] =
							static_cast<std::uint8_t>(ReadTextureTone(line.place, row[x]));
				y++;
			}
		}
		return texture;
	}
	if (lines.size() != 16)
		Fail(head.place, "a texture has 16 rows, not " + std::to_string(lines.size()));
	for (int y = 0; y < 16; y++) {
		const std::string &row = lines[y].words[0];
		if (row.size() != 16)
			Fail(lines[y].place, "a texture is 16 wide, this row " + std::to_string(row.size()));
		for (int x = 0; x < 16; x++)
			texture.tones[y * 16 + x] = static_cast<std::uint8_t>(ReadTextureTone(lines[y].place, row[x]));
	}
	return texture;
}

Tile ReadTile(const Line &line) {
	Tile tile;
	tile.place = line.place;
	tile.name = line.Word(1, "name");
	std::size_t i = 2;
	// The kind has to be set before the options are read, because an empty kind is what makes
	// IsBlock true.
	if (line.words[0] == "floor") {
		tile.kind = line.Word(i++, "kind");
		if (tile.kind != "natural" && tile.kind != "water" && tile.kind != "built" && tile.kind != "bare")
			Fail(line.place, "unknown kind of floor '" + tile.kind + "' (natural, water, built, bare)");
	}
	tile.ramp = line.Word(i++, "ramp");
	// Options and textures may come in any order. An option of the wrong sort, such as `bank=` on
	// a block, counts as a texture name, so it ends in an error about the number of textures or an
	// unknown one.
	for (; i < line.words.size(); i++)
		if (tile.IsBlock() && line.words[i].starts_with("side="))
			tile.side = line.words[i].substr(5);
		else if (!tile.IsBlock() && line.words[i].starts_with("bank="))
			tile.bank = line.words[i].substr(5);
		else
			tile.textures.push_back(line.words[i]);
	if (tile.textures.size() != 1 && tile.textures.size() != 5)
		Fail(
			line.place, "a " + line.words[0] + " has one texture or five, not " + std::to_string(tile.textures.size()));
	return tile;
}

Picture DrawTileCell(const Art &art, const Tile &tile, int cell) {
	return TileBrush(art, tile).DrawCell(cell);
}

Picture DrawTileAtlas(const Art &art, const Tile &tile) {
	const TileBrush brush(art, tile);
	// The height is rounded down to whole rows, so the number of cells must be a multiple of the
	// columns. Cell 9 of 8 columns goes to 16, 16.
	Picture atlas(atlasColumns * 16, TileAtlas::cells / atlasColumns * 16);
	for (int cell = 0; cell < TileAtlas::cells; cell++)
		atlas.Draw(brush.DrawCell(cell), cell % atlasColumns * 16, cell / atlasColumns * 16);
	return atlas;
}

Picture DrawTileIcon(const Art &art, const Tile &tile) {
	return TileBrush(art, tile).DrawIcon();
}

} // namespace forge
