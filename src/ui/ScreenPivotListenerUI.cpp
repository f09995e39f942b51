#include "ui/ScreenPivotListenerUI.h"

#include "engine/system/Screen.h"
#include "engine/widgets/UiRect.h"
#include "model/device/Settings.h"

namespace tolvaren {

void ScreenPivotListenerUI::OnStart() {
	_change = Settings::onAdaptiveUIPositionScaleChange.Listen([this](float) { UpdateTransform(); });
	_resize = engine::Screen::onResized.Listen([this] { UpdateTransform(); });
	UpdateTransform();
}

void ScreenPivotListenerUI::UpdateTransform() {
	const float height = BASE_VERTICAL_CLAMP / scale;
	const float baseWidth = baseRectangle.x / baseRectangle.y * height;
	const float width =
		static_cast<float>(engine::Screen::Width()) / static_cast<float>(engine::Screen::Height()) * height;
	// In a window narrower than the middle area, the corners of that would lie out of reach.
	const float offset = (baseWidth - width) * (width < baseWidth ? 1 : Settings::AdaptiveUIPositionScale());
	for (engine::UiRect *left : {topLeft, bottomLeft})
		if (left)
			left->SetAnchoredPosition({offset, 0});
	for (engine::UiRect *right : {topRight, bottomRight})
		if (right)
			right->SetAnchoredPosition({-offset, 0});
}

} // namespace tolvaren
