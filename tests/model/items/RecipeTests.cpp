/*
 * Checks recipes from registration to crafting: who may learn them, what a craft takes and gives,
 * how they are shown, and which mistakes are refused. Most cases build on AddGlass, which turns
 * two sand and one wood into three glass at an oven. LoadTestCatalogue has to run first, because
 * recipes look up their items and tiles by name. Ids follow the order of registration, so glass is
 * recipe 0 and a clock added after it is 1.
 */
#include "model/ResourceInitializer.h"
#include "model/actors/CallerWorld.h"
#include "model/items/RecipeMaster.h"
#include "model/items/RecipeParts.h"

#include "tests/model/TestCatalogue.h"

#include <doctest/doctest.h>

using namespace tolvaren;
using namespace tolvaren::test;

namespace {

// The recipe being built is a temporary, so the reference returned is looked up in RecipeMaster
// after registering. "sand" is a tag here, not an item, which lets white and red sand both count.
const Recipe &AddGlass() {
	Recipe("glass")
		.AddItem("sand", 2, Translation("recipe.glass", "Any sand"), Translation("recipe.glass#desc", ""))
		.AddItem("wood", 1)
		.SetObjectTile("oven")
		.SetResult("glass", 3)
		.Register();
	return *RecipeMaster::GetRecipe("glass");
}

} // namespace

TEST_CASE("recipes: learned with the first of each ingredient") {
	LoadTestCatalogue();
	const Recipe &glass = AddGlass();
	Recipe("clock").AddItem("glass", 1).SetDefaultRecipe(true).SetResult("clock", 1).Register();

	CHECK(RecipeMaster::GetDefaultRecipe() == std::vector{1});
	CHECK(RecipeMaster::GetRecipeId("glass") == 0);
	CHECK_FALSE(RecipeMaster::GetRecipeId("wood").has_value());
	// Wood and the two kinds of sand: each of them leads to the glass recipe, although one kind of
	// sand is enough.
	for (const std::uint16_t ingredient : {1, 2, 3})
		CHECK(RecipeMaster::LearnRecipes(ingredient).Contains(0));
	CHECK(RecipeMaster::LearnRecipes(5).IsEmpty());
	CHECK_FALSE(RecipeMaster::ItemIsMaterial(5));

	TestInventory player;
	// Learning needs one of each ingredient, not the full amount, so a single sand will do where
	// crafting takes two.
	player.AddItem(ItemData::Create("white_sand"), 1, false);
	CHECK_FALSE(glass.CanLearn(player));
	player.AddItem(ItemData::Create("wood"), 1, false);
	CHECK(glass.CanLearn(player));
}

TEST_CASE("recipes: crafted from what the inventory pays for") {
	LoadTestCatalogue();
	const Recipe &glass = AddGlass();
	TestInventory player;
	player.AddItem(ItemData::Create("red_sand"), 3, false);
	player.AddItem(ItemData::Create("white_sand"), 4, false);
	player.AddItem(ItemData::Create("wood"), 9, false);

	CHECK(glass.Craft({}, 2, player) == 0); // no oven
	player.nearby.push_back({2, 1});
	// Filling the inventory above counted as additions too, so the counter starts again.
	player.additions = 0;
	// Five are asked for, but 3 red and 4 white sand pay for three, with one left over. That takes
	// 3 wood and gives 9 glass in a single addition.
	CHECK(glass.Craft({}, 5, player) == 3);
	CHECK(player.additions == 1);
	CHECK(player.GetItemCount("sand") == 1);
	CHECK(player.GetItemCount(1) == 6);
	CHECK(player.GetItemCount(4) == 9);
	CHECK(glass.Craft({}, 1, player) == 0);

	// Results that forbid batch crafting come one by one.
	const ItemRecipeResultInfo clocks(ItemInfo("clock", 1));
	player.additions = 0;
	clocks.OnCraftingResult({}, 3, player);
	CHECK(player.additions == 3);
	CHECK(player.GetItemCount(5) == 3);
}

TEST_CASE("recipes: shown in the crafting window") {
	LoadTestCatalogue();
	const Recipe &glass = AddGlass();
	// An ingredient shows its count even when it is 1, while the station and the single clock show
	// none.
	CHECK(glass.items[0]->GetGraphics().count == "2");
	CHECK(glass.items[0]->GetAssetDescription({}).name == "Any sand x2");
	CHECK(glass.items[1]->GetGraphics().count == "1");
	CHECK(glass.stationTile->GetGraphics().count.empty());
	CHECK(ItemRecipeResultInfo(ItemInfo("clock", 1)).GetGraphics().count.empty());
}

TEST_CASE("recipes: mistakes are refused") {
	LoadTestCatalogue();
	AddGlass();
	CHECK_THROWS_WITH(AddGlass(), "Cannot register recipe!, a registered recipe key already been added! glass");
	// The refused duplicate must not have been added beside the first.
	CHECK(RecipeMaster::Count() == 1);
	CHECK_THROWS_WITH(Recipe(""), "Register key cannot be null or empty when creating Recipe!");
	Recipe recipe("clock");
	CHECK_THROWS_WITH(recipe.Register(), "Cannot register recipe, its not properly setted up!");
	CHECK_THROWS_WITH(recipe.AddItem("wood", 0), "Item id or count cannot be zero!");
	// "none" stands for item id 0, so it gets the same message as a count of zero.
	CHECK_THROWS_WITH(recipe.AddItem("none", 1), "Item id or count cannot be zero!");
	CHECK_THROWS_WITH(recipe.AddItem("sand", 0, {}, {}), "Item id or count cannot be zero!");
	CHECK_THROWS_WITH(recipe.AddItem("steam", 1), "There is no item with the key steam");
	// With the two texts added, the name is looked up as a tag instead of an item key, hence the
	// different message.
	CHECK_THROWS_WITH(recipe.AddItem("gas", 1, {}, {}), "There is no item with the tag gas");
	CHECK_THROWS_WITH(recipe.SetObjectTile("none"), "Object tile id cannot be zero!");
}
