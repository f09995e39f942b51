/*
 * Joins the heroes, the daily quests and the shop as tabs of one menu page, beside a count of the
 * player's runes. Build fills the tab list, and OnCreate, which needs that list, hides the page
 * and selects the first tab. Rune count and hero portrait are read when the page is opened and
 * follow the events of Progress after that. Switching tabs activates one content object and
 * deactivates the others, which is what makes a tab refresh itself.
 */
#include "menu/preparation/PreparationMenuGroup.h"

#include "engine/widgets/UiRect.h"
#include "menu/DefaultMenuGroup.h"
#include "menu/MenuManager.h"
#include "menu/MenuParts.h"
#include "menu/preparation/CharacterPreparationGroup.h"
#include "menu/preparation/DailyQuestInterfaceManager.h"
#include "menu/preparation/ShopPreparationGroup.h"
#include "model/TranslationContainer.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/device/Progress.h"
#include "ui/ImageUI.h"
#include "ui/TextRendererUI.h"

namespace tolvaren {

void PreparationMenuGroup::Build(engine::SceneObject &area) {
	engine::SceneObject &object = AddGroup(area, "preparation page", {});
	auto &page = object.Add<PreparationMenuGroup>();
	engine::SceneObject &panel = AddPagePanel(object, "panel", "");
	// The panel is built with an empty title, which must be its first child.
	// ChangePreparationGroup fills it in.
	page._title = &panel.Child(0).Require<TextRendererUI>();

	// The tabs leave room at the left, where the back button is in a narrow window.
	engine::SceneObject &row = AddGroup(object, "tabs", {{238, 20}, {11, -6}, atTop});
	const std::string heroes = "tolvaren:character_preparation_group#title",
					  shop = "tolvaren:shop_preparation_group#title";
	ButtonUI &heroTab = page.AddTab(row, heroes, CharacterPreparationGroup::Build(panel).Object(), heroes);
	page.AddTab(row, "tolvaren:ui.game_menu.quests", DailyQuestInterfaceManager::Build(panel).Object(),
		DailyQuestInterfaceManager::titleKey);
	page.AddTab(row, shop, ShopPreparationGroup::Build(panel).Object(), shop);
	page._heroPortrait = &AddImage(heroTab.buttonImage->Object(), "portrait", {""}, {{16, 16}, {4, 1}, atLeft});
	// Moves the caption to the right to make room for the portrait.
	CaptionOf(heroTab).Object().Require<engine::UiRect>().SetAnchoredPosition({8, 0.5f});

	// The three tabs end at 2 * 62 + 59 = 183 in the row of 238, and the purse begins at 238 - 52
	// = 186, which leaves the same gap of 3 as between the tabs.
	engine::SceneObject &purse = AddPanel(row, "runes", {{52, 20}, {}, atRight});
	AddImage(purse, "rune", runePicture, {{8, 8}, {6, 0}, atLeft});
	page._runeCount = &AddText(purse, "rune count", "", {{30, 10}, {-6, 0}, atRight});
	page._runeCount->size = captionSize;
	page._runeCount->color = titleGold;
	page._runeCount->wrap = false;
}

ButtonUI &PreparationMenuGroup::AddTab(
	engine::SceneObject &row, const std::string &caption, engine::SceneObject &content, const std::string &titleKey) {
	const std::size_t index = _tabs.size();
	ButtonUI &button =
		AddPageButton(row, content.name + " tab", caption, {{59, 20}, {static_cast<float>(index) * 62, 0}, atLeft});
	// The index is captured rather than a pointer to the entry, because _tabs may move its entries
	// as it grows.
	button.onPointerClickAction.Add([this, index](auto &...) { ChangePreparationGroup(index); });
	_tabs.push_back({&button, &content, titleKey});
	return button;
}

void PreparationMenuGroup::OnCreate() {
	instance = this;
	// The page is hidden before a tab is selected, so that the first tab does not come into view
	// at startup.
	Object().SetActive(false);
	ChangePreparationGroup(0);
	_runesChanged = Progress::onElementalRunesChanged.Listen([this](std::int32_t count) { ShowRunes(count); });
	_heroChosen = Progress::onChoosedPlayerCharacterType.Listen([this](std::uint16_t id) { ShowHero(id); });
}

void PreparationMenuGroup::OnChangeToThis(bool &activateBackButton) {
	activateBackButton = true;
	// The events report changes but not the values at the start, so both are read here. The tab
	// that was open last stays selected.
	ShowRunes(Progress::ElementalRunes());
	ShowHero(Progress::DefaultPlayerCharacterType());
}

void PreparationMenuGroup::BackButtonAction() {
	MenuManager::ChangeGroup(*DefaultMenuGroup::instance);
}

void PreparationMenuGroup::ChangePreparationGroup(std::size_t index) {
	for (std::size_t i = 0; i < _tabs.size(); i++) {
		SetChosen(*_tabs[i].button, i == index);
		_tabs[i].content->SetActive(i == index);
	}
	_title->text = TranslationContainer::GetTranslation(_tabs[index].titleKey);
}

void PreparationMenuGroup::ShowHero(std::uint16_t id) {
	// This is the hero that will be played, which can differ from the one being looked at in the
	// hero tab.
	_heroPortrait->Set(PlayerCharacterTypeContent::GetPlayerCharacterType(id).uiTexture);
}

void PreparationMenuGroup::ShowRunes(std::int32_t count) {
	_runeCount->text = std::to_string(count);
}

} // namespace tolvaren
