#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {
class Slider;
}

namespace tolvaren {

class TextRendererUI;

// Writes a slider's value beside it: as a share of its range, such as "50.0%", or in a form of its own.
class SliderPercentageUI : public engine::Component {
public:
	engine::Slider *slider = nullptr;
	TextRendererUI *percentageText = nullptr;
	bool useDefaultPercentage = true;

	// Otherwise: the value itself, or its share in this format; then the text behind it.
	bool useValueDirectly = false;
	std::string directValueFormat = "0";
	std::string percentageEndText;

	void UpdateInterface(); // after a change of the fields above

	void OnEnable() override;
	void OnDisable() override;

private:
	engine::Event<float>::Id _change = 0;
};

} // namespace tolvaren
