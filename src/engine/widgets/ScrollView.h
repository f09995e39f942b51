#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Pointer.h"

namespace engine {

class UiRect;

// Shows the part of its content that lies in the viewport. Children may pass their drags and scrolls on to the view.
class ScrollView : public Component,
				   public UiArranger,
				   public IInitDrag,
				   public IBeginDrag,
				   public IDrag,
				   public IEndDrag,
				   public IScroll {
public:
	ScrollView();
	~ScrollView() override;

	Handle<UiRect> content;
	Handle<UiRect> viewport; // null: the rectangle of this object
	bool horizontal = false;
	bool vertical = true;
	// Gives the share scrolled on each axis, from 0 (left, top) to 1. Raised in the layout phase, also when content or
	// viewport are resized or exchanged.
	Event<Vector2> onMoved;

	void OnFrame() override;
	void OnDisable() override { _velocity = {}; } // the content does not glide on when shown again
	void OnInitDrag(PointerData &) override;
	void OnBeginDrag(PointerData &) override;
	void OnDrag(PointerData &) override;
	void OnEndDrag(PointerData &) override;
	void OnScroll(PointerData &) override;

	UiRect *Viewport() const;
	static const std::vector<ScrollView *> &All();

protected:
	void Arrange() override;

private:
	// In the units of the content's parent.
	struct Edges {
		Vector2 viewMin, viewMax, contentMin, contentMax;
		bool operator==(const Edges &) const = default;
	};
	bool FindEdges(Edges &edges) const;
	// Moves the content, but only as far as it may go.
	void Move(Vector2 by);

	Vector2 _velocity; // units a second
	Vector2 _dragged;  // since the last frame
	Handle<UiRect> _lastContent;
	Edges _lastEdges{};
	bool _dragging = false;
};

} // namespace engine
