#pragma once

#include "engine/scene/Component.h"

#include <functional>

namespace engine {
class Slider;
}

namespace tolvaren {

class ButtonUI;

// The settings of one tab. Their widgets change them at once.
class SettingsGroup : public engine::Component {
public:
	ButtonUI *settingsChooseButton = nullptr; // the tab

	virtual void SetupGroup();
	void OnChangeToThis(); // shows the present settings; called whenever the group is shown

protected:
	// Makes the widgets show the present settings.
	virtual void UpdateGraphics() = 0;

	// Wraps a widget's listener, so that it does not hear the changes that UpdateGraphics makes.
	template<class Value> std::function<void(Value)> WhenChosen(std::function<void(Value)> set) {
		return [this, set](Value value) {
			if (!_ignoreValueChange)
				set(value);
		};
	}

private:
	bool _ignoreValueChange = false;
};

} // namespace tolvaren
