/*
 * Declares a row of the world list, whose part pointers are null until the template at
 * templatePath has been built; Set writes through them unchecked.
 */
#pragma once

#include "ui/ButtonUI.h"

namespace tolvaren {

class TextRendererUI;
struct WorldFileHeader;

// One world in the list.
class WorldChooseButtonUI : public ButtonUI {
public:
	static constexpr const char *templatePath = "UI/Menu/Prefabs/go_world_choose_button_ui";
	static constexpr float height = 28;

	TextRendererUI *nameText = nullptr;
	TextRendererUI *seedText = nullptr;
	TextRendererUI *sizeText = nullptr;
	ButtonUI *propertiesButton = nullptr;

	void Set(const WorldFileHeader &header);
};

} // namespace tolvaren
