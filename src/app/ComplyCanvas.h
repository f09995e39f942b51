#pragma once

#include "engine/scene/Component.h"
#include "model/device/ConsentScreen.h"

namespace engine {
class Slider;
class Text;
} // namespace engine

namespace tolvaren {

class ButtonUI;

// The consent screen, which a new player sees before the content loads.
class ComplyCanvas : public engine::Component, public ConsentScreen {
public:
	engine::SceneObject *gamePolicyPanel = nullptr;
	ButtonUI *agreeGamePolicyButton = nullptr;

	engine::SceneObject *vensaPolicyPanel = nullptr;
	ButtonUI *agreeVensaPolicyButton = nullptr;
	engine::Slider *ageSlider = nullptr;
	engine::Text *ageText = nullptr;

	void OnCreate() override;

	void ShowGamePolicy() override;
	void ShowVensaPolicy(const std::string &age, bool canAgree) override;
	float GetAge() const override;
};

} // namespace tolvaren
