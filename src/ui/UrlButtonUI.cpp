#include "ui/UrlButtonUI.h"

#include "engine/App.h"
#include "ui/ButtonUI.h"

namespace tolvaren {

void UrlButtonUI::OnEnable() {
	_click = button->onPointerClickAction.Add([this](ButtonUI &, engine::PointerData &) { engine::App::OpenUrl(url); });
}

void UrlButtonUI::OnDisable() {
	button->onPointerClickAction.Remove(_click);
}

} // namespace tolvaren
