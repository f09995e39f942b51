#pragma once

#include "engine/widgets/Graphic.h"

#include <memory>
#include <string>

namespace engine {

class Font;
class TextLayout;

// Lines of text in the rectangle. Marks like <color=yellow>..</color> colour a part of it.
class Text : public Graphic {
public:
	Text();
	~Text() override;

	static inline Font *defaultFont = nullptr;

	std::string text;
	Font *font = nullptr; // none: defaultFont
	float size = 6.4f;    // height of a line, in units of the interface
	int alignX = -1;      // -1 left, 0 middle, 1 right
	int alignY = 1;       // -1 bottom, 0 middle, 1 top
	bool wrap = true;
	bool marks = true; // false shows the marks themselves, for text that players have typed
	// A line round the letters, one dot wide. `clear`: none.
	Color outline = clear;

	// The height that the text needs at this width; 0 without text.
	float PreferredHeight(float width) const;
	// The width without wrapping.
	float PreferredWidth() const;

	Font *UsedFont() const { return font ? font : defaultFont; }

protected:
	void Draw(UiPainter &painter) override;

private:
	friend class InputField;

	float DotsIn(float width) const;
	// The size of a drawn dot, in units. In pixels it is a whole number, so that letters are sharp and even.
	float DotSize(float width, float pixelsPerUnit) const;

	std::unique_ptr<TextLayout> _shown;
	std::unique_ptr<TextLayout> _measured; // for the preferred sizes, often at another width
	float _caret = -1;                     // dots from the line's start to an input field's bar; below 0: no bar
};

} // namespace engine
