#include "ui/inventory/RepeatPanel.h"

#include "ui/ExpandedButtonUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"

#include <algorithm>

namespace tolvaren {

RepeatPanel::RepeatPanel(
	engine::SceneObject &window, const std::string &subject, const std::string &deed, const std::string &caption) {
	engine::SceneObject &panel = AddPanel(window, "count", {{60, 42}, {60, 0}, atBottomRight});
	AddIconButton(panel, subject + " Count Decrease", "UI/s_arrow_left", {{16, 15}, {4, -4}, atTopLeft})
		.onPointerDownAction.Add([this](auto &...) { Set(_count > 1 ? _count - 1 : _most, _most); });
	AddIconButton(panel, subject + " Count Add", "UI/s_arrow_right", {{16, 15}, {-4, -4}, atTopRight})
		.onPointerDownAction.Add([this](auto &...) { Set(_count < _most ? _count + 1 : 1, _most); });
	_countText = &AddText(panel, subject + " Count Text", "1", {{20, 15}, {0, -4}, atTop});
	_button = &AddButton(panel, subject + " " + deed + " Button", caption, {{52, 18}, {0, 4}, atBottom}, greenButton);
}

void RepeatPanel::Set(std::int32_t count, std::int32_t most) {
	_most = std::max(most, 1);
	_count = std::min(count, _most);
	_countText->text = std::to_string(_count);
}

} // namespace tolvaren
