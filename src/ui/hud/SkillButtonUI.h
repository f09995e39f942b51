#pragma once

#include "ui/ButtonUI.h"

namespace tolvaren {

class BatchTextureAtlas;

// A skill of the player's character, with its waiting time as a dial.
class SkillButtonUI : public ButtonUI {
public:
	ImageUI *skillImageItem = nullptr;

	void Setup(); // once, when the button is made
	void SetGraphics(const BatchTextureAtlas *texture, int textureIndex);
	void SetRadial(float value, int textureId); // the share of the waiting time that has passed
};

} // namespace tolvaren
