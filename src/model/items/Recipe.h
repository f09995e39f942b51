#pragma once

#include "foundation/Types.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/UnsafeDictionary.h"
#include "model/Translation.h"
#include "model/items/ItemInfo.h"

#include <memory>
#include <string>
#include <vector>

namespace tolvaren {

class BatchTextureAtlas;
class IInventory;
struct CallerWorld;

// For each item, the recipes that use it.
using RecipeLearnIndex = UnsafeDictionary<std::uint16_t, OrderedSet<std::int32_t>>;

// An ingredient, the station or the result, as the crafting window shows it.
class IRecipePart {
public:
	struct Graphics {
		const BatchTextureAtlas *texture = nullptr;
		std::int32_t textureIndex = 0;
		Vector2 drawSize{1, 1};
		std::string count; // empty for a station, and for a single item that does not stack
	};
	struct AssetDescription {
		std::string name;
		std::string description;
	};

	virtual ~IRecipePart() = default;
	virtual Graphics GetGraphics() const = 0;
	virtual AssetDescription GetAssetDescription(const CallerWorld &caller) const = 0;
};

// One ingredient.
class IRecipeInfo : public IRecipePart {
public:
	virtual void OnCraftingRemoveItem(std::int32_t craftingCount, IInventory &inventory) const = 0;
	virtual std::int32_t GetMaxCraft(const IInventory &inventory) const = 0;
	virtual bool IsValid(const IInventory &inventory) const = 0; // there is enough to craft one
	virtual bool CanLearn(const IInventory &learner) const = 0;  // the player has had such an item
	virtual void AddRecipeLearnInfo(RecipeLearnIndex &index, std::int32_t recipeId) const = 0;
};

// The station that has to stand nearby.
class IRecipeStationInfo : public IRecipePart {
public:
	virtual bool IsValid(const IInventory &inventory) const = 0;
};

class IRecipeResultInfo : public IRecipePart {
public:
	virtual void OnCraftingResult(
		const CallerWorld &caller, std::int32_t craftingCount, IInventory &inventory) const = 0;
	virtual std::int32_t GetMaxCraftCount() const = 0;
};

// How something is made:
//     Recipe("workbench").AddItem("wood", 16).AddItem("rock", 5).SetResult("workbench", 1).Register();
class Recipe {
public:
	explicit Recipe(std::string registerKey);

	std::int32_t registeredId = -1; // an update of the game may change it, so saves keep the key
	std::string registerKey;
	std::vector<std::unique_ptr<IRecipeInfo>> items;
	std::unique_ptr<IRecipeStationInfo> stationTile; // or none
	std::unique_ptr<IRecipeResultInfo> result;
	bool isDefaultRecipe = false; // every new player knows it

	Recipe &AddItem(std::string_view idName, std::int16_t count);
	// Any items with the tag will do.
	Recipe &AddItem(const std::string &tag, std::int16_t count, Translation name, Translation description);
	Recipe &SetObjectTile(std::string_view idName);
	Recipe &SetResult(std::string_view idName, std::int16_t count);
	Recipe &SetDefaultRecipe(bool condition);

	// Moves this recipe to the registry.
	void Register();

	// Whether the player has ever had each of the ingredients.
	bool CanLearn(const IInventory &learner) const;

	// Crafts up to `count` times, as far as the ingredients and the result's GetMaxCraftCount allow. Returns how many
	// times; 0 also when the station is missing.
	std::int32_t Craft(const CallerWorld &caller, std::int32_t count, IInventory &inventory) const;
};

} // namespace tolvaren
