#pragma once

#include "ui/ExpandedButtonUI.h"
#include "ui/Widgets.h"

#include <functional>
#include <optional>
#include <utility>

namespace tolvaren {

class MovingAssetDescriptionUI;

// A button that steps through the modes of something. Held for half a second, it explains the present mode instead.
class OptionButtonUI : public ExpandedButtonUI {
public:
	static constexpr double longPressTime = 0.5; // real seconds

	Event<> onChange;
	std::function<std::pair<std::string, std::string>()> describe; // name and description of the present mode

	// The button's description is added to `front`, so that nothing covers it.
	static OptionButtonUI &Add(engine::SceneObject &parent, const std::string &name, const Place &place,
		engine::SceneObject &front, const std::string &descriptionName);

	// Whether it is held down and explains itself at the finger.
	bool IsExplaining() const;

	void OnFrame() override;
	void OnDisable() override;
	void OnPointerDown(engine::PointerData &pointer) override;
	void OnPointerUp(engine::PointerData &pointer) override;
	void OnPointerClick(engine::PointerData &pointer) override;

private:
	MovingAssetDescriptionUI *_description = nullptr;
	std::optional<double> _pressTime; // start of a press that may still become a long one
	int _finger = 0;
};

} // namespace tolvaren
