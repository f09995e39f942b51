/*
 * Binds a quality switcher and an update rate slider to the stored graphics settings, and keeps a
 * text in step with the rate.
 */
#include "menu/settings/GraphicsSettingsGroup.h"

#include "model/device/Settings.h"
#include "ui/SliderUI.h"
#include "ui/SwitcherUI.h"
#include "ui/TextRendererUI.h"

#include <cmath>

namespace tolvaren {

void GraphicsSettingsGroup::SetupGroup() {
	SettingsGroup::SetupGroup();
	lightQualitySwitcher->onValueChanged.Add(WhenChosen<int>(Settings::SetGraphicsLightQuality));
	lightUpdateRateSlider->onChanged.Add(WhenChosen<float>([this](float rate) {
		// The slider gives fractions but the setting is whole, so 59.9 is passed on as 59. The
		// text is read back from the setting, not from the slider.
		Settings::SetGraphicsLightUpdateRate(static_cast<int>(std::floor(rate)));
		lightUpdateRateText->text = std::to_string(Settings::GraphicsLightUpdateRate());
	}));
}

void GraphicsSettingsGroup::UpdateGraphics() {
	lightQualitySwitcher->SetValue(Settings::GraphicsLightQuality());
	lightQualitySwitcher->UpdateInterface();
	lightUpdateRateSlider->SetValue(static_cast<float>(Settings::GraphicsLightUpdateRate()));
	// The slider's listener is muted during this call, so the text has to be set here too.
	lightUpdateRateText->text = std::to_string(Settings::GraphicsLightUpdateRate());
}

} // namespace tolvaren
