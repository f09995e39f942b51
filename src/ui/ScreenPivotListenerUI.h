#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "foundation/Types.h"

namespace engine {
class UiRect;
}

namespace tolvaren {

// Moves the corners on which the widgets of the world hang, from those of the 16:9 area in the middle
// towards the real ones of the window, as far as the player's settings say.
class ScreenPivotListenerUI : public engine::Component {
public:
	engine::UiRect *topLeft = nullptr; // each may be missing
	engine::UiRect *topRight = nullptr;
	engine::UiRect *bottomRight = nullptr;
	engine::UiRect *bottomLeft = nullptr;
	Vector2 baseRectangle{1920, 1080}; // the shape of the middle area
	float scale = 5;                   // pixels for a unit of the corners, at 1080 lines

	void UpdateTransform();

	void OnStart() override;

private:
	static constexpr float BASE_VERTICAL_CLAMP = 540; // half of the lines

	Subscription _change, _resize;
};

} // namespace tolvaren
