#pragma once

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class UiRect;
} // namespace engine

namespace tolvaren {

// Fades the loading screen away when the menu behind it is ready, and then destroys it.
class LoadingListenerUI : public engine::Component {
public:
	engine::CanvasGroup *group = nullptr;
	engine::UiRect *landscape = nullptr;
	bool startFading = false;

	void OnFrame() override;
};

} // namespace tolvaren
