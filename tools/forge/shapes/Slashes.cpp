// The trail that a swung blade leaves in the air: a crescent that bulges to the right.
#include "shapes/Shape.h"

namespace forge {

namespace {

// What is inside of one circle and outside of a second one, which lies deeper on the left.
struct CrescentForm {
	double thickness, innerRadius; // shares of the size and of the outer radius
	double tilt;                   // upwards, in radians
};

// FRAME 0 is the blade on its way down, 1 the whole crescent, 2 what is left of it in the air.
Picture DrawCrescent(ShapeArguments &arguments) {
	constexpr CrescentForm forms[] = {{0.17, 1.35, 0.75}, {0.20, 1, 0}, {0.11, 1.02, -0.1}};
	const int size = arguments.Size();
	const Ramp &ramp = arguments.Material();
	const int frame = std::clamp(arguments.Int(1), 0, 2);
	const CrescentForm &form = forms[frame];
	const double radius = size * 0.48, inner = radius * form.innerRadius;
	const double left = size * 0.44, top = size / 2.0;
	const double distance = inner - radius + size * form.thickness;
	return PaintPixels(size, size, [&](int x, int y) {
		const double across = x + 0.5 - left, down = y + 0.5 - top;
		const double depth = radius - std::hypot(across, down);
		const double trail =
			std::hypot(across + distance * std::cos(form.tilt), down - distance * std::sin(form.tilt)) - inner;
		if (depth < 0 || trail < 0)
			return Color();
		if (frame == 2)
			return std::abs(std::abs(down / radius + 0.1) - 0.55) < 0.06 ? Color() : ramp[depth < 1 ? 4 : 5];
		if (depth < 1)
			return ramp[4];
		return trail < size * 0.035 ? ramp[3] : trail < size * 0.07 ? ramp[4] : depth < size * 0.11 ? white : ramp[5];
	});
}
const Shape crescent{"crescent", "SIZE,RAMP,FRAME", DrawCrescent};

} // namespace

} // namespace forge
