#pragma once

#include "foundation/Types.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace tolvaren {

class ButtonUI;
class CountUI;
class Descriptions;
class ExpandedButtonUI;
class OptionButtonUI;
class SlotWidgets;
class TextInputField;
struct HudFrame;

// The slots of the hand, which are always shown, and those of the bag, which open above them. Beside them stand the
// bag's button, the mode of the held item, and how much of a stack is taken.
class BagPanel {
public:
	static constexpr float height = 98; // of hand and open bag together

	BagPanel(const HudFrame &hud, SlotWidgets &slots, Descriptions &descriptions);

	ExpandedButtonUI &OpenCloseButton() const { return *_openCloseButton; }
	OptionButtonUI &ItemOptionButton() const { return *_itemOption; }

	void SetOpen(bool isOpen);
	void Update();

private:
	void PlaceBesideHand(ButtonUI &button, float side, float scale) const;
	void AddItemOption();
	void AddStackOption();
	void ChangeOptionCountInput(const std::string &text) const;
	void ExplainToMouse(OptionButtonUI &button) const;
	void Explain(const OptionButtonUI &button) const;

	const HudFrame &_hud;
	Descriptions &_descriptions;
	engine::SceneObject &_open; // shown only while the bag is open
	engine::SceneObject &_hand;
	ExpandedButtonUI *_openCloseButton = nullptr;
	OptionButtonUI *_itemOption = nullptr;
	OptionButtonUI *_stackOption = nullptr;
	TextInputField *_splitInput = nullptr;
	CountUI *_splitAmount = nullptr;
};

} // namespace tolvaren
