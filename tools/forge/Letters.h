#pragma once

#include "Grid.h"

#include <string_view>

namespace forge {

// The game's letters, drawn dot by dot (see resources/art/letters.txt).
class Letters {
public:
	// True for a block of letters (`letters A B C`, grids side by side) or of a mark (`above AÁ EÉ`, `below CÇ`).
	static bool IsBlock(const std::string &kind) { return kind == "letters" || kind == "above" || kind == "below"; }
	void Read(const Line &head, std::span<const Line> rows);
	// Adds the letters made of another letter and a mark. Call it once, after all files are read.
	void Compose();

	bool IsEmpty() const { return _letters.empty(); }
	// A line of text, one pixel per dot; `_` is a space. Without a text: all letters, in rows of 26.
	Picture Draw(const Place &place, std::string_view text, Color color) const;
	// All letters as a font file, in the Glyph Bitmap Distribution Format.
	std::string Bdf() const;

private:
	// Pixel rows of a line of text: 4 above the capitals, 7 for the capitals, 2 below the baseline.
	static constexpr int capitalRow = 4, lineRow = capitalRow + 7, height = lineRow + 2;

	struct Mark {
		Place place;
		std::string word; // the letter and the marked letter, such as `AÁ`
		Grid grid;
		bool isBelow;
	};

	void Add(const Place &place, const std::string &word, Grid letter);

	std::map<char32_t, Grid> _letters;
	std::vector<Mark> _marks;
};

} // namespace forge
