/*
 * Builds the panel and handles its arrows; the owner connects to Button and reads Count when it is
 * pressed.
 */
#include "ui/inventory/RepeatPanel.h"

#include "ui/ExpandedButtonUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"

#include <algorithm>

namespace tolvaren {

RepeatPanel::RepeatPanel(engine::SceneObject &window, const std::string &subject, const std::string &deed,
	const std::string &caption, std::function<std::int32_t()> most) {
	engine::SceneObject &panel = AddPanel(window, "count", {{60, 42}, {60, 0}, atBottomRight});
	const auto addArrow = [&](const char *name, const char *icon, float x) -> ButtonUI & {
		ButtonUI &arrow = AddIconButton(panel, subject + name, icon, {{18, 15}, {x, -4}, atTop});
		AddReach(arrow.Object(), {{26, 19}, {}, atBottom});
		return arrow;
	};
	// The limit is asked for at each press, as it may change meanwhile. If it is 5, a press at 1
	// goes to 5. The handler keeps `this`, so the panel must stay where it is.
	addArrow(" Count Decrease", "UI/s_arrow_left", -17).onPointerDownAction.Add([this, most](auto &...) {
		SetCount(_count > 1 ? _count - 1 : most());
	});
	addArrow(" Count Add", "UI/s_arrow_right", 17).onPointerDownAction.Add([this, most](auto &...) {
		// A count above a limit that has since shrunk also returns to 1.
		SetCount(_count < most() ? _count + 1 : 1);
	});
	_countText = &AddText(panel, subject + " Count Text", "1", {{20, 15}, {0, -4}, atTop});
	_button = &AddButton(panel, subject + " " + deed + " Button", caption, {{52, 18}, {0, 4}, atBottom}, greenButton);
}

void RepeatPanel::SetCount(std::int32_t count) {
	// The limit may be 0, yet the count stays at least 1.
	_count = std::max(count, 1);
	_countText->text = std::to_string(_count);
}

} // namespace tolvaren
