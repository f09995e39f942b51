/*
 * Binds a slider and two toggle buttons to the stored interface settings. The slider writes its
 * value through WhenChosen, while each button flips a setting and then reloads the whole tab.
 */
#include "menu/settings/UserInterfaceSettingsGroup.h"

#include "model/TranslationContainer.h"
#include "model/device/Settings.h"
#include "ui/SliderUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"

namespace tolvaren {

void UserInterfaceSettingsGroup::SetupGroup() {
	SettingsGroup::SetupGroup();
	userInterfaceAdaptivePositionScaleSlider->onChanged.Add(WhenChosen<float>(Settings::SetAdaptiveUIPositionScale));
	enableSecondaryDashButton->onPointerClickAction.Add([this](auto &...) {
		Settings::SetEnableSecondaryDashButton(!Settings::EnableSecondaryDashButton());
		// Gives the button its new caption. UpdateGraphics is not called directly, because
		// OnChangeToThis also mutes the slider's listener, which could otherwise write the
		// slider's value back.
		OnChangeToThis();
	});
	dashButtonParentPosition->onPointerClickAction.Add([this](auto &...) {
		Settings::SetSecondaryDashButtonRight(!Settings::SecondaryDashButtonRight());
		OnChangeToThis();
	});
}

void UserInterfaceSettingsGroup::UpdateGraphics() {
	userInterfaceAdaptivePositionScaleSlider->SetValue(Settings::AdaptiveUIPositionScale());
	CaptionOf(*enableSecondaryDashButton).text = TranslationContainer::GetTranslation(
		Settings::EnableSecondaryDashButton() ? "tolvaren:ui.settings.enabled" : "tolvaren:ui.settings.disabled");
	CaptionOf(*dashButtonParentPosition).text = TranslationContainer::GetTranslation(
		Settings::SecondaryDashButtonRight() ? "tolvaren:ui.settings.right" : "tolvaren:ui.settings.left");
}

} // namespace tolvaren
