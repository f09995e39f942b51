/*
 * Declares a settings tab made of five sliders, which must be set before SetupGroup runs, because
 * it dereferences each of them.
 */
#pragma once

#include "menu/settings/SettingsGroup.h"

namespace tolvaren {

class SliderUI;

// Volumes, in decibels.
class AudioSettingsGroup : public SettingsGroup {
public:
	SliderUI *masterSlider = nullptr;
	SliderUI *musicSlider = nullptr;
	SliderUI *ambienceSlider = nullptr;
	SliderUI *soundSlider = nullptr;
	SliderUI *uiSlider = nullptr;

	void SetupGroup() override;

protected:
	void UpdateGraphics() override;
};

} // namespace tolvaren
