/*
 * Plays through the life of daily quests: counting deeds, paying rewards, saving, drawing new
 * quests and letting old ones go. The state is static and shared: questSlots refers to the slots
 * inside DailyQuests, and Progress holds the runes and rewarded-video credits, so the cases set
 * what they need before acting. Many checks run after RestartQuests, which reads everything back
 * from the device. Ageing depends on a network time, which ReceiveNetworkTime supplies through a
 * local server.
 */
#include "model/device/DailyQuests.h"

#include "engine/system/Files.h"
#include "entities/combat/CombatEntity.h"
#include "foundation/TolvarenRandom.h"
#include "foundation/threads/MainThread.h"
#include "model/actors/CallerWorld.h"
#include "model/actors/EntityContent.h"
#include "model/device/DeviceFile.h"
#include "model/device/NetworkTime.h"
#include "model/device/Progress.h"
#include "model/items/ItemContent.h"
#include "model/tiles/TileContent.h"
#include "player/PlayerCharacter.h"
#include "tests/Play.h"
#include "tests/model/GameContent.h"
#include "tests/net/Peer.h"
#include "tests/net/TimeServer.h"

#include <doctest/doctest.h>

#include <filesystem>
#include <set>

using namespace tolvaren;

namespace {

const DateTime questDay(2030, 5, 1);
auto &questSlots = DailyQuests::dailyQuestItems;

// The quest asks for stone on layer 1, has nothing counted yet and pays 17 runes. Stone on another
// layer does not count towards it.
QuestItem BreakStone(std::int32_t amount) {
	return {QuestDeed::Break, 1, "stone", amount, 0, 17, questDay};
}

// Reads the saved quests again, as at the next start of the game.
void RestartQuests() {
	// Emptied first, so that slots left in memory cannot pass for slots read from the file.
	questSlots = {};
	Progress::LoadGameData();
	DailyQuests::LoadQuestContent();
}

void ReceiveNetworkTime(DateTime utc) {
	TimeServer server({TimeServer::AnswerAt(utc)});
	bool isReceived = false;
	const Subscription received = NetworkTime::onReceivedCurrentUTC.Listen([&](DateTime) { isReceived = true; });
	NetworkTime::RequestNTPCurrentUTC();
	// The wait itself runs the work posted to the main thread, since nothing else does so here.
	// The server and the subscription stay alive until it ends.
	Await([&] { return MainThread::RunPosted(), isReceived; }, "the time");
}

} // namespace

TEST_CASE("quests: only the right deed counts, across a restart, and it pays once") {
	LoadGameContent();
	questSlots = {BreakStone(2), QuestItem{QuestDeed::Kill, 0, "skeleton", 3, 0, 20, questDay},
		QuestItem{QuestDeed::Craft, 0, "wooden_torch", 5, 0, 100, questDay}};
	// Each call misses in one respect: placing instead of breaking, the wrong layer, the wrong
	// tile, and a kill that bears the name of the crafting target.
	TileContent::RegisterPlace(Play::TileId("stone", 1), 1);
	TileContent::RegisterBreak(Play::TileId("stone", 0), 0);
	TileContent::RegisterBreak(Play::TileId("sand", 1), 1);
	EntityContent::CallKillEntity("wooden_torch", 1);
	CHECK(questSlots[0]->currentAmount + questSlots[1]->currentAmount + questSlots[2]->currentAmount == 0);

	TileContent::RegisterBreak(Play::TileId("stone", 1), 1);
	EntityContent::CallKillEntity("skeleton", 1);
	// Six torches exceed the five asked for, so this quest completes and pays its 100 runes; the
	// other two stay at 1 of 2 and 1 of 3.
	ItemContent::craftItemListener.Raise("wooden_torch", 6);
	const auto before = questSlots;
	RestartQuests();
	REQUIRE(questSlots == before);
	CHECK(questSlots[1]->currentAmount == 1);
	CHECK(questSlots[1]->Title() == "Defeat Skeleton x3");
	CHECK(Progress::ElementalRunes() == 100);

	// The first round breaks the second stone and adds 17 to the 100. The later rounds repeat the
	// deeds on completed quests, and the total must stay at 117 through each restart.
	for (int i = 0; i < 3; i++) {
		TileContent::RegisterBreak(Play::TileId("stone", 1), 1);
		ItemContent::craftItemListener.Raise("wooden_torch", 6);
		RestartQuests();
		CHECK(Progress::ElementalRunes() == 117);
	}
}

