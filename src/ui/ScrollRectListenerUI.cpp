/*
 * Hands drag and scroll events on to a scroll view, so that a widget lying on the list doesn't
 * keep them from it.
 */
#include "ui/ScrollRectListenerUI.h"

#include "engine/scene/SceneObject.h"
#include "engine/widgets/ScrollView.h"

namespace tolvaren {

void ScrollRectListenerUI::OnCreate() {
	// A view chosen by the builder stays. If no parent has one either, the handlers do nothing.
	if (!scrollRect)
		scrollRect = Object().GetInParents<engine::ScrollView>();
}

void ScrollRectListenerUI::OnInitDrag(engine::PointerData &pointer) {
	if (scrollRect)
		scrollRect->OnInitDrag(pointer);
}

void ScrollRectListenerUI::OnBeginDrag(engine::PointerData &pointer) {
	if (scrollRect)
		scrollRect->OnBeginDrag(pointer);
}

void ScrollRectListenerUI::OnEndDrag(engine::PointerData &pointer) {
	if (scrollRect)
		scrollRect->OnEndDrag(pointer);
}

void ScrollRectListenerUI::OnDrag(engine::PointerData &pointer) {
	if (scrollRect)
		scrollRect->OnDrag(pointer);
}

void ScrollRectListenerUI::OnScroll(engine::PointerData &pointer) {
	if (scrollRect)
		scrollRect->OnScroll(pointer);
}

} // namespace tolvaren
