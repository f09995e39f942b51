/*
 * Carries out the parts of a recipe: ingredients are counted and removed, the station is looked
 * for nearby, and the result is added to the inventory. Recipe::Craft asks each ingredient for its
 * GetMaxCraft and removes items only afterwards, so the methods that remove don't check the amount
 * again. The parts also describe themselves for display and enter their recipe in the index by
 * item.
 */
#include "model/items/RecipeParts.h"

#include "model/items/IInventory.h"
#include "model/items/Item.h"
#include "model/items/ItemContent.h"
#include "model/tiles/Tile.h"

#include <algorithm>

namespace tolvaren {

namespace {

IRecipePart::Graphics ShowStack(const ItemInfo &info) {
	const Item &item = info.GetItem();
	// The number is left out only for a single item with a maxStack of 1 or less.
	return {item.texture, item.uiTextureIndex, item.uiDrawSize,
		item.maxStack > 1 || info.count > 1 ? ToText(info.count) : ""};
}

IRecipePart::AssetDescription DescribeStack(const ItemInfo &info, const CallerWorld &caller) {
	const Item &item = info.GetItem();
	return {
		item.GetDisplayName(info, caller), DescriptionItem::GetDescription(item.GetDisplayDescription(info, caller))};
}

void LearnFrom(RecipeLearnIndex &index, std::uint16_t itemId, std::int32_t recipeId) {
	// Looks first, so that recipes already listed for the item are kept and a new set is added
	// only when there is none.
	OrderedSet<std::int32_t> *recipes = index.Find(itemId);
	(recipes ? *recipes : index.Add(itemId, {})).Add(recipeId);
}

} // namespace

void ItemRecipeInfo::OnCraftingRemoveItem(std::int32_t craftingCount, IInventory &inventory) const {
	// Relies on craftingCount being no more than GetMaxCraft. Crafting 6 times at 16 each removes
	// 96.
	inventory.RemoveItem(itemId, craftingCount * itemCount, false);
}

std::int32_t ItemRecipeInfo::GetMaxCraft(const IInventory &inventory) const {
	// Whole crafts only: 35 items at 16 each give 2. A zero itemCount would divide by zero, which
	// Recipe::AddItem rules out.
	return inventory.GetItemCount(itemId) / itemCount;
}

bool ItemRecipeInfo::IsValid(const IInventory &inventory) const {
	return inventory.GetItemCount(itemId) >= itemCount;
}

bool ItemRecipeInfo::CanLearn(const IInventory &learner) const {
	// Asks about the past, so the item need not be in the inventory now.
	return learner.HadPickedItem(itemId);
}

void ItemRecipeInfo::AddRecipeLearnInfo(RecipeLearnIndex &index, std::int32_t recipeId) const {
	LearnFrom(index, itemId, recipeId);
}

IRecipePart::Graphics ItemRecipeInfo::GetGraphics() const {
	return ShowStack({ItemData(itemId), itemCount});
}

IRecipePart::AssetDescription ItemRecipeInfo::GetAssetDescription(const CallerWorld &caller) const {
	return DescribeStack({ItemData(itemId), itemCount}, caller);
}

// The list is looked up through this->itemTag because the parameter has been moved from. That
// works only while itemTag is declared before targetDisplays, since members are initialised in
// that order.
TagItemRecipeInfo::TagItemRecipeInfo(
	std::string itemTag, std::int16_t itemCount, Translation name, Translation description)
	: itemTag(std::move(itemTag)), itemCount(itemCount), recipeName(std::move(name)),
	  recipeDescription(std::move(description)), targetDisplays(ItemContent::GetPhaseTwoTaggedItems(this->itemTag)) {}

void TagItemRecipeInfo::OnCraftingRemoveItem(std::int32_t craftingCount, IInventory &inventory) const {
	// Passes the tag and the total on, so the inventory chooses which of the tagged items to take.
	inventory.RemoveItem(itemTag, craftingCount * itemCount, false);
}

std::int32_t TagItemRecipeInfo::GetMaxCraft(const IInventory &inventory) const {
	// Different items with the tag count together, as far as the inventory's count by tag adds
	// them up, and only whole crafts are returned.
	return inventory.GetItemCount(itemTag) / itemCount;
}

bool TagItemRecipeInfo::IsValid(const IInventory &inventory) const {
	return inventory.GetItemCount(itemTag) >= itemCount;
}

bool TagItemRecipeInfo::CanLearn(const IInventory &learner) const {
	// One of the tagged items is enough, as each of them can serve as the ingredient.
	return std::ranges::any_of(targetDisplays, [&](std::uint16_t id) { return learner.HadPickedItem(id); });
}

void TagItemRecipeInfo::AddRecipeLearnInfo(RecipeLearnIndex &index, std::int32_t recipeId) const {
	// The recipe is listed under each tagged item, so a lookup by any one of them finds it.
	for (const std::uint16_t id : targetDisplays)
		LearnFrom(index, id, recipeId);
}

IRecipePart::Graphics TagItemRecipeInfo::GetGraphics() const {
	// Throws on an empty list, which Recipe::AddItem refuses to accept.
	return ShowStack({ItemData(targetDisplays.at(0)), itemCount});
}

IRecipePart::AssetDescription TagItemRecipeInfo::GetAssetDescription(const CallerWorld &) const {
	// A name of Wood and a count of 5 give "Wood x5". The count is part of the name here, unlike
	// in DescribeStack.
	return {Format("{0} x{1}", recipeName.GetTranslation(), itemCount), recipeDescription.GetTranslation()};
}

bool TileRecipeStationInfo::IsValid(const IInventory &inventory) const {
	return inventory.NearbyTileContains(tileInfo);
}

IRecipePart::Graphics TileRecipeStationInfo::GetGraphics() const {
	const Tile &tile = tileInfo.GetTile();
	return {tile.texture, tile.uiTextureIndex, tile.uiDrawSize, ""};
}

IRecipePart::AssetDescription TileRecipeStationInfo::GetAssetDescription(const CallerWorld &) const {
	const AssetContent &tile = tileInfo.GetTile();
	return {tile.GetDisplayName(), DescriptionItem::GetDescription(tile.GetDisplayDescription())};
}

void ItemRecipeResultInfo::OnCraftingResult(
	const CallerWorld &caller, std::int32_t craftingCount, IInventory &inventory) const {
	const Item &item = resultInfo.GetItem();
	// Either everything is made in one pass or each craft has its own. For 3 crafts of 2 items
	// that means one stack of 6, or three passes of 2.
	const std::int32_t batch = item.allowBatchCrafting ? craftingCount : 1;
	for (std::int32_t made = 0; made < craftingCount; made += batch) {
		// Each pass starts from fresh copies, so changes made to them by ServerModifyCraft reach
		// neither resultInfo nor the next pass.
		ItemData data = resultInfo.data;
		std::int32_t count = batch * resultInfo.count;
		item.ServerModifyCraft(caller, data, count);
		inventory.AddItem(data, count, false);
	}
}

std::int32_t ItemRecipeResultInfo::GetMaxCraftCount() const {
	// Recipe::Craft uses this as a limit on the number of crafts in one call.
	return resultInfo.GetItem().maxStack;
}

IRecipePart::Graphics ItemRecipeResultInfo::GetGraphics() const {
	return ShowStack(resultInfo);
}

IRecipePart::AssetDescription ItemRecipeResultInfo::GetAssetDescription(const CallerWorld &caller) const {
	return DescribeStack(resultInfo, caller);
}

} // namespace tolvaren
