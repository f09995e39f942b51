#pragma once

#include "engine/base/RectF.h"

#include <memory>
#include <string>

namespace engine {

class Texture;

// Letters of one typeface, drawn into textures when they are first needed. All measures are in dots,
// tenths of a line's height, whatever the size on the screen, so that line breaks are the same in every
// window.
class Font {
public:
	static constexpr float lineHeight = 10;

	// Throws when the file cannot be read. Letters drawn dot by dot, in a bitmap font (.bdf) of the same
	// name beside it, take the place of its own.
	explicit Font(const std::string &file);
	~Font();

	// How far the next letter stands from this one, in whole dots.
	float Advance(char32_t character) const;

	// A letter's picture: the part of the page, and where it lies from the lower left corner of its
	// place in the line. A space has no page.
	struct Letter {
		Texture *page = nullptr;
		RectF uv;
		RectF area;
	};
	// Drawn with the given number of texels for a dot. Take the next whole number above the pixels that it
	// covers: where the two are equal, letters are sharp to the pixel. References stay valid.
	const Letter &Draw(char32_t character, int texels);
	static int TexelsFor(float pixelsPerDot);

private:
	class Page;
	struct State;
	std::unique_ptr<State> _state;
};

} // namespace engine
