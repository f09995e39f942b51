#pragma once

#include "ui/ButtonUI.h"

namespace tolvaren {

class BatchTextureAtlas;
class TextRendererUI;

// A skill of the player's character, with its waiting time as a dial.
class SkillButtonUI : public ButtonUI {
public:
	ImageUI *skillImageItem = nullptr;
	TextRendererUI *lockText = nullptr; // the level that it waits for

	void Setup(); // once, when the button is made
	void SetGraphics(const BatchTextureAtlas *texture, int textureIndex);
	void SetRadial(float value, int textureId); // the share of the waiting time that has passed
};

} // namespace tolvaren
