/*
 * Applies one change at a time to the centre and the four corners alike, so the centre stays the
 * middle of the corners.
 */
#include "render/BatchRectangle.h"

#include <cmath>

namespace tolvaren {

template<class Change> void BatchRectangle::ForEachPoint(Change &&change) {
	change(centerX, centerY);
	change(bottomLeftX, bottomLeftY);
	change(topLeftX, topLeftY);
	change(topRightX, topRightY);
	change(bottomRightX, bottomRightY);
}

void BatchRectangle::ReflectX(float xOrigin) {
	ForEachPoint([=](float &x, float &) { x = 2 * xOrigin - x; });
}

void BatchRectangle::Rotate(float degAngle, float originRotX, float originRotY) {
	const float radians = degAngle * 0.017453292f;
	const float sine = std::sin(radians), cosine = std::cos(radians);
	ForEachPoint([=](float &x, float &y) {
		// Both offsets are taken before x is overwritten, as the new y needs the old x. A quarter
		// turn about (0, 0) moves (1, 0) to (0, 1).
		const float fromX = x - originRotX, fromY = y - originRotY;
		x = cosine * fromX - sine * fromY + originRotX;
		y = cosine * fromY + sine * fromX + originRotY;
	});
}

void BatchRectangle::Translate(float addX, float addY) {
	ForEachPoint([=](float &x, float &y) {
		x += addX;
		y += addY;
	});
}

} // namespace tolvaren
