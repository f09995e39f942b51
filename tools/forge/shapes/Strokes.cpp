// The trails of weapons that swing or thrust, in three frames each.
#include "shapes/Shape.h"

namespace forge {

namespace {

// From the sharp edge (`depth` 0) inwards (1): a rim, a white core, then colour that thins out.
Color StrokeColor(double depth, const Ramp &rim, const Ramp &trail) {
	if (depth < 0.16)
		return rim[3];
	if (depth < 0.46)
		return {255, 255, 255, 255};
	if (depth < 0.62)
		return rim[5];
	if (depth < 0.8)
		return trail[4];
	return WithOpacity(trail[3], 0.65);
}

// Frame 0: the upper part; 1: the whole swing; 2: what is left of its edge.
Picture DrawSlash(ShapeArguments &arguments) {
	const int size = arguments.Size(), frame = arguments.Int();
	const Ramp &rim = arguments.Material();
	const Ramp &trail = arguments.Material("sky");
	const double radius = size * 0.47, centreX = size * 0.44, centreY = size * 0.5, halfAngle = 1.45;
	return PaintPixels(size, size, [&](int x, int y) -> Color {
		const double dx = x + 0.5 - centreX, dy = y + 0.5 - centreY;
		const double way = (std::atan2(dy, dx) + halfAngle) / (2 * halfAngle);
		if (way < 0 || way > 1)
			return {};
		double thickness = std::sin(way * 3.1416);
		if (frame == 0)
			thickness = way < 0.62 ? std::pow(way / 0.62, 0.8) * std::sqrt(std::min(1.0, (0.62 - way) * 8)) * 0.9 : 0;
		if (frame == 2)
			thickness *= 0.42;
		const double depth = (radius - std::hypot(dx, dy)) / (radius * 0.48 * thickness + 0.01);
		if (depth < 0 || depth > 1)
			return {};
		if (frame < 2)
			return StrokeColor(depth, rim, trail);
		// The last frame breaks up, except in the middle.
		const bool gap = std::abs(way - 0.5) > 0.2 && static_cast<int>(way * 22) % 3 == 0;
		return gap ? Color() : WithOpacity(depth < 0.5 ? rim[4] : trail[4], 0.85);
	});
}
const Shape slash{"slash", "SIZE,FRAME,RAMP,RAMP", DrawSlash};

// Frame 0: a thin line; 1: the whole streak between two shorter lines; 2: faint lines.
Picture DrawThrust(ShapeArguments &arguments) {
	const int size = arguments.Size(), frame = arguments.Int();
	const Ramp &ramp = arguments.Material();
	const int middle = size / 2;
	return PaintPixels(size, size, [&](int x, int y) -> Color {
		const double way = (x + 0.5) / size;
		const int across = std::abs(y - middle), side = size / 5 + 1;
		const double opacity = way < 0.2 ? 0.35 : way < 0.4 ? 0.7 : 1;
		if (across == side && frame > 0 && way > (frame == 1 ? 0.25 : 0.4) && way < 0.7)
			return WithOpacity(ramp[3], frame == 1 ? opacity : 0.5);
		if (frame == 2)
			return across == 0 && way > 0.35 && x % 6 != 0 ? WithOpacity(ramp[5], 0.7) : Color();
		const double widest = size * (frame == 0 ? 0.04 : 0.1);
		const double depth = 1 - across / (widest * std::sin(std::pow(way, 1.2) * 3.1416) + 0.6);
		if (depth <= 0)
			return {};
		if (depth > 0.55)
			return WithOpacity({255, 255, 255, 255}, opacity);
		return WithOpacity(ramp[depth > 0.3 ? 5 : 3], opacity);
	});
}
const Shape thrust{"thrust", "SIZE,FRAME,RAMP", DrawThrust};

} // namespace

} // namespace forge
