#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "foundation/Types.h"

namespace engine {
class UiRect;
}

namespace tolvaren {

// Keeps the four corners, to which widgets are attached, at those of the window. In a window wider than 16:9, a setting
// can move them inwards, as far as the middle 16:9 area.
class ScreenPivotListenerUI : public engine::Component {
public:
	engine::UiRect *topLeft = nullptr; // each corner may be null
	engine::UiRect *topRight = nullptr;
	engine::UiRect *bottomRight = nullptr;
	engine::UiRect *bottomLeft = nullptr;
	Vector2 baseRectangle{1920, 1080}; // aspect ratio of the middle area
	float scale = 5;                   // pixels per unit, in a window 1080 pixels high

	void UpdateTransform();

	void OnStart() override;

private:
	static constexpr float BASE_VERTICAL_CLAMP = 540; // half of the 1080 pixels

	Subscription _change, _resize;
};

} // namespace tolvaren
