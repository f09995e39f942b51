/*
 * Turns input events into calls on widgets, and text and keys into edits of the focused field.
 * DispatchUiEvents takes the events in order and keeps a UiFinger for each pointer. PressAt
 * chooses who gets the press, the click and the drag; MoveTo and ReleaseAt keep to that choice
 * even when the pointer has moved elsewhere. The targets are handles, because a callback may
 * destroy objects between two events. Press, Release and Click of Ui send the same events without
 * a finger, so that code can work a widget.
 */
#include "engine/widgets/Ui.h"

#include "engine/App.h"
#include "engine/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Input.h"
#include "engine/system/Screen.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/UiTree.h"

#include <map>

namespace engine {

namespace {

// Pixels in a window 1080 pixels high. Fingers need more, because a thumb rolls while it taps.
constexpr float mouseDragStart = 8, fingerDragStart = 20;

// A finger or the mouse.
struct UiFinger {
	PointerData data;
	Vector2 pressedAt;
	bool isDown = false;
	bool isDragging = false;
	Handle<SceneObject> hovered;
	Handle<SceneObject> pressed;
	Handle<SceneObject> clicked; // gets the click if the finger is lifted over it
	Handle<SceneObject> dragged;
};

// Entries stay after the release, since the next move needs the last position and the hovered
// object. A map keeps references to them valid while others are added.
std::map<int, UiFinger> fingers;
bool isControlHeld = false;

template<class... Receivers> bool Receives(const SceneObject &object) {
	return (... || (object.Get<Receivers>() != nullptr));
}

// The nearest object upwards that has a component for one of the events.
template<class... Receivers> SceneObject *FindReceiver(SceneObject *from) {
	for (; from; from = from->Parent())
		if (Receives<Receivers...>(*from))
			return from;
	return nullptr;
}

// Skips disabled widgets, so that drags and wheel turns reach their parents. Presses do not (see FindPressed).
template<class... Receivers> SceneObject *FindInteractable(SceneObject *from) {
	while ((from = FindReceiver<Receivers...>(from)) && !UiTree::IsInteractable(*from))
		from = from->Parent();
	return from;
}

// The nearest receiver decides alone: a disabled button swallows the press, and a clickable panel
// behind it gets nothing.
template<class Receiver> SceneObject *FindPressed(SceneObject *from) {
	SceneObject *object = FindReceiver<Receiver>(from);
	return object && UiTree::IsInteractable(*object) ? object : nullptr;
}

template<class Receiver>
void Send(const Handle<SceneObject> &target, void (Receiver::*event)(PointerData &), PointerData &data) {
	if (!target || !target->ActiveInHierarchy())
		return;
	// A copy, because a receiver may add or remove components. It also keeps them in memory until
	// the loop ends, and the check for destroyed ones skips those that an earlier receiver did
	// away with.
	const std::vector<std::shared_ptr<Component>> components = target->Components();
	for (const std::shared_ptr<Component> &component : components)
		if (Receiver *receiver = dynamic_cast<Receiver *>(component.get()); receiver && !component->IsDestroyed())
			App::Guard([&] { (receiver->*event)(data); });
}

void Hover(UiFinger &finger, SceneObject *top) {
	SceneObject *object = FindReceiver<IPointerEnter, IPointerExit>(top);
	if (finger.hovered == object)
		return;
	const Handle<SceneObject> previous = finger.hovered;
	// Stored before the events go out. The second Send uses the handle and not `object`, which the
	// exit event may have destroyed.
	finger.hovered = object;
	Send(previous, &IPointerExit::OnPointerExit, finger.data);
	Send(finger.hovered, &IPointerEnter::OnPointerEnter, finger.data);
}

void PressAt(UiFinger &finger, Vector2 pixel) {
	SceneObject *top = Ui::TopAt(pixel);
	if (InputField *field = InputField::Focused()) {
		// A press on the field or anything below it keeps the focus; one elsewhere takes it away,
		// before the pressed widget can react.
		const SceneObject *at = top;
		while (at && at != &field->Object())
			at = at->Parent();
		if (!at)
			field->Unfocus();
	}
	finger.data.position = finger.pressedAt = pixel;
	finger.data.delta = {};
	// Set anew at each press, because widgets change both flags during a gesture.
	finger.data.clicks = true;
	finger.data.dragsAtOnce = false;
	finger.isDown = true;
	finger.isDragging = false;
	finger.pressed = FindPressed<IPointerDown>(top);
	finger.clicked = FindPressed<IPointerClick>(top);
	finger.dragged = FindInteractable<IBeginDrag, IDrag>(top);

	Hover(finger, top);
	Send(finger.pressed, &IPointerDown::OnPointerDown, finger.data);
	Send(finger.dragged, &IInitDrag::OnInitDrag, finger.data);
}

void MoveTo(UiFinger &finger, Vector2 pixel) {
	finger.data.delta = pixel - finger.data.position;
	finger.data.position = pixel;
	if (finger.data.delta == Vector2())
		return;
	Hover(finger, Ui::TopAt(pixel));
	if (!finger.isDown)
		return;
	// The distance grows with the window: 540 pixels high, the mouse needs 4 and a finger 10.
	const float start =
		(Input::touchSupported ? fingerDragStart : mouseDragStart) * static_cast<float>(Screen::Height()) / 1080;
	if (!finger.isDragging && (finger.data.dragsAtOnce || Distance(pixel, finger.pressedAt) >= start)) {
		finger.isDragging = true;
		Send(finger.dragged, &IBeginDrag::OnBeginDrag, finger.data);
	}
	// The first OnDrag carries only the last step, not the way since the press: after two moves of
	// 5 pixels with a start of 8, it is 5.
	if (finger.isDragging)
		Send(finger.dragged, &IDrag::OnDrag, finger.data);
}

void ReleaseAt(UiFinger &finger, Vector2 pixel) {
	if (!finger.isDown)
		return;
	// Done while the finger still counts as down, so that the last step belongs to the drag, or
	// even starts one and thereby prevents the click.
	MoveTo(finger, pixel);
	finger.isDown = false;
	SceneObject *released = FindPressed<IPointerClick>(Ui::TopAt(pixel));
	// Decided before OnPointerUp is sent, whose receiver may change the scene. Press and release
	// must lead to the same receiver, though not to the same graphic.
	const bool clicks = finger.data.clicks && released && finger.clicked == released;
	Send(finger.pressed, &IPointerUp::OnPointerUp, finger.data);
	if (clicks)
		Send(finger.clicked, &IPointerClick::OnPointerClick, finger.data);
	if (finger.isDragging)
		Send(finger.dragged, &IEndDrag::OnEndDrag, finger.data);
	finger.isDragging = false;
	// A lifted finger hovers over nothing; the mouse is still there.
	if (finger.data.finger != 0 || Input::touchSupported)
		Hover(finger, nullptr);
}

void TurnWheel(float turned) {
	PointerData data;
	data.position = Input::MousePosition();
	data.wheel = turned;
	Send<IScroll>(FindInteractable<IScroll>(Ui::TopAt(data.position)), &IScroll::OnScroll, data);
}

PointerData InTheMiddleOf(const SceneObject &object) {
	PointerData data;
	// A slider pressed by code therefore goes to the middle of its range.
	data.position = UiNode::Of(&object).Center();
	return data;
}

} // namespace

void Ui::HitTest(Vector2 screen, std::vector<SceneObject *> &found) {
	UiTree::HitTest(screen, found);
}

SceneObject *Ui::TopAt(Vector2 screen) {
	static std::vector<SceneObject *> hits;
	HitTest(screen, hits);
	return hits.empty() ? nullptr : hits.front();
}

void Ui::Press(SceneObject &object) {
	PointerData data = InTheMiddleOf(object);
	Send<IPointerDown>(FindPressed<IPointerDown>(&object), &IPointerDown::OnPointerDown, data);
}

void Ui::Release(SceneObject &object) {
	PointerData data = InTheMiddleOf(object);
	// Looks for the receiver of the press, as the release belongs to the object that got
	// OnPointerDown.
	Send<IPointerUp>(FindPressed<IPointerDown>(&object), &IPointerUp::OnPointerUp, data);
}

void Ui::Click(SceneObject &object) {
	// Tells after each step whether a callback has destroyed the object, which must not be touched
	// then.
	const Handle<SceneObject> self = object;
	Press(object);
	if (self)
		Release(object);
	if (!self)
		return;
	PointerData data = InTheMiddleOf(object);
	Send<IPointerClick>(FindPressed<IPointerClick>(&object), &IPointerClick::OnPointerClick, data);
}

// The next call overwrites the picture that the reference leads to.
const UiPicture &BuildUiPicture() {
	static UiPicture picture; // reused, to save allocations
	UiTree::Draw(picture);
	return picture;
}

namespace frame {

// Forgets all pointers without sending them a release or an exit.
void ResetUi() {
	fingers.clear();
	isControlHeld = false;
}

void DispatchUiEvents() {
	for (const InputEvent &event : Input::Events()) {
		// Called only for pointer events, so that keys and the wheel make no entry in `fingers`.
		const auto finger = [&]() -> UiFinger & {
			UiFinger &found = fingers[event.finger];
			found.data.finger = event.finger;
			return found;
		};
		switch (event.kind) {
		case InputEvent::Kind::PointerDown:
			PressAt(finger(), event.position);
			break;
		case InputEvent::Kind::PointerMove:
			MoveTo(finger(), event.position);
			break;
		case InputEvent::Kind::PointerUp:
			ReleaseAt(finger(), event.position);
			break;
		case InputEvent::Kind::PointersLost:
			for (auto &[id, held] : fingers) {
				// The pressed object gets its release and a drag its end, at the last known place,
				// but nothing is clicked.
				held.data.clicks = false;
				ReleaseAt(held, held.data.position);
			}
			break;
		case InputEvent::Kind::Wheel:
			// For this kind, `position` holds the turn and not a place, so TurnWheel asks for the
			// mouse position itself.
			TurnWheel(event.position.y);
			break;
		case InputEvent::Kind::Text:
			if (InputField *field = InputField::Focused())
				App::Guard([&] { field->Type(event.text); });
			break;
		case InputEvent::Kind::KeyDown:
		case InputEvent::Kind::KeyUp: {
			const bool isDown = event.kind == InputEvent::Kind::KeyDown;
			// Followed even without a focused field, so that a control key held since before the
			// focus counts for pasting.
			if (event.key == Key::LeftControl || event.key == Key::RightControl)
				isControlHeld = isDown;
			// Looked up for each event, because an earlier one, such as Enter, may have moved the
			// focus.
			if (InputField *field = isDown ? InputField::Focused() : nullptr)
				App::Guard([&] { field->Press(event.key, isControlHeld); });
			break;
		}
		}
	}
}

void LayoutUi() {
	UiArranger::ArrangeAll();
}

} // namespace frame

} // namespace engine
