/*
 * Turns a table of crafting rows into registered recipes. Each row names the item made, how many
 * of it, the station and the ingredients, and OnPreRecipeLoad builds one Recipe from each row,
 * from top to bottom, and registers it. An ingredient is either one certain item or, if written
 * with Any, a tag that several items may carry; the presence of a name key tells the two apart.
 * The loop knows no recipe by name, so adding or changing one touches only the table.
 */
#include "model/ResourceInitializer.h"
#include "model/items/RecipeMaster.h"

namespace tolvaren {

namespace {

// One ingredient, such as {"wood", 16}. It has no constructor, so the table can write it as a
// plain list in braces, and the order of the fields is the format of those lists. A field put in
// between would shift the meaning of what follows it.
struct Ingredient {
	// The key of one item, or a tag if name is set. In {"sand_block", 100} it is an item, in
	// Any("sand", 2, ...) a tag.
	const char *item;
	// The amount for one round of crafting. The type is the one that Recipe::AddItem takes, and
	// the compiler refuses a number above 32767 in the braces.
	std::int16_t count;
	const char *name = nullptr; // translation keys; only Any sets them
	// Read only if name is set, so a plain ingredient may leave it null.
	const char *description = nullptr;
};

// One recipe as data. The first four fields are written out in each row and the last only where it
// differs from its default. OnPreRecipeLoad reads the rows and changes nothing in them.
struct CraftingRow {
	// Serves twice, as the item made and as the key of the recipe. Two rows for the same item
	// would therefore share one key, and since saves keep the key, renaming a result also changes
	// what an older save has to match.
	const char *result;
	// How many items one round gives, not how many rounds are possible: "wooden_torch" gives 3 for
	// 2 wood and 1 coal ore.
	std::int16_t count;
	// A row has room for one station, or for none with the value anywhere.
	const char *station; // the object that has to stand nearby
	// Added to the recipe from left to right. The lists differ in length, from one entry for
	// "wooden_shovel" to seven for "starlement_staff". Because of the vector the table is filled
	// at run time rather than by the compiler; it stands above recipeInitializer, and objects of
	// one file are initialised in the order in which they are defined.
	std::vector<Ingredient> ingredients;
	// Only the workbench row sets this; the others keep false.
	bool isDefaultRecipe = false;
};

// Any items with the tag.
constexpr Ingredient Any(const char *tag, std::int16_t count, const char *name, const char *description) {
	// Fills all four fields, and the name that is not null is what makes OnPreRecipeLoad choose
	// the AddItem for tags. Any("sand", 2, "recipe.bottle", "recipe.bottle#desc") asks for two
	// items with the tag "sand", which need not be of one kind as far as this row says. A plain
	// {"sand", 2} would look for a single item of that key instead.
	return {tag, count, name, description};
}

// Null stands for no station. It has a name because a bare nullptr in the third column would tell
// the reader nothing.
constexpr const char *anywhere = nullptr;
// Keys of the stations. The same five words are also results in the table, in the rows under
// Stations, so a station that gets another key has to be changed in both places, and wherever it
// is an ingredient, as the workbench is for the brewing station.
constexpr const char *workbench = "workbench";
constexpr const char *furnace = "furnace";
constexpr const char *anvil = "anvil";
constexpr const char *brewingStation = "brewing_station";
constexpr const char *culinaryTable = "culinary_table";
// A name for true, so that the last column of a row can be read without looking up the field.
constexpr bool everybodyKnowsIt = true;

// In the order in which the crafting window shows the recipes.
const CraftingRow craftingTable[] = {
	// Stations
	{"workbench", 1, anywhere, {{"wood", 16}, {"rock", 5}}, everybodyKnowsIt},
	{"furnace", 1, workbench, {{"rock", 15}, {"coal_ore", 6}}},
	{"anvil", 1, workbench, {{"iron_ingot", 16}}},
	{"brewing_station", 1, anywhere, {{"workbench", 1}, {"bottle", 5}, {"water_bottle", 2}}},
	{"culinary_table", 1, anywhere, {{"workbench", 1}, {"leather_cloth", 2}, {"iron_ingot", 3}}},

	// Metals and powders
	{"iron_ingot", 1, furnace, {{"iron_ore", 3}}},
	{"gold_ingot", 1, furnace, {{"gold_ore", 3}}},
	{"cobalt_ingot", 1, furnace, {{"cobalt_ore", 3}}},
	{"sulfur_dust", 3, anvil, {{"sulfur_ore", 1}}},
	{"starlement_ingot", 1, anvil, {{"iron_ingot", 1}, {"symbrum_goo", 3}, {"cryo_remains", 3}, {"solar_ring", 3}}},

	// Household
	{"wooden_torch", 3, anywhere, {{"wood", 2}, {"coal_ore", 1}}},
	{"wooden_chest", 1, workbench, {{"wood", 18}, {"iron_ingot", 1}}},
	{"elf_statue", 1, workbench,
		{{"rock", 200}, {"iron_ingot", 20}, {"steel_dust", 5}, {"forest_gift", 5}, {"life_flower", 20},
			{"clueless_soul", 5}}},
	{"bucket", 1, anvil, {{"iron_ingot", 3}}},
	{"bottle", 1, furnace, {Any("sand", 2, "recipe.bottle", "recipe.bottle#desc")}},

	// Food and drink
	{"healing_potion", 1, brewingStation, {{"water_bottle", 1}, {"life_flower", 2}}},
	{"concentrated_healing_potion", 1, brewingStation, {{"healing_potion", 1}, {"soul_flower", 1}}},
	{"spicy_juice", 1, brewingStation, {{"water_bottle", 1}, {"chili", 2}, {"ice", 2}}},
	{"winter_beverage", 1, brewingStation, {{"water_bottle", 1}, {"ice", 5}, {"ice_crystal_flower", 1}}},
	{"corn_soup", 1, culinaryTable, {{"corn", 3}, {"chili", 2}, {"life_flower", 1}, {"water_bottle", 1}}},
	{"cured_chupacabra_meat", 1, furnace, {{"chupacabra_meat", 1}, {"chili", 3}, {"life_flower", 1}}},
	{"feasty", 1, culinaryTable, {{"chupacabra_meat", 2}, {"chili", 5}, {"berry", 2}, {"corn", 5}}},

	// Arrows, bullets and rockets
	{"wooden_arrow", 3, workbench, {{"wood", 3}, {"rock", 2}}},
	{"fire_arrow", 3, anywhere, {{"wooden_arrow", 3}, {"wooden_torch", 1}}},
	{"bacterium_arrow", 3, anvil, {{"wooden_arrow", 3}, {"bacteria_sample", 1}}},
	{"ice_arrow", 3, anvil, {{"wooden_arrow", 3}, {"icy_essence", 1}}},
	{"starlement_arrow", 3, anvil, {{"starlement_ingot", 1}, {"iron_ingot", 1}, {"steel_dust", 1}}},
	{"bullet", 5, anvil, {{"iron_ingot", 1}, {"sulfur_dust", 1}, {"coal_ore", 1}}},
	{"bacterium_bullet", 5, anvil, {{"bullet", 5}, {"bacteria_sample", 1}}},
	{"starlement_bullet", 5, anvil, {{"starlement_ingot", 1}, {"sulfur_dust", 1}}},
	{"havocmaker_rocket", 3, anvil,
		{{"starlement_ingot", 1}, {"sulfur_dust", 3}, {"symbrum_goo", 1}, {"solar_ring", 1}}},

	// Wood
	{"wooden_shovel", 1, anywhere, {{"wood", 12}}},
	{"wooden_pickaxe", 1, anywhere, {{"wood", 12}}},
	{"wooden_hammer", 1, anywhere, {{"wood", 12}}},
	{"wooden_sword", 1, anywhere, {{"wood", 15}}},
	{"wooden_spear", 1, workbench, {{"wood", 15}}},
	{"wooden_bow", 1, workbench, {{"wood", 15}, {"string", 3}}},
	{"wooden_helmet", 1, workbench, {{"wood", 20}}},
	{"wooden_chestplate", 1, workbench, {{"wood", 25}}},

	// Iron
	{"iron_shovel", 1, anvil, {{"iron_ingot", 10}}},
	{"iron_pickaxe", 1, anvil, {{"iron_ingot", 10}}},
	{"iron_hammer", 1, anvil, {{"iron_ingot", 10}}},
	{"iron_sword", 1, anvil, {{"iron_ingot", 12}}},
	{"iron_spear", 1, anvil, {{"iron_ingot", 12}}},
	{"iron_bow", 1, anvil, {{"iron_ingot", 12}, {"string", 3}}},
	{"iron_helmet", 1, anvil, {{"iron_ingot", 16}}},
	{"iron_chestplate", 1, anvil, {{"iron_ingot", 20}}},

	// Gold
	{"gold_shovel", 1, anvil, {{"gold_ingot", 10}}},
	{"gold_pickaxe", 1, anvil, {{"gold_ingot", 10}}},
	{"gold_hammer", 1, anvil, {{"gold_ingot", 10}}},
	{"gold_sword", 1, anvil, {{"gold_ingot", 12}}},
	{"gold_spear", 1, anvil, {{"gold_ingot", 12}}},
	{"gold_bow", 1, anvil, {{"gold_ingot", 12}, {"string", 3}}},
	{"gold_helmet", 1, anvil, {{"gold_ingot", 16}}},
	{"gold_chestplate", 1, anvil, {{"gold_ingot", 20}}},

	// Cobalt
	{"cobalt_shovel", 1, anvil, {{"cobalt_ingot", 10}}},
	{"cobalt_pickaxe", 1, anvil, {{"cobalt_ingot", 10}}},
	{"cobalt_hammer", 1, anvil, {{"cobalt_ingot", 10}}},
	{"cobalt_sword", 1, anvil, {{"cobalt_ingot", 12}}},
	{"cobalt_spear", 1, anvil, {{"cobalt_ingot", 12}}},
	{"cobalt_bow", 1, anvil, {{"cobalt_ingot", 12}, {"string", 5}}},
	{"cobalt_helmet", 1, anvil, {{"cobalt_ingot", 16}}},
	{"cobalt_chestplate", 1, anvil, {{"cobalt_ingot", 20}}},

	// Starlement
	{"starlement_shovel", 1, anvil, {{"starlement_ingot", 10}}},
	{"starlement_pickaxe", 1, anvil, {{"starlement_ingot", 10}}},
	{"starlement_hammer", 1, anvil, {{"starlement_ingot", 10}}},
	{"starlement_sword", 1, anvil, {{"starlement_ingot", 12}}},
	{"starlement_spear", 1, anvil, {{"starlement_ingot", 12}}},
	{"starlement_bow", 1, anvil, {{"starlement_ingot", 12}, {"string", 5}}},
	{"starlement_rifle", 1, anywhere, {{"rifle", 10}, {"starlement_ingot", 15}, {"steel_dust", 5}, {"solar_ring", 10}}},
	{"starlement_helmet", 1, anvil, {{"starlement_ingot", 16}}},
	{"starlement_chestplate", 1, anvil, {{"starlement_ingot", 20}}},

	// Other weapons and tools
	{"ice_bow", 1, anvil,
		{{"cobalt_bow", 1}, {"string", 5}, {"clueless_soul", 3}, {"icy_essence", 10}, {"icy_soul", 15},
			{"ice_crystal_flower", 1}}},
	{"pistol", 1, anvil, {{"iron_ingot", 15}, {"steel_dust", 5}}},
	{"rifle", 1, anvil, {{"cobalt_ingot", 10}, {"gold_ingot", 5}, {"steel_dust", 10}}},
	{"bone_launcher", 1, anvil,
		{{"cobalt_ingot", 5}, {"bone", 20}, {"forgotten_ash", 5}, {"clueless_soul", 2}, {"steel_dust", 10}}},
	{"havocmaker", 1, anvil,
		{{"starlement_ingot", 25}, {"bone", 30}, {"clueless_soul", 7}, {"forgotten_ash", 8}, {"steel_dust", 20},
			{"cryo_remains", 20}}},
	{"bacterium_sword", 1, anvil, {{"bacteria_sample", 20}, {"iron_ingot", 8}}},
	{"eternity_sword", 1, anvil,
		{{"gold_sword", 1}, {"bacterium_sword", 1}, {"cobalt_sword", 1}, {"steel_dust", 10}, {"icy_soul", 10},
			{"clueless_soul", 3}, {"forgotten_ash", 3}}},
	{"desert_smasher", 1, anvil, {{"sand_block", 100}, {"sand_floor", 100}, {"iron_ingot", 5}, {"steel_dust", 5}}},

	// Magic
	{"soul_tome", 1, workbench, {{"clueless_soul", 5}, {"forgotten_ash", 15}, {"wood", 10}}},
	{"branch_whisperer", 1, workbench, {{"wood", 50}, {"forest_gift", 1}, {"life_flower", 10}}},
	{"staff_of_ice_spike", 1, workbench, {{"wood", 20}, {"icy_essence", 10}, {"ice_crystal_flower", 5}, {"ice", 50}}},
	{"bone_calling_wand", 1, workbench, {{"wood", 10}, {"bone", 13}, {"skull", 2}, {"forgotten_ash", 5}}},
	{"tome_of_boor", 1, workbench, {{"wood", 15}, {"sulfur_dust", 35}, {"forgotten_ash", 3}, {"spider_fang", 2}}},
	{"glowing_wand", 1, anvil,
		{{"wood", 12}, {"sulfur_dust", 15}, {"gold_ingot", 10}, {"cobalt_ingot", 7}, {"steel_dust", 10},
			{"wooden_torch", 5}}},
	{"onyx_orb", 1, anvil,
		{{"steel_dust", 30}, {"iron_ingot", 20}, {"clueless_soul", 3}, {"cobalt_ingot", 10}, {"coal_ore", 30}}},
	{"natura_riche_wand", 1, anvil,
		{{"wood", 25}, {"steel_dust", 50}, {"clueless_soul", 5}, {"forest_gift", 5}, {"soul_flower", 27},
			{"life_flower", 13}, {"gold_ingot", 10}}},
	{"starlement_staff", 1, anvil,
		{{"starlement_ingot", 15}, {"steel_dust", 25}, {"symbrum_goo", 7}, {"cryo_remains", 7}, {"solar_ring", 7},
			{"life_flower", 15}, {"gold_ingot", 10}}},

	// Accessories
	{"leather_glove", 1, workbench, {{"leather_cloth", 10}}},
	{"leather_scarf", 1, workbench, {{"leather_cloth", 12}, {"string", 5}}},
	{"worker_boots", 1, workbench, {{"leather_cloth", 10}, {"iron_ingot", 5}}},
	{"athletic_equipment", 1, workbench, {{"leather_cloth", 18}, {"iron_ingot", 3}, {"string", 1}, {"life_flower", 3}}},
	{"ice_necklace", 1, anvil, {{"iron_ingot", 2}, {"ice", 20}, {"icy_essence", 10}, {"ice_crystal_flower", 1}}},
	{"nature_s_charm", 1, anvil,
		{{"bone", 10}, {"iron_ingot", 3}, {"grass_floor", 100}, {"grass_block", 100}, {"berry", 10}, {"forest_gift", 1},
			{"life_flower", 3}}},
	{"natura_circlet", 1, workbench,
		{{"life_flower", 5}, {"forest_gift", 1}, {"wood", 50}, {"chili", 3}, {"spider_fang", 3}}},
	{"wild_flower_ring", 1, anvil,
		{{"iron_ingot", 5}, {"steel_dust", 10}, {"soul_flower", 10}, {"life_flower", 20}, {"chlorophyte_goo", 10}}},
	{"grand_amulet", 1, anvil, {{"gold_ingot", 10}, {"cobalt_ingot", 8}, {"steel_dust", 9}}},
	{"relic_of_cultist", 1, anvil,
		{{"gold_ingot", 3}, {"cobalt_ingot", 2}, {"steel_dust", 5}, {"clueless_soul", 10}, {"forgotten_ash", 12},
			{"chlorophyte_goo", 3}}},
	{"sun_talisman", 1, anvil, {{"gold_ingot", 10}, {"sulfur_dust", 20}, {"solar_ring", 15}, {"forgotten_ash", 7}}},
	{"necklace_of_war", 1, anvil,
		{{"gold_ingot", 20}, {"starlement_ingot", 5}, {"solar_ring", 15}, {"bone", 20}, {"skull", 5}}},
	{"glory_circlet", 1, anvil,
		{{"iron_ingot", 10}, {"cobalt_ingot", 5}, {"starlement_ingot", 7}, {"solar_ring", 20}, {"gold_ingot", 20},
			{"natura_circlet", 1}}},
	{"arctic_belt", 1, anvil, {{"icy_essence", 30}, {"icy_soul", 20}, {"cryo_remains", 40}, {"iron_ingot", 10}}},
	{"anomaly_boots", 1, anvil, {{"worker_boots", 1}, {"starlement_ingot", 17}, {"gold_ingot", 5}}},
	{"forest_stone", 1, anvil,
		{{"rock", 100}, {"forest_gift", 2}, {"sapling", 20}, {"berry_seed", 18}, {"chili_seed", 15},
			{"life_flower", 30}}},

	// Armour of other kinds
	{"troll_combat_mask", 1, workbench, {{"troll_scrap", 20}, {"string", 5}}},
	{"troll_combat_vest", 1, workbench, {{"troll_scrap", 25}, {"string", 7}}},
	{"merscale_helmet", 1, anvil, {{"merscale", 17}, {"iron_ingot", 3}}},
	{"merscale_chestplate", 1, anvil, {{"merscale", 25}, {"iron_ingot", 5}}},
	{"boor_helmet", 1, anvil,
		{{"steel_dust", 10}, {"sulfur_dust", 20}, {"iron_ingot", 5}, {"skull", 1}, {"bone", 10}, {"spider_fang", 5},
			{"chlorophyte_goo", 3}}},
	{"boor_chestplate", 1, anvil,
		{{"steel_dust", 15}, {"sulfur_dust", 30}, {"iron_ingot", 8}, {"bone", 13}, {"spider_fang", 7},
			{"chlorophyte_goo", 5}}},

	// Furniture
	{"wooden_door", 1, workbench, {{"wood", 12}}},
	{"wooden_chair", 1, workbench, {{"wood", 10}}},
	{"wooden_table", 1, workbench, {{"wood", 12}}},
	{"respawn_fountain", 1, workbench, {{"rock", 25}, {"water_bucket", 2}, {"life_flower", 10}, {"forest_gift", 1}}},
	{"campfire", 1, anywhere, {{"wood", 25}, {"wooden_torch", 8}, {"coal_ore", 17}}},
	{"elf_flag", 1, anvil, {{"iron_ingot", 10}, {"steel_dust", 3}, {"string", 20}}},
	{"frostle_the_snowman", 1, anywhere, {{"snow_floor", 10}, {"snow_block", 10}, {"corn", 1}, {"rock", 5}}},

	// Floors and blocks
	{"wood_floor", 2, workbench, {{"wood", 1}}},
	{"wood_block", 2, workbench, {{"wood", 1}}},
	{"ice_floor", 2, workbench, {{"ice", 1}}},
	{"brick_floor", 2, furnace,
		{{"rock", 1}, Any("grass", 2, "recipe.brick_floor_grass", "recipe.brick_floor_grass#desc")}},
	{"brick_block", 2, furnace,
		{{"rock", 1}, Any("grass", 2, "recipe.brick_block_grass", "recipe.brick_block_grass#desc")}},
	{"sand_brick_floor", 2, furnace,
		{{"rock", 1}, Any("sand", 2, "recipe.sand_brick_floor_sand", "recipe.brick_floor_grass#desc")}},
	{"sand_brick_block", 2, furnace,
		{{"rock", 1}, Any("sand", 2, "recipe.sand_brick_block_sand", "recipe.brick_block_grass#desc")}},
	{"concrete_brick_floor", 2, furnace,
		{{"rock", 3}, Any("stone", 2, "recipe.brick_floor_stone", "recipe.brick_floor_grass#desc")}},
	{"concrete_brick_block", 2, furnace,
		{{"rock", 3}, Any("stone", 2, "recipe.brick_block_stone", "recipe.brick_block_grass#desc")}},

	// Items that summon the bosses
	{"loaded_treasure", 1, workbench, {{"wooden_chest", 1}, {"iron_ingot", 3}, {"gold_ingot", 2}, {"bone", 2}}},
	{"mighty_crown", 1, anvil, {{"gold_ingot", 2}, {"steel_dust", 5}, {"cobalt_ingot", 1}, {"soul_flower", 1}}},
	{"ancient_offering", 1, anvil,
		{{"skull", 1}, {"clueless_soul", 1}, {"forgotten_ash", 2}, {"chupacabra_meat", 1}, {"soul_flower", 1},
			{"symbrum_goo", 2}}},
};

// Keeps no state of its own: what it registers comes from craftingTable alone.
struct RecipeResourceInitializer : ResourceInitializer {
	void InitializerIdSetup() override { idName = "recipe"; }

