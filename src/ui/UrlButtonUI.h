#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

#include <string>

namespace tolvaren {

class ButtonUI;

// Opens a page of the web when its button is clicked.
class UrlButtonUI : public engine::Component {
public:
	ButtonUI *button = nullptr;
	std::string url;

	void OnEnable() override;
	void OnDisable() override;

private:
	engine::Event<>::Id _click = 0;
};

} // namespace tolvaren
