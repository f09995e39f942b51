/*
 * Collects the skills that the player asks for and draws their buttons. Fingers set _held and
 * _pressed, keys set only _pressed, and TakeHeld joins the two, empties _pressed and keeps the
 * result, which Show uses to light the buttons. Update fits the buttons to the current hero and
 * drops the presses when the hero changes.
 */
#include "ui/hud/SkillButtons.h"

#include "engine/system/Input.h"
#include "engine/widgets/UiRect.h"
#include "model/TranslationContainer.h"
#include "model/actors/PlayerCharacterType.h"
#include "model/actors/PlayerSkill.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerSkills.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ScreenPivotListenerUI.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"
#include "ui/hud/SkillButtonUI.h"

#include <utility>

namespace tolvaren {

namespace {

// The position is the index of the skill: Q is for the first and E for the second. Further skills
// have no key.
constexpr engine::Key skillKeys[] = {engine::Key::Q, engine::Key::E};

} // namespace

SkillButtons::SkillButtons(const HudFrame &hud)
	: _hud(hud), _toggle(AddIconButton(hud.corners.bottomRight->Object(), "go_skill_open_button_ui",
					 "UI/Inventory/s_skill_open", {{18, 18}, {}, atBottomRight})),
	  _strip(
		  AddGroup(hud.corners.bottomRight->Object(), "go_character_skill_parent_ui", {{18, 18}, {}, atBottomRight})) {
	_strip.SetActive(false);
	_toggle.onPointerDownAction.Add([this](auto &...) {
		_strip.SetActive(!_strip.ActiveSelf());
		SetChosen(_toggle, _strip.ActiveSelf());
		// Only a release clears a bit of _held, so a button that vanishes under a finger could
		// otherwise leave its skill held.
		ResetPlayerSkillsPress();
	});
}

void SkillButtons::AddButton() {
	const std::size_t index = _buttons.size();
	auto &button = AddTemplate<SkillButtonUI>(_strip, "UI/Inventory/Character/Prefabs/go_skill_button_ui");
	button.Setup();
	// _pressed keeps a tap that ends before the next TakeHeld, while _held lasts until the
	// release.
	button.onPointerDownAction.Add([this, index](auto &...) { _held[index] = _pressed[index] = true; });
	button.onPointerUpAction.Add([this, index](auto &...) { _held[index] = false; });
	_buttons.push_back(&button);
	if (index < std::size(skillKeys))
		AddKeyHint(button, skillKeys[index]);
}

void SkillButtons::ListenKeys() {
	for (std::size_t index = 0; index < std::size(skillKeys); index++)
		if (engine::Input::KeyHeld(skillKeys[index]))
			_pressed[index] = true;
}

HeldSkills SkillButtons::TakeHeld() {
	_shown = _held | std::exchange(_pressed, {});
	return _shown;
}

void SkillButtons::ResetPlayerSkillsPress() {
	_held = _pressed = {};
}

void SkillButtons::Update() {
	PlayerCharacter &player = _hud.Player();
	if (_hero != &player.CharacterType())
		ResetPlayerSkillsPress();
	_hero = &player.CharacterType();
	// The limit keeps each button's index inside the HeldSkills sets. Buttons are added but not
	// removed; those beyond `count` are hidden below.
	const std::size_t count = std::min(_hero->playerSkills.size(), _held.size());
	while (_buttons.size() < count)
		AddButton();

	for (engine::SceneObject *part : {&_toggle.Object(), &_strip}) {
		part->Require<engine::UiRect>().SetAnchoredPosition({-HudFrame::margin, _hud.ButtonsBottom()});
		part->SetLocalScale({_hud.PhoneScale(), _hud.PhoneScale(), 1});
	}
	if (!_strip.ActiveSelf())
		return;
	for (std::size_t index = 0; index < _buttons.size(); index++) {
		_buttons[index]->Object().SetActive(index < count);
		if (index < count) {
			// The last skill is next to the toggle: three skills lie at -57, -38 and -19.
			_buttons[index]->Rect().SetAnchoredPosition({-19 * static_cast<float>(count - index), 0});
			Show(index);
		}
	}
}

void SkillButtons::Show(std::size_t index) const {
	PlayerCharacter &player = _hud.Player();
	const PlayerSkill &skill = *_hero->playerSkills[index];
	const SkillState &state = player.skills.Active().States()[index];
	const bool isLocked = player.GetExperienceLevel() < skill.levelUnlock;
	SkillButtonUI &button = *_buttons[index];
	button.isInteractable = skill.castType != SkillCastType::Passive;
	button.SetGraphics(skill.texture, skill.textureIndex);
	// A locked skill has an empty dial, and one without a cooldown a full one, which avoids
	// dividing by 0. With 2 of 8 seconds left, the fill is 0.75.
	button.SetRadial(isLocked ? 0 : skill.cooldown > 0 ? 1 - state.cooldown / skill.cooldown : 1, skill.textureIndex);
	button.lockText->text =
		isLocked ? TranslationContainer::GetTranslationFormat("tolvaren:ui.hud.level", skill.levelUnlock) : "";
	// A passive skill does not light up when pressed, but it does while its state is toggled.
	SetChosen(button, (button.isInteractable && _shown[index]) || state.isToggled);
}

} // namespace tolvaren
