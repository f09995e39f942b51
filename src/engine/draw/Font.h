#pragma once

#include "engine/base/RectF.h"

#include <memory>
#include <string>

namespace engine {

class Texture;

// The letters of a font, drawn into textures when they are first needed. All measures are in dots,
// tenths of a line's height, whatever the size on the screen, so that line breaks are the same in every
// window.
class Font {
public:
	static constexpr float lineHeight = 10;

	// Throws when the file cannot be read or has no outlines. If a bitmap font (.bdf) of the same name lies beside it,
	// the letters in that font are taken from there.
	explicit Font(const std::string &file);
	~Font();

	// How far the next letter stands from this one, in whole dots.
	float Advance(char32_t character) const;

	// A letter's picture: its part of the texture `page`, and its area in dots from the lower left corner of the
	// letter's place in the line. A space has no page.
	struct Letter {
		Texture *page = nullptr;
		RectF uv;
		RectF area;
	};
	// Draws the letter with `texels` texels per dot (see TexelsFor). The reference stays valid.
	const Letter &Draw(char32_t character, int texels);
	// The texels that a dot needs, from 1 to 16. Letters are sharp where a dot is 2 to 16 whole pixels.
	static int TexelsFor(float pixelsPerDot);

private:
	class Page;
	struct State;
	std::unique_ptr<State> _state;
};

} // namespace engine
