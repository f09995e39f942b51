#include "engine/widgets/Text.h"

#include "engine/draw/TextLayout.h"
#include "engine/widgets/UiPainter.h"

#include <cmath>

namespace engine {

namespace {

// Letters are drawn in whole pixels, so in some windows they are up to an eighth larger than they should be, and in
// tiny ones more. Lines keep room for most of that.
constexpr float largestDot = 1.13f, spareRoom = 1.08f;

} // namespace

Text::Text() : _shown(std::make_unique<TextLayout>()), _measured(std::make_unique<TextLayout>()) {}
Text::~Text() = default;

float Text::DotsIn(float width) const {
	// 0.01 covers the rounding of a width that was fitted to the text.
	return size > 0 ? width / spareRoom * Font::lineHeight / size + 0.01f : TextLayout::unlimited;
}

float Text::PreferredHeight(float width) const {
	if (text.empty())
		return 0;
	_measured->Update(text, UsedFont(), wrap ? DotsIn(width) : TextLayout::unlimited, marks);
	return static_cast<float>(_measured->LineCount()) * size;
}

float Text::PreferredWidth() const {
	_measured->Update(text, UsedFont(), TextLayout::unlimited, marks);
	return _measured->Width() * size / Font::lineHeight * spareRoom;
}

float Text::DotSize(float width, float pixelsPerUnit) const {
	const float exact = size / Font::lineHeight * pixelsPerUnit;
	const float nearest = std::max(std::floor(exact + 0.5f), 1.f);
	// Enlarged letters must still fit into the width and, in a text of several lines, into the line, with a little
	// tolerance. Without accents they use 9 of the line's 10 rows of dots.
	constexpr float usedRows = 9;
	const bool fits = nearest <= exact * largestDot && _shown->Width() * nearest <= width * pixelsPerUnit * 1.05f &&
		(_shown->LineCount() == 1 || usedRows * nearest <= Font::lineHeight * exact + 1);
	const bool isLarger = nearest > exact * 1.01f;
	return (isLarger && !fits && nearest > 1 ? nearest - 1 : nearest) / pixelsPerUnit;
}

void Text::Draw(UiPainter &painter) {
	if ((text.empty() && _caret < 0) || size <= 0 || !UsedFont())
		return;
	const Vector2 room = painter.Size();
	_shown->Update(text, UsedFont(), wrap ? DotsIn(room.x) : TextLayout::unlimited, marks);

	const float dot = DotSize(room.x, painter.PixelsPerUnit());
	const float x = alignX < 0 ? 0 : alignX > 0 ? room.x : room.x / 2;
	const float height = static_cast<float>(_shown->LineCount()) * size;
	const float top = alignY > 0 ? room.y : alignY < 0 ? height : (room.y + height) / 2;
	const int texels = Font::TexelsFor(dot * painter.PixelsPerUnit());
	// Each line moves to a whole pixel, and its letters with it.
	const auto draw = [&](const Font::Letter &letter, int line, Vector2 place, Color shown) {
		const RectF &area = letter.area;
		const float middle = top - (static_cast<float>(line) + 0.5f) * size;
		if (letter.page)
			painter.AddSharpQuad(material, letter.page,
				{x + _shown->LineStart(line, alignX) * dot, middle - Font::lineHeight / 2 * dot},
				{(place.x + area.x) * dot, (place.y + area.y) * dot, area.width * dot, area.height * dot}, letter.uv,
				shown);
	};
	const std::vector<TextLayout::Letter> &letters = _shown->Letters(texels);
	if (outline.a > 0)
		for (const Vector2 side : {Vector2(-1, 0), {1, 0}, {0, 1}, {0, -1}})
			for (const TextLayout::Letter &letter : letters)
				draw(*letter.drawn, letter.line, side + Vector2(letter.x, 0), outline * Color(1, 1, 1, color.a));
	for (const TextLayout::Letter &letter : letters)
		draw(*letter.drawn, letter.line, {letter.x, 0},
			letter.isMarked ? letter.color * Color(1, 1, 1, color.a) : color);
	if (_caret >= 0) {
		const Font::Letter &bar = UsedFont()->Draw('|', texels);
		draw(bar, 0, {std::floor(_caret - bar.area.x - bar.area.width / 2), 0}, color);
	}
}

} // namespace engine
