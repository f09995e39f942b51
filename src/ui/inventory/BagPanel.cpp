/*
 * Builds the slots of hand and bag with the buttons beside them, and keeps their look in step with
 * the player's inventory. The constructor makes the widgets once; from then on their callbacks
 * change the stack option in SlotActions or the option of the held item, and Update reads both
 * back, so the panel keeps no copy of them. Texts go through Explain to the shared Descriptions,
 * which remembers the button that a text belongs to. The callbacks hold this panel's address, so
 * it must stay in place for as long as its widgets can call them.
 */
#include "ui/inventory/BagPanel.h"

#include "engine/widgets/UiRect.h"
#include "foundation/Format.h"
#include "foundation/TolvarenInput.h"
#include "model/TranslationContainer.h"
#include "model/items/ItemOptionContent.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/HeldItem.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotActions.h"
#include "render/PictureAssets.h"
#include "ui/ImageUI.h"
#include "ui/TextInputField.h"
#include "ui/hud/HudFrame.h"
#include "ui/inventory/Descriptions.h"
#include "ui/inventory/InventoryUIBehaviour.h"
#include "ui/inventory/OptionButtonUI.h"
#include "ui/inventory/SlotWidgets.h"

#include <charconv>

namespace tolvaren {

namespace {

constexpr float besideBag = HudFrame::bagWidth / 2 + 10; // from the bag's middle to the middle of a button beside it

using StackOptionType = InventoryBehaviourOption::Type;

} // namespace

// The hand hangs from the middle of the HUD and not from _open, so that it stays visible when
// SetOpen switches _open off.
BagPanel::BagPanel(const HudFrame &hud, SlotWidgets &slots, Descriptions &descriptions)
	: _hud(hud), _descriptions(descriptions), _open(AddGroup(hud.middle, "open bag", {})),
	  _hand(AddSlotGrid(hud.middle, "Inventory Hand", {8, 1}, {0, HudFrame::margin})) {
	AddPanel(_open, "panel", {{HudFrame::bagWidth, height}, {}, atBottom});
	engine::SceneObject &bag = AddSlotGrid(_open, "Inventory Bag", {8, 4}, {0, HudFrame::margin + HudFrame::slotSize});
	// Slot ids run on from the hand into the bag: ids below handCount go to the hand and the
	// others to the bag. The key hint is one more than the id, so slot 0 shows 1.
	for (std::int32_t slotId = 0; slotId < SlotId::bagCount; slotId++)
		if (slotId < SlotId::handCount) {
			InventoryUIBehaviour &slot = slots.Add(_hand, slotId);
			AddKeyHint(slot, ToText(slotId + 1));
			AddReach(slot.Object(), {{0, HudFrame::margin}, {0, -HudFrame::margin}, atBottom}); // to the window's edge
		} else
			slots.Add(bag, slotId).SetColor({0.85f, 0.85f, 0.9f});
	slots.SetActiveSlot(0);

	_openCloseButton = &AddIconButton(
		hud.middle, "Bag Open Close Button", "UI/Inventory/s_bag", {{18, 18}, {besideBag, HudFrame::margin}, atBottom});
	_openCloseButton->isPlayPointerSound = false; // opening and closing the bag play their own sounds
	AddReach(_openCloseButton->Object(), {{28, 26}});
	AddKeyHint(*_openCloseButton, "Tab");
	AddItemOption();
	AddStackOption();
}

// Adds the button to the HUD's middle and not to the open bag, so that the mode of the held item
// can be changed while the bag is closed. Update hides it for items whose option has no picture.
void BagPanel::AddItemOption() {
	_itemOption = &OptionButtonUI::Add(_hud.middle, "go_item_option_increment_button_ui",
		{{18, 18}, {-besideBag, HudFrame::margin}, atBottom}, _hud.front, "item option description");
	AddKeyHint(*_itemOption, engine::Key::R);
	AddReach(_itemOption->Object(), {{28, 22}, {}, atTop});
	_itemOption->onChange.Add([this] {
		ItemOptionContent::GetItemOption(_hud.Player().inventory.GetHoldItem().GetItem().itemOptionId)
			.IncrementOption(1);
	});
	// Looks up the held item at each call, so the text fits whatever is in the hand by then.
	_itemOption->describe = [this] {
		const ItemOption &option = ItemOptionContent::GetItemOption(_hud.Player().inventory.Held().OptionId());
		return std::pair(option.GetDisplayName(), option.GetItemOptionDescription(option.GetOptionSettings()));
	};
	ExplainToMouse(*_itemOption);
}

// Adds the button low enough to stay clear of descriptions.
void BagPanel::AddStackOption() {
	constexpr float pitch = HudFrame::slotSize + 1, bottom = HudFrame::margin + pitch;
	_stackOption = &OptionButtonUI::Add(_open, "go_inventory_behaviour_option_change_button_ui",
		{{18, 18}, {-besideBag, bottom}, atBottom}, _hud.front, "go_inventory_behaviour_option_description_ui");
	_stackOption->buttonItemImage->Object().Require<engine::UiRect>().SetSize({18, 18});
	_splitAmount = &CountUI::Add(_stackOption->buttonImage->Object(), "go_real_drag_count_text_ui");
	// GetOption is copied into a local, so a change takes effect only through SetOption. The type
	// steps through 0, 1, 2 and back to 0, as (2 + 1) % 3 is 0; a further type needs a larger
	// divisor, a name in the list below and a picture in the atlas that Update uses.
	_stackOption->onChange.Add([this] {
		SlotActions &actions = _hud.Player().inventory.Actions();
		InventoryBehaviourOption option = actions.GetOption();
		option.type = static_cast<StackOptionType>((static_cast<int>(option.type) + 1) % 3);
		actions.SetOption(option);
	});
	_stackOption->describe = [this] {
		// Indexed by the number of the type, so the order must match the enum. The name completes
		// the translation key, and the same key with #description gives the text, which receives
		// the split amount for every type.
		constexpr const char *names[] = {"full", "split_half", "split"};
		const InventoryBehaviourOption option = _hud.Player().inventory.Actions().GetOption();
		const std::string key = Format("tolvaren:inventory_behaviour_option_{0}", names[static_cast<int>(option.type)]);
		return std::pair(TranslationContainer::GetTranslation(key),
			TranslationContainer::GetTranslationFormat(key + "#description", option.targetSplitAmount));
	};
	ExplainToMouse(*_stackOption);

	_splitInput = &AddTextField(_open, "go_inventory_behaviour_option_count_input_ui", "",
		{{24, 14}, {-besideBag - 3, bottom + pitch}, atBottom});
	// The text is set before the listener is added, so this first value does not reach
	// ChangeOptionCountInput and no player is needed yet.
	_splitInput->SetText("1");
	_splitInput->onChanged.Add([this](const std::string &text) { ChangeOptionCountInput(text); });
}

// Takes over the amount only if the whole text is a number that fits. With 12x, from_chars stops
// at the x, so end is not the end of the text; an empty text or too large a number gives an error.
// In these cases the local copy is dropped and the former amount stays in force.
void BagPanel::ChangeOptionCountInput(const std::string &text) const {
	SlotActions &actions = _hud.Player().inventory.Actions();
	InventoryBehaviourOption option = actions.GetOption();
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), option.targetSplitAmount);
	if (error == std::errc() && end == text.data() + text.size()) {
		actions.SetOption(option);
		Explain(*_stackOption);
	}
}

