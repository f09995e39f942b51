#pragma once

#include "shapes/Shape.h"

#include <initializer_list>

namespace forge {

// A smooth line through a few points, such as the crest of a hill.
class Contour {
public:
	Contour(std::initializer_list<std::pair<double, double>> points) : _points(points) {}

	double At(double x) const;

private:
	std::vector<std::pair<double, double>> _points;
};

// Smooth noise from -1 to 1.
double Wobble(double at, int seed);
// The i-th random number of this seed, from 0 to less than 1.
double Chance(int i, int seed);

// A wide view, painted from back to front. Give distant things a ramp close to the colour of the sky. Light comes from
// the top left.
class Landscape {
public:
	enum class Tree { Round, Pine, SnowyPine };

	Landscape(const ShapeArguments &arguments, int width, int height) : picture(width, height), _arguments(arguments) {}

	// Flat bands of colour, each with the row where it begins.
	void Sky(std::initializer_list<std::pair<int, const char *>> bands);
	// A heap of cloud on a flat base.
	void Cloud(double x, int base, double width, double height, const char *ramp, int seed);
	// A long thin cloud, lit from below.
	void Streak(double x, int y, double length, double thick, const char *ramp, int seed);
	void Disc(double x, double y, double radius, const char *color);
	void Stars(int count, int height, int seed);
	void Aurora(const Contour &foot, double height, const char *ramp, int seed);
	// A flat-topped mountain.
	void Mesa(double x, int top, double width, int base, const char *ramp, int seed);
	// A hill of sand, and sand on both sides of it, down to the picture's lower border.
	void Dune(double x, double top, double leftWidth, double rightWidth, int base, const char *ramp, int seed);
	void Pool(double x, double y, double width, const char *ramp);
	// `snow` is about the share of the mountain's height that is white.
	void Mountain(double x, double top, double leftWidth, double rightWidth, int base, const char *ramp,
		const char *snowRamp, double snow, int seed);
	// A hillside full of trees, in rows from its crest down, each with larger trees than the last.
	void Forest(const Contour &crest, int rows, Tree kind, double size, double growth, const char *ramp, int seed);
	void DrawTree(Tree kind, double x, double foot, double size, const char *ramp, int seed, double brighter = 0);
	// The crown of a near tree, or a bush. Each clump of leaves is about `leaves` wide.
	void Crown(double x, double y, double width, double height, double leaves, const char *ramp, int seed);
	void Trunk(double x, int top, int foot, double width, const char *ramp, int seed);
	// Open ground below a crest, with strokes that are longer near the viewer.
	void Ground(const Contour &crest, const char *ramp, int seed, double strokes = 1);
	// A path whose middle and width depend on the row.
	void Path(const Contour &middle, const Contour &width, int from, int to, const char *ramp, int seed);
	// A lake between two lines.
	void Water(const Contour &shore, const Contour &end, const char *ramp, int seed);
	// The light of sun or moon on the water.
	void Glitter(double x, int top, int bottom, double width, const char *color, int seed);
	void Shadow(double x, double foot, double width, double strength = 0.35);
	// Small plants below the crest, but not on the path.
	void Scatter(
		std::initializer_list<const char *> sprites, const Contour &crest, int count, int seed, const Contour &path);
	void Smoke(double x, double y, const char *color, int seed);
	// Draws a sprite with its shadow; the middle of its lowest row is at this point.
	void Thing(const char *sprite, int x, int foot, bool mirrored = false, int frame = 0);
	// A glow as of a lamp; `flat` below 1 lays it on the ground.
	void Glow(double x, double y, double radius, const char *color, double strength, double flat = 1);

	Picture picture;
	Color shadow{0x1a, 0x2a, 0x4a, 255};

private:
	const ShapeArguments &_arguments;
};

} // namespace forge
