#include "engine/Font.h"

#include "engine/Texture.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <unordered_map>
#include <vector>

namespace engine {

namespace {

constexpr int highestTexels = 8;
constexpr char32_t replacementLetter = 0xfffd;

} // namespace

// A texture that fills up with letters from the top, row by row.
class Font::Page : public Texture {
public:
	explicit Page(int edge)
		: Texture("", edge, edge, std::vector<Color32>(edge * edge, {255, 255, 255, 0}), Filter::Bilinear) {}

	// Finds room for a picture with an empty texel around it; false when the page is full.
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

	void Write(const FT_Bitmap &picture, int x, int y) {
		for (int row = 0; row < static_cast<int>(picture.rows); row++)
			for (int column = 0; column < static_cast<int>(picture.width); column++)
				_pixels[(y + row) * width + x + column].a = picture.buffer[row * picture.pitch + column];
		_changed = true;
	}

private:
	int _x = 0;
	int _y = 0;
	int _rowHeight = 0;
};

struct Font::State {
	FT_Library library = nullptr;
	FT_Face face = nullptr;
	float baseline = 0; // sixteenths above the line's lower edge
	int texels = 0;     // the face's present size
	std::unordered_map<char32_t, float> advances;
	std::unordered_map<char32_t, Letter> letters[highestTexels + 1];
	std::vector<std::unique_ptr<Page>> pages[highestTexels + 1];

	~State() {
		if (face)
			FT_Done_Face(face);
		if (library)
			FT_Done_FreeType(library);
	}

	// Letters that the typeface lacks show its sign for that.
	unsigned Glyph(char32_t character) const {
		const unsigned glyph = FT_Get_Char_Index(face, character);
		return glyph ? glyph : FT_Get_Char_Index(face, replacementLetter);
	}
};

Font::Font(const std::string &file) : _state(std::make_unique<State>()) {
	if (FT_Init_FreeType(&_state->library) || FT_New_Face(_state->library, file.c_str(), 0, &_state->face))
		throw std::runtime_error("Cannot read the font " + file);
	if (!FT_IS_SCALABLE(_state->face))
		throw std::runtime_error("The font has no outlines: " + file);
	const float above = _state->face->ascender, below = -_state->face->descender;
	_state->baseline = std::nearbyint(lineHeight * below / std::max(above + below, 1.f));
}

Font::~Font() = default;

float Font::Advance(char32_t character) const {
	const auto [entry, isNew] = _state->advances.try_emplace(character, 0.f);
	if (isNew && !FT_Load_Glyph(_state->face, _state->Glyph(character), FT_LOAD_NO_SCALE))
		entry->second = std::nearbyint(lineHeight * static_cast<float>(_state->face->glyph->advance.x) /
			static_cast<float>(_state->face->units_per_EM));
	return entry->second;
}

int Font::TexelsFor(float pixelsPerSixteenth) {
	// A hair above a whole number is that number.
	return std::clamp(static_cast<int>(std::ceil(pixelsPerSixteenth - 0.02f)), 1, highestTexels);
}

const Font::Letter &Font::Draw(char32_t character, int texels) {
	texels = std::clamp(texels, 1, highestTexels);
	const auto [entry, isNew] = _state->letters[texels].try_emplace(character);
	Letter &letter = entry->second;
	if (!isNew)
		return letter;

	if (_state->texels != texels && !FT_Set_Pixel_Sizes(_state->face, 0, static_cast<unsigned>(lineHeight) * texels))
		_state->texels = texels;
	if (FT_Load_Glyph(_state->face, _state->Glyph(character), FT_LOAD_RENDER | FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
		return letter;
	const FT_GlyphSlot glyph = _state->face->glyph;
	const int width = static_cast<int>(glyph->bitmap.width), height = static_cast<int>(glyph->bitmap.rows);
	if (!width || !height)
		return letter;

	auto &pages = _state->pages[texels];
	int x = 0, y = 0;
	if (pages.empty() || !pages.back()->Reserve(width, height, x, y)) {
		// Room for 50 to 250 of the widest letters.
		pages.push_back(std::make_unique<Page>(std::min(288 * texels, 1024)));
		if (!pages.back()->Reserve(width, height, x, y))
			return letter;
	}
	Page &page = *pages.back();
	page.Write(glyph->bitmap, x, y);

	// The empty texel around the picture belongs to it: its edges fade out there when it is turned or between sizes.
	const float edge = static_cast<float>(page.width), scale = static_cast<float>(texels);
	letter.page = &page;
	letter.uv = {(x - 1) / edge, 1 - (y + height + 1) / edge, (width + 2) / edge, (height + 2) / edge};
	letter.area = {(glyph->bitmap_left - 1) / scale, _state->baseline + (glyph->bitmap_top - height - 1) / scale,
		(width + 2) / scale, (height + 2) / scale};
	return letter;
}

} // namespace engine
