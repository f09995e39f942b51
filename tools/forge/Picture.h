#pragma once

#include <cstdint>
#include <vector>

namespace forge {

struct Color {
	std::uint8_t r = 0, g = 0, b = 0, a = 0;

	bool operator==(const Color &) const = default;
};

// How an outline gets its colour: `share` percent of `color`, the rest from the darkest pixel beside it, darkened.
struct OutlineStyle {
	int share = 62;
	Color color{0x1a, 0x14, 0x26, 255};

	Color Mix(Color neighbour) const;
};

// A rectangle of colours. Pixels outside of it read as empty, and are ignored when set.
class Picture {
public:
	Picture() = default;
	Picture(int width, int height, Color fill = {});

	int Width() const { return _width; }
	int Height() const { return _height; }
	bool Contains(int x, int y) const { return x >= 0 && y >= 0 && x < _width && y < _height; }
	Color Get(int x, int y) const { return Contains(x, y) ? _pixels[y * _width + x] : Color(); }
	void Set(int x, int y, Color color);
	void Blend(int x, int y, Color color);
	void Fill(int left, int top, int width, int height, Color color);

	void Draw(const Picture &other, int left, int top, int alpha = 255);
	// Fills every empty pixel that touches an opaque one (alpha above 200) on one of its four sides.
	void Outline(const OutlineStyle &style);
	// Empty where the pixel touches nothing opaque.
	Color OutlineAt(int x, int y, const OutlineStyle &style) const;

	Picture Mirrored() const;
	// A quarter turn clockwise.
	Picture Turned() const;
	// The picture in one colour; the opacities of both are multiplied.
	Picture Silhouette(Color color) const;
	Picture Part(int left, int top, int width, int height) const;
	Picture Enlarged(int scale) const;

private:
	int _width = 0, _height = 0;
	std::vector<Color> _pixels;
};

std::vector<std::uint8_t> EncodePng(const Picture &picture);

} // namespace forge
