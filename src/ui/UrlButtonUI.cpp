/*
 * Opens the address on a click while enabled; it is read at the click, so it may change after
 * OnEnable.
 */
#include "ui/UrlButtonUI.h"

#include "engine/App.h"
#include "ui/ButtonUI.h"
#include "ui/WidgetPart.h"

namespace tolvaren {

void UrlButtonUI::OnEnable() {
	_click = RequirePart(button, *this).onPointerClickAction.Add([this](ButtonUI &, engine::PointerData &) {
		engine::App::OpenUrl(url);
	});
}

void UrlButtonUI::OnDisable() {
	RequirePart(button, *this).onPointerClickAction.Remove(_click);
}

} // namespace tolvaren
