/*
 * Shows one of two consent panels at a time and passes clicks on their buttons to Consent.
 */
#include "app/ComplyCanvas.h"

#include "engine/scene/SceneObject.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Text.h"
#include "foundation/Utility.h"
#include "model/device/Consent.h"
#include "ui/ButtonUI.h"

namespace tolvaren {

void ComplyCanvas::OnCreate() {
	agreeGamePolicyButton->onPointerClickAction.Add(
		[](ButtonUI &, engine::PointerData &) { Consent::AgreeGamePolicyClick(); });
	// Hands itself over as the screen, through which the age can be read and the panel updated.
	agreeVensaPolicyButton->onPointerClickAction.Add(
		[this](ButtonUI &, engine::PointerData &) { Consent::AgreeVensaPolicyClick(*this); });
	// Stays hidden until Main finds that consent is still needed.
	Object().SetActive(false);
}

void ComplyCanvas::ShowGamePolicy() {
	gamePolicyPanel->SetActive(true);
	vensaPolicyPanel->SetActive(false);
}

void ComplyCanvas::ShowVensaPolicy(const std::string &age, bool canAgree) {
	gamePolicyPanel->SetActive(false);
	vensaPolicyPanel->SetActive(true);
	ageText->text = age;
	// The button is disabled as well as faded, so the colour alone does not carry the rule.
	agreeVensaPolicyButton->isInteractable = canAgree;
	agreeVensaPolicyButton->SetColor(canAgree ? Utility::fullRGBAColor : Utility::fullRGB50AColor);
}

float ComplyCanvas::GetAge() const {
	return ageSlider->Value();
}

} // namespace tolvaren
