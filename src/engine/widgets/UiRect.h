#pragma once

#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"

#include <cstddef>
#include <cstdint>

namespace engine {

class Canvas;
class CanvasGroup;
class Graphic;

// Place and size of an interface object, in the units of its Canvas; the scale of an object enlarges it and all below.
// The anchors are two points of the parent, from (0, 0) bottom left to (1, 1) top right: where they lie apart the
// rectangle grows with the parent. All values are up to date right after a change.
class UiRect : public Component {
public:
	float Width() const { return Size().x; }
	float Height() const { return Size().y; }
	Vector2 Size() const;
	Vector2 AnchoredPosition() const { return _anchored; } // of the pivot, from the anchors
	Vector2 LocalPosition() const;                         // of the pivot, from the parent's pivot
	Vector2 ScreenPosition() const;                        // of the pivot, in pixels

	// Along an axis on which `min` and `max` differ, the rectangle fills the space between them until a size is set.
	void SetAnchors(Vector2 min, Vector2 max);
	void SetPivot(Vector2 pivot);
	Vector2 Pivot() const { return _pivot; }
	void SetSize(Vector2 size);
	void SetWidth(float width) { SetSize({width, Height()}); }
	void SetHeight(float height) { SetSize({Width(), height}); }
	void SetAnchoredPosition(Vector2 position);
	void SetLocalPosition(Vector2 position);
	void SetScreenPosition(Vector2 pixels);

	// Fills the parent, less a margin on every side.
	void Stretch(float margin = 0);
	// For layouts: sets the distance from the parent's left or upper edge, and keeps the position on the other axis.
	void HangFromLeft(float distance);
	void HangFromTop(float distance);
	// For sliders: spans the parent's width from `min` to `max` (0: left edge, 1: right edge), plus `extra` units.
	void SpanX(float min, float max, float extra);

	// Counts changes for layouts: children that come, go, hide, show, or change order or size.
	void NoteChildrenChanged() { _childrenChanges++; }
	std::uint32_t ChildrenChanges() const { return _childrenChanges; }

	static UiRect *Of(const SceneObject &object); // or none
	static bool IsCanvas(const SceneObject &object);

private:
	friend struct UiNode;
	friend class UiTree;

	// The components that the interface needs in every frame, looked up again only when components were added.
	struct Parts {
		Canvas *canvas = nullptr;
		CanvasGroup *group = nullptr;
		Graphic *firstGraphic = nullptr; // the others are linked by Graphic::_next
		Graphic *lastGraphic = nullptr;
		std::size_t componentsSeen = 0;
	};
	const Parts &FindParts() const;

	// Computed at every call, so that nothing can be out of date.
	Vector2 SizeWithin(Vector2 parentSize) const;
	Vector2 PlaceWithin(Vector2 parentSize, Vector2 parentPivot) const;
	Vector2 ParentSize() const;
	Vector2 ParentPivot() const;

	void NoteInParent() const;

	Vector2 _anchorMin{0.5f, 0.5f};
	Vector2 _anchorMax{0.5f, 0.5f};
	Vector2 _pivot{0.5f, 0.5f};
	Vector2 _anchored;
	Vector2 _sizeDelta{18, 18};         // added to the distance between the anchors
	std::uint32_t _childrenChanges = 1; // not 0, so that a new layout arranges at once
	std::uint32_t _cutsInWalk = 0;      // the last UiTree::_walk in which this clips its children
	mutable Parts _parts;
};

} // namespace engine