TEST_CASE("quests: each device counts what its own player does, alone and as a guest") {
	Play play({.mode = hosting});
	questSlots = {BreakStone(2), QuestItem{QuestDeed::Kill, 0, "skeleton", 1, 0, 20, questDay}};
	const CallerWorld guest = play.FirstGuest().Player().Caller();
	for (const int x : {60, 61})
		play.Place("stone", {x, 70}).GetWorld().ServerSetTile(x, 70, 1, 0, guest);
	play.Spawn<CombatEntity>("skeleton", {70, 70})->Kill(guest);
	play.Steps(2);
	// The guest broke two stones and killed the skeleton, yet the host's own slots and runes stay
	// untouched.
	CHECK(questSlots[0]->currentAmount == 0);
	CHECK(Progress::ElementalRunes() == 0);

	play.Place("stone", {65, 64}).GetWorld().ServerSetTile(65, 64, 1, 0, play.Caller());
	play.Steps(2);
	CHECK(questSlots[0]->currentAmount == 1);

	// The host's own break left this slot at 1, so it starts afresh before the replay. Seen from
	// the guest's device the two breaks and the kill do count, which pays 17 + 20 = 37.
	questSlots[0] = BreakStone(2);
	play.ReplayAsGuest();
	CHECK(questSlots[0]->completed);
	CHECK(questSlots[1]->completed);
	CHECK(Progress::ElementalRunes() == 37);
}

TEST_CASE("quests: a disk that fails does not end the play, and the next write makes up for it") {
	Play play;
	questSlots = {QuestItem{QuestDeed::Kill, 0, "skeleton", 1, 0, 20, questDay}};
	const std::string file = DeviceFile::Path("game.dat");
	std::filesystem::remove(file);
	// A folder that is not empty stands where the file belongs, so it can be neither written as a
	// file nor removed by a plain delete.
	std::filesystem::create_directories(file + "/in the way");
	play.Spawn<CombatEntity>("skeleton", {70, 70})->Kill(play.Caller());
	play.Steps(2);
	CHECK_NOTHROW(Progress::SetOtherGameData("step", std::uint16_t{9})); // as the tutorial does
	// A direct save reports the failure to its caller, whereas the play and SetOtherGameData above
	// carry on without an exception.
	CHECK_THROWS(Progress::SaveGameData());

	std::filesystem::remove_all(file);
	// The completed quest and its 20 runes were kept in memory during the failure, so one
	// successful save stores both.
	Progress::SaveGameData();
	RestartQuests();
	CHECK(questSlots[0].value().completed);
	CHECK(Progress::ElementalRunes() == 20);
}

TEST_CASE("quests: a late write never overtakes a newer one") {
	LoadGameContent();
	// The goal of 1000 lies beyond the 200 breaks made here, so no reward disturbs the rune count.
	questSlots = {BreakStone(1000)};
	for (int round = 1; round <= 10; round++) {
		for (int i = 0; i < 20; i++)
			TileContent::RegisterBreak(Play::TileId("stone", 1), 1);
		Progress::SetElementalRunes(round);
		// The breaks and the rune change must both be in the file by now, in their latest state:
		// after round 3 that is 60 breaks and 3 runes.
		RestartQuests();
		CHECK(questSlots[0].value().currentAmount == 20 * round);
		CHECK(Progress::ElementalRunes() == round);
	}
}

TEST_CASE("quests: what a file says of unknown things leaves an empty slot, and the first hero") {
	LoadGameContent();
	// Saves a valid quest, replaces or adds a single value and reads it back, so that each result
	// below can be put down to that value.
	const auto readWith = [](const std::string &key, const auto &value) {
		TagCompound tag;
		BreakStone(5).Save(tag);
		tag.SetSerialize(key, value);
		return QuestItem::Read(tag);
	};
	CHECK(readWith("quest_type", "tile_block") == BreakStone(5));
	CHECK(readWith("type", std::uint8_t{2}).value().deed == QuestDeed::Harvest);
	// An impossible time falls back to the default date and does not cost the quest.
	CHECK(readWith("created_time", std::int64_t{-1}).value().createdTime == DateTime());
	CHECK_FALSE(readWith("quest_type", "fishing"));
	// The type is known, but the remaining values still describe a tile, so no kill quest can be
	// made of them.
	CHECK_FALSE(readWith("quest_type", "kill_entity"));
	CHECK_FALSE(readWith("tile_id_name", "cheese"));
	CHECK_FALSE(readWith("tile_layer", 3));
	CHECK_FALSE(readWith("tile_layer", -1));
	CHECK_FALSE(readWith("type", std::uint8_t{3}));

	Progress::SetDefaultPlayerCharacterType(6);
	LoadGameContent();
	CHECK(Progress::DefaultPlayerCharacterType() == 0);
}

