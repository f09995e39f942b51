#pragma once

#include "engine/scene/Component.h"

namespace tolvaren {

class ImageUI;

// A bar that is full up to a share, from the left.
class BarUI : public engine::Component {
public:
	ImageUI *backgroundImage = nullptr;
	ImageUI *fillImage = nullptr;

	float Fill() const { return _fill; }
	void SetFill(float value); // kept within 0 and 1

	void OnCreate() override;

private:
	float _fill = 0;
};

} // namespace tolvaren
