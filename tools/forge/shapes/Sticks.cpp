// Ring and knob of a translucent joystick on the screen.
#include "shapes/Shape.h"

namespace forge {

namespace {

// A disc lit from the top left. color(inside, light) gets the distance to the rim, and how far the pixel
// lies on the lit side, from -1 to 1.
template<typename Rule> Picture PaintRound(int size, Rule color) {
	const double radius = size / 2.0;
	return PaintPixels(size, size, [&](int column, int row) {
		const double x = column + 0.5 - radius, y = row + 0.5 - radius;
		const double inside = radius - std::hypot(x, y);
		return inside < 0 ? Color() : color(inside, -(0.6 * x + 0.8 * y) / radius);
	});
}

Picture DrawStickRing(ShapeArguments &arguments) {
	constexpr double rim = 5;
	const int size = arguments.Size();
	const Ramp &ramp = arguments.Material();
	return PaintRound(size, [&](double inside, double light) {
		if (inside < 1 || (inside >= rim - 1 && inside < rim))
			return WithOpacity(ramp[0], 0.55);
		if (inside >= rim)
			return WithOpacity(ramp[0], 0.22);
		// The upper rim is bright outside, the lower one inside: a raised ring.
		const double bright = inside < rim / 2 ? light : -light;
		return WithOpacity(ramp[bright > 0.45 ? 5 : bright > -0.45 ? 4 : 3], 0.65);
	});
}
const Shape stickRing{"stick-ring", "SIZE,RAMP", DrawStickRing};

Picture DrawStickKnob(ShapeArguments &arguments) {
	const int size = arguments.Size();
	const Ramp &ramp = arguments.Material();
	return PaintRound(size, [&](double inside, double light) {
		if (inside < 1)
			return WithOpacity(ramp[0], 0.7);
		// A rounded edge round a hollow for the thumb.
		int tone = 4;
		if (inside < 4)
			tone = light > 0.5 ? 5 : light > -0.25 ? 4 : light > -0.65 ? 3 : 2;
		else if (inside < 6)
			tone = light > 0.35 ? 3 : light > -0.5 ? 4 : 5;
		return WithOpacity(ramp[tone], 0.8);
	});
}
const Shape stickKnob{"stick-knob", "SIZE,RAMP", DrawStickKnob};

} // namespace

} // namespace forge
