/*
 * Lays out a text and hands its letters to a painter as quads. Layouts count in sixteenths, which
 * size / Font::lineHeight scales to units of the interface. Measuring has a layout of its own, so
 * that asking for the height at some other width leaves the drawn one as it is.
 */
#include "engine/Text.h"

#include "engine/TextLayout.h"
#include "engine/UiPainter.h"

#include <cmath>

namespace engine {

Text::Text() : _shown(std::make_unique<TextLayout>()), _measured(std::make_unique<TextLayout>()) {}
Text::~Text() = default;

float Text::SixteenthsIn(float width) const {
	// Half a thousandth of a letter covers the rounding of a width that was fitted to the text.
	return size > 0 ? width * Font::lineHeight / size + 0.01f : TextLayout::unlimited;
}

float Text::PreferredHeight(float width) const {
	if (text.empty())
		return 0;
	_measured->Update(text, UsedFont(), wrap ? SixteenthsIn(width) : TextLayout::unlimited, marks);
	return static_cast<float>(_measured->LineCount()) * size;
}

float Text::PreferredWidth() const {
	_measured->Update(text, UsedFont(), TextLayout::unlimited, marks);
	return _measured->Width() * size / Font::lineHeight;
}

void Text::Draw(UiPainter &painter) {
	// An empty text goes on while it has a caret, which is drawn after the letters; a negative
	// caret means none.
	if ((text.empty() && _caret < 0) || size <= 0 || !UsedFont())
		return;
	const Vector2 room = painter.Size();
	_shown->Update(text, UsedFont(), wrap ? SixteenthsIn(room.x) : TextLayout::unlimited, marks);

	const float unit = size / Font::lineHeight; // a sixteenth, in units of the interface
	const float x = alignX < 0 ? 0 : alignX > 0 ? room.x : room.x / 2;
	const float height = _shown->Height() * unit;
	// The upper edge of the lines, with y pointing up. For 20 units of room and 12 of text it is
	// 20 at the top, 12 at the bottom and 16 in the middle.
	const float top = alignY > 0 ? room.y : alignY < 0 ? height : (room.y + height) / 2;
	const int texels = Font::TexelsFor(unit * painter.PixelsPerUnit());
	const auto draw = [&](const Font::Letter &letter, Vector2 place, Color shown) {
		const RectF &area = letter.area;
		if (letter.page)
			painter.AddSharpQuad(material, letter.page, {x + place.x * unit, top + place.y * unit},
				{area.x * unit, area.y * unit, area.width * unit, area.height * unit}, letter.uv, shown);
	};
	for (const TextLayout::Letter &letter : _shown->Letters(texels)) {
		// A marked letter keeps its own colour but fades with the text: alpha 1 in a text of 0.5
		// gives 0.5.
		const Color shown =
			letter.isMarked ? Color(letter.color.r, letter.color.g, letter.color.b, letter.color.a * color.a) : color;
		draw(*letter.drawn, _shown->Place(letter, alignX), shown);
	}
	if (_caret >= 0) {
		const Font::Letter &bar = UsedFont()->Draw('|', texels);
		// Centres the bar on the caret: with x 2 and width 2 it moves 3 to the left.
		const float middle = bar.area.x + bar.area.width / 2;
		draw(bar, {_shown->LineStart(0, alignX) + _caret - middle, -Font::lineHeight}, color);
	}
}

} // namespace engine
