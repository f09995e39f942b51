#pragma once

#include "model/items/Recipe.h"

#include <optional>

namespace tolvaren {

class RecipeMaster {
public:
	RecipeMaster();
	~RecipeMaster();
	RecipeMaster(const RecipeMaster &) = delete;
	RecipeMaster &operator=(const RecipeMaster &) = delete;

	// Throws when another recipe has the same key.
	static Recipe &RegisterRecipe(Recipe recipe);

	static std::int32_t Count();
	static const Recipe &GetRecipe(std::int32_t id);
	static const Recipe *GetRecipe(std::string_view key); // or none
	static std::optional<std::int32_t> GetRecipeId(std::string_view key);

	static bool ItemIsMaterial(std::uint16_t itemId);
	// The recipes that use the item.
	static const OrderedSet<std::int32_t> &LearnRecipes(std::uint16_t itemId);
	static const std::vector<std::int32_t> &GetDefaultRecipe();

	// Lets every item add its own recipes.
	void LoadOnItemContent();

private:
	static RecipeMaster &Instance();

	std::vector<std::unique_ptr<Recipe>> _recipes;
	RecipeLearnIndex _recipeLearnInfo;
	UnsafeDictionary<std::string, std::int32_t> _recipeIdKeys;
	std::vector<std::int32_t> _defaultRecipeId;
};

} // namespace tolvaren
