#pragma once

#include "Art.h"

#include <algorithm>
#include <cmath>

namespace forge {

// The arguments of a shape, read in order. A wrong one throws, and so does a missing one without a default.
class ShapeArguments {
public:
	ShapeArguments(const Art &art, const Place &place, const std::string &shape, const std::vector<std::string> &words);

	// Size accepts only 1 to 1024.
	int Size();
	int Int();
	double Number(double otherwise);
	// Reads `RAMP.TONE`, `white` or `black`
	Color Paint();
	const Ramp &Material();
	const Ramp &Material(const char *otherwise);
	// Reads the name of a sprite, and gives its first frame
	const Picture &Drawing();

	// Reads a text, in which `_` is a space, and its colour. The text `all` shows every letter
	Picture Writing();

	// These take a name from the shape's own code, not from an argument
	Color FindColor(const std::string &name) const;
	const Ramp &FindRamp(const std::string &name) const;
	const Picture &FindDrawing(const std::string &name, int frame = 0) const;

	void CheckAllRead() const;

private:
	const std::string *TryNext();
	const std::string &Next(const char *meaning);

	const Art &_art;
	const Place &_place;
	std::string _shape;
	std::vector<std::string> _words;
	std::size_t _next = 0;
};

// A picture that is computed instead of drawn. Defining one at file level is enough to use it as `NAME(ARGUMENTS)` in
// picture words:
//     const Shape disc{"disc", "SIZE,COLOUR", DrawDisc};
class Shape {
public:
	using Draw = Picture (*)(ShapeArguments &arguments);

	Shape(const char *name, const char *usage, Draw draw);
};

// Errors name `place`.
Picture DrawShape(
	const Art &art, const Place &place, const std::string &name, const std::vector<std::string> &arguments);

template<typename PixelRule> Picture PaintPixels(int width, int height, PixelRule color) {
	Picture picture(width, height);
	for (int y = 0; y < height; y++)
		for (int x = 0; x < width; x++)
			picture.Set(x, y, color(x, y));
	return picture;
}

inline Color WithOpacity(Color color, double opacity) {
	color.a = static_cast<std::uint8_t>(std::lround(std::clamp(opacity, 0.0, 1.0) * 255));
	return color;
}

} // namespace forge
