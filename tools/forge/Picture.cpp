/*
 * Holds pixels with straight alpha and offers the operations that build sprites from them:
 * setting, blending, outlining and making changed copies. Most drawing goes through Get and Set,
 * which deal with the edges, so callers may pass positions outside the picture. Draw passes its
 * pixels to Blend, while Fill and Outline replace what is there.
 */
#include "Picture.h"

#include <algorithm>
#include <initializer_list>

namespace forge {

Color OutlineStyle::Mix(Color neighbour) const {
	const auto mix = [this](int theirs, int ours) {
		// The neighbour counts at 75 percent of its brightness: with share 62, theirs 200 and ours
		// 26 the result is (38 * 75 * 200 + 100 * 62 * 26) / 10000 = 73.
		return static_cast<std::uint8_t>(((100 - share) * 75 * theirs + 100 * share * ours) / 10000);
	};
	return {mix(neighbour.r, color.r), mix(neighbour.g, color.g), mix(neighbour.b, color.b), 255};
}

Picture::Picture(int width, int height, Color fill)
	: _width(width), _height(height), _pixels(static_cast<std::size_t>(width) * height, fill) {}

void Picture::Set(int x, int y, Color color) {
	if (Contains(x, y))
		_pixels[y * _width + x] = color;
}

void Picture::Blend(int x, int y, Color color) {
	if (!Contains(x, y) || color.a == 0)
		return;
	Color &under = _pixels[y * _width + x];
	if (color.a == 255 || under.a == 0) {
		under = color;
		return;
	}
	// Rounds only once, so that a colour over the same colour does not change.
	const int over = color.a * 255;
	// The lower colour counts only as far as the upper one lets it through. White at alpha 128
	// over opaque black gives weights 32640 and 32385, so the channels become 128 and alpha stays
	// 255.
	const int rest = under.a * (255 - color.a);
	const int sum = over + rest;
	const auto mix = [=](int a, int b) { return static_cast<std::uint8_t>((a * over + b * rest + sum / 2) / sum); };
	under = {mix(color.r, under.r), mix(color.g, under.g), mix(color.b, under.b),
		static_cast<std::uint8_t>((sum + 127) / 255)};
}

void Picture::Fill(int left, int top, int width, int height, Color color) {
	for (int y = top; y < top + height; y++)
		for (int x = left; x < left + width; x++)
			Set(x, y, color);
}

void Picture::Draw(const Picture &other, int left, int top, int alpha) {
	for (int y = 0; y < other._height; y++)
		for (int x = 0; x < other._width; x++) {
			Color color = other.Get(x, y);
			// Rounds to the nearest value; an alpha of 255 leaves the colour as it is.
			color.a = static_cast<std::uint8_t>((color.a * alpha + 127) / 255);
			Blend(left + x, top + y, color);
		}
}

Color Picture::OutlineAt(int x, int y, const OutlineStyle &style) const {
	Color darkest;
	int lowest = 1 << 30;
	for (const Color color : {Get(x, y - 1), Get(x, y + 1), Get(x - 1, y), Get(x + 1, y)}) {
		// A rough brightness in which green weighs most. On a tie the first neighbour wins, in the
		// order above, below, left, right.
		const int light = 3 * color.r + 6 * color.g + color.b;
		if (color.a > 200 && light < lowest) {
			lowest = light;
			darkest = color;
		}
	}
	return darkest.a ? style.Mix(darkest) : Color();
}

void Picture::Outline(const OutlineStyle &style) {
	// Reads from a copy, because new outline pixels are opaque and would otherwise get outlines of
	// their own.
	const Picture before = *this;
	for (int y = 0; y < _height; y++)
		for (int x = 0; x < _width; x++)
			if (before.Get(x, y).a == 0)
				Set(x, y, before.OutlineAt(x, y, style));
}

Picture Picture::Mirrored() const {
	Picture result(_width, _height);
	for (int y = 0; y < _height; y++)
		for (int x = 0; x < _width; x++)
			result.Set(_width - 1 - x, y, Get(x, y));
	return result;
}

// Width and height change places: in a picture of 4 by 2, pixel (3, 0) moves to (1, 3).
Picture Picture::Turned() const {
	Picture result(_height, _width);
	for (int y = 0; y < _height; y++)
		for (int x = 0; x < _width; x++)
			result.Set(_height - 1 - y, x, Get(x, y));
	return result;
}

Picture Picture::Silhouette(Color color) const {
	Picture result = *this;
	for (Color &pixel : result._pixels)
		if (pixel.a)
			pixel = {color.r, color.g, color.b, static_cast<std::uint8_t>((color.a * pixel.a + 127) / 255)};
	return result;
}

// The part may reach over the edge; those pixels stay empty.
Picture Picture::Part(int left, int top, int width, int height) const {
	Picture result(width, height);
	for (int y = 0; y < height; y++)
		for (int x = 0; x < width; x++)
			result.Set(x, y, Get(left + x, top + y));
	return result;
}

Picture Picture::Enlarged(int scale) const {
	Picture result(_width * scale, _height * scale);
	// Repeats pixels without smoothing: at scale 3, columns 0 to 2 read column 0. The scale must
	// be at least 1.
	for (int y = 0; y < result._height; y++)
		for (int x = 0; x < result._width; x++)
			result._pixels[y * result._width + x] = _pixels[y / scale * _width + x / scale];
	return result;
}

} // namespace forge
