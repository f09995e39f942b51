// Buttons, panels and bars of any size.
#include "shapes/Shape.h"

namespace forge {

namespace {

// Enlarges a plate: corners stay, the rest repeats. The game stretches the rest, which looks the same on our plates.
Picture DrawSlice(ShapeArguments &arguments) {
	const Picture &small = arguments.Drawing();
	const int border = arguments.Int(), width = arguments.Size(), height = arguments.Size();
	const auto source = [border](int at, int length, int smallLength) {
		if (at < border)
			return at;
		if (at >= length - border)
			return at - length + smallLength;
		return border + (at - border) % std::max(1, smallLength - 2 * border);
	};
	return PaintPixels(width, height,
		[&](int x, int y) { return small.Get(source(x, width, small.Width()), source(y, height, small.Height())); });
}
const Shape slice{"slice", "SPRITE,BORDER,WIDTH,HEIGHT", DrawSlice};

Picture DrawBarFrame(ShapeArguments &arguments) {
	const int width = arguments.Size();
	const Ramp &ramp = arguments.Material("ui");
	Picture picture(width, 8, ramp[0]);
	picture.Fill(1, 1, width - 2, 6, ramp[1]);
	for (const int y : {0, 7})
		for (const int x : {0, width - 1})
			picture.Set(x, y, {});
	return picture;
}
const Shape barFrame{"bar-frame", "WIDTH", DrawBarFrame};

// The filling of a bar frame. FILL is the filled share, 0 to 1.
Picture DrawBar(ShapeArguments &arguments) {
	constexpr int tones[] = {5, 4, 3, 3, 2, 2};
	const int width = arguments.Size();
	const Ramp &ramp = arguments.Material();
	const double end = 1 + (width - 2) * arguments.Number(1);
	return PaintPixels(width, 8, [&](int x, int y) {
		return x == 0 || x == width - 1 || y == 0 || y == 7 || x >= end ? Color() : ramp[tones[y - 1]];
	});
}
const Shape bar{"bar", "WIDTH,RAMP,FILL", DrawBar};

} // namespace

} // namespace forge
