#pragma once

#include "engine/scene/Component.h"

namespace tolvaren {

class BarUI;
class ImageUI;
class TextRendererUI;

// A bar with "value/maximum" and an optional icon, as for health and quests.
class PropertyBarUI : public engine::Component {
public:
	BarUI *barUi = nullptr;
	ImageUI *logoImage = nullptr;
	TextRendererUI *propertyText = nullptr;

	int MaxValue() const { return _maxValue; }
	int Value() const { return _value; }
	// Both setters clamp: the maximum is at least 1, and the value lies between 0 and the maximum.
	void SetMaxValue(int value);
	void SetValue(int value);

private:
	void UpdateAll();

	int _maxValue = 0;
	int _value = 0;
};

} // namespace tolvaren
