#pragma once

#include "engine/base/Vector2.h"

namespace engine {

// A finger or the mouse. Positions are pixels.
struct PointerData {
	int finger = 0; // 0: the mouse or the first finger
	Vector2 position;
	Vector2 delta;
	float wheel = 0;
	bool clicks = true;       // a widget that uses the drag can set it to false, so that the release is no click
	bool dragsAtOnce = false; // set in OnPointerDown by widgets that follow even the smallest move
};

// Components derive from these to receive pointer events. An event goes to the topmost graphic that takes hits or, if
// that has no component for it, to the nearest parent that has one. OnPointerUp goes to the object that got
// OnPointerDown. All events of a drag go to one object, which is found at the press.
struct IPointerDown {
	virtual ~IPointerDown() = default;
	virtual void OnPointerDown(PointerData &) = 0;
};
struct IPointerUp {
	virtual ~IPointerUp() = default;
	virtual void OnPointerUp(PointerData &) = 0;
};
struct IPointerClick {
	virtual ~IPointerClick() = default;
	virtual void OnPointerClick(PointerData &) = 0;
};
struct IPointerEnter {
	virtual ~IPointerEnter() = default;
	virtual void OnPointerEnter(PointerData &) = 0;
};
struct IPointerExit {
	virtual ~IPointerExit() = default;
	virtual void OnPointerExit(PointerData &) = 0;
};
// Called at the press, whether or not a drag follows.
struct IInitDrag {
	virtual ~IInitDrag() = default;
	virtual void OnInitDrag(PointerData &) = 0;
};
struct IBeginDrag {
	virtual ~IBeginDrag() = default;
	virtual void OnBeginDrag(PointerData &) = 0;
};
struct IDrag {
	virtual ~IDrag() = default;
	virtual void OnDrag(PointerData &) = 0;
};
struct IEndDrag {
	virtual ~IEndDrag() = default;
	virtual void OnEndDrag(PointerData &) = 0;
};
struct IScroll {
	virtual ~IScroll() = default;
	virtual void OnScroll(PointerData &) = 0;
};

} // namespace engine
