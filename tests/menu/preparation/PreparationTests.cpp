/*
 * Plays the preparation pages, which hold quests, heroes and the shop, inside a running game. Each
 * test passes its steps to RunGame and expects 0 back; within them, Expect reports what went
 * wrong. The date of the quests and the refill of the videos come from a time server run by the
 * test, so a test moves to another day by sending another time. Quests and runes are static state
 * of the game, which the tests read and sometimes set directly.
 */
#include "engine/widgets/UiRect.h"
#include "menu/preparation/QuestItemUI.h"
#include "model/Assets.h"
#include "model/actors/EntityContent.h"
#include "model/actors/PlayerCharacterTypeContent.h"
#include "model/device/DailyQuests.h"
#include "model/device/NetworkTime.h"
#include "model/device/Progress.h"
#include "model/tiles/TileContent.h"
#include "tests/app/PlayGame.h"
#include "tests/menu/FakeAds.h"
#include "tests/net/TimeServer.h"
#include "ui/Widgets.h"

#include <doctest/doctest.h>

#include <cstdlib>
#include <ctime>

using namespace tolvaren;

namespace {

void OpenPreparation(const std::string &tab) {
	Click("tolvaren:ui.menu.preparation");
	Click(tab + " tab");
}

// Keeps sending the time until all slots hold quests, because a slot may draw none at the first answer.
void HearTheTime(DateTime utc) {
	// The server gives this same time for each request. The subscription lives as long as the
	// function and notes that an answer has come.
	TimeServer server({TimeServer::AnswerAt(utc)});
	bool isHeard = false;
	const Subscription heard = NetworkTime::onReceivedCurrentUTC.Listen([&](DateTime) { isHeard = true; });
	// Goes round again while at least one slot is empty. The time must therefore be one for which
	// new quests can be made, or this does not end.
	do {
		isHeard = false;
		NetworkTime::RequestNTPCurrentUTC();
		StepUntil([&] { return isHeard; }, "the time");
	} while (std::ranges::count(DailyQuests::dailyQuestItems, std::optional<QuestItem>()));
}

// The rows are children of "quests" in the order of the slots, so one index serves both.
QuestItemUI &QuestRow(int slot) {
	return engine::Scenes::Require("quests").Child(slot).Require<QuestItemUI>();
}

TextRendererUI &TextNamed(const std::string &name) {
	return engine::Scenes::Require(name).Require<TextRendererUI>();
}

// Compares the caption first, so that a wrong one is reported with the text that the button really
// shows.
void ExpectButton(const std::string &name, const std::string &caption, bool isUsable) {
	ButtonUI &button = engine::Scenes::Require(name).Require<ButtonUI>();
	Expect(CaptionOf(button).text == caption, "the button says: " + CaptionOf(button).text);
	Expect(button.isInteractable == isUsable, caption + (isUsable ? " cannot" : " can") + " be pressed");
}

// Asks how high the text gets when it is wrapped at the width of the room. The room may be another
// object than the text, such as the view around it.
void ExpectFits(const TextRendererUI &text, const engine::SceneObject &room) {
	const engine::UiRect &rect = room.Require<engine::UiRect>();
	Expect(text.PreferredHeight(rect.Width()) <= rect.Height(), "too long: " + text.text);
}

} // namespace

