/*
 * Builds a made-up view from the lines of a text file and draws it as one picture, by day or by
 * night. The constructor reads the lines once, in order: maps, tile kinds, things and lights are
 * stored, while overlays, bars and counts are painted at once onto '_interface'. Draw paints
 * floors, blocks and things, darkens them if asked, and lays the interface on top. The art must
 * outlive the screen, which keeps a reference to it and pointers to its tiles.
 */
#include "Screen.h"

#include "shapes/Shape.h"

#include <algorithm>
#include <cmath>

namespace forge {

Screen::Screen(const Art &art, std::span<const Line> lines)
	: _art(art), _width(ToInt(lines[0].place, lines[0].Word(1, "width"))),
	  _height(ToInt(lines[0].place, lines[0].Word(2, "height"))),
	  _scale(ToInt(lines[0].place, lines[0].Word(3, "scale"))), _interface(_width, _height) {
	for (std::size_t i = 1; i < lines.size(); i++) {
		if (lines[i].words.empty())
			continue;
		if (lines[i].words[0] != "map") {
			ReadLine(lines[i]);
			continue;
		}
		// The rows of a map run up to the next empty line or the last line. With the map line at 4
		// and an empty line at 8, rows 5 to 7 are passed on and the loop continues at 9.
		std::size_t end = i + 1;
		while (end < lines.size() && !lines[end].words.empty())
			end++;
		ReadMap(lines[i], lines.subspan(i + 1, end - i - 1));
		i = end;
	}
}

void Screen::ReadMap(const Line &head, std::span<const Line> rows) {
	const std::string &name = head.Word(1, "name");
	if (name != "floors" && name != "blocks")
		Fail(head.place, "unknown map '" + name + "' (floors, blocks)");
	// Rows are appended, so a second map of the same name continues the first one downwards. Only
	// the first word of a row counts, so an empty place needs a character such as '.', not a
	// space.
	for (const Line &row : rows)
		(name == "floors" ? _floorMap : _blockMap).push_back(row.words[0]);
}

void Screen::ReadLine(const Line &line) {
	const Place &place = line.place;
	const std::string &kind = line.words[0];
	const auto integer = [&line](std::size_t i) { return ToInt(line.place, line.Word(i, "numbers")); };
	const auto number = [&line](std::size_t i) { return ToNumber(line.place, line.Word(i, "numbers")); };
	if (kind == "floor")
		_floors.push_back({line.Word(1, "letter")[0], &_art.floors.Find(place, line.Word(2, "name"))});
	else if (kind == "block")
		_blocks.push_back({line.Word(1, "letter")[0], &_art.blocks.Find(place, line.Word(2, "name"))});
	else if (kind == "thing")
		_things.push_back({_art.Draw(place, line.Word(1, "picture"))[0], integer(2), integer(3), number(4)});
	else if (kind == "over")
		_interface.Draw(_art.Draw(place, line.Word(1, "picture"))[0], integer(2), integer(3));
	else if (kind == "bar") {
		const std::string &width = line.Word(3, "width");
		// The frame must come first, as the filling is drawn over it at the same place.
		_interface.Draw(DrawShape(_art, place, "bar-frame", {width}), integer(1), integer(2));
		const std::vector<std::string> filling = {width, line.Word(4, "ramp"), line.Word(5, "filling")};
		_interface.Draw(DrawShape(_art, place, "bar", filling), integer(1), integer(2));
	} else if (kind == "count") {
		// The pictures of the digits have a border of one pixel.
		int left = integer(2) - 1;
		// The index needs no check: integer(2) above has already failed if the line is too short.
		// The count 42 at 10 draws its digits at 9 and 13.
		for (const char digit : line.words[1]) {
			_interface.Draw(_art.Draw(place, std::string("digits:") + digit)[0], left, integer(3) - 1);
			left += 4;
		}
	} else if (kind == "night") {
		_hasNight = true;
		for (int i = 0; i < 3; i++)
			_night[i] = number(i + 1);
	} else if (kind == "light")
		_lights.push_back({number(1), number(2), number(3), {number(4), number(5), number(6)}});
	else
		Fail(place, "unknown first word '" + kind + "'");
}

namespace {

// Calls draw(x, y, neighbours) for each tile with this letter. isSame(letter) decides which neighbours join the tile;
// places outside the map are '.'.
template<typename Test, typename Draw>
void ForEachTile(const std::vector<std::string> &map, char letter, Test isSame, Draw draw) {
	constexpr struct {
		int x, y;
		unsigned bit;
	} around[] = {{0, -1, north}, {0, 1, south}, {-1, 0, west}, {1, 0, east}, {-1, -1, northWest}, {1, -1, northEast},
		{-1, 1, southWest}, {1, 1, southEast}};
	// A step left of column 0 or above row 0 turns into a huge unsigned number, so the upper
	// bounds also catch negative places. Rows may differ in length.
	const auto at = [&map](
						std::size_t x, std::size_t y) { return y < map.size() && x < map[y].size() ? map[y][x] : '.'; };
	for (int y = 0; y < static_cast<int>(map.size()); y++)
		for (int x = 0; x < static_cast<int>(map[y].size()); x++) {
			if (map[y][x] != letter)
				continue;
			unsigned neighbours = 0;
			for (const auto &step : around)
				if (isSame(at(x + step.x, y + step.y)))
					neighbours |= step.bit;
			draw(x, y, neighbours);
		}
}

// A surrounded tile shows one of its variants at random.
int PickCell(int x, int y, unsigned neighbours) {
	constexpr int first = TileAtlas::variantCell;
	constexpr int variants[] = {TileAtlas::surroundedCell, first, first + 1, first + 2, first + 3};
	const int cell = TileAtlas::ShapeOf(neighbours);
	// Hash must give at least 0 and less than 1 for the index to stay within 0 to 4: 0.5 gives 2,
	// the cell first + 1.
	return cell == TileAtlas::surroundedCell ? variants[static_cast<int>(Hash(x, y, 0) * std::size(variants))] : cell;
}

} // namespace

void Screen::DrawFloors(Picture &picture) const {
	for (const Kind &kind : _floors) {
		// Unlike in the game, a floor has no edge towards places without a floor.
		const auto isSame = [&](char letter) {
			// A bare floor joins every neighbour, so all eight bits are set.
			return letter == kind.letter || letter == '.' || kind.tile->kind == "bare";
		};
		ForEachTile(_floorMap, kind.letter, isSame, [&](int x, int y, unsigned neighbours) {
			picture.Draw(DrawTileCell(_art, *kind.tile, PickCell(x, y, neighbours)), x * 16, y * 16);
		});
	}
}

void Screen::DrawBlocks(Picture &picture) const {
	for (const Kind &kind : _blocks) {
		const auto isSame = [&](char letter) { return letter == kind.letter; };
		ForEachTile(_blockMap, kind.letter, isSame, [&](int x, int y, unsigned neighbours) {
			// Only a block without one of its kind below it shows its front. The tops follow in a
			// second pass, so that they cover the fronts where the two overlap.
			if (neighbours & south)
				return;
			const Picture front = DrawTileCell(_art, *kind.tile, TileAtlas::FrontOf(neighbours));
			picture.Draw(front.Silhouette({0, 0, 0, 100}), x * 16, y * 16 + 8);
			picture.Draw(front, x * 16, y * 16 + 6);
		});
		ForEachTile(_blockMap, kind.letter, isSame, [&](int x, int y, unsigned neighbours) {
			picture.Draw(DrawTileCell(_art, *kind.tile, PickCell(x, y, neighbours)), x * 16, y * 16);
		});
	}
}

void Screen::DrawThings(Picture &picture) const {
	std::vector<const Thing *> sorted;
	for (const Thing &thing : _things)
		sorted.push_back(&thing);
	const auto bottom = [](const Thing *thing) { return thing->top + thing->picture.Height(); };
	// A thing whose lower edge is further down stands in front, so it is drawn later. Things with
	// equal edges keep the order of the file.
	std::ranges::stable_sort(sorted, {}, bottom);
	for (const Thing *thing : sorted) {
		if (thing->shadow > 0) {
			const Picture shadow = _art.Draw({}, "shadow")[0].Silhouette({0, 0, 0, 100});
			// Stretches the shadow sideways only, by repeating or skipping columns: 16 columns at
			// 1.5 give 24, and column 23 takes its pixels from column 15.
			const int width = static_cast<int>(shadow.Width() * thing->shadow);
			Picture wide(width, shadow.Height());
			for (int y = 0; y < shadow.Height(); y++)
				for (int x = 0; x < width; x++)
					wide.Set(x, y, shadow.Get(static_cast<int>(x / thing->shadow), y));
			picture.Draw(wide, thing->left + (thing->picture.Width() - width) / 2, bottom(thing) - 9);
		}
		picture.Draw(thing->picture, thing->left, thing->top);
	}
}

void Screen::Darken(Picture &picture) const {
	for (int y = 0; y < _height; y++)
		for (int x = 0; x < _width; x++) {
			double light[3] = {_night[0], _night[1], _night[2]};
			for (const Light &lamp : _lights) {
				// A lamp fades smoothly from full strength at its centre to 0 at its radius:
				// halfway, d is 0.5 and the strength 0.5625. Lamps add to the night's own light.
				const double d = std::hypot(x - lamp.x, y - lamp.y) / lamp.radius;
				const double strength = d < 1 ? (1 - d * d) * (1 - d * d) : 0;
				for (int i = 0; i < 3; i++)
					light[i] += strength * lamp.color[i];
			}
			const auto shade = [&light](int value, int i) {
				// Light brightens a colour by at most 12 percent. The cap at 255 must come before
				// the cast, as the type holds no more: 240 becomes 268.8, then 255.
				return static_cast<std::uint8_t>(std::min(255.0, value * std::min(light[i], 1.12)));
			};
			const Color color = picture.Get(x, y);
			picture.Set(x, y, {shade(color.r, 0), shade(color.g, 1), shade(color.b, 2), 255});
		}
}

Picture Screen::Draw(bool night) const {
	Picture picture(_width, _height, {0, 0, 0, 255});
	DrawFloors(picture);
	DrawBlocks(picture);
	DrawThings(picture);
	if (night)
		Darken(picture);
	// The interface comes after the darkening, so bars and counts keep their colours at night.
	// Enlarging comes last, as all places are in pixels of the small view.
	picture.Draw(_interface, 0, 0);
	return picture.Enlarged(_scale);
}

} // namespace forge
