#pragma once

#include "menu/settings/SettingsGroup.h"

namespace tolvaren {

class SliderUI;

// The settings of the widgets in the corners, and of the dash buttons.
class UserInterfaceSettingsGroup : public SettingsGroup {
public:
	SliderUI *userInterfaceAdaptivePositionScaleSlider = nullptr;
	// Each shows the present choice; a click switches to the other one.
	ButtonUI *enableSecondaryDashButton = nullptr;
	ButtonUI *dashButtonParentPosition = nullptr;

	void SetupGroup() override;

protected:
	void UpdateGraphics() override;
};

} // namespace tolvaren
