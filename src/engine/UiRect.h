#pragma once

#include "engine/Component.h"
#include "engine/Vector2.h"

namespace engine {

// Place and size of an interface object, in units of the interface (5 pixels at 1080 lines). The
// anchors are two points of the parent, from (0, 0) bottom left to (1, 1) top right: where they lie
// apart the rectangle grows with the parent. Every reading is right at once after every change.
class UiRect : public Component {
public:
	void OnCreate() override;

	float Width() const;
	float Height() const;
	Vector2 AnchoredPosition() const; // of the pivot, from the anchors
	Vector2 LocalPosition() const;    // of the pivot, from the parent's pivot
	Vector2 ScreenPosition() const;   // of the pivot, in pixels

	void SetAnchors(Vector2 min, Vector2 max); // both start in the middle, as the pivot does
	void SetPivot(Vector2 pivot);
	Vector2 Pivot() const { return _pivot; }
	void SetSize(Vector2 size);
	void SetWidth(float width);
	void SetHeight(float height);
	void SetAnchoredPosition(Vector2 position);
	void SetLocalPosition(Vector2 position);
	void SetScreenPosition(Vector2 pixels);

	// Fills the parent, less the given margin on every side.
	void Stretch(float margin = 0);

private:
	Vector2 _anchorMin{0.5f, 0.5f};
	Vector2 _anchorMax{0.5f, 0.5f};
	Vector2 _pivot{0.5f, 0.5f};
	Vector2 _anchored;
	Vector2 _sizeDelta{18, 18}; // beyond the distance of the anchors
};

} // namespace engine
