/*
 * Registers recipes and finds them by id, by key or by an item they use. RegisterRecipe fills the
 * list, the key table, the item index and the default list together, and the other static methods
 * read them. All of these go to the RecipeMaster constructed last and throw when there is none.
 */
#include "model/items/RecipeMaster.h"

#include "model/items/ItemContent.h"

namespace tolvaren {

namespace {

RecipeMaster *activeRecipes = nullptr;

} // namespace

RecipeMaster::RecipeMaster() {
	activeRecipes = this;
}

RecipeMaster::~RecipeMaster() {
	// Leaves the pointer alone if a newer object has replaced this one.
	if (activeRecipes == this)
		activeRecipes = nullptr;
}

RecipeMaster &RecipeMaster::Instance() {
	if (!activeRecipes)
		throw Error("No content was loaded yet!");
	return *activeRecipes;
}

Recipe &RecipeMaster::RegisterRecipe(Recipe recipe) {
	RecipeMaster &master = Instance();
	// Checked before anything is changed, so a rejected recipe leaves no trace in the tables.
	if (master._recipeIdKeys.ContainsKey(recipe.registerKey))
		throw DuplicateKeyError(
			"Cannot register recipe!, a registered recipe key already been added! " + recipe.registerKey);
	// The id is the recipe's future index in _recipes, so the first one gets 0. It depends on the
	// order of registration.
	const std::int32_t id = Count();
	recipe.registeredId = id;
	master._recipeIdKeys.Add(recipe.registerKey, id);
	for (const auto &item : recipe.items)
		item->AddRecipeLearnInfo(master._recipeLearnInfo, id);
	if (recipe.isDefaultRecipe)
		master._defaultRecipeId.push_back(id);
	// Has to come last, because the move empties the recipe that the steps above read. The list
	// holds pointers, so references to recipes stay valid as it grows.
	master._recipes.push_back(std::make_unique<Recipe>(std::move(recipe)));
	return *master._recipes.back();
}

std::int32_t RecipeMaster::Count() {
	return static_cast<std::int32_t>(Instance()._recipes.size());
}

const Recipe &RecipeMaster::GetRecipe(std::int32_t id) {
	const auto &recipes = Instance()._recipes;
	// The cast turns a negative id, such as the -1 of an unregistered recipe, into a huge number,
	// so one comparison catches both ends.
	if (static_cast<std::size_t>(id) >= recipes.size())
		throw OutOfRangeError("There is no recipe with the id " + std::to_string(id));
	return *recipes[id];
}

const Recipe *RecipeMaster::GetRecipe(std::string_view key) {
	const std::optional<std::int32_t> id = GetRecipeId(key);
	return id ? &GetRecipe(*id) : nullptr;
}

std::optional<std::int32_t> RecipeMaster::GetRecipeId(std::string_view key) {
	const std::int32_t *id = Instance()._recipeIdKeys.Find(key);
	return id ? std::optional(*id) : std::nullopt;
}

bool RecipeMaster::ItemIsMaterial(std::uint16_t itemId) {
	// An entry is made only when a recipe adds itself to it, so finding the entry is enough.
	return Instance()._recipeLearnInfo.ContainsKey(itemId);
}

const OrderedSet<std::int32_t> &RecipeMaster::LearnRecipes(std::uint16_t itemId) {
	// Gives an unused item an empty set to refer to, which lives as long as the program.
	static const OrderedSet<std::int32_t> none;
	const OrderedSet<std::int32_t> *recipes = Instance()._recipeLearnInfo.Find(itemId);
	return recipes ? *recipes : none;
}

const std::vector<std::int32_t> &RecipeMaster::GetDefaultRecipe() {
	return Instance()._defaultRecipeId;
}

void RecipeMaster::LoadOnItemContent() {
	// The items have to be loaded first, since only those listed by now are asked.
	for (Item *item : ItemContent::All())
		item->AddRecipe(*this);
}

} // namespace tolvaren
