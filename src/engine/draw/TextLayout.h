#pragma once

#include "engine/base/Color.h"
#include "engine/base/Vector2.h"
#include "engine/draw/Font.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Breaks a text into lines and keeps the place of each letter. All measures are in the font's dots. To draw the text:
//     layout.Update(text, font);
//     for (const TextLayout::Letter &letter : layout.Letters(texels))
//         ... layout.Place(letter, 0) + letter.drawn->area ...
class TextLayout {
public:
	static constexpr float unlimited = 1e9f;

	struct Letter {
		char32_t character;
		int line;
		float x;       // from the line's start
		bool isMarked; // `color` replaces the text's own
		Color color;
		const Font::Letter *drawn = nullptr;
	};

	// Does nothing if nothing has changed. Without a font, every letter counts as 5 dots wide. With `marks`,
	// "<color=yellow>" or "<color=#ff8000>" colours what follows until "</color>".
	void Update(const std::string &text, Font *font, float width = unlimited, bool marks = true);

	int LineCount() const { return static_cast<int>(_lineWidths.size()); }
	float Width() const; // of the longest line
	float Height() const { return static_cast<float>(LineCount()) * Font::lineHeight; }

	// All letters but spaces, with `texels` texels for each dot. Empty without a font.
	const std::vector<Letter> &Letters(int texels);
	// The lower left corner of a letter, counted from the text's upper left corner (`alignX` -1), upper middle (0) or
	// upper right corner (1). y points up.
	Vector2 Place(const Letter &letter, int alignX) const;
	float LineStart(int line, int alignX) const;

private:
	void Break(float width, bool marks);
	static bool ReadMark(std::string_view text, std::size_t &position, std::vector<Color> &colors);

	std::string _text;
	Font *_font = nullptr;
	float _width = 0;
	bool _marks = true;
	bool _isLaidOut = false;
	int _texels = 0; // for each dot, when the letters were last drawn
	std::vector<Letter> _letters;
	std::vector<float> _lineWidths;
};

} // namespace engine
