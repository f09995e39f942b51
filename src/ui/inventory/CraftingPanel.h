#pragma once

#include "foundation/Types.h"
#include "ui/inventory/RepeatPanel.h"

#include <array>
#include <vector>

namespace engine {
class SceneObject;
class UiRect;
} // namespace engine

namespace tolvaren {

class ButtonUI;
class CraftingSlotUI;
class Descriptions;
class DisplaySlotUI;
class IRecipePart;
class Recipe;
struct HudFrame;

// The recipes that the player has learned, dimmed where they cannot be made now; below them what the chosen recipe
// needs, and beside them how often to make it. Six rows of widgets are reused for a list of any length.
class CraftingPanel {
public:
	static constexpr int columns = 8, widgetRows = 6;

	CraftingPanel(const HudFrame &hud, engine::SceneObject &window, Descriptions &descriptions);

	std::int32_t ChosenRecipe() const { return _chosenRecipeId; }
	const std::array<CraftingSlotUI *, columns * widgetRows> &Slots() const { return _slots; }
	ButtonUI &CraftButton() const { return _repeat.Button(); }

	void ChooseCraftingRecipe(std::int32_t recipeId);

	void OnLocalPlayerSpawn();
	void Update();

private:
	struct Listed {
		const Recipe *recipe;
		bool canCraft;
	};

	void AddList(engine::SceneObject &window);
	void AddIngredients(engine::SceneObject &window);

	const Recipe &Chosen() const;
	// How many times the chosen recipe can be made at once, whether or not its station is near.
	std::int32_t MaxCount() const;
	void CraftItem() const;

	void UpdateCraftingRecipes();
	void ShowRows();
	void ShowChosen();

	const HudFrame &_hud;
	Descriptions &_descriptions;
	engine::UiRect *_list = nullptr;
	std::array<CraftingSlotUI *, columns * widgetRows> _slots{};
	std::array<DisplaySlotUI *, columns - 1> _ingredients{};
	DisplaySlotUI *_station = nullptr;
	engine::SceneObject *_stationWord = nullptr; // hidden when the ingredients need its place
	RepeatPanel _repeat;

	std::vector<Listed> _listed;
	std::int32_t _chosenRecipeId = -1;
	int _firstRow = 0; // the first row in view
	bool _isStale = true;
	Subscription _inventoryUpdate;
	Subscription _nearbyTileChange;
};

} // namespace tolvaren
