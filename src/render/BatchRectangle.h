#pragma once

#include "foundation/Types.h"

namespace tolvaren {

// A drawn quad. A corner keeps its part of the picture wherever it is moved: "bottom left" may lie at the top right
// after a turn.
struct BatchRectangle {
	float centerX = 0, centerY = 0;
	float bottomLeftX = 0, bottomLeftY = 0;
	float topLeftX = 0, topLeftY = 0;
	float topRightX = 0, topRightY = 0;
	float bottomRightX = 0, bottomRightY = 0;

	BatchRectangle() = default;
	// A negative width or height mirrors the picture.
	BatchRectangle(float xCenter, float yCenter, float xSize, float ySize) : centerX(xCenter), centerY(yCenter) {
		const float halfWidth = xSize * 0.5f, halfHeight = ySize * 0.5f;
		bottomLeftX = topLeftX = xCenter - halfWidth;
		topRightX = bottomRightX = xCenter + halfWidth;
		bottomLeftY = bottomRightY = yCenter - halfHeight;
		topLeftY = topRightY = yCenter + halfHeight;
	}

	// Mirrors the quad at the vertical line through `xOrigin`.
	void ReflectX(float xOrigin);

	// Turns the quad counter-clockwise about a point.
	void Rotate(float degAngle, float originRotX, float originRotY);
	void Translate(float addX, float addY);

	bool operator==(const BatchRectangle &) const = default;

private:
	template<class Change> void ForEachPoint(Change &&change);
};

} // namespace tolvaren
