/*
 * Plays the bag, the crafting panel, the chest window and the heroes panel through simulated
 * presses, drags and keys, then checks both the inventory behind them and what the HUD shows. A
 * test case makes its own Hands, and as an input event takes a step, a check right after it sees
 * the result; Seconds is added where elapsed time matters. The layout tests at the end measure the
 * rectangles of HUD objects in several window sizes and look for overlaps. Touch mode, screen size
 * and settings are static and shared, so a test sets those that it depends on.
 */
#include "components/ChestWorldComponent.h"
#include "engine/system/Screen.h"
#include "engine/widgets/Layout.h"
#include "model/actors/PlayerCharacterType.h"
#include "model/device/Progress.h"
#include "model/device/Settings.h"
#include "model/items/ItemContent.h"
#include "model/items/ItemOptionContent.h"
#include "model/items/RecipeMaster.h"
#include "player/PlayerCharacter.h"
#include "player/inventory/Crafting.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotActions.h"
#include "tests/ui/hud/Hands.h"
#include "ui/AssetDescriptionUI.h"
#include "ui/TextInputField.h"
#include "ui/TextRendererUI.h"
#include "ui/hud/WorldTutorial.h"
#include "ui/inventory/CraftingSlotUI.h"
#include "world/World.h"

#include <doctest/doctest.h>

#include <ranges>

using namespace tolvaren;
using engine::Key;

