// Buttons, slots and bars of any size.
#include "shapes/Shape.h"

namespace forge {

namespace {

void ClearCorners(Picture &picture) {
	for (const int y : {0, picture.Height() - 1})
		for (const int x : {0, picture.Width() - 1})
			picture.Set(x, y, {});
}

// Raised: bright on top and on the left, two dark rows below.
Picture DrawPlate(ShapeArguments &arguments) {
	const int width = arguments.Size(), height = arguments.Size();
	const Ramp &ramp = arguments.Material();
	Picture picture(width, height, ramp[0]);
	picture.Fill(1, 1, width - 2, height - 2, ramp[3]);
	picture.Fill(width - 2, 2, 1, height - 4, ramp[2]);
	picture.Fill(1, 1, 1, height - 3, ramp[4]);
	picture.Fill(1, 1, width - 2, 1, ramp[5]);
	picture.Fill(1, height - 3, width - 2, 1, ramp[2]);
	picture.Fill(1, height - 2, width - 2, 1, ramp[1]);
	ClearCorners(picture);
	return picture;
}
const Shape plate{"plate", "WIDTH,HEIGHT,RAMP", DrawPlate};

Picture DrawBarFrame(ShapeArguments &arguments) {
	const int width = arguments.Size();
	const Ramp &ramp = arguments.Material("ui");
	Picture picture(width, 8, ramp[0]);
	picture.Fill(1, 1, width - 2, 6, ramp[1]);
	ClearCorners(picture);
	return picture;
}
const Shape barFrame{"bar-frame", "WIDTH", DrawBarFrame};

// What fills that frame; FILL is the full share, 0 to 1.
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