TEST_CASE("preparation: quests come with the time, are done in a world, and are thrown away a day later") {
	CHECK(RunGame([] {
		auto &slots = DailyQuests::dailyQuestItems;
		const DateTime today(2030, 5, 1);
		StartInMenu();
		OpenPreparation("quests");
		Expect(IsShown("no quests"), "quests without a time");
		HearTheTime(today);
		Expect(!IsShown("no quests") && QuestRow(2).titleText->text == slots[2]->Title(), "the quests are not shown");
		Expect(!IsShown("trash"), "a new quest has a bin");

		// Puts a known quest in place of a drawn one: break one stone and get 17 runes.
		slots[0] = QuestItem{QuestDeed::Break, 1, "stone", 1, 0, 17, today};
		PlayWorld(MakeWorld("Mine"));
		// The stone is placed in nobody's name and broken in the player's. The second round breaks
		// another one after the quest is done, and the runes must stay at 17 rather than reach 34.
		for (int i = 0; i < 2; i++) {
			World::Main().ServerSetTile(20, 20, 1, Assets::GetTileContent(1).FindID("stone"), CallerWorld::empty);
			World::Main().ServerSetTile(20, 20, 1, 0, LocalPlayer().Caller());
		}
		Expect(slots[0]->completed && Progress::ElementalRunes() == 17, "not paid once");

		Click("open menu");
		Click("tolvaren:ui.game_menu.quests");
		// 25 hours later it is the next day. The done quest makes room for a new one, while an
		// unfinished one stays and gets a bin.
		HearTheTime(today + TimeSpan::FromHours(25));
		Expect(!slots[0]->completed, "the done quest has stayed");
		const QuestItem old = *slots[1];
		// The no comes first. The check at the start of the second round then proves that it left
		// the quest and its bin alone.
		for (const std::string answer : {"no", "yes"}) {
			Expect(slots[1] == old && QuestRow(1).trashButton->Object().ActiveInHierarchy(), "no old quest with a bin");
			engine::Ui::Click(QuestRow(1).trashButton->Object());
			Click(answer);
		}
		Expect(slots[1] != old && !QuestRow(1).trashButton->Object().ActiveInHierarchy(), "it was not thrown away");
		Expect(Progress::ElementalRunes() == 17, "a dropped quest has paid");
	}) == 0);
}

TEST_CASE("preparation: a yes drops only the quest that was asked about, also when no new one can be made") {
	CHECK(RunGame([] {
		auto &slots = DailyQuests::dailyQuestItems;
		const DateTime today(2030, 5, 1);
		// The C library reads TZ again on tzset. POSIX counts the hours west of UTC, so "UTC-5"
		// means five hours ahead of it.
		const auto setTimeZone = [](const char *zone) {
			setenv("TZ", zone, true);
			tzset();
		};
		// Makes the device's local time equal to UTC, whatever the machine is set to, until the
		// test changes it below.
		setTimeZone("UTC0");
		StartInMenu();
		OpenPreparation("quests");
		HearTheTime(today);
		HearTheTime(today + TimeSpan::FromHours(25));

		// The question is asked about a done quest. While it is open, the next time arrives and
		// puts a new quest into the slot, so the yes comes too late and must not hit the
		// successor.
		slots[0]->completed = true;
		engine::Ui::Click(QuestRow(0).trashButton->Object());
		HearTheTime(today + TimeSpan::FromHours(26));
		const QuestItem successor = *slots[0];
		Click("yes");
		Expect(slots[0] == successor, "the new quest was thrown away in place of the old one");

		// Puts the device's clock five hours ahead: the network's time is now too old for a new quest.
		setTimeZone("UTC-5");
		engine::Ui::Click(QuestRow(1).trashButton->Object());
		Click("yes");
		// The old quest is dropped even though no other can take its place, and the row of the
		// empty slot is hidden.
		Expect(!slots[1] && !QuestRow(1).Object().ActiveInHierarchy(), "the slot is not shown empty");
	}) == 0);
}

TEST_CASE("preparation: a hero is saved up for, bought and played") {
	CHECK(RunGame([] {
		StartInMenu();
		OpenPreparation("heroes");
		ExpectButton("choose hero", "Your hero", false);
		// One step back from level 0 leads to the last level, which is 5.
		Click("level before");
		Expect(TextNamed("growth title").text == "Level 5", "the levels do not go round");
		Click("gaiani");
		Expect(TextNamed("growth title").text == "Level 0", "another hero keeps the level");
		ExpectButton("choose hero", "Play as this hero", true);

		Click("skyzar");
		// 99 runes are one too few for the price of 100. With 6 more there are 105, and 5 are left
		// after the purchase.
		Progress::AddElementalRunes(99);
		ExpectButton("choose hero", "Unlock for 100 runes", false);
		Progress::AddElementalRunes(6);
		Click("choose hero");
		// A no must leave the hero locked and the button usable.
		Click("no");
		ExpectButton("choose hero", "Unlock for 100 runes", true);
		Click("choose hero");
		Click("yes");
		ExpectButton("choose hero", "Your hero", false);
		Expect(TextNamed("rune count").text == "5", "the runes are not spent");

		PlayWorld(MakeWorld("Mine"));
		Step(5);
		Expect(LocalPlayer().CharacterType().idName == "skyzar", "another hero has come");
	}) == 0);
}