namespace {

// In pixels, and half a pixel smaller than the object on every side, so that neighbours do not overlap.
RectF AreaOf(const engine::SceneObject &object) {
	// The size is multiplied by the node's scale along its own axes, so this holds for upright
	// objects. An object from x 10 to 110 becomes 10.5 to 109.5, and its neighbour that begins at
	// 110 becomes 110.5, which leaves a gap of one pixel.
	const engine::UiNode node = engine::UiNode::Of(&object);
	const Vector2 corner = node.LowerLeft();
	return {corner.x + 0.5f, corner.y + 0.5f, node.right.x * node.size.x - 1, node.up.y * node.size.y - 1};
}

// The comparisons are strict, so rectangles that merely touch do not overlap. The order of the two
// objects does not matter.
bool Overlap(const engine::SceneObject &one, const engine::SceneObject &other) {
	const RectF a = AreaOf(one), b = AreaOf(other);
	return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

// It goes over the items and not over the recipes, because LearnRecipe takes the id of an item.
void LearnAllRecipes(const Play &play) {
	for (const Item *item : ItemContent::All())
		play.Inventory().Recipes().LearnRecipe(item->id);
}

// Call it before the HUD is made.
void ChooseLongestLesson() {
	// The tutorial's step is stored as a 16-bit number under its own key, so a tutorial that reads
	// it afterwards starts at BreakFloor.
	Progress::SetOtherGameData(WorldTutorial::saveKey, static_cast<std::uint16_t>(WorldTutorial::Step::BreakFloor));
}

} // namespace

TEST_CASE("bag: keys and presses choose the hand, drags move stacks, a double press puts on") {
	Hands play;
	PlayerInventory &inventory = play.Inventory();
	// Slots count from 0, so the key 3 chooses slot 2.
	CHECK(play.Type(Key::Digit3).Inventory().GetActiveSlotIndex() == 2);
	CHECK(play.Click(play.Slot(1)).Inventory().GetActiveSlotIndex() == 1);
	CHECK_FALSE(play.IsShown("Inventory Bag"));

	play.Type(Key::Tab);
	CHECK_FALSE(play.IsShown("go_combat_parent_ui"));
	// The active slot was 1 before the drag, so the 20 below comes from the drop: the hand follows
	// the stack, even to a slot inside the bag.
	play.Drag(play.Slot(0), play.Slot(20)).Steps();
	CHECK(play.Bag().slots.At(20).ActiveInfo() == ItemInfo("wooden_sword", 1));
	CHECK(inventory.GetActiveSlotIndex() == 20);

	inventory.SetItem(9, {"iron_helmet", 1});
	// Two presses that are 0.2 seconds apart are not a double press, nor are quick presses on slot
	// 9 and then slot 10. The helmet goes on only with the two quick presses on the same slot
	// further down.
	play.Click(play.Slot(9)).Seconds(0.2f);
	play.Click(play.Slot(9)).Click(play.Slot(10)).Seconds(0.2f);
	CHECK(inventory.GetHelmetSlotItem().IsEmpty());
	play.Click(play.Slot(9)).Click(play.Slot(9));
	CHECK(inventory.GetHelmetSlotItem().IsValid());

	// The drag ends outside the slots, so the helmet leaves the player and lies in the world.
	play.Click("go_accesories_choose_button_ui").Drag(play.Slot(SlotId::helmet), {20, 500});
	CHECK(play.Steps().Lying("iron_helmet") == 1);
	// The first Back has something to close, and the second finds nothing left.
	CHECK(play.Hud().Back());
	CHECK_FALSE(play.Hud().Back());
}

TEST_CASE("bag: a drag follows its own finger, and no stack hangs") {
	Hands play;
	engine::Input::touchSupported = true;
	const SlotActions &actions = play.Inventory().Actions();
	// Finger 1 is down before finger 2 lifts the stack, and it moves and goes up while finger 2
	// still holds. The drag must outlast that, as it belongs to finger 2. Doctest runs this part
	// again for each subcase, so each one starts with a fresh drag.
	play.Down({300, 500}, 1).Down(play.Slot(0), 2).Move(play.Slot(5), 2).Move({310, 500}, 1).Up({310, 500}, 1);
	REQUIRE(actions.IsDragging());

	SUBCASE("it lifts") {
		// The last move was to slot 5 but the finger lifts at slot 6, so the place of the lift
		// decides where the stack goes.
		play.Up(play.Slot(6), 2);
		CHECK(actions.GetItem(6).IsValid());
	}
	SUBCASE("it is gone without a word") {
		// No event tells that the finger is up. The next step has to notice that touch is gone and
		// put the stack back into slot 0.
		engine::Input::touchSupported = false;
		play.Steps();
		CHECK(actions.GetItem(0).IsValid());
	}
	SUBCASE("another window takes the focus") {
		play.LosePointers();
		CHECK(actions.GetItem(0).IsValid());
	}
	SUBCASE("the menu opens") {
		// Unlike a lost finger, the opening menu drops the stack into the world instead of
		// returning it to its slot.
		play.Hud().SetMenuOpen(true);
		CHECK(play.Steps().Lying("wooden_sword") == 1);
	}
	CHECK_FALSE(actions.IsDragging());
}

TEST_CASE("bag: a short press changes an option, a long one explains it") {
	Hands play;
	const std::string button = "go_inventory_behaviour_option_change_button_ui";
	const std::string description = "go_inventory_behaviour_option_description_ui";
	const SlotActions &actions = play.Inventory().Actions();
	// The first press leads from taking everything to taking half, the second to Split, whose
	// count the field below sets.
	play.Type(Key::Tab).Click(button).Click(button);
	auto &field = play.Find<TextInputField>("go_inventory_behaviour_option_count_input_ui");
	// The first text is accepted. The later ones, among them 0, 1000, a text with a letter, an
	// empty one and a number too large for 32 bits, must leave the count at 12.
	for (const char *text : {"12", "0", "1000", "5x", "", "99999999999"})
		field.SetText(text);
	CHECK(actions.GetOption().PartOf({"wood", 50}).count == 12);

	const Vector2 point = play.MiddleOf(engine::Scenes::Require(button));
	// After 0.6 seconds the press counts as a long one and shows the description while it is held.
	// Letting go hides it and must not change the option as well, so the type is still Split.
	play.Down(point).Seconds(0.6f);
	CHECK(play.IsShown(description));
	CHECK(play.Find<AssetDescriptionUI>(description).displayDescription->text == "Takes 12 at a time.");
	play.Up(point).Steps();
	CHECK_FALSE(play.IsShown(description));
	CHECK(actions.GetOption().type == InventoryBehaviourOption::Type::Split);

	// The mode button appears once slot 2 is in the hand, and R then switches the mode of its
	// tool.
	CHECK_FALSE(play.IsShown("go_item_option_increment_button_ui"));
	play.Type(Key::Digit3).Steps(2);
	play.Type(Key::R);
	CHECK(ItemOptionContent::GetItemOption("tool").GetOptionSettings() == 1);
}

TEST_CASE("bag: the mouse need only point at an option, whose description follows each change") {
	Hands play;
	// The option is reached through a static call and not through play, so a value left by an
	// earlier test case could still be there. The texts below need it to start at 0.
	ItemOptionContent::GetItemOption("tool").SetOption(0);
	// Gives the text of the first description that can be seen, or an empty string. Being active
	// is not enough, because a description that has faded out stays active under a group with an
	// alpha of 0.
	const auto described = [] {
		for (const std::string place : {"floating_asset_description", "asset_description_inventory"})
			if (const auto &text = Hands::Find<AssetDescriptionUI>("go_" + place + "_ui");
				text.Object().ActiveInHierarchy() && text.Object().Parent()->Require<engine::CanvasGroup>().alpha > 0)
				return text.displayDescription->text;
		return std::string();
	};
	const auto at = [](const char *button) { return Hands::MiddleOf(engine::Scenes::Require(button)); };
	const char *modes = "go_item_option_increment_button_ui";
	const char *stacks = "go_inventory_behaviour_option_change_button_ui";

	play.Type(Key::Digit3).Steps(2);
	play.Move(at(modes));
	CHECK(described().starts_with("Swing"));
	// The mouse rests on the button, so the text has to change without another move.
	play.Type(Key::R);
	CHECK(described().starts_with("Aim"));
	// The stack in slot 0 has no modes. The description goes together with its button although the
	// mouse has not moved.
	play.Type(Key::Digit1).Steps(2);
	CHECK(described() == "");

	play.Type(Key::Tab).Move(at(stacks));
	CHECK(described() == "Takes everything at once.");
	play.Click(at(stacks));
	CHECK(described() == "Takes half and leaves half.");
	// While a stack is carried, its own description stays, even above a button that has one. The
	// release at slot 0 puts the stack back before the bag closes.
	play.Down(play.Slot(0)).Move(play.Slot(5)).Move(at(stacks));
	CHECK(described().starts_with("3 damage"));
	play.Up(play.Slot(0)).Type(Key::Tab);
	CHECK(described() == "");

	// With a finger, a short press changes the option without explaining it; that takes the long
	// press tested above.
	engine::Input::touchSupported = true;
	play.Type(Key::Tab).Click(at(stacks));
	CHECK(described() == "");
}

TEST_CASE("crafting panel: the count goes round, and the button works only with all at hand") {
	Hands play(hosting);
	const auto count = [&] { return play.Find<TextRendererUI>("Crafting Count Text").text; };
	play.Give("wood", 50).Give("rock", 4);
	// Four rocks are too few for a workbench, so Add leaves the count at 1 and the button crafts
	// nothing.
	play.Type(Key::Tab).Click("Crafting Count Add").Click("Crafting Craft Button");
	CHECK(count() == "1");
	CHECK(play.Count("workbench") == 0);

	play.Give("rock", 100);
	// Below 1 the count continues at its maximum, which is 3 with this wood and rock.
	play.Click("Crafting Count Decrease");
	CHECK(count() == "3");
	// From 3 the count goes on to 1 and then to 2, so two workbenches are made.
	play.Click("Crafting Count Add").Click("Crafting Count Add").Click("Crafting Craft Button");
	CHECK(play.Count("workbench") == 2);
	CHECK(count() == "1");

	// A guest asks the host to craft.
	for (const char *item : {"wood", "rock"})
		play.FirstGuest().Player().inventory.AddItem(ItemData::Create(item), 16, true);
	// From here on the HUD shows the guest's side. The guest's press makes no workbench there but
	// sends a request, which holds the recipe and then the count and has to be read in that order.
	play.Steps().ReplayAsGuest();
	play.Type(Key::Tab).Click("Crafting Craft Button");
	CHECK(play.Count("workbench") == 0);
	Message request = std::move(play.SentToHost(ServerActions::PlayerCrafting).at(0));
	CHECK(request.ReadInt() == RecipeMaster::GetRecipeId("workbench"));
	CHECK(request.ReadInt() == 1);
}

TEST_CASE("crafting panel: the wheel reaches the last recipe, and the strip has room for any") {
	Hands play;
	LearnAllRecipes(play);
	play.Type(Key::Tab);
	// The point is kept and not the slot, since after scrolling the same place stands for another
	// recipe. Seven notches move seven rows of eight, so the first slot then shows recipe 56.
	const Vector2 firstSlot = play.MiddleOf(play.Bag().crafting.Slots().front()->Object());
	play.Wheel(firstSlot, -7).Click(firstSlot);
	CHECK(play.Bag().crafting.ChosenRecipe() == 7 * 8);
	// Scrolling stops when the last row is the lowest of the four visible ones. With 100 recipes
	// there would be (100 + 7) / 8 = 13 rows, and the first visible recipe would be (13 - 4) * 8 =
	// 72.
	play.Wheel(firstSlot, -100).Click(firstSlot);
	CHECK(play.Bag().crafting.ChosenRecipe() == ((RecipeMaster::Count() + 7) / 8 - 4) * 8);

	// The comparison is strict, so a recipe's items leave at least one column of the strip free.
	for (std::int32_t id = 0; id < RecipeMaster::Count(); id++)
		CHECK(RecipeMaster::GetRecipe(id).items.size() < CraftingPanel::columns);
}

TEST_CASE("chest window: it comes and goes with the chest, and closing the bag closes the chest") {
	Hands play(hosting);
	auto &chests = play.GetWorld().GetComponent<ChestWorldComponent>();
	play.Place("wooden_chest", {65, 64}).Tap({65, 64});
	REQUIRE(play.IsShown("Chest Parent"));
	CHECK_FALSE(play.IsShown("go_crafting_choose_button_ui"));
	// Chest slots follow a base id, so firstChest + 39 is the entry 39 of the chest's own list.
	play.Drag(play.Slot(1), play.Slot(SlotId::firstChest + 39));
	CHECK(chests.ReadChestItems(65, 64)[39] == ItemInfo("wooden_shovel", 1));

	// Five cells from the chest its window goes, but the bag stays open and shows the crafting
	// panel again.
	play.Teleport({70, 64}).Steps(2);
	CHECK_FALSE(play.IsShown("Chest Parent"));
	CHECK(play.IsShown("Crafting Parent"));
	play.Teleport({64, 64}).Tap({65, 64});
	// Closing the bag must also release the chest, or it would still count as opened by this
	// player.
	play.Type(Key::Tab);
	CHECK_FALSE(play.Bag().IsOpenBag());
	CHECK(chests.GetPlayerChestSlotPosition(play.Player().id) == ChestWorldComponent::noChest);

	// The chest is opened for the guest on the host's side. The replay must then show the window
	// with its content, and closing the bag must send exactly one request.
	const Play::Guest &guest = play.SeatGuest();
	chests.OpenChest(65, 64, guest.Player());
	play.Steps().ReplayAsGuest(guest);
	REQUIRE(play.IsShown("Chest Parent"));
	CHECK(play.Bag().slots.At(SlotId::firstChest + 39).ActiveInfo() == ItemInfo("wooden_shovel", 1));
	play.Type(Key::Tab);
	CHECK(play.SentToHost(ServerActions::ComponentSync).size() == 1);
}

TEST_CASE("heroes panel: marking a hero changes nothing, choosing it does") {
	Hands play;
	const std::uint16_t other = play.Player().avalaiblePlayerCharacterTypes.at(1);
	play.Type(Key::Tab).Click("go_character_change_choose_button_ui").Steps();
	// The press on the second entry only marks the hero. The controls keep the old type until the
	// choose button is pressed.
	play.Click(play.MiddleOf(engine::Scenes::Require("go_character_change_scrollable_ui").Child(1)));
	CHECK(play.controls.playerCharacterType != other);
	play.Click("go_character_choose_button_ui");
	// The change need not come at once, so the test waits for it, up to a limit.
	CHECK(play.Until([&] { return play.Player().CharacterType().id == other; }, 61));
}

TEST_CASE("bag: a thumb that rolls or presses a little low still means its slot") {
	Hands play;
	engine::Input::touchSupported = true;
	// At a height of 1080 one unit is 5 pixels. A slot of 90 pixels, as measured in the last
	// layout test, then reaches 9 units from its middle: 8 units up is still inside, 11 units down
	// is outside by 2.
	const float unit = static_cast<float>(engine::Screen::Height()) / 216;
	const Vector2 upperRim = play.Slot(2) + Vector2(0, 8 * unit), below(0, -11 * unit);
	const ItemInfo stack = play.Inventory().GetItemInfo(2);
	// An empty slot would equal an empty stack, and the checks below would prove nothing.
	REQUIRE(stack.IsValid());
	play.Drag(upperRim, upperRim + Vector2(0, 3 * unit)).Seconds(0.3f);
	CHECK(play.Inventory().GetItemInfo(2) == stack);
	play.Drag(play.Slot(2) + below, play.Slot(7) + below);
	CHECK(play.Inventory().GetItemInfo(7) == stack);
}

TEST_CASE("bag: a finger throws a stack only from further than a slot's width, the mouse from the rim on") {
	Hands play;
	const float unit = static_cast<float>(engine::Screen::Height()) / 216;
	const ItemInfo stack = play.Inventory().GetItemInfo(2);
	// Returns whether the stack is still in slot 2 after the drag. With slots of 18 units, 26
	// units up ends 17 beyond the rim, less than a slot, and 40 ends 31 beyond it. The mouse needs
	// just the 3 units that 12 leaves.
	const auto dragUp = [&](bool isFinger, float units) {
		engine::Input::touchSupported = isFinger;
		play.Drag(play.Slot(2), play.Slot(2) + Vector2(0, units * unit)).Seconds(0.3f);
		return play.Inventory().GetItemInfo(2) == stack;
	};
	CHECK(dragUp(true, 26));
	CHECK_FALSE(dragUp(true, 40));
	// The throw before has emptied the slot, so the mouse needs a new stack to drag.
	play.Inventory().SetItem(2, stack);
	CHECK_FALSE(dragUp(false, 12));
}

TEST_CASE("descriptions: the mouse need only point at a stack or a recipe, and a dragged stack keeps its own") {
	Hands play;
	play.Type(Key::Tab).Steps();
	const auto named = [] {
		return Hands::Find<AssetDescriptionUI>("go_asset_description_inventory_ui").displayName->text;
	};
	play.Move(play.Slot(1));
	CHECK(named() == "Wooden Shovel");
	play.Move(Hands::MiddleOf(engine::Scenes::Require("Recipe Scroll").Child(0)));
	CHECK(named() != "Wooden Shovel");
	// The mouse ends on the shovel, yet the name is that of the sword it carries.
	play.Down(play.Slot(0)).Move(play.Slot(5)).Move(play.Slot(1));
	CHECK(named() == "Wooden Sword");
}

TEST_CASE("descriptions: a text stays while the mouse rests, follows its stack, and goes soon after the mouse") {
	Hands play;
	const auto &text = Hands::Find<AssetDescriptionUI>("go_asset_description_inventory_ui");
	// A reference and not a copy, so every check reads the alpha of that moment.
	const float &alpha = text.Object().Parent()->Require<engine::CanvasGroup>().alpha;
	play.Type(Key::Tab).Move(play.Slot(1)).Seconds(5);
	CHECK(alpha == 1);
	play.Inventory().SetItem(1, {"wooden_pickaxe", 1});
	play.Seconds(0.3f);
	CHECK(text.displayName->text == "Wooden Pickaxe");
	// The empty vector is the pixel at 0, 0, away from the slot.
	play.Move({}).Seconds(1.3f);
	CHECK(alpha == 0);
	// The mouse stays on the slot while its stack vanishes, and the description has to go all the
	// same.
	play.Move(play.Slot(1)).Click(play.Slot(1)).Inventory().SetItem(1, {});
	play.Seconds(1.3f);
	CHECK(alpha == 0);

	engine::Input::touchSupported = true;
	// A lifted finger points at nothing, so time decides: the text is still full after 1.9 seconds
	// and gone after 3.1.
	play.Click(play.Slot(0)).Seconds(1.9f);
	CHECK(alpha == 1);
	play.Seconds(1.2f);
	CHECK(alpha == 0);
}

TEST_CASE("layout: with the bag open, no description and no text covers a slot or a button, in any window") {
	ChooseLongestLesson();
	Hands play;
	Settings::SetEnableSecondaryDashButton(true);
	// The worn equipment brings the dash button, and the death below brings its message, so that
	// both are there to be measured.
	play.Wear("athletic_equipment");
	play.Type(Key::Tab).Click("go_skill_open_button_ui");
	play.Player().Kill(play.Caller());
	const auto find = engine::Scenes::Require;
	// Gives the name of the first shown object that the panel overlaps, or an empty string. It
	// leaves out the panel itself but does not ask whether the panel is shown, so the caller does
	// that for the second dash button, which can be hidden.
	const auto coveredBy = [&](const engine::SceneObject &panel) -> std::string {
		for (const char *name : {"Inventory Hand", "Inventory Bag", "Recipe Mask", "Crafting Recipe Items",
				 "Crafting Count Add", "Crafting Craft Button", "go_crafting_choose_button_ui",
				 "go_character_change_choose_button_ui", "go_inventory_behaviour_option_change_button_ui",
				 "go_skill_open_button_ui", "go_player_dash_button_ui", "go_player_dash_secondary_button_ui"})
			if (play.IsShown(name) && &find(name) != &panel && Overlap(panel, find(name)))
				return name;
		return "";
	};
	for (const auto &[width, height] : {std::pair(1280, 720), {1024, 768}, {1280, 800}, {2400, 1080}, {600, 1000}})
		for (const auto &[hasTouch, dashesRight] : {std::pair(false, false), {true, false}, {true, true}}) {
			INFO(width, " x ", height, ", touch ", hasTouch, ", dash on the right ", dashesRight);
			engine::Screen::SetSize(width, height);
			engine::Input::touchSupported = hasTouch;
			Settings::SetSecondaryDashButtonRight(dashesRight);
			// The new size and settings have to reach the layout before anything is measured.
			play.Steps(2);
			for (const char *name : {"death", "go_tutorial_description_background_ui", "go_player_dash_button_ui"})
				CHECK_MESSAGE(coveredBy(find(name)) == "", std::string(name));
			if (const char *dash = "go_player_dash_secondary_button_ui"; play.IsShown(dash))
				CHECK(coveredBy(find(dash)) == "");
			for (const Item *item : ItemContent::All() | std::views::drop(1)) {
				// A full stack is used because the count can be part of the displayed name. The
				// step afterwards lays out the new text.
				play.Bag().descriptions.SetAssetDescription(ItemInfo(ItemData(item->id), item->maxStack));
				play.Steps();
				CHECK_MESSAGE(coveredBy(find("go_asset_description_inventory_ui")) == "", item->idName);
			}
		}
}

TEST_CASE("layout: what a thumb hits in a fight is larger on a phone, and overlaps nothing") {
	ChooseLongestLesson();
	Hands play;
	Settings::SetEnableSecondaryDashButton(true);
	play.Wear("athletic_equipment");
	// Slot 2 holds a tool, so the mode button is there to be measured too.
	play.Type(Key::Digit3).Click("go_skill_open_button_ui");
	const auto find = engine::Scenes::Require;

	// Touch alone does not enlarge the buttons: at 1440 x 1080 they keep the size they have with a
	// mouse. AreaOf takes off one pixel, so 125 and 89 stand for 126 and 90, a factor of 1.4.
	for (const auto &[width, hasTouch, isLarger] :
		{std::tuple(2400, true, true), {2160, true, true}, {2400, false, false}, {1440, true, false}})
		for (const bool dashesRight : {false, true}) {
			INFO(width, " x 1080, touch ", hasTouch, ", dash on the right ", dashesRight);
			engine::Screen::SetSize(width, 1080);
			engine::Input::touchSupported = hasTouch;
			Settings::SetSecondaryDashButtonRight(dashesRight);
			play.Steps(2);
			for (const char *name : {"go_skill_open_button_ui", "go_skill_button_ui", "go_player_dash_button_ui"})
				CHECK(AreaOf(find(name)).height == doctest::Approx(isLarger ? 125 : 89));
			CHECK(AreaOf(play.Bag().slots.At(0).Object()).height == doctest::Approx(isLarger ? 125 : 89));
			if (!isLarger)
				continue;
			const std::vector<std::string> names{"Inventory Hand", "Bag Open Close Button",
				"go_item_option_increment_button_ui", "go_skill_open_button_ui", "go_skill_button_ui",
				"go_player_dash_button_ui", "go_player_dash_secondary_button_ui",
				"go_tutorial_description_background_ui", "go_boss_parent_ui", "go_effect_display_group_ui"};
			// Since j stays below i, each pair is compared once and nothing with itself: ten names
			// give 45 pairs.
			for (std::size_t i = 0; i < names.size(); i++)
				for (std::size_t j = 0; j < i; j++)
					CHECK_MESSAGE(!Overlap(find(names[i]), find(names[j])), names[i], " and ", names[j]);
		}
}
