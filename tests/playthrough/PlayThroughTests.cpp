/*
 * Plays one long game as a single doctest case: a chain of chapters driven by one Bot, from making
 * a world to leaving it for a second one. Each chapter is a plain function that uses the keys,
 * mouse and bag through the bot and checks the outcome with Expect. The chapters are not
 * independent: tools, stations, materials and defeats left by one are what the next ones live on,
 * so neither their order nor the amounts gathered can change alone. Several checks come in pairs,
 * first that something is still impossible, later that it has become possible.
 */
#include "model/actors/CompleteStats.h"
#include "model/items/ItemInfo.h"
#include "player/inventory/Crafting.h"
#include "player/inventory/PlayerInventory.h"
#include "player/inventory/SlotId.h"
#include "tests/app/PlayGame.h"
#include "tests/playthrough/Bot.h"
#include "tests/world/view/Listening.h"
#include "ui/hud/WorldTutorial.h"
#include "ui/hud/WorldUI.h"

#include <doctest/doctest.h>
#include <set>

using namespace tolvaren;
using scout::Block, scout::Floor, scout::Object;

namespace {

using Lesson = WorldTutorial::Step;

// Hours of the day, as SkipTo takes them: 19.5 is half past seven in the evening.
constexpr double noon = 12, nightfall = 19.5;
constexpr const char *bossBar = "go_boss_property_bar_ui", *bossMusic = "aud_boss_battle";
constexpr const char *eye = "dezidovov_judgement_eye";

// Steps are compared by their order, so a lesson also counts as past when the tutorial has moved
// on by more than one step.
bool IsPast(Lesson lesson) {
	return engine::Scenes::Require("WorldUI").Require<WorldUI>().Tutorial().CurrentStep() > lesson;
}

bool IsDefeated(const char *boss) {
	return World::MainEntity().IsEntityDefeated(boss);
}

// Reads the slots in order, so comparing two results also notices a stack that has moved to
// another slot.
std::vector<ItemInfo> Belongings() {
	std::vector<ItemInfo> stacks;
	for (std::uint8_t slot = 0; slot < SlotId::bagCount; slot++)
		stacks.push_back(LocalPlayer().inventory.GetItemInfo(slot));
	return stacks;
}

// Enters the first world of the list. Natural spawning stays on.
void EnterWorld(Bot &bot) {
	// The list can be on screen while the transition still runs, so both are awaited before the
	// click.
	StepUntil([] { return IsShown("world list") && !IsShown("transition"); }, "the list of worlds");
	Click("go_world_choose_button_ui");
	Click("yes");
	StepUntil([] { return Main::IsPlayingWorld() && !IsShown("transition"); }, "the world");
	// Seeds the camera's shake, which moves what the mouse points at.
	World::Main().UnsyncedRandom() = TolvarenRandom(1);
	bot.Wait(1);
}

void LeaveWorld(Bot &bot) {
	Hit(engine::Key::Escape);
	bot.Click("leave");
	StepOutOfWorld();
}

// ---- The story

void BeginANewWorld(Bot &bot) {
	StartInMenu();
	Click("tolvaren:ui.menu.single_player");
	Click("new world");
	Type("world name", "Saga");
	Type("world seed", "tolvaren");
	Click("create world");
	EnterWorld(bot);
}

void FollowTheTutorial(Bot &bot) {
	// Repeats the deed until the tutorial moves on, since one try may miss. The limit is checked
	// before each deed: after ten deeds without success the eleventh pass fails, while a tenth
	// deed that works ends the loop normally. The short wait gives the tutorial time to notice the
	// deed.
	const auto learn = [&](Lesson lesson, const std::function<void()> &deed) {
		const std::string name = "lesson " + std::to_string(static_cast<int>(lesson) + 1);
		Expect(!IsPast(lesson), name + " is over before it has begun");
		for (int tries = 0; !IsPast(lesson); tries++) {
			Expect(tries < 10, name + " does not end");
			deed();
			bot.Wait(0.1f);
		}
	};
	const auto learnToBreak = [&](Lesson lesson, const char *tool, const scout::TileKind &kind) {
		bot.Hold(tool);
		learn(lesson, [&] { bot.Break(kind); });
	};

	Expect(IsShown("go_tutorial_button_ui"), "a new player has no tutorial");
	// The key is held until the lesson itself is over, so one try is normally enough.
	learn(Lesson::Move, [&] { bot.HoldKeyUntil(engine::Key::D, [] { return IsPast(Lesson::Move); }); });
	learn(Lesson::UseItem, [&] {
		bot.PressUntil(
			LocalPlayer().GetPosition() + Vector2(0, 1), [] { return IsPast(Lesson::UseItem); }, "swinging");
	});
	learnToBreak(Lesson::BreakFloor, "wooden_shovel", Floor("grass"));
	learnToBreak(Lesson::BreakBlock, "wooden_pickaxe", Block("grass"));
	learnToBreak(Lesson::BreakObject, "wooden_hammer", Object("forest_grass"));
	learnToBreak(Lesson::BreakTree, "wooden_hammer", Object("forest_tree"));
	learnToBreak(Lesson::BreakRock, "wooden_hammer", Object("rock"));

	// 16 + 36 = 52 wood. The share for the chests stays in the bag until BeatTheDesertRogue, which
	// gathers no wood of its own.
	bot.Gather("wood", 16 + 2 * 18, Object("forest_tree")); // a workbench and two chests
	bot.Gather("rock", 5 + 15, Object("rock"));
	bot.Gather("coal_ore", 6, Object("coal_ore"));
	learn(Lesson::CraftWorkbench, [&] { bot.Craft("workbench"); });
	learn(Lesson::PlaceWorkbench, [&] { bot.Place("workbench"); });
	learn(Lesson::CraftFurnace, [&] { bot.Craft("furnace", 1, "workbench"); });
	bot.Place("furnace");

	// Found once, outside the lesson, so that repeated tries return to the same bush. Each try
	// lets another day go by before the tap, which gives a bush that was not ready more time.
	const Vector2Int bush = scout::FindTile(Object("forest_berry_bush"));
	bot.Hold("wooden_sword");
	learn(Lesson::HarvestBerry, [&] {
		bot.GoTo(bush);
		bot.SkipHours(24);
		bot.Tap(CenterOf(bush));
	});
	bot.PickUp("berry");
	bot.Hold("berry");
	learn(Lesson::EatBerry, [&] { bot.Tap(LocalPlayer().GetPosition() + Vector2(2, 0)); });
	bot.WaitUntil([] { return !IsShown("go_tutorial_button_ui"); }, "the tutorial's farewell");
}

void WorkIronAndGold(Bot &bot) {
	bot.Hold("wooden_hammer");
	// Has to run before the iron hammer exists. Further down that hammer gathers the same ore, so
	// the two steps together show that the tool makes the difference.
	Expect(!bot.CanBreak(Object("gold_ore")), "wood breaks gold");
	// Three ore for each of the 39 ingots, 117 in all. No later chapter gathers iron, so this has
	// to last.
	bot.Gather("iron_ore", 3 * 39, Object("iron_ore"));
	// Asked while the bag has ore but no ingot has been made; crafting the anvil below then shows
	// that the recipe has appeared.
	Expect(!bot.Knows("anvil"), "the anvil shows before the first ingot");
	bot.Craft("iron_ingot", 39, "furnace");
	bot.Craft("anvil", 1, "workbench");
	bot.Place("anvil");
	bot.Craft("iron_hammer", 1, "anvil");

	bot.Hold("iron_hammer");
	bot.Gather("gold_ore", 3 * 6, Object("gold_ore"));
	bot.Craft("gold_ingot", 6, "furnace");
	bot.Gather("bone", 4, Object("fossil"));
}

// Makes two treasures and needs both in the desert, one for each round. The offer in the forest
// must therefore fail without using one up, or the second round would have nothing to offer.
void BeatTheDesertRogue(Bot &bot) {
	bot.Craft("wooden_chest", 2, "workbench");
	bot.Craft("loaded_treasure", 2, "workbench");
	bot.GoTo(scout::FindClearingDeepIn("forest"));
	Expect(!bot.Offer("loaded_treasure") && !scout::FindCreature("desert_rogue"), "the rogue comes to the forest");

	// The loot of both rounds adds up to the totals checked below. The two seeds are planted in
	// GrowSoulFlowers.
	for (int round = 0; round < 2; round++) {
		bot.GoTo(scout::FindClearingDeepIn("desert"));
		Expect(bot.Offer("loaded_treasure"), "the desert refuses the treasure");
		bot.Kill("desert_rogue");
		bot.PickUp("steel_dust");
		bot.PickUp("soul_flower_seed");
	}
	Expect(IsDefeated("desert_rogue"), "the rogue's defeat does not count");
	Expect(bot.Count("steel_dust") >= 10 && bot.Count("soul_flower_seed") >= 2, "the rogue leaves too little");
}

void GrowSoulFlowers(Bot &bot) {
	// Place returns the cell it has used, so growth is checked at exactly these two cells. The
	// braces guarantee that the first seed is placed before the second.
	const Vector2Int beds[] = {bot.Place("soul_flower_seed"), bot.Place("soul_flower_seed")};
	bot.SkipHours(48);
	for (const Vector2Int bed : beds)
		bot.WaitUntil([bed] { return scout::Is(bed, Object("soul_flower")); }, "a soul flower");
	bot.Hold("iron_hammer");
	bot.Gather("soul_flower", 2, Object("soul_flower"));
}

void BeatDidedodez(Bot &bot) {
	bot.Hold("wooden_pickaxe");
	bot.Gather("sand_block", 100, Block("sand"));
	bot.Hold("wooden_shovel");
	bot.Gather("sand_floor", 100, Floor("sand"));
	bot.Craft("desert_smasher", 1, "anvil");

	bot.Hold("iron_hammer");
	// The same pattern as with gold: the old tool has to fail on cobalt before the new one gathers
	// it.
	Expect(!bot.CanBreak(Object("cobalt_ore")), "iron breaks cobalt");
	bot.Hold("desert_smasher");
	bot.Gather("cobalt_ore", 3, Object("cobalt_ore"));
	// Must stay ahead of the cobalt ingot, whose crafting is what should bring the crown into the
	// list.
	Expect(!bot.Knows("mighty_crown"), "the crown shows before its last ingredient");
	bot.Craft("cobalt_ingot", 1, "furnace");
	bot.Craft("mighty_crown", 1, "anvil");

	// The same search runs before and after the fight, so the defeat is what has to turn its
	// answer from none to some.
	Expect(!scout::TryFindHaunt("symbrum_abomination"), "abominations come before Didedodez");
	Expect(bot.Offer("mighty_crown"), "the crown is refused");
	bot.Kill("didedodez");
	Expect(IsDefeated("didedodez"), "his defeat does not count");
	Expect(scout::TryFindHaunt("symbrum_abomination").has_value(), "no abominations come after him");
}

void CallItADay(Bot &bot) {
	bot.GoTo(scout::FindClearingDeepIn("forest")); // where no loot lies
	// Both are copies, because they are compared after the world has been left and entered again.
	const std::vector<ItemInfo> items = Belongings();
	const std::set<std::int32_t> recipes = LocalPlayer().inventory.Recipes().LearnedRecipes();
	LeaveWorld(bot);

	// This run has made one world so far, so the first entry of the list is the one just left.
	Click("tolvaren:ui.menu.single_player");
	EnterWorld(bot);
	Expect(Belongings() == items, "the bag has changed overnight");
	Expect(LocalPlayer().inventory.Recipes().LearnedRecipes() == recipes, "recipes are forgotten");
	Expect(IsDefeated("desert_rogue") && IsDefeated("didedodez"), "defeats are forgotten");
}

void PrepareTheOffering(Bot &bot) {
	bot.SkipTo(noon);
	// Depends on the hour set just above; the skeleton is hunted after the skip to nightfall.
	Expect(!scout::TryFindHaunt("skeleton"), "skeletons walk by day");
	bot.Hunt("symbrum_goo", 2, "symbrum_abomination");
	bot.SkipTo(nightfall);
	bot.Hunt("skull", 1, "skeleton");
	bot.Hunt("chupacabra_meat", 1, "chupacabra");
	bot.Hunt("forgotten_ash", 2, "banshee");
	// Hunt counts what the bag holds, so a soul picked up while hunting for ash already counts.
	bot.Hunt("clueless_soul", 1, "banshee");
	bot.Craft("ancient_offering", 1, "anvil");
}

void BeatDezidovov(Bot &bot) {
	bot.Become("gaiani");
	Expect(LocalPlayer().GetStats().maxHealth > 100, "one of his hits could kill");
	Expect(bot.Offer("ancient_offering"), "the offering is refused");
	// Wounding instead of killing keeps the boss alive at one point of health, so that his eyes,
	// bar and music can be checked before the last blow.
	bot.Wound("dezidovov");
	Expect(scout::FindCreature(eye) && IsShown(bossBar) && VolumeOf(bossMusic) > 0, "he lacks eyes, bar or music");
	// The eyes shield the boss now.
	bot.Kill(eye);
	// Kill takes the nearest living eye, so the second call goes for the other one. Both must fall
	// before the boss can.
	bot.Kill(eye);
	bot.Kill("dezidovov");
	bot.PickUp("atmospheric_talisman");
	bot.WaitUntil([] { return !scout::FindCreature(eye) && !IsShown(bossBar) && VolumeOf(bossMusic) == 0; }, "peace");
	Expect(IsDefeated("dezidovov"), "his defeat does not count");

	bot.GoTo(scout::FindClearingDeepIn("forest")); // away from the experience orbs: a new level may change stats
	// Read before the talisman is worn, as the check below wants a gain of exactly 50.
	const int mana = LocalPlayer().GetStats().maxMana;
	bot.Wear("atmospheric_talisman");
	Expect(LocalPlayer().GetStats().maxMana == mana + 50, "his talisman adds no 50 mana");
}

void BeginTheNextWorld(Bot &bot) {
	LeaveWorld(bot);
	PlayWorld(MakeWorld("Sequel"));
	Expect(!IsShown("go_tutorial_button_ui"), "the tutorial is back");
}

} // namespace

// The braced list fixes the order of the chapters. They share one Bot because it remembers where
// it has placed the stations: PrepareTheOffering crafts at the anvil that WorkIronAndGold put
// down, even though the world has been left and entered in between.
TEST_CASE("play-through: a new player goes from the first tree to the last boss") {
	CHECK(RunGame([] {
		Bot bot;
		for (const auto chapter : {BeginANewWorld, FollowTheTutorial, WorkIronAndGold, BeatTheDesertRogue,
				 GrowSoulFlowers, BeatDidedodez, CallItADay, PrepareTheOffering, BeatDezidovov, BeginTheNextWorld})
			chapter(bot);
	}) == 0);
}
