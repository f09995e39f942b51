#pragma once

#include "engine/scene/Component.h"

namespace tolvaren {

class ImageUI;

// A bar that is filled from the left, from 0 (empty) to 1 (full).
class BarUI : public engine::Component {
public:
	ImageUI *backgroundImage = nullptr;
	ImageUI *fillImage = nullptr;

	float Fill() const { return _fill; }
	void SetFill(float value); // clamped

	void OnCreate() override;

private:
	float _fill = 0;
};

} // namespace tolvaren
