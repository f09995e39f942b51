/*
 * Checks the parts of the HUD outside the bag: bars, effects, death message, dash and skill
 * buttons, boss bar, tutorial and key hints. The tests change the player or the world directly,
 * let some steps pass and read the widgets, or press buttons and read the player. The long
 * tutorial test plays its steps in order, each one relying on the inventory and the position that
 * the one before left. Two tests use a plain Play, as they need the tile queries and no HUD.
 */
#include "components/TileGrowthWorldComponent.h"
#include "engine/system/Screen.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Ui.h"
#include "entities/combat/CombatEntity.h"
#include "entities/combat/EffectList.h"
#include "model/actors/Effect.h"
#include "model/actors/EffectInflicts.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/device/Progress.h"
#include "model/device/Settings.h"
#include "model/items/RecipeMaster.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerHealth.h"
#include "player/PlayerSkills.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "tests/ui/hud/Hands.h"
#include "ui/AssetDescriptionUI.h"
#include "ui/ImageUI.h"
#include "ui/PropertyBarUI.h"
#include "ui/TextRendererUI.h"
#include "ui/hud/HudFrame.h"
#include "ui/hud/WorldTutorial.h"
#include "ui/inventory/CraftingSlotUI.h"
#include "world/World.h"
#include "world/tiles/TileQueries.h"

#include <doctest/doctest.h>

using namespace tolvaren;

namespace {

std::string BarText(const std::string &name) {
	return Hands::Find<PropertyBarUI>(name).propertyText->text;
}

// The hint is found by position, as the first child of the button's last child. Anything added to
// the button after it would break this.
const engine::SceneObject &KeyHintOf(const engine::SceneObject &button) {
	return button.Child(button.ChildCount() - 1).Child(0);
}

} // namespace

