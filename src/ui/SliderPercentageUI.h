#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class Slider;
}

namespace tolvaren {

class TextRendererUI;

// Writes a slider's value beside it, as a share of its range: "50.0%".
class SliderPercentageUI : public engine::Component {
public:
	engine::Slider *slider = nullptr;
	TextRendererUI *percentageText = nullptr;

	void OnEnable() override;

private:
	void UpdateInterface();

	engine::Subscription _change;
};

} // namespace tolvaren
