#pragma once

#include "engine/scene/Component.h"

namespace tolvaren {

class BarUI;
class ImageUI;
class TextRendererUI;

// A value with its sign, a bar and "value/maximum": health, food, thirst, experience, bosses, quests.
class PropertyBarUI : public engine::Component {
public:
	BarUI *barUi = nullptr;
	ImageUI *logoImage = nullptr;
	TextRendererUI *propertyText = nullptr;

	int MaxValue() const { return _maxValue; }
	int Value() const { return _value; }
	// Each redraws. The minimum is never below 0, the maximum above it, the value between the two.
	void SetMaxValue(int value);
	void SetMinValue(int value);
	void SetValue(int value);

private:
	void UpdateAll();

	int _maxValue = 0;
	int _minValue = 0;
	int _value = 0;
};

} // namespace tolvaren
