#pragma once

#include "engine/base/Vector2.h"

namespace engine {

class SceneObject;

// Place, size, scale and rotation of an interface object on the screen.
struct UiNode {
	Vector2 origin;      // the pivot, in pixels
	Vector2 right{1, 0}; // pixels for one unit to the right
	Vector2 up{0, 1};
	Vector2 size;
	Vector2 pivot;

	static UiNode OfCanvas();
	static UiNode Of(const SceneObject *object); // null: plain pixels, for objects without a canvas
	UiNode Below(const SceneObject &child) const;

	Vector2 LowerLeft() const { return ToScreen({-pivot.x * size.x, -pivot.y * size.y}); }
	Vector2 Center() const { return ToScreen({(0.5f - pivot.x) * size.x, (0.5f - pivot.y) * size.y}); }
	// Positions count from the pivot.
	Vector2 ToScreen(Vector2 position) const { return origin + right * position.x + up * position.y; }
	// False if the object is scaled to 0.
	bool ToLocal(Vector2 pixel, Vector2 &position) const;
	bool Contains(Vector2 pixel) const;
	bool IsUpright() const { return right.y == 0 && up.x == 0; }
};

} // namespace engine
