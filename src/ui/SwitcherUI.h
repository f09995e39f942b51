#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace tolvaren {

class ButtonUI;
class TextRendererUI;

// One of a few values, with a button for the next and one for the one before; the ends meet.
class SwitcherUI : public engine::Component {
public:
	ButtonUI *nextButton = nullptr;
	ButtonUI *beforeButton = nullptr;
	TextRendererUI *textRenderer = nullptr;
	int minValue = 0;
	int maxValue = 0;
	bool showValueDirectly = false;     // as a number, else...
	std::vector<std::string> textValue; // ...by its text, the one for minValue first
	engine::Event<int> onValueChanged;

	int Value() const { return _value; }
	// Beyond one end it goes to the other. An equal value raises no event.
	void SetValue(int value);
	void AddValue(int add) { SetValue(_value + add); }
	void UpdateInterface();

	void OnEnable() override;

private:
	int _value = 0;
	engine::Subscription _nextClick, _beforeClick;
};

} // namespace tolvaren
