/*
 * Turns a text into letters with a line number and an x, and serves them with their pictures from
 * the font. Update must come first; it runs Break only when an argument has changed. Break reads
 * the text once, lets ReadMark consume colour marks, and moves the tail of a line down when it
 * gets too wide. Letters fetches the pictures later, for the wanted number of texels, and Place
 * turns line and x into a position for an alignment.
 */
#include "engine/draw/TextLayout.h"

#include "engine/base/Utf8.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>

namespace engine {

namespace {

struct NamedColor {
	std::string_view name;
	Color32 color;
};
constexpr NamedColor namedColors[]{{"black", {0, 0, 0}}, {"blue", {0, 0, 255}}, {"cyan", {0, 255, 255}},
	{"gray", {128, 128, 128}}, {"green", {0, 128, 0}}, {"grey", {128, 128, 128}}, {"lime", {0, 255, 0}},
	{"magenta", {255, 0, 255}}, {"orange", {255, 165, 0}}, {"purple", {128, 0, 128}}, {"red", {255, 0, 0}},
	{"white", {255, 255, 255}}, {"yellow", {255, 235, 4}}};

// Accepts a listed name, "#rrggbb" or "#rrggbbaa", and leaves `color` alone if it returns false.
bool ReadColor(std::string_view name, Color &color) {
	for (const NamedColor &named : namedColors)
		if (named.name == name) {
			color = named.color;
			return true;
		}
	if (!name.starts_with('#') || (name.size() != 7 && name.size() != 9))
		return false;
	std::uint32_t value = 0;
	const char *end = name.data() + name.size();
	// Parsing stops at the first character that is no hex digit, so "#ff80zz" is refused. Eight
	// digits just fit into 32 bits.
	if (std::from_chars(name.data() + 1, end, value, 16).ptr != end)
		return false;
	// Six digits get full alpha: ff8000 becomes ff8000ff, which gives the bytes 255, 128, 0 and
	// 255.
	if (name.size() == 7)
		value = value << 8 | 0xff;
	const auto byte = [value](int shift) { return static_cast<std::uint8_t>(value >> shift); };
	color = Color32{byte(24), byte(16), byte(8), byte(0)};
	return true;
}

bool IsWithoutSpaces(char32_t c) {
	return (c >= 0x2e80 && c < 0xa4d0) || (c >= 0xf900 && c < 0xfb00) || (c >= 0xff00 && c < 0xff61) || c >= 0x20000;
}

bool IsClosingMark(char32_t c) {
	constexpr std::u32string_view marks = U"、。，．！？：；」』）】》〉…ー";
	return marks.find(c) != marks.npos;
}

// Chinese and Japanese may break between any two letters, except before a closing mark.
bool MayBreakBetween(char32_t before, char32_t after) {
	return (before == '-' || IsWithoutSpaces(before) || IsWithoutSpaces(after)) && !IsClosingMark(after);
}

} // namespace

void TextLayout::Update(const std::string &text, Font *font, float width, bool marks) {
	// `_isLaidOut` is needed because the first arguments may equal the initial fields, and the
	// layout would then be left without a line.
	if (_isLaidOut && font == _font && width == _width && marks == _marks && text == _text)
		return;
	_text = text;
	_font = font;
	_width = width;
	_marks = marks;
	_isLaidOut = true;
	// The new letters have no pictures yet, so Letters must fetch them again.
	_texels = 0;
	Break(width, marks);
}

void TextLayout::Break(float width, bool marks) {
	_letters.clear();
	_lineWidths.clear();
	std::vector<Color> colors;
	float x = 0;               // where the next letter begins
	std::size_t lineStart = 0; // index of the line's first letter
	std::size_t breakAt = 0;   // index of the last letter that may begin the next line; lineStart: none

	const auto advanceOf = [&](char32_t character) { return _font ? _font->Advance(character) : Font::lineHeight / 2; };
	// The letters from `next` on move to the next line.
	const auto endLine = [&](std::size_t next) {
		const Letter *last = next > lineStart ? &_letters[next - 1] : nullptr;
		// Comes before the loop, because LineCount() must already give the new line's number
		// there. Spaces at the end do not count towards the width.
		_lineWidths.push_back(last ? last->x + advanceOf(last->character) : 0);
		// With letters 5 wide, a space of 5 and width 20, the last b of "aa bbb" does not fit. The
		// first b, at 15, moves to 0 on the next line, x falls from 20 to 5, and the last b goes
		// there.
		const float from = next < _letters.size() ? _letters[next].x : x;
		for (std::size_t i = next; i < _letters.size(); i++) {
			_letters[i].x -= from;
			_letters[i].line = LineCount();
		}
		x -= from;
		lineStart = breakAt = next;
	};

	for (std::size_t position = 0; position < _text.size();) {
		// A '<' that begins no valid mark falls through and is laid out as a letter.
		if (marks && _text[position] == '<' && ReadMark(_text, position, colors))
			continue;
		const char32_t character = utf8::Next(_text, position);
		if (character == '\n') {
			endLine(_letters.size());
		} else if (character == ' ' || character == '\t' || character == 0x3000) {
			// Spaces never wrap to the next line, but may exceed the width.
			x += advanceOf(character);
			breakAt = _letters.size();
		} else if (character > ' ') {
			// Both checks below need a letter on the line already, so one wider than `width` still
			// gets placed and leaves no empty line before it.
			const float advance = advanceOf(character);
			if (_letters.size() > lineStart && MayBreakBetween(_letters.back().character, character))
				breakAt = _letters.size();
			// A word longer than a line breaks anywhere.
			if (_letters.size() > lineStart && x + advance > width)
				endLine(breakAt > lineStart ? breakAt : _letters.size());
			_letters.push_back({character, LineCount(), x, !colors.empty(), colors.empty() ? white : colors.back()});
			x += advance;
		}
	}
	// Ends the last line, so even an empty text has one line, of width 0.
	endLine(_letters.size());
}

// Moves `position` past the mark only if it returns true. `colors` is a stack: after a red part
// inside a yellow one, yellow returns. A closing mark with nothing open is swallowed.
bool TextLayout::ReadMark(std::string_view text, std::size_t &position, std::vector<Color> &colors) {
	constexpr std::string_view opening = "<color=", closing = "</color>";
	const std::string_view rest = text.substr(position);
	if (rest.starts_with(closing)) {
		if (!colors.empty())
			colors.pop_back();
		position += closing.size();
		return true;
	}
	const std::size_t end = rest.find('>');
	Color color;
	if (!rest.starts_with(opening) || end == rest.npos ||
		!ReadColor(rest.substr(opening.size(), end - opening.size()), color))
		return false;
	colors.push_back(color);
	position += end + 1;
	return true;
}

float TextLayout::Width() const {
	return _lineWidths.empty() ? 0 : *std::max_element(_lineWidths.begin(), _lineWidths.end());
}

const std::vector<TextLayout::Letter> &TextLayout::Letters(int texels) {
	static const std::vector<Letter> none;
	if (!_font)
		return none;
	// The pictures are kept until the text is laid out anew or another size is asked for.
	if (_texels != texels) {
		for (Letter &letter : _letters)
			letter.drawn = &_font->Draw(letter.character, texels);
		_texels = texels;
	}
	return _letters;
}

Vector2 TextLayout::Place(const Letter &letter, int alignX) const {
	return {LineStart(letter.line, alignX) + letter.x, -static_cast<float>(letter.line + 1) * Font::lineHeight};
}

float TextLayout::LineStart(int line, int alignX) const {
	const float shift = alignX < 0 ? 0 : alignX > 0 ? 1 : 0.5f;
	// So that a centred line does not start at half a dot.
	return -std::floor(_lineWidths.at(line) * shift);
}

} // namespace engine