TEST_CASE("preparation: every skill, level and quest fits its place") {
	CHECK(RunGame([] {
		StartInMenu();
		OpenPreparation("heroes");
		for (const PlayerCharacterType *hero : PlayerCharacterTypeContent::All()) {
			Click(hero->idName);
			ExpectFits(TextNamed("hero description"), TextNamed("hero description").Object());
			for (std::size_t skill = 0; skill < hero->playerSkills.size(); skill++) {
				Click(Format("skill {0}", skill));
				ExpectFits(TextNamed("skill description"), engine::Scenes::Require("skill description view"));
			}
			// There is one click more than the last level's number, because the levels go round:
			// from 0 with a last level of 5, six clicks show 1, 2, 3, 4, 5 and 0.
			for (int level = 0; level <= PlayerCharacterType::lastGrowthLevel; level++) {
				Click("next level");
				ExpectFits(TextNamed("growth description"), engine::Scenes::Require("growth description view"));
			}
		}

		Click("quests tab");
		// Shows the quest in the first row directly, without putting it into a slot.
		const auto tryQuest = [](const QuestItem &quest) {
			QuestRow(0).Show(quest);
			ExpectFits(*QuestRow(0).titleText, QuestRow(0).titleText->Object());
		};
		// Takes the highest count of each kind, since more digits make a longer title.
		for (const auto &row : EntityContent::GetDailyKillEntityQuestData())
			tryQuest({QuestDeed::Kill, 0, row.entityIdName, row.killCount.max});
		for (const int layer : {0, 1, 2})
			for (const auto &row : Assets::GetTileContent(layer).GetDailyTileQuestData())
				tryQuest({QuestDeed::Harvest, layer, row.tileIdName, row.maxCount.max});
	}) == 0);
}

TEST_CASE("preparation: without a partner the shop offers nothing") {
	CHECK(RunGame([] {
		StartInMenu();
		OpenPreparation("shop");
		ExpectButton("watch video", "No videos on this device", false);
	}) == 0);
}

TEST_CASE("preparation: a video pays wherever the player is by then, and the credits refill") {
	CHECK(RunGame([] {
		FakeAds &ads = *new FakeAds;
		// The fake has to be in place before the game starts. The provider owns it from here on.
		engine::Providers::ads.reset(&ads);
		StartGame();
		AgreeIfAsked();
		StepTo("scene_menu", 30);
		HearTheTime(DateTime(2030, 5, 1));
		// Leaves a single credit, so that one video uses it up.
		Progress::currentAvalaibleRuneRewarded = 1;
		OpenPreparation("shop");
		ExpectButton("watch video", "No videos here yet", false);
		ads.onStarted.Raise(true, "");
		Step(2);
		ExpectButton("watch video", "Loading a video...", false);

		// This load was started by the game itself, so its failure stays silent. The second
		// failure follows a click and has to be told to the player.
		ads.onLoadFailed.Raise("no network");
		Step(2);
		Expect(!IsShown("message"), "a message that nobody asked for");
		ExpectButton("watch video", "Look for a video", true);
		Click("watch video");
		ads.onLoadFailed.Raise("no network");
		ExpectMessage("No video to be found");

		Click("watch video");
		ads.isLoaded = true;
		ads.onLoaded.Raise();
		Step(2);
		ExpectButton("watch video", "Watch a video for 10 runes", true);
		Click("watch video");
		Expect(ads.TakeLog().ends_with("show elemental_rune_10 ") && Progress::ElementalRunes() == 0, "no video");
		// The shop is closed before the partner reports the reward, and the runes must come all
		// the same.
		Click("back");
		ads.onEarned.Raise();
		Step(2);
		Expect(Progress::ElementalRunes() == 10, "not paid");

		OpenPreparation("shop");
		ExpectButton("watch video", "Come back later for 10 more runes", false);
		// Nine hours after the last time heard, the used-up credits are back at two.
		HearTheTime(DateTime(2030, 5, 1, 9));
		Step(1);
		Expect(Progress::currentAvalaibleRuneRewarded == 2, "no new credits");
		ExpectButton("watch video", "Watch a video for 10 runes", true);
	}) == 0);
}
