/*
 * Fills two boards for a hero: one with a strip of skill buttons and the chosen skill's text, the
 * other with the gains of one level at a time. Build creates the widgets once, with enough buttons
 * for the hero with the most skills, and Show then refills them. ShowSkill and ShowGrowth read the
 * stored hero, so Show must come before any of the buttons is used.
 */
#include "menu/preparation/HeroDetails.h"

#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"
#include "menu/MenuParts.h"
#include "model/TranslationContainer.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/device/Progress.h"
#include "ui/ExpandedButtonUI.h"
#include "ui/ImageUI.h"
#include "ui/ScrollRectListenerUI.h"
#include "ui/TextRendererUI.h"
#include "ui/hud/HudFrame.h"

#include <algorithm>

namespace tolvaren {

namespace {

// Levels count from 0 to lastGrowthLevel inclusive, hence one more than the last.
constexpr int heroLevelCount = PlayerCharacterType::lastGrowthLevel + 1;
constexpr float skillButtonSize = 20, skillButtonPitch = 21;

// The text scrolls if a language needs more room than there is.
TextRendererUI &AddScrolledText(engine::SceneObject &parent, const std::string &name, const Place &place) {
	engine::ScrollView &view = AddScrollView(parent, name + " view", place);
	// The text takes its size from the view's first content and then replaces it as the thing that
	// scrolls. It must stay a direct child of the view, because ShowScrolledText reads the view's
	// height from the parent.
	TextRendererUI &text = AddText(view.Object(), name, "", {view.content->Size(), {}, atTop});
	text.alignY = 1;
	view.content = &text.Object().Require<engine::UiRect>();
	return text;
}

// Also scrolls to the top.
void ShowScrolledText(TextRendererUI &widget, const std::string &text) {
	engine::UiRect &rect = widget.Object().Require<engine::UiRect>();
	const float viewHeight = widget.Object().Parent()->Require<engine::UiRect>().Height();
	widget.text = text;
	// The new text has to be set before it is measured. In a view 30 high, a text that needs 42
	// gets 42 and can scroll by 12, while one that needs 20 still fills the 30.
	rect.SetHeight(std::max(widget.PreferredHeight(rect.Width()), viewHeight));
	rect.SetAnchoredPosition({});
}

TextRendererUI &AddBoardTitle(engine::SceneObject &parent, const std::string &name, const Place &place) {
	TextRendererUI &title = AddText(parent, name, "", place);
	title.size = captionSize;
	title.color = titleGold;
	return title;
}

// Counts over all heroes in the store, locked ones too, since their details can be shown as well.
std::size_t MostSkillsOfAHero() {
	std::size_t most = 0;
	for (const Progress::PlayerCharacterTypeStoreItem &item : Progress::PlayerCharacterStoreItems())
		most = std::max(most, PlayerCharacterTypeContent::GetPlayerCharacterType(item.id).playerSkills.size());
	return most;
}

std::string AsAside(const std::string &text) {
	return "<color=#b4aec4>" + text + "</color>";
}

std::string LevelTitle(int level) {
	return TranslationContainer::GetTranslationFormat("tolvaren:character_preparation_group#growth_title", level);
}

} // namespace

HeroDetails &HeroDetails::Build(engine::SceneObject &object) {
	auto &details = object.Add<HeroDetails>();
	details.AddSkillBoard();
	details.AddGrowthBoard();
	return details;
}

void HeroDetails::AddSkillBoard() {
	engine::SceneObject &skills = AddImage(Object(), "skills", board, {{0, 49}, {}, atTop}).Object();
	engine::UiRect &strip = *AddScrollView(skills, "strip", {{skillButtonSize + 4, 43}, {2, 0}, atLeft}).content;
	for (std::size_t i = 0; i < MostSkillsOfAHero(); i++) {
		// Buttons start at 1, 22, 43 and so on.
		const float top = 1 + skillButtonPitch * static_cast<float>(i);
		ExpandedButtonUI &button = AddIconButton(
			strip.Object(), Format("skill {0}", i), "", {{skillButtonSize, skillButtonSize}, {0, -top}, atTop});
		button.Object().Add<ScrollRectListenerUI>();
		button.onPointerDownAction.Add([this, i](auto &...) { ShowSkill(i); });
		// The strip grows with its buttons: two need 22 + 21 = 43, which is just the height of the
		// view, and a third needs 64 and makes it scroll.
		strip.SetHeight(std::max(strip.Height(), top + skillButtonPitch));
		_skillButtons.push_back(&button);
	}
	_skillTitle = &AddBoardTitle(skills, "skill title", {{100, 10}, {29, -4}, atTopLeft});
	_skillDescription = &AddScrolledText(skills, "skill description", {{100, 30}, {29, -16}, atTopLeft});
	_skillDescription->alignX = -1;
}

void HeroDetails::AddGrowthBoard() {
	engine::SceneObject &growth = AddImage(Object(), "growth", board, {{0, 59}, {}, atBottom}).Object();
	AddIconButton(growth, "level before", "UI/s_arrow_left", {{20, 16}, {4, -4}, atTopLeft})
		.onPointerClickAction.Add([this](auto &...) { ShowGrowth(_level - 1); });
	AddIconButton(growth, "next level", "UI/s_arrow_right", {{20, 16}, {-4, -4}, atTopRight})
		.onPointerClickAction.Add([this](auto &...) { ShowGrowth(_level + 1); });
	_levelEmblem = &AddImage(growth, "emblem", {"UI/Experience/s_experience_logo"}, {{8, 8}, {-18, -8}, atTop});
	_growthTitle = &AddBoardTitle(growth, "growth title", {{60, 10}, {6, -7}, atTop});
	_growthDescription = &AddScrolledText(growth, "growth description", {{125, 34}, {0, 3}, atBottom});
}

void HeroDetails::Show(const PlayerCharacterType &hero) {
	// The hero tab calls this on every redraw. Leaving early for the same hero keeps the skill and
	// level that the player was looking at. Heroes are compared by address, so the caller must
	// pass the same object each time.
	if (_hero == &hero)
		return;
	_hero = &hero;
	ShowSkill(0);
	ShowGrowth(0);
}

void HeroDetails::ShowSkill(std::size_t index) {
	const auto &skills = _hero->playerSkills;
	for (std::size_t i = 0; i < _skillButtons.size(); i++) {
		// Buttons beyond this hero's skills are hidden, so a click cannot pass an index that at()
		// below would refuse.
		_skillButtons[i]->Object().SetActive(i < skills.size());
		SetChosen(*_skillButtons[i], i == index);
		if (i < skills.size())
			_skillButtons[i]->buttonItemImage->Set(skills[i]->texture, skills[i]->textureIndex);
	}
	if (skills.empty()) {
		_skillTitle->text = TranslationContainer::GetTranslation("character_preparation_group#skill_title_null");
		return ShowScrolledText(*_skillDescription,
			TranslationContainer::GetTranslation("character_preparation_group#skill_description_null"));
	}
	const PlayerSkill &skill = *skills.at(index);
	_skillTitle->text = skill.name.GetTranslation();
	std::string unlock = TranslationContainer::GetTranslationFormat(
		"tolvaren:playerCharacterType#skillDescription.unlock_skill", skill.levelUnlock);
	// If the text were nothing but spaces, the search would give npos and erase would empty it.
	unlock.erase(0, unlock.find_first_not_of(' ')); // elsewhere this text follows another, so it begins with a space
	ShowScrolledText(*_skillDescription, skill.description.GetTranslation() + "\n" + AsAside(unlock));
}

void HeroDetails::ShowGrowth(int level) {
	// The arrows pass one below or one above the current level. With ten levels, -1 becomes (-1 +
	// 10) % 10 = 9, and 10 becomes 0. Adding the count first matters because -1 % 10 is -1 in C++.
	_level = (level + heroLevelCount) % heroLevelCount;
	// The emblem picture holds one equally wide cell per level, side by side. With ten levels,
	// level 3 shows the part from 0.3 to 0.4, so the picture must change along with the number of
	// levels.
	_levelEmblem->uv = {static_cast<float>(_level) / heroLevelCount, 0, 1.f / heroLevelCount, 1};
	_growthTitle->text = LevelTitle(_level);
	std::string text = _hero->GetGrowthDescription(_level);
	if (text.empty()) {
		text = TranslationContainer::GetTranslation("tolvaren:character_preparation_group#growth_description_null");
		// No hero gains anything on level 0, so show what level 1 brings.
		if (const std::string next = _hero->GetGrowthDescription(_level + 1); !next.empty())
			text = AsAside(text) + "\n" + InGold(LevelTitle(_level + 1)) + "\n" + next;
	}
	ShowScrolledText(*_growthDescription, text);
}

} // namespace tolvaren