TEST_CASE("hud: the bars show a loaded player as saved, and levels up to the last") {
	Hands play;
	// The health is set while the stone is worn, and has to come back from the save uncut.
	play.Wear("rocky_stone").Steps().Player().SetHealth(140);
	play.Player().GainExperience(60);
	play.SaveAndLoad();
	play.Steps();
	CHECK(BarText("go_player_health_property_bar_ui") == "140/" + std::to_string(play.Player().GetStats().maxHealth));
	// Of the 60 points, 50 were used up for the level, which leaves 10 of the 100 for the next.
	CHECK(BarText("go_player_experience_property_bar_ui") == "10/100");
	CHECK(play.Find<TextRendererUI>("go_player_level_text_ui").text == "Lv 1");
	// This is far more than all levels need. After the last one there is nothing to count towards,
	// so the bar shows itself full.
	play.Player().GainExperience(100'000);
	play.Steps();
	CHECK(BarText("go_player_experience_property_bar_ui") == "1/1");
}

TEST_CASE("hud: hits redden the screen, effects explain themselves, and death counts down") {
	Hands play;
	play.Player().Damage({.damage = 10}, {}, {}, CallerWorld::empty);
	const EffectInflicts poison[] = {{"poison", 1}};
	play.Player().Effects().Inflict(poison, CallerWorld::empty);
	play.Steps();
	// The haze already fades during the step. Doctest scales the tolerance by one plus the value,
	// so 0.06 allows about 0.09 on either side.
	CHECK(play.Find<ImageUI>("go_damage_haze_ui").color.a == doctest::Approx(0.5).epsilon(0.06));

	const engine::SceneObject &icon = engine::Scenes::Require("go_effect_display_group_ui").Child(0);
	const auto &description = play.Find<AssetDescriptionUI>("go_floating_asset_description_ui");
	const std::string name = play.Player().Effects().All().at(0)->GetDisplayName();
	for (const bool byFinger : {false, true}) {
		engine::Input::touchSupported = byFinger;
		// The text is emptied and the mouse moved off, so that the second round cannot pass with
		// what the first one left.
		description.displayName->text.clear();
		play.Move({});
		byFinger ? play.Click(play.MiddleOf(icon)) : play.Move(play.MiddleOf(icon));
		CHECK(description.displayName->text == name);
		// The floating description must not lie over the open bag. The second Tab shuts the bag
		// again for the next round.
		play.Type(engine::Key::Tab);
		CHECK_FALSE(description.Object().ActiveInHierarchy());
		play.Type(engine::Key::Tab);
	}
	// By now the effect has run out, so its icon is gone and the description has faded.
	play.Seconds(3.2f);
	CHECK_FALSE(icon.ActiveSelf());
	CHECK(play.Find<engine::CanvasGroup>("go_floating_asset_description_group_ui").alpha == 0);

	play.Player().Kill(CallerWorld::empty);
	play.Steps();
	CHECK(play.IsShown("go_player_death_message_text_ui"));
	CHECK(play.Find<TextRendererUI>("go_player_death_message_text_ui").text.starts_with("Respawning in "));
	const std::string tip = play.Find<TextRendererUI>("go_player_death_tip_text_ui").text;
	CHECK(tip.starts_with("Tip: "));
	// Translation keys begin with this prefix, so finding it would mean that the tip has no
	// translation.
	CHECK(tip.find("tolvaren:") == std::string::npos);
	CHECK(play.Until([&] { return !play.IsShown("go_player_death_message_text_ui"); }));
}

TEST_CASE("hud: what is only to be read lets presses through to the world") {
	Hands play;
	for (const std::string name :
		{"go_player_health_property_bar_ui", "go_player_thirst_property_bar_ui", "thermometer"}) {
		CAPTURE(name);
		std::vector<engine::SceneObject *> pressed;
		// The hit test collects the objects that take a press at this point. None may be there, or
		// the press would not reach the world.
		engine::Ui::HitTest(play.MiddleOf(engine::Scenes::Require(name)), pressed);
		CHECK(pressed.empty());
	}
}

TEST_CASE("hud: dash and skill work by key, also while the strip is folded") {
	Hands play;
	CHECK_FALSE(play.IsShown("go_player_dash_button_ui"));
	// The equipment brings the first dash button. The second one also needs its setting, which is
	// still off.
	play.Wear("athletic_equipment").Walk({1, 0}).Seconds(1.1f);
	CHECK_FALSE(play.IsShown("go_player_dash_secondary_button_ui"));
	play.Type(engine::Key::Space);
	CHECK(play.Player().GetCurrentDashVelocity() > 0);

	Settings::SetEnableSecondaryDashButton(true);
	Settings::SetSecondaryDashButtonRight(true);
	play.Type(engine::Key::Tab).Seconds(1.1f); // the dash button also works beside the open bag
	// The first dash has to be over, or the check after the click would pass without a new one.
	REQUIRE(play.Player().GetCurrentDashVelocity() < 0.15f);
	play.Click("go_player_dash_secondary_button_ui");
	CHECK(play.Player().GetCurrentDashVelocity() > 0.15f);

	// The experience raises the level for the skill. Its cooldown has to run out before the key
	// can show an effect, and the strip with the skills is never unfolded here.
	play.Walk({}).Player().GainExperience(100'000);
	const auto cooldown = [&] { return play.Player().skills.Active().States()[0].cooldown; };
	REQUIRE(play.Until([&] { return cooldown() <= 0; }, 90));
	play.Type(engine::Key::Q).Steps();
	CHECK(cooldown() > 0);
}

TEST_CASE("hud: a large dash button that hides behind the panel that crafts comes out on the free side") {
	Hands play;
	engine::Input::touchSupported = true;
	engine::Screen::SetSize(1024, 768);
	Settings::SetEnableSecondaryDashButton(true);
	play.Wear("athletic_equipment");
	play.Type(engine::Key::Tab);
	// On the right the button would lie behind the crafting panel, so it is hidden, and on the
	// left there is room for it.
	for (const bool isRight : {true, false}) {
		Settings::SetSecondaryDashButtonRight(isRight);
		play.Steps(2);
		CHECK(play.IsShown("go_player_dash_secondary_button_ui") == !isRight);
	}
}

TEST_CASE("hud: the boss bar shows his last blow, stays a second after him, then fades") {
	Hands play;
	CHECK_FALSE(play.IsShown("go_boss_property_bar_ui"));
	// Not a shared_ptr, so that only the bar can keep the object after his death.
	CombatEntity &boss = *play.Spawn<CombatEntity>("desert_rogue", {70, 64});
	boss.SetHealth(37);
	play.Steps();
	CHECK(BarText("go_boss_property_bar_ui") == "37/1250");
	// The blow takes far more than the 37 left, and the bar must show 0 and not a negative number.
	// The boss may be gone after the next step, so the reference is not used again.
	boss.Damage({.damage = 1000, .ignoreImunityFrames = true}, {}, {}, CallerWorld::empty);
	play.Steps();
	CHECK(BarText("go_boss_property_bar_ui") == "0/1250");
	// The bar stays for one second and then fades for two, so after two seconds half of it is
	// left, and after 3.1 nothing.
	play.Seconds(2);
	CHECK(play.Find<engine::CanvasGroup>("go_boss_health_group_ui").alpha == doctest::Approx(0.5).epsilon(0.03));
	play.Seconds(1.1f);
	CHECK_FALSE(play.IsShown("go_boss_property_bar_ui"));
}

TEST_CASE("hud: without a local player the bag stays shut") {
	Hands play;
	// No player has this id. It is put back at the end, before the HUD is torn down.
	play.GetWorld().Players().localPlayerId = 7;
	play.Bag().OpenBag();
	CHECK_FALSE(play.Bag().IsOpenBag());
	play.GetWorld().Players().localPlayerId = 0;
}

TEST_CASE("tutorial: one who does what flickers gets through all twelve steps, for good") {
	using Step = WorldTutorial::Step;
	Hands play;
	const auto step = [&] { return play.Hud().Tutorial().CurrentStep(); };
	const auto text = [&] { return play.Find<TextRendererUI>("go_tutorial_description_ui").text; };
	// Presses the last flickering button among the children of `below`.
	const auto followHint = [&](const std::string &below) {
		// A flickering button is known by the material on its image. The search does not stop at a
		// find, so a later one replaces it, and finding none ends the test with the name of the
		// parent.
		std::optional<Vector2> hint;
		play.Steps();
		engine::Scenes::ForEachObject([&](engine::SceneObject &object) {
			const ButtonUI *button = object.Get<ButtonUI>();
			if (button && object.ActiveInHierarchy() && object.Parent()->name == below && button->buttonImage->material)
				hint = play.MiddleOf(object);
			return false;
		});
		REQUIRE_MESSAGE(hint.has_value(), below);
		// The pause keeps this press and the next from counting as a double press.
		play.Click(*hint).Seconds(0.2f);
	};
	const auto breakAll = [&](const char *tile, int layer, int count) {
		followHint("Inventory Hand");
		const Step before = step();
		// The step is compared before each tile breaks, so the tutorial may not move on before the
		// last of them. The tile is placed anew each time, as the one before is gone.
		for (int broken = 0; broken < count; broken++) {
			CHECK(step() == before);
			play.Place(tile, {65, 64}, layer).Press({65, 64});
			REQUIRE_MESSAGE(play.Until([&] { return play.Tile({65, 64}, layer) != tile; }), tile);
			play.Release().Steps();
		}
	};

	play.Seconds(4);
	CHECK(text().starts_with("Take a walk"));
	CHECK_FALSE(play.Find<ImageUI>("go_tutorial_description_background_ui").takesHits); // presses go to the world
	// Walking and then holding a press, each for a little over three seconds, fulfil the first
	// steps. In between the player returns to where he can reach the cell at 65, 64.
	play.Walk({1, 0}).Seconds(3.1f).Walk({}).Teleport({64, 64}).Press({60, 64}).Seconds(3.1f).Release();
	REQUIRE(step() == Step::BreakFloor);
	breakAll("grass", 0, 10);
	breakAll("grass", 1, 10);
	breakAll("rock", 2, 10);
	breakAll("forest_tree", 2, 5);
	breakAll("rock", 2, 3);
	REQUIRE(step() == Step::CraftWorkbench);

	// What the broken tiles gave is removed, and the player goes far from the pieces still lying
	// there, so that exactly three rocks are counted below.
	for (const char *item : {"wood", "rock"})
		play.Inventory().RemoveItem(Play::ItemId(item), 9999, true);
	play.Teleport({40, 40}).Give("wood", 20).Give("rock", 3).Steps();
	CHECK(text() == "Crack plain rocks with the hammer, then walk over the pieces.\n" + InGold("3 of 5"));
	play.Give("rock", 17).Give("coal_ore", 6);
	// The hints lead through the open button of the bag, the recipe and the craft button, in this
	// order.
	for (const char *below : {"middle", "Recipe Scroll", "count"})
		followHint(below);
	REQUIRE(step() == Step::PlaceWorkbench);
	play.Hold("workbench");
	// The same button flickers again, this time to close the bag so that the workbench can be
	// placed.
	followHint("middle");
	CHECK_FALSE(play.Bag().IsOpenBag());
	play.Tap({42, 40});
	CHECK(text().starts_with("Stand right next to your workbench."));
	// From two cells away the tutorial asks to come closer, and 0.8 cells are near enough.
	play.Teleport({41.2f, 40}).Steps(2);
	for (const char *below : {"middle", "Recipe Scroll", "count"})
		followHint(below);
	REQUIRE(step() == Step::HarvestBerry);

	play.Place("forest_berry_bush", {40, 40});
	// Lets the bush grow at once instead of waiting for it, so that the tap can harvest it.
	play.GetWorld().GetComponent<TileGrowthWorldComponent>().ServerUpdateTileGrowthPoint({40, 40, 2}, 1);
	play.Tap({40, 40}).Give("berry").Hold("berry").Seconds(1).Tap({50, 40});
	CHECK(step() == Step::Completed);
	// The description goes at once, while the button stays for about five seconds. Loading must
	// not bring it back.
	play.Steps();
	CHECK_FALSE(play.IsShown("go_tutorial_description_ui"));
	CHECK(play.IsShown("go_tutorial_button_ui"));
	play.Seconds(5.1f);
	CHECK_FALSE(play.IsShown("go_tutorial_button_ui"));
	play.SaveAndLoad();
	CHECK_FALSE(play.IsShown("go_tutorial_button_ui"));
}

TEST_CASE("tutorial: its circle passes over the torch that nobody breaks") {
	Play play;
	// The torch stands right where the search begins, so a search that did not skip it would
	// return it instead of the rock three cells away.
	play.Place("atomic_dense_torch", {64, 64}).Place("rock", {67, 64});
	CHECK(TileQueries(play.GetWorld()).FindClosestBreakableTile({64, 64}, 10, 2, 1) == Vector2Int{67, 64});
}

TEST_CASE("tutorial: the workbench can be placed where its circle points, which is never behind a tree") {
	Play play;
	for (const Vector2 position : {Vector2(20, 20), {30.49f, 20}, {39.6f, 19.6f}, {60, 0}}) {
		play.Give("workbench").Hold("workbench").Teleport(position).Seconds(1);
		// The call to value throws if no free cell is found within the range, which fails the
		// test.
		const Vector2Int cell = TileQueries(play.GetWorld()).FindClosestFreeCell(position, 10).value();
		CHECK(play.Tap(CenterOf(cell)).Tile(cell) == "workbench");
	}
	// The tree stands two cells to the left and below, and the answer has to be on its upper side.
	play.Place("forest_tree", {48, 18});
	CHECK(TileQueries(play.GetWorld()).FindClosestFreeCell({50, 20}, 10) == Vector2Int{49, 21});
}

TEST_CASE("hud: key hints come with the mouse and go with a finger") {
	Hands play;
	const engine::SceneObject &hint = KeyHintOf(engine::Scenes::Require("Bag Open Close Button"));
	REQUIRE(hint.Require<TextRendererUI>().text == "Tab");
	// The mouse comes twice, to show that the hint also returns after a finger.
	for (const bool byFinger : {false, true, false}) {
		engine::Input::touchSupported = byFinger;
		play.Steps();
		CHECK(hint.ActiveInHierarchy() == !byFinger);
	}
}

TEST_CASE("hud: a skill that works by itself shows no key") {
	Hands play;
	play.Player().skills.ChangePlayerCharacterType(PlayerCharacterTypeContent::GetID("atlantia"));
	play.Click("go_skill_open_button_ui").Steps(2);
	const engine::SceneObject &skills = engine::Scenes::Require("go_character_skill_parent_ui");
	// The first skill is used by key and shows its hint. The second works by itself, so its hint
	// exists but stays hidden.
	CHECK(KeyHintOf(skills.Child(0)).ActiveInHierarchy());
	CHECK_FALSE(KeyHintOf(skills.Child(1)).ActiveInHierarchy());
}
