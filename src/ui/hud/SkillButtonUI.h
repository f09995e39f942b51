#pragma once

#include "ui/ButtonUI.h"

namespace tolvaren {

class BatchTextureAtlas;
class TextRendererUI;

class SkillButtonUI : public ButtonUI {
public:
	ImageUI *skillImageItem = nullptr;
	TextRendererUI *lockText = nullptr; // the level that unlocks the skill

	void Setup(); // call it once
	void SetGraphics(const BatchTextureAtlas *texture, int textureIndex);
	void SetRadial(float value, int textureId); // `value` is the share of the cooldown that has passed
};

} // namespace tolvaren
