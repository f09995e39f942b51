/*
 * Builds a recipe by chained calls, hands it to RecipeMaster and crafts from it. The building
 * calls check ids, counts and tags at once and throw, so a registered recipe built this way has
 * usable parts. Craft settles how many times it can run before it changes the inventory.
 */
#include "model/items/Recipe.h"

#include "model/items/ItemContent.h"
#include "model/items/RecipeMaster.h"
#include "model/items/RecipeParts.h"
#include "model/tiles/ObjectContent.h"
#include "model/tiles/WorldTilemap.h"

#include <algorithm>

namespace tolvaren {

namespace {

// The count has to be at least 1 because ItemRecipeInfo::GetMaxCraft divides by it.
std::uint16_t FindRecipeItem(std::string_view idName, std::int16_t count) {
	const std::uint16_t id = ItemContent::GetID(idName);
	if (id == 0 || count < 1)
		throw Error("Item id or count cannot be zero!");
	return id;
}

} // namespace

Recipe::Recipe(std::string registerKey) : registerKey(std::move(registerKey)) {
	// The parameter of the same name has been moved from by now, so the check has to name the
	// member.
	if (this->registerKey.empty())
		throw Error("Register key cannot be null or empty when creating Recipe!");
}

Recipe &Recipe::AddItem(std::string_view idName, std::int16_t count) {
	items.push_back(std::make_unique<ItemRecipeInfo>(FindRecipeItem(idName, count), count));
	return *this;
}

Recipe &Recipe::AddItem(const std::string &tag, std::int16_t count, Translation name, Translation description) {
	if (count < 1)
		throw Error("Item id or count cannot be zero!");
	auto info = std::make_unique<TagItemRecipeInfo>(tag, count, std::move(name), std::move(description));
	// The tag is looked up in the constructor of the info, so the tagged items have to be loaded
	// before this call.
	if (info->targetDisplays.empty())
		throw KeyNotFoundError("There is no item with the tag " + tag);
	items.push_back(std::move(info));
	return *this;
}

Recipe &Recipe::SetObjectTile(std::string_view idName) {
	const std::uint16_t id = ObjectContent::GetID(idName);
	if (id == 0)
		throw Error("Object tile id cannot be zero!");
	stationTile = std::make_unique<TileRecipeStationInfo>(TileInfo{WorldTilemap::OBJECT_INDEX, id});
	return *this;
}

Recipe &Recipe::SetResult(std::string_view idName, std::int16_t count) {
	result = std::make_unique<ItemRecipeResultInfo>(ItemInfo(ItemData(FindRecipeItem(idName, count)), count));
	return *this;
}

Recipe &Recipe::SetDefaultRecipe(bool condition) {
	isDefaultRecipe = condition;
	return *this;
}

// Leaves this object moved from. Use RecipeMaster to reach the recipe afterwards.
void Recipe::Register() {
	if (items.empty() || !result)
		throw Error("Cannot register recipe, its not properly setted up!");
	RecipeMaster::RegisterRecipe(std::move(*this));
}

bool Recipe::CanLearn(const IInventory &learner) const {
	return std::ranges::all_of(items, [&](const auto &item) { return item->CanLearn(learner); });
}

std::int32_t Recipe::Craft(const CallerWorld &caller, std::int32_t count, IInventory &inventory) const {
	if (stationTile && !stationTile->IsValid(inventory))
		return 0;
	// The smallest limit wins. Asked for 50 with a result limit of 20 and 100 wood at 16 each,
	// this gives min(50, 20, 6) = 6, and 96 wood is removed below.
	count = std::min(count, result->GetMaxCraftCount());
	for (const auto &item : items)
		count = std::min(count, item->GetMaxCraft(inventory));
	// Also stops a zero or negative request before anything is removed.
	if (count < 1)
		return 0;
	for (const auto &item : items)
		item->OnCraftingRemoveItem(count, inventory);
	result->OnCraftingResult(caller, count, inventory);
	return count;
}

} // namespace tolvaren
