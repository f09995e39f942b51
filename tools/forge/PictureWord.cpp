/*
 * Draws the words of a picture line, the small language that names sprites, shapes and tiles and
 * changes them. Art::Draw splits a word at `+` into parts, and ReadPart takes each apart without
 * looking anything up. PartBrush then finds what a part names, draws its frames and applies its
 * changes in written order. Finally the parts are laid over one another, frame by frame, the first
 * at the bottom.
 */
#include "Art.h"

#include "shapes/Shape.h"

#include <algorithm>

namespace forge {

namespace {

// One of the pictures that `+` joins in a word: `NAME:FRAMES` or `SHAPE(ARGUMENTS)`, with changes such as `%30`.
struct WordPart {
	std::string name;
	std::vector<std::string> arguments;
	std::vector<int> frames{0};
	std::vector<std::string> ramps;
	std::vector<std::pair<char, std::string>> changes;
	bool placed = false;
	int x = 0, y = 0;
};

// Ranges may run backwards: `3-0` gives 3, 2, 1, 0, and a lone `2` is both ends of its range.
std::vector<int> ReadFrameRange(const Place &place, const std::string &text) {
	const std::vector<std::string> ends = Split(text, '-');
	const int first = ToInt(place, ends.front()), last = ToInt(place, ends.back());
	if (ends.size() > 2 || first < 0 || last < 0)
		Fail(place, "frames are N or N-N, not '" + text + "'");
	std::vector<int> frames{first};
	while (frames.back() != last)
		frames.push_back(frames.back() + (last > first ? 1 : -1));
	return frames;
}

// The name ends at the first mark, and each value at the next one. `a:0-3@2,1%30` has the name
// `a`, four frames, the place (2, 1) and the change `%30`.
WordPart ReadPart(const Place &place, const std::string &text) {
	constexpr std::string_view marks = ":(<>@%/=";
	WordPart part;
	std::size_t at = std::min(text.find_first_of(marks), text.size());
	part.name = text.substr(0, at);
	while (at < text.size()) {
		const char mark = text[at++];
		if (mark == '(') {
			// Arguments run to the closing parenthesis, so they may contain characters that are
			// marks elsewhere.
			const std::size_t end = text.find(')', at);
			if (end == std::string::npos)
				Fail(place, "'" + text + "' lacks its )");
			part.arguments = Split(text.substr(at, end - at), ',');
			at = end + 1;
			if (at < text.size() && marks.find(text[at]) == std::string_view::npos)
				Fail(place, "unknown '" + text.substr(at) + "' in '" + text + "'");
			continue;
		}
		const std::size_t end = std::min(text.find_first_of(marks, at), text.size());
		const std::string value = text.substr(at, end - at);
		at = end;
		if (mark == ':') {
			part.frames = ReadFrameRange(place, value);
		} else if (mark == '/') {
			part.ramps = Split(value, ',');
		} else if (mark == '@') {
			const std::vector<std::string> numbers = Split(value, ',');
			if (numbers.size() != 2)
				Fail(place, "a place is @X,Y, not '@" + value + "'");
			part.placed = true;
			// Places add up: `@1,2@3,0` is (4, 2). A repeated `:` or `/` replaces the earlier one
			// instead.
			part.x += ToInt(place, numbers[0]);
			part.y += ToInt(place, numbers[1]);
		} else {
			// Order matters here, as mirroring before a turn differs from mirroring after it.
			part.changes.emplace_back(mark, value);
		}
	}
	return part;
}

std::vector<WordPart> ReadParts(const Place &place, const std::string &word) {
	std::vector<WordPart> parts;
	for (const std::string &text : Split(word, '+'))
		parts.push_back(ReadPart(place, text));
	return parts;
}

// Null if the prefix is absent or no tile has the rest of the name.
const Tile *FindTile(const Named<Tile> &tiles, const std::string &prefix, const std::string &name) {
	return name.starts_with(prefix) ? tiles.TryFind(name.substr(prefix.size())) : nullptr;
}

class PartBrush {
public:
	PartBrush(const Art &art, const Place &place, int width, int height)
		: _art(art), _place(place), _width(width), _height(height) {}

