#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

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
