#pragma once

#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"
#include "ui/Widgets.h"

#include <algorithm>

namespace tolvaren {

// A column of buttons of one template, which scrolls when it is long.
template<class Button> class ButtonList {
public:
	// Called once for each new button, with its index.
	using Connect = std::function<void(Button &, std::int32_t index)>;

	ButtonList(engine::SceneObject &parent, const std::string &name, const Place &place, Connect connect)
		: _view(AddScrollView(parent, name, place)), _connect(std::move(connect)) {
		AddScrollBar(_view);
	}

	Button &operator[](std::size_t index) const { return *_buttons.at(index); }

	// Shows the first `count` buttons and hides the others.
	void Resize(std::size_t count) {
		engine::UiRect &content = *_view.content;
		while (_buttons.size() < count) {
			Button &button = AddTemplate<Button>(content.Object(), Button::templatePath);
			button.Rect().HangFromTop(pitch * static_cast<float>(_buttons.size()));
			_connect(button, static_cast<std::int32_t>(_buttons.size()));
			_buttons.push_back(&button);
		}
		for (std::size_t index = 0; index < _buttons.size(); index++)
			_buttons[index]->Object().SetActive(index < count);
		content.SetHeight(std::max(pitch * static_cast<float>(count) - 1, _view.Viewport()->Height()));
	}
	void ScrollToTop() const { _view.content->SetAnchoredPosition({}); }

private:
	static constexpr float pitch = Button::size.y + 1;

	engine::ScrollView &_view;
	Connect _connect;
	std::vector<Button *> _buttons;
};

} // namespace tolvaren
