#pragma once

#include "ui/ButtonUI.h"

namespace tolvaren {

class BatchTextureAtlas;
class TextRendererUI;

// The button of a skill, with its cooldown as a dial.
class SkillButtonUI : public ButtonUI {
public:
	ImageUI *skillImageItem = nullptr;
	TextRendererUI *lockText = nullptr; // the level that unlocks the skill

	void Setup(); // call it once, when the button is made
	void SetGraphics(const BatchTextureAtlas *texture, int textureIndex);
	void SetRadial(float value, int textureId); // `value` is the share of the cooldown that has passed
};

} // namespace tolvaren
