/*
 * Lists the learned recipes, shows the needs of the chosen one and asks the inventory to craft it.
 * Events from the inventory and a new choice merely set _isStale; the next Update then rebuilds
 * the list, the chosen recipe and the rows in one go, however many changes came before. Scrolling
 * alone refreshes just the rows. OnLocalPlayerSpawn should come before the first Update, as it
 * subscribes to the inventory and replaces the initial recipe id of -1.
 */
#include "ui/inventory/CraftingPanel.h"

#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRect.h"
#include "model/items/RecipeMaster.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/Crafting.h"
#include "player/inventory/PlayerInventory.h"
#include "ui/TextRendererUI.h"
#include "ui/Widgets.h"
#include "ui/hud/HudFrame.h"
#include "ui/inventory/CraftingSlotUI.h"
#include "ui/inventory/Descriptions.h"
#include "ui/inventory/DisplaySlotUI.h"

#include <algorithm>

namespace tolvaren {

namespace {

constexpr float recipeCell = HudFrame::slotSize;
// Four rows fill the view. Scrolled by part of a row it touches five, so the six rows of widgets
// cover it at any position.
constexpr float recipeViewHeight = 4 * recipeCell;

void ShowNeed(DisplaySlotUI &display, const IRecipePart &part, bool isMet) {
	display.view.Show(part.GetGraphics());
	display.SetLacking(!isMet);
}

} // namespace

// _repeat is constructed before _chosenRecipeId gets its value, so its callback for the highest
// count may run only after construction.
CraftingPanel::CraftingPanel(const HudFrame &hud, engine::SceneObject &window, Descriptions &descriptions)
	: _hud(hud), _descriptions(descriptions),
	  _repeat(window, "Crafting", "Craft", "tolvaren:ui.hud.craft", [this] { return MaxCount(); }) {
	AddList(window);
	AddIngredients(window);
	_repeat.Button().onPointerDownAction.Add([this](auto &...) { CraftItem(); });
}

void CraftingPanel::AddList(engine::SceneObject &window) {
	const float bottom = HudFrame::margin + recipeCell + 3;
	AddEmptySlots(AddSlotGrid(window, "bed", {columns, 4}, {0, bottom}), columns * 4);
	engine::ScrollView &view =
		AddScrollView(window, "Recipe Mask", {{columns * recipeCell, recipeViewHeight}, {0, bottom}, atBottom});
	_list = view.content.Get();
	_list->Object().name = "Recipe Scroll";
	for (CraftingSlotUI *&slot : _slots) {
		slot = &AddTemplate<CraftingSlotUI>(_list->Object(), CraftingSlotUI::templatePath);
		slot->Object().SetActive(false);
		// Copies the pointer to the widget, not a recipe: ShowRows gives the widget to other
		// recipes, so recipeId has to be read at the time of the press.
		slot->onPointerDownAction.Add([this, slot](auto &...) {
			ChooseCraftingRecipe(slot->recipeId);
			_descriptions.SetAssetDescription(*Chosen().result);
		});
		Descriptions::OnHover(slot->Object(),
			[this, slot] { _descriptions.SetAssetDescription(*RecipeMaster::GetRecipe(slot->recipeId).result); });
	}
	AddScrollBar(view);
}

void CraftingPanel::AddIngredients(engine::SceneObject &window) {
	AddImage(
		window, "shelf", {"UI/s_bar_background", 3}, {{columns * recipeCell + 2, recipeCell + 2}, {0, 3}, atBottom});
	engine::SceneObject &strip = AddSlotGrid(window, "Crafting Recipe Items", {columns, 1}, {0, HudFrame::margin});
	for (std::size_t index = 0; index < _ingredients.size(); index++) {
		_ingredients[index] = &AddTemplate<DisplaySlotUI>(strip, DisplaySlotUI::templatePath);
		// The widgets outnumber the items of many recipes, so the index is checked against the
		// recipe chosen at the time of the call.
		const auto describe = [this, index] {
			if (index < Chosen().items.size())
				_descriptions.SetAssetDescription(*Chosen().items[index]);
		};
		_ingredients[index]->onPointerDown.Add(describe);
		Descriptions::OnHover(_ingredients[index]->Object(), describe);
	}

	// The strip has eight columns but seven ingredient widgets, which leaves the cell in the
	// corner for the station.
	const Place last{{recipeCell, recipeCell}, {-HudFrame::margin, HudFrame::margin}, atBottomRight};
	_station = &AddTemplate<DisplaySlotUI>(
		AddGroup(window, "Crafting Object Tile Display", last), DisplaySlotUI::templatePath);
	TextRendererUI &word = AddText(_station->Object(), "at", "tolvaren:ui.hud.at", {{18, 8}, {-21, 0}, atRight});
	word.color = captionGold;
	_stationWord = &word.Object();
	const auto describeStation = [this] {
		if (Chosen().stationTile)
			_descriptions.SetAssetDescription(*Chosen().stationTile);
	};
	_station->onPointerDown.Add(describeStation);
	Descriptions::OnHover(_station->Object(), describeStation);
}

void CraftingPanel::OnLocalPlayerSpawn() {
	PlayerInventory &inventory = _hud.Player().inventory;
	// The handlers only set a flag, so a burst of changes costs one rebuild. The subscriptions are
	// kept as members to stay tied to the panel.
	_inventoryUpdate = inventory.onInventoryUpdate.Listen([this] { _isStale = true; });
	_nearbyTileChange = inventory.onNearbyTileChange.Listen([this] { _isStale = true; });
	const std::vector<std::int32_t> &defaults = RecipeMaster::GetDefaultRecipe();
	ChooseCraftingRecipe(defaults.empty() ? 0 : defaults.front());
}

const Recipe &CraftingPanel::Chosen() const {
	return RecipeMaster::GetRecipe(_chosenRecipeId);
}

// Choosing the same recipe again returns early and so keeps the count that the player has set.
// Another recipe starts at 1.
void CraftingPanel::ChooseCraftingRecipe(std::int32_t recipeId) {
	if (recipeId == _chosenRecipeId)
		return;
	_chosenRecipeId = recipeId;
	_repeat.SetCount(1);
	_isStale = true;
}

// The scarcest ingredient or the lower of two caps decides. With caps of 20 and 50 and ingredients
// for 7 and 3 crafts, the result is 3; without ingredients it would be 20.
std::int32_t CraftingPanel::MaxCount() const {
	std::int32_t most = std::min(Chosen().result->GetMaxCraftCount(), PlayerInventory::maxCraftingRepeatCount);
	for (const auto &ingredient : Chosen().items)
		most = std::min(most, ingredient->GetMaxCraft(_hud.Player().inventory));
	return most;
}

void CraftingPanel::CraftItem() const {
	_hud.Player().inventory.Recipes().AskToCraft(_chosenRecipeId, _repeat.Count());
}

void CraftingPanel::Update() {
	// The row at the top edge, cut to a whole number: with cells of 20, an offset of 50 gives row
	// 2. A list pulled beyond its top has a negative offset, which max turns into row 0.
	const int firstRow = std::max(static_cast<int>(_list->AnchoredPosition().y / recipeCell), 0);
	// The list comes first, because ShowChosen looks up the chosen recipe in it and ShowRows reads
	// its entries.
	if (_isStale) {
		UpdateCraftingRecipes();
		ShowChosen();
	}
	// Within the same row the widgets move along with the list's content and need no new data. The
	// flag is cleared after this test, which still reads it.
	if (_isStale || firstRow != _firstRow) {
		_firstRow = firstRow;
		ShowRows();
	}
	_isStale = false;
}

void CraftingPanel::UpdateCraftingRecipes() {
	const PlayerInventory &inventory = _hud.Player().inventory;
	_listed.clear();
	for (const std::int32_t recipeId : inventory.Recipes().LearnedRecipes()) {
		const Recipe &recipe = RecipeMaster::GetRecipe(recipeId);
		const bool hasAll =
			std::ranges::all_of(recipe.items, [&](const auto &item) { return item->IsValid(inventory); });
		_listed.push_back({&recipe, hasAll && (!recipe.stationTile || recipe.stationTile->IsValid(inventory))});
	}
	// Rounds up to whole rows: 17 recipes give (17 + 7) / 8 = 3, and 16 give 2. The height does
	// not fall below that of the view, even for an empty list.
	const std::size_t rows = (_listed.size() + columns - 1) / columns;
	_list->SetHeight(std::max(static_cast<float>(rows) * recipeCell, recipeViewHeight));
}

// A recipe keeps its widget while the list scrolls, so that a press stays on the same recipe.
void CraftingPanel::ShowRows() {
	// Any 48 successive indices fall on 48 different widgets. When the first row goes from 0 to 1,
	// recipes 8 to 47 keep theirs, and recipes 48 to 55 take widgets 0 to 7, which have just left
	// the view at the top. Widgets past the end of the list are switched off.
	for (std::size_t shown = 0; shown < _slots.size(); shown++) {
		const std::size_t index = static_cast<std::size_t>(_firstRow) * columns + shown;
		CraftingSlotUI &slot = *_slots[index % _slots.size()];
		slot.Object().SetActive(index < _listed.size());
		if (index >= _listed.size())
			continue;
		const auto &[recipe, canCraft] = _listed[index];
		slot.SetData(*recipe, canCraft, recipe->registeredId == _chosenRecipeId);
		slot.Rect().HangFromLeft(static_cast<float>(index % columns) * recipeCell);
		slot.Rect().HangFromTop(static_cast<float>(index / columns) * recipeCell);
	}
}

void CraftingPanel::ShowChosen() {
	const PlayerInventory &inventory = _hud.Player().inventory;
	const Recipe &recipe = Chosen();
	for (std::size_t index = 0; index < _ingredients.size(); index++) {
		_ingredients[index]->Object().SetActive(index < recipe.items.size());
		if (index < recipe.items.size())
			ShowNeed(*_ingredients[index], *recipe.items[index], recipe.items[index]->IsValid(inventory));
	}
	_station->Object().SetActive(recipe.stationTile != nullptr);
	if (recipe.stationTile)
		ShowNeed(*_station, *recipe.stationTile, recipe.stationTile->IsValid(inventory));
	// The word stands to the left of the station, where the seventh ingredient would be.
	_stationWord->SetActive(recipe.items.size() < _ingredients.size());

	// Lowers the count when the supplies have shrunk, from 5 to 3 if they last for 3, but does not
	// raise it again.
	_repeat.SetCount(std::min(_repeat.Count(), MaxCount()));
	// Compares addresses, as both pointers come from RecipeMaster::GetRecipe. A chosen recipe that
	// has not been learned is not found, and the button stays unusable.
	const auto listed = std::ranges::find(_listed, &recipe, &Listed::recipe);
	SetUsable(_repeat.Button(), listed != _listed.end() && listed->canCraft);
}

} // namespace tolvaren