// Explains the button when the mouse moves onto it without dragging anything, and after each change.
void BagPanel::ExplainToMouse(OptionButtonUI &button) const {
	// Needs no check of the button's own state, because describe is called anew for each text. The
	// handler for changes is added after the one that makes the change.
	Descriptions::OnHover(button.Object(), [this, &button] {
		if (!_hud.Player().inventory.Actions().IsDragging())
			Explain(button);
	});
	button.onChange.Add([this, &button] { Explain(button); });
}

// Calls the button's describe at the moment of showing, so describe must be set before the first
// hover or change.
void BagPanel::Explain(const OptionButtonUI &button) const {
	if (TolvarenInput::TouchSupported())
		return _descriptions.HideButtonDescription(button); // left by a mouse
	const auto [name, description] = button.describe();
	_descriptions.SetButtonDescription(button, name, description);
}

void BagPanel::SetOpen(bool isOpen) {
	_open.SetActive(isOpen);
	// SetButtonDescription picks its panel by whether the bag is open, so a text shown for the
	// former state is dropped here.
	_descriptions.HideButtonDescription(*_itemOption);
	SetChosen(*_openCloseButton, isOpen);
}

// Side is -1 for left and 1 for right. The distance from the middle grows with the scale, as the
// hand's width does: at scale 1.5 a button on the left stands at -1.5 * besideBag. The height
// above the edge is not scaled.
void BagPanel::PlaceBesideHand(ButtonUI &button, float side, float scale) const {
	button.Rect().SetAnchoredPosition({side * besideBag * scale, HudFrame::margin});
	button.Object().SetLocalScale({scale, scale, 1});
}

void BagPanel::Update() {
	// The hand is enlarged for phones only while the bag is closed. Above it, the open bag's slots
	// have scale 1, and the columns of both grids line up only at the same scale.
	const float scale = _open.ActiveSelf() ? 1 : _hud.PhoneScale();
	_hand.SetLocalScale({scale, scale, 1});
	PlaceBesideHand(*_itemOption, -1, scale);
	PlaceBesideHand(*_openCloseButton, 1, _hud.PhoneScale()); // stays in place, so that a second tap closes the bag

	const PlayerInventory &inventory = _hud.Player().inventory;
	const ItemOption &itemOption = ItemOptionContent::GetItemOption(inventory.Held().OptionId());
	_itemOption->Object().SetActive(itemOption.uiDisplayTexture != nullptr);
	_itemOption->buttonItemImage->Set(itemOption.uiDisplayTexture, itemOption.GetDisplayTextureId());
	// A held button shows its own description. Above the closed bag, a dead player reads a tip.
	const bool hasTip = _hud.Player().IsDead() && !_open.ActiveSelf();
	// Checked at each update, so that a text goes as soon as its button does, for example when
	// another item is held. Nothing happens if a different description has replaced the button's.
	for (const OptionButtonUI *button : {_itemOption, _stackOption})
		if (!button->Object().ActiveSelf() || button->IsExplaining() || hasTip)
			_descriptions.HideButtonDescription(*button);
	// The widgets below are children of the open bag and cannot be seen while it is closed.
	if (!_open.ActiveSelf())
		return;

	const InventoryBehaviourOption option = inventory.Actions().GetOption();
	const bool splits = option.type == StackOptionType::Split;
	_stackOption->buttonItemImage->Set(
		&PictureAssets::LoadTextureAtlas("UI/Inventory/s_inventory_behaviour_option_atlas", 18),
		static_cast<int>(option.type));
	// The amount matters in Split alone, so in the other types the field is hidden and the number
	// on the button is empty.
	_splitInput->Object().SetActive(splits);
	_splitAmount->digits = splits ? ToText(option.targetSplitAmount) : "";
}

} // namespace tolvaren
