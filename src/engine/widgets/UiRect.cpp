/*
 * Derives the size and position of a rectangle from its anchors, pivot, offset and size delta,
 * asking the parents anew at each call. Setters work backwards: they take the wanted result and
 * store the offset or delta that yields it. Changes of anchors, pivot or size made through
 * SetAnchors, SetPivot, SetSize and Stretch are counted in the parent for its layout, while plain
 * moves, HangFromLeft, HangFromTop and SpanX are not.
 */
#include "engine/widgets/UiRect.h"

#include "engine/scene/SceneObject.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/UiNode.h"

namespace engine {

UiRect *UiRect::Of(const SceneObject &object) {
	return object._rect;
}

bool UiRect::IsCanvas(const SceneObject &object) {
	return object._rect ? object._rect->FindParts().canvas != nullptr : object.Get<Canvas>() != nullptr;
}

// Continues where the last call stopped, so a call without new components costs one comparison.
// This relies on components being appended only: a removed or reordered one would go unnoticed.
const UiRect::Parts &UiRect::FindParts() const {
	const auto &components = Object().Components();
	while (_parts.componentsSeen < components.size()) {
		Component *component = components[_parts.componentsSeen++].get();
		// The first graphic becomes the head of the list and later ones are linked behind the
		// tail, which keeps them in component order for drawing.
		if (Graphic *graphic = dynamic_cast<Graphic *>(component)) {
			(_parts.lastGraphic ? _parts.lastGraphic->_next : _parts.firstGraphic) = graphic;
			_parts.lastGraphic = graphic;
		} else if (Canvas *canvas = dynamic_cast<Canvas *>(component))
			_parts.canvas = canvas;
		else if (CanvasGroup *group = dynamic_cast<CanvasGroup *>(component))
			_parts.group = group;
	}
	return _parts;
}

Vector2 UiRect::Size() const {
	if (FindParts().canvas)
		return UiNode::OfCanvas().size;
	// Only a rectangle that grows with its parent needs the parent's size.
	return SizeWithin(_anchorMin == _anchorMax ? Vector2() : ParentSize());
}

Vector2 UiRect::ParentSize() const {
	const SceneObject *parent = Object().Parent();
	if (!parent)
		return {};
	if (const UiRect *rect = Of(*parent))
		return rect->Size();
	return IsCanvas(*parent) ? UiNode::OfCanvas().size : Vector2();
}

// A canvas counts as centred whatever its own pivot says, to agree with UiNode::OfCanvas.
Vector2 UiRect::ParentPivot() const {
	const SceneObject *parent = Object().Parent();
	const UiRect *rect = parent ? Of(*parent) : nullptr;
	return rect && !rect->FindParts().canvas ? rect->_pivot : Vector2(0.5f, 0.5f);
}

// Anchors at 0.25 and 0.75 in a parent 400 wide span 200; a delta of -20 leaves 180.
Vector2 UiRect::SizeWithin(Vector2 parentSize) const {
	return Scale(_anchorMax - _anchorMin, parentSize) + _sizeDelta;
}

Vector2 UiRect::PlaceWithin(Vector2 parentSize, Vector2 parentPivot) const {
	// The pivot also picks the reference point between the anchors. With anchors 0.25 and 0.75,
	// pivot 0 and a centred parent 400 wide, that point is 0.25, which lies 100 left of the
	// parent's pivot.
	const Vector2 anchor = _anchorMin + Scale(_anchorMax - _anchorMin, _pivot);
	return Scale(anchor - parentPivot, parentSize) + _anchored;
}

Vector2 UiRect::LocalPosition() const {
	return PlaceWithin(ParentSize(), ParentPivot());
}

Vector2 UiRect::ScreenPosition() const {
	return UiNode::Of(&Object()).origin;
}

void UiRect::SetAnchors(Vector2 min, Vector2 max) {
	// Must be read before the anchors change, as an axis whose new anchors coincide keeps this
	// size.
	const Vector2 size = Size();
	_anchorMin = min;
	_anchorMax = max;
	_sizeDelta = {min.x == max.x ? size.x : 0, min.y == max.y ? size.y : 0};
	_anchored = {min.x == max.x ? _anchored.x : 0, min.y == max.y ? _anchored.y : 0};
	NoteInParent();
}

void UiRect::SetPivot(Vector2 pivot) {
	_pivot = pivot;
	NoteInParent();
}

void UiRect::SetSize(Vector2 size) {
	// Takes off the part that the parent contributes: 300 wanted across a parent of 400 stores
	// -100. An unchanged delta is not reported, so setting the same size again does not count as a
	// change.
	const Vector2 delta = size - Scale(_anchorMax - _anchorMin, _anchorMin == _anchorMax ? Vector2() : ParentSize());
	if (delta == _sizeDelta)
		return;
	_sizeDelta = delta;
	NoteInParent();
}

void UiRect::SetAnchoredPosition(Vector2 position) {
	_anchored = position;
}

void UiRect::SetLocalPosition(Vector2 position) {
	// What remains without the offset is the anchor point, seen from the parent's pivot.
	const Vector2 anchor = LocalPosition() - _anchored;
	_anchored = position - anchor;
}

void UiRect::SetScreenPosition(Vector2 pixels) {
	Vector2 position;
	if (UiNode::Of(Object().Parent()).ToLocal(pixels, position))
		SetLocalPosition(position);
}

void UiRect::Stretch(float margin) {
	_anchorMin = {0, 0};
	_anchorMax = {1, 1};
	// Makes the margins equal on both sides.
	_anchored = {margin * (1 - 2 * _pivot.x), margin * (1 - 2 * _pivot.y)};
	// With pivot 0 and margin 10 the pivot stands at 10 and the width is the parent's less 20,
	// leaving 10 on either side.
	_sizeDelta = {-2 * margin, -2 * margin};
	NoteInParent();
}

void UiRect::HangFromLeft(float distance) {
	// Fixes the current width before the anchors meet, since a stretched rectangle would lose the
	// parent's share. Width 100, pivot 0.5 and distance 20 put the pivot at 70.
	_sizeDelta.x = Width();
	_anchorMin.x = _anchorMax.x = 0;
	_anchored.x = distance + _pivot.x * _sizeDelta.x;
}

void UiRect::HangFromTop(float distance) {
	_sizeDelta.y = Height();
	_anchorMin.y = _anchorMax.y = 1;
	// Up is positive, hence the minus: height 40, pivot 0.5 and distance 10 give -30, so the upper
	// edge lies at -10.
	_anchored.y = -distance - (1 - _pivot.y) * _sizeDelta.y;
}

void UiRect::SpanX(float min, float max, float extra) {
	_anchorMin.x = min;
	_anchorMax.x = max;
	_anchored.x = 0;
	_sizeDelta.x = extra;
}

void UiRect::NoteInParent() const {
	const SceneObject *parent = Object().Parent();
	if (UiRect *rect = parent ? Of(*parent) : nullptr)
		rect->NoteChildrenChanged();
}

} // namespace engine
