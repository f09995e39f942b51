#pragma once

#include "engine/base/RectF.h"

#include <memory>
#include <string>

namespace engine {

class Texture;

// Letters are drawn into textures when they are first needed. All measures are in dots, tenths of a line's height, so
// that line breaks are the same in every window.
class Font {
public:
	static constexpr float lineHeight = 10;

	// Throws when the file cannot be read or has no outlines. If a bitmap font (.bdf) of the same name lies beside it,
	// the letters in that font are taken from there.
	explicit Font(const std::string &file);
	~Font();

	// From this letter's start to that of the next, in whole dots.
	float Advance(char32_t character) const;

	// `uv` is the letter's part of the texture `page`, and `area` is where to draw it, counted from the lower left
	// corner of its place in the line. A space has no page.
	struct Letter {
		Texture *page = nullptr;
		RectF uv;
		RectF area;
	};
	// Draws the letter with `texels` texels per dot, see TexelsFor. The reference stays valid.
	const Letter &Draw(char32_t character, int texels);
	// Returns 1 to 16. Letters are sharp where a dot is 2 to 16 whole pixels.
	static int TexelsFor(float pixelsPerDot);

private:
	class Page;
	struct State;
	std::unique_ptr<State> _state;
};

} // namespace engine
