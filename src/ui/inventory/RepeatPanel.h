#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace engine {
class SceneObject;
}

namespace tolvaren {

class ButtonUI;
class TextRendererUI;

// A panel to the right of a window: a button that crafts or trades, and a count of how often to do so. The count wraps
// round between 1 and the most that is possible.
class RepeatPanel {
public:
	// `subject` and `deed` name the widgets, as in "Crafting Craft Button". The caption may be a key of the
	// translations.
	RepeatPanel(engine::SceneObject &window, const std::string &subject, const std::string &deed,
		const std::string &caption, std::function<std::int32_t()> most);
	RepeatPanel(const RepeatPanel &) = delete;

	ButtonUI &Button() const { return *_button; }
	std::int32_t Count() const { return _count; }
	void SetCount(std::int32_t count); // raised to 1 if lower

private:
	ButtonUI *_button = nullptr;
	TextRendererUI *_countText = nullptr;
	std::int32_t _count = 1;
};

} // namespace tolvaren
