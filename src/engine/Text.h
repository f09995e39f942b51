#pragma once

#include "engine/Graphic.h"

#include <string>

namespace engine {

class Font;

// Lines of text in the rectangle. Marks like <color=yellow>..</color> colour a part of it.
class Text : public Graphic {
public:
	static inline Font *defaultFont = nullptr;

	std::string text;
	Font *font = nullptr; // none: defaultFont
	float size = 6.4f;    // height of a line's letters, in units of the interface
	int alignX = -1;      // -1 left, 0 middle, 1 right
	int alignY = 1;       // -1 bottom, 0 middle, 1 top
	bool wrap = true;

	// The height it needs at this width; right at once after any change.
	float PreferredHeight(float width) const;
	// The width of its longest line without wrapping.
	float PreferredWidth() const;
};

} // namespace engine
