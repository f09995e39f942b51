/*
 * Visits the active objects of all visible canvases, parents before children and earlier siblings
 * before later ones, which is the painting order. Drawing and hit testing share this walk, so they
 * agree on order, place and clipping. Fading, hit blocking and the clip area are handed down by
 * value, so what an object changes holds for itself and those below it, not for its siblings.
 */
#include "engine/widgets/UiTree.h"

#include "engine/App.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Screen.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"

#include <algorithm>

namespace engine {

template<class Visit> void UiTree::WalkAll(Visit &&visit) {
	// A new number makes the marks of earlier walks expire, so viewports need no reset when a
	// scroll view goes away.
	_walk++;
	for (const ScrollView *view : ScrollView::All())
		if (UiRect *rect = view->IsDestroyed() ? nullptr : view->Viewport())
			rect->_cutsInWalk = _walk;
	const UiClip screen{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()), false};
	for (const Canvas *canvas : Canvas::Visible())
		Walk(canvas->Object(), UiNode::OfCanvas(), {}, screen, visit);
}

template<class Visit>
void UiTree::Walk(const SceneObject &object, const UiNode &node, Groups groups, const UiClip &clip, Visit &visit) {
	UiClip ownClip = clip;
	if (const UiRect *rect = UiRect::Of(object)) {
		const UiRect::Parts &parts = rect->FindParts();
		if (parts.group) {
			// Nested groups multiply: 0.5 within 0.5 shows at 0.25. A single group that does not
			// block hits frees all below it.
			groups.alpha *= std::clamp(parts.group->alpha, 0.f, 1.f);
			groups.blocksHits &= parts.group->blocksHits;
		}
		if (rect->_cutsInWalk == _walk) {
			const Vector2 corner = node.LowerLeft();
			const Vector2 opposite = corner + node.right * node.size.x + node.up * node.size.y;
			// Intersects with the inherited area, so a nested viewport can only narrow it.
			// Comparing the corners keeps the edges in order under a negative scale.
			ownClip = {std::max(clip.left, std::min(corner.x, opposite.x)),
				std::max(clip.bottom, std::min(corner.y, opposite.y)),
				std::min(clip.right, std::max(corner.x, opposite.x)),
				std::min(clip.top, std::max(corner.y, opposite.y)), true};
			// Nothing below could show or be hit, so the whole branch is skipped.
			if (ownClip.left >= ownClip.right || ownClip.bottom >= ownClip.top)
				return;
		}
		if (parts.firstGraphic)
			visit(*parts.firstGraphic, node, groups, ownClip);
	}
	for (int i = 0; i < object.ChildCount(); i++) {
		const SceneObject &child = object.Child(i);
		// Visible canvases are started by WalkAll; entering one here too would visit it twice.
		if (child.ActiveSelf() && !UiRect::IsCanvas(child))
			Walk(child, node.Below(child), groups, ownClip, visit);
	}
}

void UiTree::Draw(UiPicture &picture) {
	static UiPainter painter; // reused, to save allocations
	painter.Begin();
	WalkAll([](Graphic &first, const UiNode &node, const Groups &groups, const UiClip &clip) {
		// Children still get visited, but their product of alphas is 0 as well.
		if (groups.alpha <= 0)
			return;
		painter.Place(node, groups.alpha, clip);
		for (Graphic *graphic = &first; graphic; graphic = graphic->_next)
			if (graphic->color.a > 0)
				App::Guard([graphic] { graphic->Draw(painter); });
	});
	painter.Finish(picture);
}

// Colour and group alpha play no part here, so a fully transparent graphic can still take hits.
void UiTree::HitTest(Vector2 pixel, std::vector<SceneObject *> &found) {
	found.clear();
	WalkAll([&](Graphic &first, const UiNode &node, const Groups &groups, const UiClip &clip) {
		if (!groups.blocksHits || pixel.x < clip.left || pixel.x >= clip.right || pixel.y < clip.bottom ||
			pixel.y >= clip.top || !node.Contains(pixel))
			return;
		// One graphic that takes hits is enough, and the break keeps an object from being listed
		// twice.
		for (const Graphic *graphic = &first; graphic; graphic = graphic->_next)
			if (graphic->takesHits) {
				found.push_back(&first.Object());
				break;
			}
	});
	// The walk goes from back to front, callers want the topmost first.
	std::reverse(found.begin(), found.end());
}

// Climbs to the root, past any canvas, whereas the walk starts each canvas with fresh group
// values.
bool UiTree::IsInteractable(const SceneObject &object) {
	for (const SceneObject *at = &object; at; at = at->Parent())
		if (const UiRect *rect = UiRect::Of(*at);
			rect && rect->FindParts().group && !rect->FindParts().group->interactable)
			return false;
	return true;
}

} // namespace engine