	std::vector<Picture> Draw(const WordPart &part) const {
		std::vector<Picture> pictures = DrawPlain(part);
		for (Picture &picture : pictures)
			for (const auto &[mark, value] : part.changes)
				picture = Change(picture, mark, value);
		return pictures;
	}

private:
	std::vector<Picture> DrawPlain(const WordPart &part) const {
		// A lone `-` is an empty picture of the cell's size.
		if (part.name == "-")
			return {Picture(_width, _height)};
		// Sprites are looked up before tiles, so a sprite wins over a tile of the same name.
		// Arguments always mean a shape.
		const Sprite *sprite = part.arguments.empty() ? _art.sprites.TryFind(part.name) : nullptr;
		if (sprite)
			return DrawFrames(*sprite, part);
		if (!part.ramps.empty())
			Fail(_place, "only sprites change their ramps, not '" + part.name + "'");
		if (!part.arguments.empty())
			return {DrawShape(_art, _place, part.name, part.arguments)};
		constexpr std::string_view atlas = "-atlas";
		// The ending selects the whole atlas instead of the icon and is cut off before the search:
		// `floor-x-atlas` looks for floor `x`.
		const bool whole = part.name.ends_with(atlas);
		const std::string name = part.name.substr(0, part.name.size() - (whole ? atlas.size() : 0));
		const Tile *tile = FindTile(_art.floors, "floor-", name);
		if (!tile)
			tile = FindTile(_art.blocks, "block-", name);
		if (!tile)
			Fail(_place, "unknown sprite '" + part.name + "'");
		return {whole ? DrawTileAtlas(_art, *tile) : DrawTileIcon(_art, *tile)};
	}

	std::vector<Picture> DrawFrames(const Sprite &sprite, const WordPart &part) const {
		const std::vector<Picture> *frames = &sprite.frames;
		// Declared out here because frames may point to it until the end of the method.
		std::vector<Picture> recoloured;
		if (!part.ramps.empty()) {
			// Works on a copy, so the shared sprite keeps its colours. With ramps a and b,
			// `/-,c,d` gives a, c, d: `-` keeps a ramp and extra ones are appended.
			Sprite other = sprite;
			other.place = _place;
			for (std::size_t i = 0; i < part.ramps.size(); i++)
				if (i >= other.ramps.size())
					other.ramps.push_back(part.ramps[i]);
				else if (part.ramps[i] != "-")
					other.ramps[i] = part.ramps[i];
			recoloured = DrawSprite(_art, other);
			frames = &recoloured;
		}
		std::vector<Picture> pictures;
		for (const int frame : part.frames) {
			// Only the upper end needs a check, as ReadFrameRange refuses negative numbers.
			if (frame >= static_cast<int>(frames->size()))
				Fail(_place,
					"'" + part.name + "' has " + std::to_string(frames->size()) + " frames, not one numbered " +
						std::to_string(frame));
			pictures.push_back((*frames)[frame]);
		}
		return pictures;
	}

	Picture Change(const Picture &picture, char mark, const std::string &value) const {
		if (mark == '=')
			return picture.Silhouette(_art.FindColor(_place, value));
		if (mark == '%') {
			Picture faint(picture.Width(), picture.Height());
			// Percent becomes an alpha up to 255: `%30` gives 30 * 255 / 100 = 76. Values outside
			// 0 to 100 are clamped.
			faint.Draw(picture, 0, 0, std::clamp(ToInt(_place, value), 0, 100) * 255 / 100);
			return faint;
		}
		if (!value.empty())
			Fail(_place, "unknown '" + value + "' after '" + mark + "'");
		return mark == '<' ? picture.Mirrored() : picture.Turned();
	}

	const Art &_art;
	// A reference, so the brush must not outlive the call that made it.
	const Place &_place;
	int _width, _height;
};

} // namespace

std::vector<Picture> Art::Draw(const Place &place, const std::string &word, int width, int height) const {
	const std::vector<WordPart> parts = ReadParts(place, word);
	const PartBrush brush(*this, place, width, height);
	std::vector<std::vector<Picture>> layers;
	std::size_t count = 1;
	for (const WordPart &part : parts) {
		layers.push_back(brush.Draw(part));
		// The part with the most frames decides how many pictures come out.
		count = std::max(count, layers.back().size());
	}
	// The result is as large as the first picture or, if `@X,Y` places that one, as the cell.
	std::vector<Picture> pictures(
		count, parts[0].placed ? Picture(width, height) : Picture(layers[0][0].Width(), layers[0][0].Height()));
	for (std::size_t i = 0; i < parts.size(); i++) {
		// A single frame is repeated under or over the others: 4 frames and 1 make 4 pictures,
		// while 4 and 2 are refused.
		if (layers[i].size() != 1 && layers[i].size() != count)
			Fail(place, "'" + word + "' joins different numbers of frames");
		for (std::size_t frame = 0; frame < count; frame++)
			pictures[frame].Draw(layers[i][layers[i].size() == 1 ? 0 : frame], parts[i].x, parts[i].y);
	}
	return pictures;
}

} // namespace forge
