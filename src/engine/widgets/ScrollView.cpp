/*
 * Moves a content rectangle behind a viewport and keeps it from leaving its range. Drags, the
 * wheel and the glide after a drag all go through Move, which limits the way and stops the glide
 * at an end. OnFrame turns the way dragged since the last frame into a velocity, and uses it up
 * once the drag is over. Arrange notices changes from any source, moves the content back if needed
 * and reports the scrolled share.
 */
#include "engine/widgets/ScrollView.h"

#include "engine/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/widgets/UiNode.h"
#include "engine/widgets/UiRect.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float wheelStep = 18; // units for one notch of the wheel: the height of a slot

std::vector<ScrollView *> &AllScrollViews() {
	static auto *all = new std::vector<ScrollView *>;
	return *all;
}

// How far the content moves along one axis when `by` is wanted.
float Allowed(float by, float viewMin, float viewMax, float contentMin, float contentMax) {
	// The moves that would align the lower and the upper edges. View 0 to 100 and content -150 to
	// 100 give 150 and 0, so a wish of 200 becomes 150. Smaller content at 80 to 120 gives -80 and
	// -20, and is moved by -20 to 60 to 100.
	const float toMin = viewMin - contentMin, toMax = viewMax - contentMax;
	// Content that fits into the view is only moved back inside.
	if (toMin <= toMax)
		by = 0;
	return std::clamp(by, std::min(toMin, toMax), std::max(toMin, toMax));
}

} // namespace

ScrollView::ScrollView() : UiArranger(static_cast<Component &>(*this)) {
	AllScrollViews().push_back(this);
}

ScrollView::~ScrollView() {
	std::erase(AllScrollViews(), this);
}

const std::vector<ScrollView *> &ScrollView::All() {
	return AllScrollViews();
}

UiRect *ScrollView::Viewport() const {
	return viewport ? viewport.Get() : UiRect::Of(Object());
}

bool ScrollView::FindEdges(Edges &edges) const {
	if (!content || !Viewport())
		return false;
	const UiNode view = UiNode::Of(&Viewport()->Object());
	const UiNode parent = UiNode::Of(content->Object().Parent());
	// Both corners of the view are brought into the space of the content's parent, where they can
	// be compared with the content's position.
	if (!parent.ToLocal(view.LowerLeft(), edges.viewMin) ||
		!parent.ToLocal(view.LowerLeft() + view.right * view.size.x + view.up * view.size.y, edges.viewMax))
		return false;
	edges.contentMin = content->LocalPosition() - Scale(content->Pivot(), content->Size());
	edges.contentMax = edges.contentMin + content->Size();
	return true;
}

void ScrollView::Move(Vector2 by) {
	Edges edges;
	if (!FindEdges(edges))
		return;
	const auto &[viewMin, viewMax, contentMin, contentMax] = edges;
	const Vector2 allowed(horizontal ? Allowed(by.x, viewMin.x, viewMax.x, contentMin.x, contentMax.x) : 0,
		vertical ? Allowed(by.y, viewMin.y, viewMax.y, contentMin.y, contentMax.y) : 0);
	// Smaller moves are rounding errors, which would make the content creep.
	if (std::abs(allowed.x) > 0.001f || std::abs(allowed.y) > 0.001f)
		content->SetAnchoredPosition(content->AnchoredPosition() + allowed);
	// Less than half of the wanted way means that an end was reached. A wish of 0 never counts as
	// blocked, so the call from Arrange doesn't stop a glide.
	if (std::abs(allowed.x) < std::abs(by.x) / 2)
		_velocity.x = 0;
	if (std::abs(allowed.y) < std::abs(by.y) / 2)
		_velocity.y = 0;
}

void ScrollView::Arrange() {
	Edges edges;
	if (!FindEdges(edges) || (content == _lastContent && edges == _lastEdges))
		return;
	// Content that shrank or was replaced may lie outside the view.
	Move({});
	// Move may have shifted the content; with the old edges stored, the next call would see a
	// change and raise the event again.
	FindEdges(edges);
	_lastContent = content;
	_lastEdges = edges;
	const auto share = [](float passed, float room) { return room > 0.001f ? std::clamp(passed / room, 0.f, 1.f) : 0; };
	// View 0 to 100 and content -75 to 175 leave 150 of room, with 75 hidden above: a vertical
	// share of 0.5. Content that fits gives 0.
	const Vector2 room = (edges.contentMax - edges.contentMin) - (edges.viewMax - edges.viewMin);
	onMoved.Raise(
		{share(edges.viewMin.x - edges.contentMin.x, room.x), share(edges.contentMax.y - edges.viewMax.y, room.y)});
}

void ScrollView::OnFrame() {
	const float delta = Clock::UnscaledDelta();
	if (delta <= 0)
		return;
	if (_dragging) {
		// Blends over several frames, so that one jerky frame doesn't decide the speed of the
		// glide.
		_velocity = Lerp(_velocity, _dragged / delta, std::min(1.f, delta * 10));
		_dragged = {};
	} else if (_velocity != Vector2()) {
		Move(_velocity * delta);
		// Leaves 13.5% of the speed after one second, whatever the frame rate.
		_velocity *= std::pow(0.135f, delta);
		if (_velocity.SquaredLength() < 1)
			_velocity = {};
	}
}

void ScrollView::OnInitDrag(PointerData &) {
	_velocity = {}; // a finger stops a list that still moves
}

void ScrollView::OnBeginDrag(PointerData &pointer) {
	pointer.clicks = false;
	_dragging = true;
	_dragged = {};
}

void ScrollView::OnDrag(PointerData &pointer) {
	if (!_dragging || !content)
		return;
	const UiNode parent = UiNode::Of(content->Object().Parent());
	Vector2 by;
	// ToLocal takes points, so the delta in pixels is added to the parent's origin to get a
	// distance in its units.
	if (!parent.ToLocal(parent.origin + pointer.delta, by))
		return;
	_dragged += by;
	Move(by);
}

void ScrollView::OnEndDrag(PointerData &) {
	_dragging = false;
}

void ScrollView::OnScroll(PointerData &pointer) {
	_velocity = {};
	// A positive turn moves the content down, towards its top. If both axes scroll, the wheel
	// serves the vertical one.
	Move(vertical ? Vector2(0, -pointer.wheel * wheelStep) : Vector2(pointer.wheel * wheelStep, 0));
}

} // namespace engine
