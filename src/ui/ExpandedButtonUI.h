#pragma once

#include "ui/ButtonUI.h"

namespace tolvaren {

// A button with a picture on it: a sign, a skill, a character.
class ExpandedButtonUI : public ButtonUI {
public:
	ImageUI *buttonItemImage = nullptr;

	void SetColor(Color color) override;

protected:
	void OnAwake() override;
	void SetColorPointer(Color color) override;
};

} // namespace tolvaren
