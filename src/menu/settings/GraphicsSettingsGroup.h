/*
 * Declares a settings tab with a switcher, a slider and the slider's value text, which must be set
 * before the tab is used.
 */
#pragma once

#include "menu/settings/SettingsGroup.h"

namespace tolvaren {

class SliderUI;
class SwitcherUI;
class TextRendererUI;

class GraphicsSettingsGroup : public SettingsGroup {
public:
	SwitcherUI *lightQualitySwitcher = nullptr;
	SliderUI *lightUpdateRateSlider = nullptr;
	TextRendererUI *lightUpdateRateText = nullptr;

	void SetupGroup() override;

protected:
	void UpdateGraphics() override;
};

} // namespace tolvaren