	// The RecipeMaster handed in stays unused, because each recipe registers itself. The workbench
	// row, for example, becomes Recipe("workbench") with 16 wood and 5 rock, no station, known by
	// default, and a result of 1 workbench.
	void OnPreRecipeLoad(RecipeMaster &) override {
		// The order of the rows has to be kept here, since it is the order in which players see
		// the recipes. Sorting the table or walking it another way would rearrange the crafting
		// window.
		for (const CraftingRow &row : craftingTable) {
			// A new Recipe for each row, so nothing carries over from the row before. The key is
			// given at once; the rest is filled in below.
			Recipe recipe(row.result);
			// For "brick_floor" this adds the item "rock" once, as its name is null, and then the
			// tag "grass" twice over, with the text "Any grass" beside the translation key. The
			// test has to come first because a Translation is built from both keys, and a plain
			// ingredient has neither.
			for (const Ingredient &part : row.ingredients)
				if (part.name)
					recipe.AddItem(part.item, part.count, Translation(part.name, "Any " + std::string(part.item)),
						Translation(part.description, ""));
				else
					recipe.AddItem(part.item, part.count);
			// A row made anywhere has to skip this call: SetObjectTile takes a string_view, and
			// none may be made from a null pointer.
			if (row.station)
				recipe.SetObjectTile(row.station);
			// The setters return the recipe itself, so the chain works on one object. Register has
			// to be the last call: it hands the recipe over to the registry, and whatever is set
			// later on this local object would come too late.
			recipe.SetDefaultRecipe(row.isDefaultRecipe).SetResult(row.result, row.count).Register();
		}
	}
};
// Ties the initializer to its class name, in the same way as the quests and the loot tables do.
// Nothing else in this file refers to the struct, so without this line the table would be left
// unread.
const ContentClass<RecipeResourceInitializer> recipeInitializer{
	"Tolvaren.Loader.ResourceInitializers.RecipeResourceInitializer"};

} // namespace

} // namespace tolvaren
