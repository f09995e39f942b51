#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace tolvaren {

class ButtonUI;
class TextRendererUI;

// Chooses one of a few values, with buttons for the next and the previous one.
class SwitcherUI : public engine::Component {
public:
	ButtonUI *nextButton = nullptr;
	ButtonUI *beforeButton = nullptr;
	TextRendererUI *textRenderer = nullptr;
	int minValue = 0;
	int maxValue = 0;
	bool showValueDirectly = false;     // as a number instead of its text
	std::vector<std::string> textValue; // one for each value, from minValue on
	engine::Event<int> onValueChanged;

	int Value() const { return _value; }
	// A value beyond one end becomes the other end. Setting the present value raises no event.
	void SetValue(int value);
	void AddValue(int add) { SetValue(_value + add); }
	void UpdateInterface();

	void OnEnable() override;

private:
	int _value = 0;
	engine::Subscription _nextClick, _beforeClick;
};

} // namespace tolvaren
