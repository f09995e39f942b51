/*
 * Declares the concrete parts a Recipe is built from: ingredients given by item or by tag, a tile
 * as the station and an item stack as the result. Recipe creates them in its building calls and
 * then uses them only through the interfaces in Recipe.h. Their data is const, so a part does not
 * change once it is made, and one part can serve any number of crafts and inventories.
 */
#pragma once

#include "model/items/Recipe.h"
#include "model/tiles/TileInfo.h"

namespace tolvaren {

// An ingredient that accepts one item id and nothing else.
class ItemRecipeInfo : public IRecipeInfo {
public:
	ItemRecipeInfo(std::uint16_t itemId, std::int16_t itemCount) : itemId(itemId), itemCount(itemCount) {}

	const std::uint16_t itemId;
	// At least 1, because GetMaxCraft divides by it. The constructor doesn't check this;
	// Recipe::AddItem does.
	const std::int16_t itemCount;

	void OnCraftingRemoveItem(std::int32_t craftingCount, IInventory &inventory) const override;
	std::int32_t GetMaxCraft(const IInventory &inventory) const override;
	// For a positive itemCount this agrees with GetMaxCraft being at least 1.
	bool IsValid(const IInventory &inventory) const override;
	bool CanLearn(const IInventory &learner) const override;
	void AddRecipeLearnInfo(RecipeLearnIndex &index, std::int32_t recipeId) const override;
	Graphics GetGraphics() const override;
	AssetDescription GetAssetDescription(const CallerWorld &caller) const override;
};

// An ingredient: any items with the tag.
class TagItemRecipeInfo : public IRecipeInfo {
public:
	// Looks up the tagged items right away, so items tagged later are not included.
	TagItemRecipeInfo(std::string itemTag, std::int16_t itemCount, Translation name, Translation description);

	// Has to stay declared before targetDisplays, which is initialised from it.
	const std::string itemTag;
	const std::int16_t itemCount;
	const Translation recipeName;
	const Translation recipeDescription;
	const std::vector<std::uint16_t> targetDisplays; // the items with the tag; the first is shown for all

	void OnCraftingRemoveItem(std::int32_t craftingCount, IInventory &inventory) const override;
	std::int32_t GetMaxCraft(const IInventory &inventory) const override;
	bool IsValid(const IInventory &inventory) const override;
	bool CanLearn(const IInventory &learner) const override;
	void AddRecipeLearnInfo(RecipeLearnIndex &index, std::int32_t recipeId) const override;
	Graphics GetGraphics() const override;
	AssetDescription GetAssetDescription(const CallerWorld &caller) const override;
};

// A station met by one kind of tile near the inventory. Crafting only checks for it and does not
// use it up.
class TileRecipeStationInfo : public IRecipeStationInfo {
public:
	explicit TileRecipeStationInfo(TileInfo tileInfo) : tileInfo(tileInfo) {}

	const TileInfo tileInfo;

	bool IsValid(const IInventory &inventory) const override;
	Graphics GetGraphics() const override;
	AssetDescription GetAssetDescription(const CallerWorld &caller) const override;
};

// A result that puts a stack of one item into the inventory for each craft.
class ItemRecipeResultInfo : public IRecipeResultInfo {
public:
	explicit ItemRecipeResultInfo(ItemInfo resultInfo) : resultInfo(resultInfo) {}

	// What a single craft gives. OnCraftingResult copies it and multiplies the count when the item
	// allows batch crafting.
	const ItemInfo resultInfo;

	void OnCraftingResult(const CallerWorld &caller, std::int32_t craftingCount, IInventory &inventory) const override;
	std::int32_t GetMaxCraftCount() const override;
	Graphics GetGraphics() const override;
	AssetDescription GetAssetDescription(const CallerWorld &caller) const override;
};

} // namespace tolvaren
