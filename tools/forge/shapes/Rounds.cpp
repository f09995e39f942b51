// Plain areas, discs, rings, lights, and the haze at the edges of the screen.
#include "shapes/Shape.h"

namespace forge {

namespace {

// How far a pixel lies from the centre: 1 on the largest ellipse that fits into the picture.
double FromCentre(int x, int y, int width, int height) {
	return std::hypot((x + 0.5) / width * 2 - 1, (y + 0.5) / height * 2 - 1);
}

Picture DrawFill(ShapeArguments &arguments) {
	const int width = arguments.Size(), height = arguments.Size();
	return Picture(width, height, arguments.Paint());
}
const Shape fill{"fill", "WIDTH,HEIGHT,COLOUR", DrawFill};

Picture DrawDisc(ShapeArguments &arguments) {
	const int size = arguments.Size();
	const Color color = arguments.Paint();
	return PaintPixels(size, size, [=](int x, int y) { return FromCentre(x, y, size, size) <= 1 ? color : Color(); });
}
const Shape disc{"disc", "SIZE,COLOUR", DrawDisc};

Picture DrawRing(ShapeArguments &arguments) {
	const int size = arguments.Size();
	const double inner = 1 - 2.0 * arguments.Int() / size;
	const Color color = arguments.Paint();
	return PaintPixels(size, size, [=](int x, int y) {
		const double distance = FromCentre(x, y, size, size);
		return distance <= 1 && distance > inner ? color : Color();
	});
}
const Shape ring{"ring", "SIZE,THICKNESS,COLOUR", DrawRing};

// A light that fades towards its rim. A higher POWER makes its bright middle smaller.
Picture DrawGlow(ShapeArguments &arguments) {
	const int size = arguments.Size();
	const Color color = arguments.Paint();
	const double power = arguments.Number(1);
	return PaintPixels(size, size, [=](int x, int y) {
		const double distance = std::min(FromCentre(x, y, size, size), 1.0);
		return WithOpacity(color, std::pow(1 - distance * distance, 2 * power));
	});
}
const Shape glow{"glow", "SIZE,COLOUR,POWER", DrawGlow};

// Colour that becomes denser towards the corners. CLEAR is the size of the clear centre, 0 to 1.
Picture DrawVignette(ShapeArguments &arguments) {
	const int width = arguments.Size(), height = arguments.Size();
	const Color color = arguments.Paint();
	const double clear = std::clamp(arguments.Number(0.5), 0.0, 0.99);
	return PaintPixels(width, height, [=](int x, int y) {
		const double share = std::max(0.0, (FromCentre(x, y, width, height) - clear) / (1.4142 - clear));
		return WithOpacity(color, share * share * (3 - 2 * share));
	});
}
const Shape vignette{"vignette", "WIDTH,HEIGHT,COLOUR,CLEAR", DrawVignette};

} // namespace

} // namespace forge
