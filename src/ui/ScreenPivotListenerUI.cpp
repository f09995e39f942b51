#include "ui/ScreenPivotListenerUI.h"

#include "engine/system/Screen.h"
#include "engine/widgets/UiRect.h"
#include "model/device/Settings.h"

#include <algorithm>

namespace tolvaren {

void ScreenPivotListenerUI::OnStart() {
	_change = Settings::onAdaptiveUIPositionScaleChange.Listen([this](float) { UpdateTransform(); });
	_resize = engine::Screen::onResized.Listen([this] { UpdateTransform(); });
	UpdateTransform();
}

void ScreenPivotListenerUI::UpdateTransform() {
	const float height = BASE_VERTICAL_CLAMP / scale;
	const float baseWidth = baseRectangle.x / baseRectangle.y * height;
	// Below 4:3 the interface keeps its width, and the window is higher than the middle area.
	constexpr float narrowest = 4.f / 3;
	const float shape = static_cast<float>(engine::Screen::Width()) / static_cast<float>(engine::Screen::Height());
	const float width = std::max(shape, narrowest) * height;
	const float above = std::max(narrowest / shape - 1, 0.f) * height;
	// Ignores the setting in a window narrower than the middle area: it would move the corners out of sight.
	const float offset = (baseWidth - width) * (width < baseWidth ? 1 : Settings::AdaptiveUIPositionScale());
	const auto place = [](engine::UiRect *rect, Vector2 position) {
		if (rect)
			rect->SetAnchoredPosition(position);
	};
	place(topLeft, {offset, above});
	place(topRight, {-offset, above});
	place(bottomRight, {-offset, -above});
	place(bottomLeft, {offset, -above});
}

} // namespace tolvaren
