#include "engine/draw/Font.h"

#include "engine/draw/Texture.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <unordered_map>
#include <vector>

namespace engine {

namespace {

constexpr int highestTexels = 16;
constexpr char32_t replacementLetter = 0xfffd;

// Unifont's outlines follow a grid of 16 squares to a line, and are sharp where a square is a whole number of pixels.
// So a height of 16 pixels or more is rounded to a multiple of 16: up if that adds at most a fourteenth, otherwise
// down.
constexpr int outlineDots = 16;
int OutlineHeight(int linePixels) {
	return linePixels < outlineDots ? linePixels : (linePixels + linePixels / 14) / outlineDots * outlineDots;
}

} // namespace

// A texture that fills up with letters, row by row.
class Font::Page : public Texture {
public:
	explicit Page(int edge)
		: Texture("", edge, edge, std::vector<Color32>(edge * edge, {255, 255, 255, 0}), Filter::Bilinear) {}

	// Leaves an empty texel around the picture. False when the page is full.
	bool Reserve(int pictureWidth, int pictureHeight, int &x, int &y) {
		if (_x + pictureWidth + 2 > width) {
			_x = 0;
			_y += _rowHeight;
			_rowHeight = 0;
		}
		if (_y + pictureHeight + 2 > height || pictureWidth + 2 > width)
			return false;
		x = _x + 1;
		y = _y + 1;
		_x += pictureWidth + 2;
		_rowHeight = std::max(_rowHeight, pictureHeight + 2);
		return true;
	}

	// Vertical strokes grow by `wider` texels, to the right.
	void Write(const FT_Bitmap &picture, int scale, int wider, int x, int y) {
		const int pictureWidth = static_cast<int>(picture.width) * scale;
		const int pictureHeight = static_cast<int>(picture.rows) * scale;
		for (int row = 0; row < pictureHeight; row++)
			for (int column = 0; column < pictureWidth; column++)
				for (int i = 0; i <= wider; i++) {
					std::uint8_t &alpha = _pixels[(y + row) * width + x + column + i].a;
					alpha = std::max(alpha, AlphaOf(picture, column / scale, row / scale));
				}
		_changed = true;
	}

private:
	static std::uint8_t AlphaOf(const FT_Bitmap &picture, int x, int y) {
		const unsigned char *row = picture.buffer + y * picture.pitch;
		if (picture.pixel_mode == FT_PIXEL_MODE_MONO)
			return row[x / 8] >> (7 - x % 8) & 1 ? 255 : 0;
		return row[x];
	}

	int _x = 0;
	int _y = 0;
	int _rowHeight = 0;
};

struct Font::State {
	FT_Library library = nullptr;
	FT_Face face = nullptr;
	FT_Face dotFace = nullptr; // the bitmap font, or none
	float baseline = 0;        // dots above the line's lower edge
	std::unordered_map<char32_t, float> advances;
	std::unordered_map<char32_t, Letter> letters[highestTexels + 1];
	std::vector<std::unique_ptr<Page>> pages[highestTexels + 1];

	~State() {
		if (dotFace)
			FT_Done_Face(dotFace);
		if (face)
			FT_Done_Face(face);
		if (library)
			FT_Done_FreeType(library);
	}

