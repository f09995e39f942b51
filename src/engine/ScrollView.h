#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Pointer.h"

namespace engine {

class UiRect;

// Shows a part of its content, which drag and wheel move. The viewport cuts off what lies outside.
// Children may pass drags and scrolls on to it.
class ScrollView : public Component, public IInitDrag, public IBeginDrag, public IDrag, public IEndDrag, public IScroll {
public:
	UiRect *content = nullptr;  // may be exchanged at any time
	UiRect *viewport = nullptr; // none: its own rectangle
	bool horizontal = false;
	bool vertical = true;
	Event<Vector2> onMoved; // share scrolled, 0 to 1 each, on every move and when the content is resized

	void OnFrame() override;
	void OnInitDrag(PointerData &) override;
	void OnBeginDrag(PointerData &) override;
	void OnDrag(PointerData &) override;
	void OnEndDrag(PointerData &) override;
	void OnScroll(PointerData &) override;

private:
	void Move(Vector2 by);
	Vector2 _velocity;
	Vector2 _lastContentSize;
	bool _dragging = false;
};

} // namespace engine
