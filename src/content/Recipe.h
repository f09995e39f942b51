#pragma once

#include "content/ItemInfo.h"
#include "content/Translation.h"
#include "foundation/OrderedSet.h"
#include "foundation/UnsafeDictionary.h"

#include <memory>
#include <string>
#include <vector>

namespace tolvaren {

class AssetDescriptionUI;
class CraftingSlotUI;
class DisplaySlotUI;
class IInventory;
class Recipe;
struct CallerWorld;

// For each item, the recipes that use it.
using RecipeLearnIndex = UnsafeDictionary<std::uint16_t, OrderedSet<std::int32_t>>;

// One ingredient.
class IRecipeInfo {
public:
	virtual ~IRecipeInfo() = default;
	virtual void OnCraftingRemoveItem(std::int32_t craftingCount, IInventory &inventory) const = 0;
	virtual std::int32_t GetMaxCraft(const IInventory &inventory) const = 0;
	virtual bool IsValid(const IInventory &inventory) const = 0; // enough for one
	virtual bool CanLearn(const IInventory &learner) const = 0;  // it was seen before
	virtual void AddRecipeLearnInfo(RecipeLearnIndex &index, std::int32_t recipeId) = 0;
	virtual void SetGraphics(DisplaySlotUI &slot) const = 0;
	virtual void SetAssetDescription(AssetDescriptionUI &panel, const CallerWorld &caller) const = 0;
};

// What has to stand nearby.
class IRecipeStationInfo {
public:
	virtual ~IRecipeStationInfo() = default;
	virtual bool IsValid(const IInventory &inventory) const = 0;
	virtual void SetGraphics(DisplaySlotUI &slot) const = 0;
	virtual void SetAssetDescription(AssetDescriptionUI &panel, const CallerWorld &caller) const = 0;
};

class IRecipeResultInfo {
public:
	virtual ~IRecipeResultInfo() = default;
	virtual void OnCraftingResult(
		const CallerWorld &caller, std::int32_t craftingCount, IInventory &inventory) const = 0;
	virtual bool AllowBatchCrafting() const = 0;
	virtual std::int32_t GetMaxCraftCount() const = 0;
	virtual void SetGraphics(CraftingSlotUI &slot, bool canCraft) const = 0;
	virtual void SetAssetDescription(AssetDescriptionUI &panel, const CallerWorld &caller) const = 0;
};

// How something is made:
//     Recipe("workbench").AddItem("wood", 10).SetDefaultRecipe(true).SetResult("workbench", 1).Register();
class Recipe {
public:
	explicit Recipe(std::string registerKey);

	std::int32_t registeredId = -1; // valid until the game ends; saves keep the key
	std::string registerKey;
	std::vector<std::unique_ptr<IRecipeInfo>> items;
	std::unique_ptr<IRecipeStationInfo> stationTile; // often none
	std::unique_ptr<IRecipeResultInfo> result;
	bool isDefaultRecipe = false; // every new player knows it

	Recipe &AddItem(std::string_view idName, std::int16_t count);
	// Any item with the tag serves.
	Recipe &AddItem(const std::string &tag, std::int16_t count, Translation name, Translation description);
	Recipe &SetObjectTile(std::string_view idName);
	Recipe &SetResult(std::string_view idName, std::int16_t count);
	Recipe &SetDefaultRecipe(bool condition);

	// Hands it over to the registry.
	void Register();

	// Whether the player has had all it takes.
	bool CanLearn(const IInventory &learner) const;
};

} // namespace tolvaren