	// Returns the face that the letter came from, or none on failure. A letter that both faces lack becomes the
	// replacement character.
	FT_Face Load(char32_t character, int flags) const {
		if (const unsigned dots = dotFace ? FT_Get_Char_Index(dotFace, character) : 0)
			return FT_Load_Glyph(dotFace, dots, flags & FT_LOAD_RENDER) ? nullptr : dotFace;
		unsigned glyph = FT_Get_Char_Index(face, character);
		if (!glyph)
			glyph = FT_Get_Char_Index(face, replacementLetter);
		return FT_Load_Glyph(face, glyph, flags) ? nullptr : face;
	}
};

Font::Font(const std::string &file) : _state(std::make_unique<State>()) {
	if (FT_Init_FreeType(&_state->library) || FT_New_Face(_state->library, file.c_str(), 0, &_state->face))
		throw std::runtime_error("cannot read the font " + file);
	if (!FT_IS_SCALABLE(_state->face))
		throw std::runtime_error("the font has no outlines: " + file);
	const float above = _state->face->ascender, below = -_state->face->descender;
	_state->baseline = std::nearbyint(lineHeight * below / std::max(above + below, 1.f));

	const std::string dotFile = file.substr(0, file.rfind('.')) + ".bdf";
	if (!FT_New_Face(_state->library, dotFile.c_str(), 0, &_state->dotFace) && !FT_Select_Size(_state->dotFace, 0))
		_state->baseline = static_cast<float>(-_state->dotFace->size->metrics.descender >> 6);
}

Font::~Font() = default;

float Font::Advance(char32_t character) const {
	const auto [entry, isNew] = _state->advances.try_emplace(character, 0.f);
	if (!isNew)
		return entry->second;
	if (const FT_Face face = _state->Load(character, FT_LOAD_NO_SCALE)) {
		const auto advance = static_cast<float>(face->glyph->advance.x);
		const float dot = face == _state->dotFace ? 64 : static_cast<float>(face->units_per_EM) / lineHeight;
		entry->second = std::nearbyint(advance / dot);
	}
	return entry->second;
}

int Font::TexelsFor(float pixelsPerDot) {
	// Slightly above a whole number counts as that number.
	return std::clamp(static_cast<int>(std::ceil(pixelsPerDot - 0.02f)), 1, highestTexels);
}

const Font::Letter &Font::Draw(char32_t character, int texels) {
	texels = std::clamp(texels, 1, highestTexels);
	const auto [entry, isNew] = _state->letters[texels].try_emplace(character);
	Letter &letter = entry->second;
	if (!isNew)
		return letter;

	const bool isThin = Advance(character) <= lineHeight / 2;
	const int outlineHeight = OutlineHeight(static_cast<int>(lineHeight) * texels);
	FT_Set_Pixel_Sizes(_state->face, 0, outlineHeight);
	const FT_Face face = _state->Load(character, FT_LOAD_RENDER | FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
	if (!face)
		return letter;
	const FT_GlyphSlot glyph = face->glyph;
	if (!glyph->bitmap.width || !glyph->bitmap.rows)
		return letter;
	const int enlarged = face == _state->dotFace ? texels : 1;
	int wider = 0, left = glyph->bitmap_left * enlarged;
	// Narrow letters of the outline font have room for strokes as wide as a dot. They move left, so that the gap to the
	// next letter is on their right.
	if (isThin && face == _state->face) {
		const int line = std::max(outlineHeight / outlineDots, 1);
		wider = texels - line;
		left -= line;
	}
	const int width = static_cast<int>(glyph->bitmap.width) * enlarged + wider;
	const int height = static_cast<int>(glyph->bitmap.rows) * enlarged;

	auto &pages = _state->pages[texels];
	int x = 0, y = 0;
	if (pages.empty() || !pages.back()->Reserve(width, height, x, y)) {
		// Room for at least 30 of the widest letters.
		pages.push_back(std::make_unique<Page>(std::min(180 * texels, 1024)));
		if (!pages.back()->Reserve(width, height, x, y))
			return letter;
	}
	Page &page = *pages.back();
	page.Write(glyph->bitmap, enlarged, wider, x, y);

	// `uv` and `area` include the empty texel around the letter, where its edges fade out when it is turned or scaled.
	const float edge = static_cast<float>(page.width), scale = static_cast<float>(texels);
	letter.page = &page;
	letter.uv = {(x - 1) / edge, 1 - (y + height + 1) / edge, (width + 2) / edge, (height + 2) / edge};
	letter.area = {(left - 1) / scale, _state->baseline + (glyph->bitmap_top * enlarged - height - 1) / scale,
		(width + 2) / scale, (height + 2) / scale};
	return letter;
}

} // namespace engine
