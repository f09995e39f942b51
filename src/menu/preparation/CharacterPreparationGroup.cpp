/*
 * Lets the player look at heroes, buy locked ones with runes and pick the one to play. Touching a
 * card changes the selection, which stays local to this tab; the hero that is played changes when
 * Choose stores the selection in Progress. The button below the stage leads either straight to
 * Choose or, for a locked hero, through a question to Buy and from there to Choose. UpdateGraphics
 * redraws everything from the selection and Progress, and needs all the widgets that Build
 * creates.
 */
#include "menu/preparation/CharacterPreparationGroup.h"

#include "engine/Clock.h"
#include "engine/Resources.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/UiRect.h"
#include "menu/MenuParts.h"
#include "menu/PopupManager.h"
#include "menu/preparation/HeroDetails.h"
#include "model/TranslationContainer.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/device/Progress.h"
#include "ui/ImageUI.h"
#include "ui/PropertyBarUI.h"
#include "ui/TextRendererUI.h"

#include <algorithm>
#include <cmath>

namespace tolvaren {

namespace {

// The scenery size serves both as units on the stage and as pixels in the landscape, so one pixel
// fills one unit. Changing it also changes how much of the picture is cut out.
constexpr Vector2 heroCardSize{38, 30}, scenerySize{98, 58};
constexpr Color runeViolet{0.66f, 0.45f, 0.95f};

template<class... Args> std::string HeroTabText(const std::string &name, const Args &...args) {
	return TranslationContainer::GetTranslationFormat("tolvaren:character_preparation_group#" + name, args...);
}

// The scenery is a part of one of the menu's landscapes.
void ShowScenery(ImageUI &image, std::uint16_t hero) {
	struct Scenery {
		int landscape;
		Vector2 corner; // the lower left one, in pixels
	};
	constexpr Scenery sceneries[] = {
		{0, {262, 62}}, {0, {215, 62}}, {2, {250, 57}}, {1, {215, 85}}, {1, {79, 88}}, {0, {125, 58}}};
	// Heroes beyond the table reuse it from the start: with six entries, hero 7 gets entry 7 % 6 =
	// 1, which is landscape 0 from corner (215, 62).
	const auto &[landscape, corner] = sceneries[hero % std::size(sceneries)];
	engine::Texture *picture =
		engine::Resources::LoadTexture(Format("UI/Menu/s_menu_background_{0}", landscape), engine::Filter::Point);
	// Without the picture, the image keeps what it showed before.
	if (!picture)
		return;
	const auto width = static_cast<float>(picture->width), height = static_cast<float>(picture->height);
	// Set takes the part as fractions of the picture. In one 400 pixels wide, a corner at x = 100
	// would become 0.25 and the width of 98 would become 0.245.
	image.Set(picture, {corner.x / width, corner.y / height, scenerySize.x / width, scenerySize.y / height});
}

} // namespace

CharacterPreparationGroup &CharacterPreparationGroup::Build(engine::SceneObject &panel) {
	engine::SceneObject &object = AddGroup(panel, "heroes", belowTitle);
	auto &tab = object.Add<CharacterPreparationGroup>();
	tab._selected = Progress::DefaultPlayerCharacterType();
	for (const Progress::PlayerCharacterTypeStoreItem &item : Progress::PlayerCharacterStoreItems())
		tab.AddCard(item.id);
	tab.AddStage();
	tab._details = &HeroDetails::Build(AddGroup(object, "details", {{133, 111}, {}, atBottomRight}));
	tab._chooserButton = &AddPageButton(object, "choose hero", "", {{104, 20}, {}, atBottomLeft});
	tab._chooserButton->onPointerClickAction.Add([&tab](auto &...) { tab.ChooserClick(); });
	return tab;
}

void CharacterPreparationGroup::AddCard(std::uint16_t id) {
	const auto &store = Progress::PlayerCharacterStoreItems();
	const PlayerCharacterType &hero = PlayerCharacterTypeContent::GetPlayerCharacterType(id);
	// Spreads the cards so that the last one ends at the right edge: with six heroes the pitch is
	// a fifth of the free width. The lower bound of 1 avoids dividing by zero when there is a
	// single hero.
	const float pitch = (belowTitle.size.x - heroCardSize.x) / std::max(static_cast<float>(store.size()) - 1, 1.f);
	// The id doubles as the card's position and, later, as its index in _cards. So the store must
	// list its heroes by id from 0 without gaps.
	ButtonUI &button = MakeButton(AddGroup(Object(), hero.idName, {heroCardSize, {pitch * id, 0}, atTopLeft}), board);
	button.onPointerDownAction.Add([this, id](auto &...) { Select(id); });

	engine::SceneObject &face = button.buttonImage->Object();
	ImageUI &portrait = AddImage(face, "portrait", {""}, {{16, 16}, {0, -3}, atTop});
	portrait.Set(hero.uiTexture);
	// The name and the price share this place; UpdateCards shows one of them and hides the other.
	constexpr Place foot{{0, 8}, {0, 3}, atBottom};
	engine::SceneObject &price = AddGroup(face, "price", foot);
	AddImage(price, "rune", runePicture, {{8, 8}, {7, 0}, atLeft});
	AddText(price, "cost", std::to_string(store[id].cost), {{18, 8}, {17, 0}, atLeft}).color = titleGold;
	_cards.push_back({&button, &portrait, &AddText(face, "name", hero.GetDisplayName(), foot), &price,
		&AddImage(face, "tick", {"UI/Tutorial/s_tutorial_completed_button_item"}, {{12, 12}, {-1, -1}, atTopRight})});
}

void CharacterPreparationGroup::AddStage() {
	engine::SceneObject &stage = AddImage(Object(), "stage", board, {{104, 88}, {0, 23}, atBottomLeft}).Object();
	_scenery = &AddImage(stage, "scenery", {""}, {scenerySize, {0, -3}, atTop});
	_scenery->color = {0.9f, 0.9f, 0.94f}; // darker, so that the hero stands out
	AddImage(_scenery->Object(), "band", {"s_white_square"}, {{0, 12}, {}, atTop}).color = {0.1f, 0.06f, 0.15f, 0.7f};
	_figure = &AddImage(_scenery->Object(), "figure", {""}, {{48, 48}, {}, atBottom});
	_name = &AddText(_scenery->Object(), "hero name", "", {{0, 10}, {0, -1}, atTop});
	_name->size = titleSize;
	_name->color = titleGold;
	_description = &AddText(stage, "hero description", "", {{-8, 14}, {0, 12}, atBottom});
	_savings = &AddPropertyBar(stage, "savings", "UI/Menu/s_elemental_rune", runeViolet, {{-10, 8}, {0, 3}, atBottom});
}

void CharacterPreparationGroup::OnEnable() {
	// The tab listens while it is enabled. The full redraw below makes up for changes that
	// happened while it was hidden.
	_runesChanged = Progress::onElementalRunesChanged.Listen([this](auto) { UpdateChooser(); });
	_heroUnlocked = Progress::onUnlockedPlayerCharacterType.Listen([this](auto) { UpdateGraphics(); });
	UpdateGraphics();
}

void CharacterPreparationGroup::OnDisable() {
	_runesChanged = {};
	_heroUnlocked = {};
}

void CharacterPreparationGroup::OnFrame() {
	constexpr double stepsPerSecond = 7, walkCells = 4;
	// Runs through cells 1 to 4, seven per second. After half a second, 0.5 * 7 = 3.5 is cut to 3,
	// which gives cell 4; at 4 the remainder starts again from 0. Cell 0, set by UpdateGraphics,
	// lasts until the next frame.
	_figure->Set(
		Selected().texture, 1 + static_cast<int>(std::fmod(engine::Clock::Time() * stepsPerSecond, walkCells)));
}

const PlayerCharacterType &CharacterPreparationGroup::Selected() const {
	return PlayerCharacterTypeContent::GetPlayerCharacterType(_selected);
}

void CharacterPreparationGroup::Select(std::uint16_t id) {
	_selected = id;
	UpdateGraphics();
}

void CharacterPreparationGroup::ChooserClick() {
	const Progress::PlayerCharacterTypeStoreItem &item = Progress::PlayerCharacterStoreItems()[_selected];
	if (item.Unlocked())
		return Choose();
	// Buy works on the selection at the time of the answer, not on the hero named in the question.
	// The two agree because no card can be clicked behind an open popup.
	PopupManager::CallPopupChoosing(
		[this](bool isYes) {
			if (isYes)
				Buy();
		},
		HeroTabText("buy_character_confirmation", Selected().GetDisplayName(), item.cost));
}

void CharacterPreparationGroup::Buy() {
	// A hero that was just bought also becomes the one to play. If the purchase fails, the
	// selection stays and a message says so.
	if (Progress::SummonPlayerCharacter(_selected))
		Choose();
	else
		PopupManager::CallPopupMessage(HeroTabText("buy_character_fail"));
}

void CharacterPreparationGroup::Choose() {
	Progress::SetDefaultPlayerCharacterType(_selected);
	UpdateGraphics();
}

void CharacterPreparationGroup::UpdateGraphics() {
	const PlayerCharacterType &hero = Selected();
	ShowScenery(*_scenery, _selected);
	_figure->Set(hero.texture, 0);
	_name->text = hero.GetDisplayName();
	_description->text = hero.description.GetTranslation();
	_details->Show(hero);
	UpdateCards();
	UpdateChooser();
}

void CharacterPreparationGroup::UpdateCards() {
	for (const Progress::PlayerCharacterTypeStoreItem &item : Progress::PlayerCharacterStoreItems()) {
		const Card &card = _cards[item.id];
		SetPlate(*card.button, item.id == _selected ? chosenBoard : board);
		// A locked hero's portrait is dimmed until its card is selected, so that the player sees
		// the hero under consideration in full colour.
		card.portrait->color = item.Unlocked() || item.id == _selected ? engine::white : Color(0.75f, 0.75f, 0.82f);
		card.name->Object().SetActive(item.Unlocked());
		card.price->SetActive(!item.Unlocked());
		card.tick->Object().SetActive(item.id == Progress::DefaultPlayerCharacterType());
	}
}

void CharacterPreparationGroup::UpdateChooser() {
	const Progress::PlayerCharacterTypeStoreItem &item = Progress::PlayerCharacterStoreItems()[_selected];
	const bool isChosen = _selected == Progress::DefaultPlayerCharacterType();
	// The hero being played counts as chosen before its lock is looked at, so the three cases
	// exclude each other. For a locked hero that costs 50 while the player has 30 runes, the
	// button offers the purchase, CanSummonPlayerCharacter decides whether it can be pressed, and
	// the bar shows 30 of 50.
	const bool isForSale = !isChosen && !item.Unlocked();
	const char *text = isChosen ? "choosed_character" : isForSale ? "buy_character" : "choose_character";
	CaptionOf(*_chooserButton).text = HeroTabText(text, item.cost);
	SetPlate(*_chooserButton, isChosen ? plainButton : greenButton);
	SetUsable(*_chooserButton, isForSale ? Progress::CanSummonPlayerCharacter(_selected) : !isChosen);

	// The savings bar covers 3 to 11 units above the stage's lower edge, so the description starts
	// at 12 while the bar is shown and moves down to 8 without it.
	_description->Object().Require<engine::UiRect>().SetAnchoredPosition({0, isForSale ? 12.f : 8.f});
	_savings->Object().SetActive(isForSale);
	_savings->SetMaxValue(item.cost);
	_savings->SetValue(Progress::ElementalRunes());
}

} // namespace tolvaren