TEST_CASE("quests: a new one is within reach, and about something that no running one is about") {
	LoadGameContent();
	// The stone quest is still running and blocks stone on layer 1 for breaking and placing alike,
	// while layer 0 stays free. The skeleton quest is completed, so skeletons may be drawn again.
	questSlots = {BreakStone(5), QuestItem{QuestDeed::Kill, 0, "skeleton", 1, 1, 20, questDay, true}};
	const auto drawMany = [] {
		// A fixed seed makes the draws repeatable, and both calls use the same one, so what is new
		// in the later set comes from the defeat registered in between.
		TolvarenRandom random(1);
		std::set<std::string> drawn;
		for (int i = 0; i < 5000; i++)
			if (const std::optional<QuestItem> quest = DailyQuests::TryDrawQuest(random)) {
				// The extra parentheses are needed because doctest cannot take apart an expression
				// joined with &&.
				REQUIRE((quest->amount > 0 && quest->elementalRuneReward >= 15 && quest->elementalRuneReward <= 30));
				// Indexed by the number of the deed, so the names must keep the order of the enum.
				constexpr const char *deeds[] = {"place", "break", "harvest", "kill"};
				drawn.insert(Format("{0} {1} {2}", deeds[int(quest->deed)], quest->targetIdName, quest->tileLayer));
			}
		return drawn;
	};
	const std::set<std::string> early = drawMany();
	for (const char *quest : {"break stone 0", "place stone 0", "kill skeleton 0", "harvest corn_plant 2",
			 "place sapling 2", "break rock 2"})
		CHECK_MESSAGE(early.contains(quest), quest);
	for (const char *quest :
		{"break stone 1", "place stone 1", "break sapling 2", "place rock 2", "break cobalt_ore 2"})
		CHECK_MESSAGE(!early.contains(quest), quest);

	// This defeat opens cobalt ore, but cryo scrap remains out of reach.
	EntityContent::RegisterDefeatedEntity("desert_rogue");
	const std::set<std::string> later = drawMany();
	CHECK(later.contains("break cobalt_ore 2"));
	CHECK_FALSE(later.contains("break cryo_scrap 2"));
}

TEST_CASE("quests: only the network's clock makes them old, and only done ones go by themselves") {
	LoadGameContent();
	QuestItem done = BreakStone(5);
	done.completed = true;
	questSlots = {BreakStone(9), done};
	// No network time has arrived in this case yet, so the finished quest is not old and the empty
	// slot is not filled.
	DailyQuests::RefreshDailyQuestOnRequestedNTP();
	CHECK_FALSE(done.CanTrash());
	CHECK_FALSE(questSlots[2]);

	// A quest is old after more than 24 hours, and also when the network time lies before its
	// creation, as with -0.1. An old unfinished quest stays and may be trashed; an old finished
	// one is replaced.
	for (const auto &[hours, isOld] : {std::pair{0., false}, {23.9, false}, {-0.1, true}, {24.1, true}}) {
		questSlots = {BreakStone(9), done};
		ReceiveNetworkTime(questDay + TimeSpan::FromHours(hours));
		CHECK(questSlots[0] == BreakStone(9));
		CHECK(questSlots[0]->CanTrash() == isOld);
		CHECK((questSlots[1] != done) == isOld);
		const auto drawn = questSlots;
		// The replacement must already be saved, or the restart would bring back the earlier
		// quest.
		RestartQuests();
		CHECK(questSlots == drawn);
	}
}

TEST_CASE("rewarded videos: a credit for every full four hours, up to six") {
	Progress::LoadGameData();
	struct Case {
		int before;
		double minutes;
		int after;
		bool isMarkMoved;
	};
	// Exactly 240 minutes are not enough, 241 give one credit and 490 give two. 1800 minutes would
	// give seven, but the count stops at six. When the mark moves it goes to the present time, so
	// the 10 minutes left over from 490 are lost. A clock that went back changes nothing.
	for (const Case &row : {Case{2, 240, 2, false}, {2, 241, 3, true}, {2, 490, 4, true}, {0, 1800, 6, true},
			 {6, 241, 6, true}, {2, -999, 2, false}}) {
		Progress::currentAvalaibleRuneRewarded = row.before;
		Progress::lastUpdatedRuneReceivedNTP = {};
		Progress::RefreshRewardedAdsNTP(questDay); // the first call only stores the time
		const DateTime now = questDay + TimeSpan::FromMinutes(row.minutes);
		Progress::RefreshRewardedAdsNTP(now);
		Progress::LoadGameData();
		CHECK(Progress::currentAvalaibleRuneRewarded == row.after);
		CHECK(Progress::lastUpdatedRuneReceivedNTP == (row.isMarkMoved ? now : questDay));
	}
	// A count of 9 is above the limit and comes down to 6, and zero does not go below zero.
	for (const auto &[before, after] : {std::pair{3, 2}, {0, 0}, {9, 6}}) {
		Progress::currentAvalaibleRuneRewarded = before;
		Progress::PayRewardedAd(10);
		CHECK(Progress::currentAvalaibleRuneRewarded == after);
	}
	CHECK(Progress::ElementalRunes() == 30);
}
