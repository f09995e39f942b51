/*
 * Shows the available heroes as buttons, with the name and skills of the one looked at and a dial
 * for the cooldown. It keeps two states apart: Mark sets the hero on view, and the confirming
 * button copies it to _chosen, which others read through ChosenCharacterType. OnLocalPlayerSpawn
 * fills the grid and makes the first choice, since the types are known from the player.
 */
#include "ui/inventory/CharacterPanel.h"

#include "model/TranslationContainer.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/actors/PlayerSkill.h"
#include "model/device/Progress.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerSkills.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/RadialImageControllerUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"

#include <algorithm>

namespace tolvaren {

CharacterPanel::CharacterPanel(const HudFrame &hud, engine::SceneObject &window) : _hud(hud) {
	ImageUI &frame = AddImage(window, "go_character_choosed_parent_ui", chosenBoard, {{38, 38}, {6, 58}, atBottomLeft});
	_chosenImage = &AddImage(frame.Object(), "go_character_choosed_item_ui", {""}, {{32, 32}});
	_dial = &frame.Object().Add<RadialImageControllerUI>();
	// The dial works on the picture of the chosen hero, which therefore fills up as the cooldown
	// runs out.
	_dial->images = {{_chosenImage}};

	constexpr Vector2 cells{3, 2}, gridOffset{43, 59};
	// Six empty slots, 3 * 2, lie under the grid at the same offset, so places without a hero
	// still show a slot.
	AddEmptySlots(AddSlotGrid(window, "bed", cells, gridOffset), 6);
	_grid = &AddSlotGrid(window, "go_character_change_scrollable_ui", cells, gridOffset);

	engine::SceneObject &about = AddImage(window, "about", board, {{140, 50}, {0, 6}, atBottom}).Object();
	_name = &AddText(about, "name", "", {{-10, 7}, {0, -4}, atTop});
	_description = &AddText(about, "description", "", {{-10, -16}, {0, -4}});
	_description->alignY = 1;

	engine::SceneObject &panel = AddPanel(window, "choose", {{60, 26}, {60, 0}, atBottomRight});
	AddButton(panel, "go_character_choose_button_ui", "tolvaren:ui.hud.choose_hero", {{52, 18}}, greenButton)
		.onPointerClickAction.Add([this](auto &...) { _chosen = _marked; });
}

// Each call appends a button per type, so it belongs to one spawn per panel. The order must stay
// that of the types, because Mark uses one index for both lists.
void CharacterPanel::OnLocalPlayerSpawn() {
	const std::vector<std::uint16_t> &types = _hud.Player().avalaiblePlayerCharacterTypes;
	for (std::size_t index = 0; index < types.size(); index++) {
		ExpandedButtonUI &button = AddTemplate<ExpandedButtonUI>(*_grid, "UI/Prefabs/go_expanded_button_ui");
		button.buttonItemImage->Set(PlayerCharacterTypeContent::GetPlayerCharacterType(types[index]).uiTexture);
		button.onPointerDownAction.Add([this, index](auto &...) { Mark(index); });
		_buttons.push_back(&button);
	}
	// Without types nothing is marked, and _chosen stays empty.
	if (types.empty())
		return;
	// Starts with the hero stored in Progress if the player has it, or else with the first. With
	// types 4, 7 and 9, a stored 7 marks index 1, and a stored 5 marks index 0.
	const auto preferred = std::ranges::find(types, Progress::DefaultPlayerCharacterType());
	Mark(preferred == types.end() ? 0 : static_cast<std::size_t>(preferred - types.begin()));
	// The first hero counts as confirmed without a press of the button.
	_chosen = _marked;
}

// The index must lie within the player's types; at() throws for others before any widget has
// changed.
void CharacterPanel::Mark(std::size_t index) {
	_marked = _hud.Player().avalaiblePlayerCharacterTypes.at(index);
	for (ExpandedButtonUI *button : _buttons)
		SetChosen(*button, button == _buttons[index]);
	const PlayerCharacterType &hero = PlayerCharacterTypeContent::GetPlayerCharacterType(_marked);
	_name->text = hero.GetDisplayName();
	_description->text.clear();
	for (const auto &skill : hero.playerSkills)
		_description->text += InGold(skill->name.GetTranslation() + ": ") + skill->description.GetTranslation() +
			TranslationContainer::GetTranslationFormat(
				"tolvaren:playerCharacterType#skillDescription.unlock_skill", skill->levelUnlock) +
			"\n";
}

void CharacterPanel::Update() const {
	if (_chosen)
		_chosenImage->Set(PlayerCharacterTypeContent::GetPlayerCharacterType(*_chosen).uiTexture);
	// The fill is the share of the cooldown that has passed: 0 with all of it left, 0.75 with a
	// quarter left, 1 when it is over.
	_dial->SetFill(1 - _hud.Player().skills.ChangeCooldown() / PlayerSkills::playerCharacterChangeCooldownTimer);
}

} // namespace tolvaren
