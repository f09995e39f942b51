/*
 * Computes where interface objects lie on the screen: each node holds its pivot in pixels and two
 * axis vectors that carry all scale and rotation inherited from above. Of climbs the parents until
 * it meets a canvas or runs out of them, then applies Below once for each object on the way back
 * down. ToLocal and Contains go the other way, from a pixel to the units of the node.
 */
#include "engine/widgets/UiNode.h"

#include "engine/scene/SceneObject.h"
#include "engine/system/Screen.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/UiRect.h"

namespace engine {

UiNode UiNode::OfCanvas() {
	// The axis that fits tighter keeps its design length and the other one grows. 1920 x 1080
	// pixels give scale 1 and 1920 x 1080 units; 1080 x 1920 pixels give scale 0.75 and 1440 x
	// 2560 units.
	constexpr float canvasWidth = 1440, canvasHeight = 1080;
	const Vector2 pixels(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
	const bool isNarrow = pixels.x * canvasHeight < pixels.y * canvasWidth;
	const float scale = isNarrow ? pixels.x / canvasWidth : pixels.y / canvasHeight;
	UiNode node;
	node.origin = pixels * 0.5f;
	node.right = {scale, 0};
	node.up = {0, scale};
	// A window without width or height has scale 0, which must not become a divisor.
	if (scale > 0)
		node.size = isNarrow ? Vector2(canvasWidth, pixels.y / scale) : Vector2(pixels.x / scale, canvasHeight);
	node.pivot = {0.5f, 0.5f};
	return node;
}

UiNode UiNode::Of(const SceneObject *object) {
	if (!object)
		return {};
	return UiRect::IsCanvas(*object) ? OfCanvas() : Of(object->Parent()).Below(*object);
}

UiNode UiNode::Below(const SceneObject &child) const {
	UiNode node;
	if (const UiRect *rect = UiRect::Of(child)) {
		node.size = rect->SizeWithin(size);
		node.pivot = rect->_pivot;
		node.origin = ToScreen(rect->PlaceWithin(size, pivot));
	} else
		node.origin = ToScreen(child.LocalPosition().Plane());

	// The origin above uses the parent's axes, so an object's own scale and rotation act around
	// its pivot and never move it.
	const Vector3 scale = child.LocalScale();
	node.right = right * scale.x;
	node.up = up * scale.y;
	if (const float degrees = child.LocalRotation()) {
		const Vector2 turnedRight = Rotate({1, 0}, degrees), turnedUp = Rotate({0, 1}, degrees);
		node.right = (right * turnedRight.x + up * turnedRight.y) * scale.x;
		node.up = (right * turnedUp.x + up * turnedUp.y) * scale.y;
	}
	return node;
}

bool UiNode::ToLocal(Vector2 pixel, Vector2 &position) const {
	// Solves from = right * x + up * y by Cramer's rule. With right (2, 0), up (0, 2) and an
	// offset of (10, 4), area is 4 and the position (5, 2).
	const float area = right.x * up.y - right.y * up.x;
	if (area == 0)
		return false;
	const Vector2 from = pixel - origin;
	position = {(from.x * up.y - from.y * up.x) / area, (right.x * from.y - right.y * from.x) / area};
	return true;
}

bool UiNode::Contains(Vector2 pixel) const {
	Vector2 position;
	if (!ToLocal(pixel, position))
		return false;
	position += Scale(pivot, size);
	// The left and lower edges belong to the rectangle, the right and upper ones do not, so
	// neighbours that touch do not both claim a pixel on their common edge.
	return position.x >= 0 && position.y >= 0 && position.x < size.x && position.y < size.y;
}

} // namespace engine
