/*
 * Runs the daily quests: it restores them from Progress, draws new ones and counts the player's
 * deeds towards them. Deeds arrive through listeners on tiles, creatures and items, and CountDeed
 * compares each with every slot. A refresh needs a recent network time and fills a slot from rows
 * that the content tables registered. Changes go from dailyQuestItems to Progress, then to the
 * save, and then onDailyQuestUpdated is raised. Progress must be loaded before LoadQuestContent is
 * called.
 */
#include "model/device/DailyQuests.h"

#include "foundation/TolvarenRandom.h"
#include "model/Assets.h"
#include "model/actors/EntityContent.h"
#include "model/device/NetworkTime.h"
#include "model/device/Progress.h"
#include "model/items/ItemContent.h"
#include "model/tiles/TileContent.h"

#include <algorithm>
#include <random>

namespace tolvaren {

namespace {

// ---- Saving

void StoreQuestSlots() {
	// An empty slot becomes an empty compound, not null. This fills only the fields in Progress,
	// so callers must save after it.
	for (std::size_t slot = 0; slot < DailyQuests::slotCount; slot++) {
		Progress::dailyQuestSaves[slot] = std::make_shared<TagCompound>();
		if (const std::optional<QuestItem> &quest = DailyQuests::dailyQuestItems[slot])
			quest->Save(*Progress::dailyQuestSaves[slot]);
	}
}

// ---- Counting

std::vector<Subscription> deedSubscriptions;

// Adds a deed to the unfinished quests that ask for it. Kill and craft deeds have no layer and
// pass 0, which the quest's tileLayer must equal as well.
void CountDeed(QuestDeed deed, std::int32_t layer, const std::string &idName, std::int32_t times) {
	for (std::optional<QuestItem> &quest : DailyQuests::dailyQuestItems) {
		if (!quest || quest->completed || quest->currentAmount >= quest->amount)
			continue;
		if (quest->deed != deed || quest->tileLayer != layer || quest->targetIdName != idName)
			continue;
		// Widened to 64 bits so that the sum cannot overflow. With 8 of 10 done, 5 more make 13,
		// so the quest is complete and the count stops at 10.
		quest->completed = std::int64_t{quest->currentAmount} + times >= quest->amount;
		quest->currentAmount = quest->completed ? quest->amount : quest->currentAmount + times;
		StoreQuestSlots();
		// The reward is handed over only by the deed that completes the quest; the check at the
		// top of the loop skips it from then on.
		Progress::SaveQuestProgress(quest->completed ? quest->elementalRuneReward : 0);
		DailyQuests::onDailyQuestUpdated.Raise();
	}
}

void ListenToDeeds() {
	const auto byTile = [](QuestDeed deed) {
		// Listeners report a tile's number, but quests store its key, which is looked up in the
		// table of that layer.
		return [deed](std::uint16_t id, std::int32_t layer) {
			CountDeed(deed, layer, Assets::GetTile(id, layer).idName, 1);
		};
	};
	const auto byName = [](QuestDeed deed) {
		return [deed](const std::string &idName, std::int32_t times) { CountDeed(deed, 0, idName, times); };
	};
	// Dropping the old subscriptions first leaves one for each kind of deed, however often quests
	// are loaded.
	deedSubscriptions.clear();
	deedSubscriptions.push_back(TileContent::placeTileListener.Listen(byTile(QuestDeed::Place)));
	deedSubscriptions.push_back(TileContent::destroyTileListener.Listen(byTile(QuestDeed::Break)));
	deedSubscriptions.push_back(TileContent::harvestTileListener.Listen(byTile(QuestDeed::Harvest)));
	deedSubscriptions.push_back(EntityContent::killEntityListener.Listen(byName(QuestDeed::Kill)));
	deedSubscriptions.push_back(ItemContent::craftItemListener.Listen(byName(QuestDeed::Craft)));
}

// ---- Drawing

// Draws a row at random; none if the player has yet to defeat one of the creatures that it asks for.
template<class Row> const Row *TryDrawRow(const std::vector<Row> &rows, TolvarenRandom &random) {
	if (rows.empty())
		return nullptr;
	const Row &row = rows[random.NextInt(0, static_cast<std::int32_t>(rows.size()))];
	// A row without such creatures passes, since all_of is true for an empty list. A locked row
	// gives null here instead of another draw; RefreshQuest does the repeating.
	return std::ranges::all_of(row.defeatedEntityCheck, EntityContent::IsDefeated) ? &row : nullptr;
}

std::optional<QuestItem> TryDrawKillQuest(TolvarenRandom &random) {
	const auto *row = TryDrawRow(EntityContent::GetDailyKillEntityQuestData(), random);
	if (!row)
		return {};
	return QuestItem{.deed = QuestDeed::Kill,
		.targetIdName = row->entityIdName,
		.amount = random.NextInt(row->killCount),
		.elementalRuneReward = random.NextInt(row->elementalRuneReward)};
}

QuestDeed DrawTileDeed(const TileContent::TileQuestData &row, TolvarenRandom &random) {
	if (row.harvest)
		return QuestDeed::Harvest;
	// If the two flags are equal, chance decides evenly between placing and breaking; otherwise
	// the flag that is set does. Harvest rows never get this far.
	const bool isPlacing = row.canPlace == row.canBreak ? random.NextInt(0, 2) == 1 : row.canPlace;
	return isPlacing ? QuestDeed::Place : QuestDeed::Break;
}

std::optional<QuestItem> TryDrawTileQuest(std::int32_t layer, TolvarenRandom &random) {
	const auto *row = TryDrawRow(Assets::GetTileContent(layer).GetDailyTileQuestData(), random);
	if (!row)
		return {};
	return QuestItem{.deed = DrawTileDeed(*row, random),
		.tileLayer = layer,
		.targetIdName = row->tileIdName,
		.amount = random.NextInt(row->maxCount),
		.elementalRuneReward = random.NextInt(row->elementalRuneReward)};
}

} // namespace

void DailyQuests::LoadQuestContent() {
	for (std::size_t slot = 0; slot < slotCount; slot++) {
		const std::shared_ptr<TagCompound> &saved = Progress::dailyQuestSaves[slot];
		dailyQuestItems[slot] = saved ? QuestItem::Read(*saved) : std::nullopt;
	}
	// Comes after the slots are filled, so deeds count towards the restored quests.
	ListenToDeeds();
}

void DailyQuests::RefreshDailyQuestOnRequestedNTP() {
	for (std::size_t slot = 0; slot < slotCount; slot++)
		if (!dailyQuestItems[slot] || dailyQuestItems[slot]->CanRefresh())
			RefreshQuest(slot);
}

void DailyQuests::RefreshQuest(std::size_t slot) {
	constexpr int tries = 11;
	constexpr TimeSpan timeIsStaleAfter = TimeSpan::FromHours(4);

	std::optional<QuestItem> &quest = dailyQuestItems.at(slot);
	// Emptied before the draw, so the old quest cannot block a new one with the same target. If a
	// return below is taken, the slot stays empty and the next refresh tries it again.
	quest.reset();
	const NetworkTime::ReceivedTime time = NetworkTime::GetReceivedTime();
	// A default utc means that no time has been received. The age is measured on the device's
	// clock: a time received at 10:00 is refused from 14:00 on.
	if (time.utc == DateTime() || DateTime::Now() - time.onDevice >= timeIsStaleAfter)
		return;

	TolvarenRandom random(static_cast<std::int32_t>(std::random_device()()));
	// A single draw often gives nothing, because of the source without quests, a locked row or a
	// target already in use.
	for (int i = 0; i < tries && !quest; i++)
		quest = TryDrawQuest(random);
	if (!quest)
		return;
	// Taken from the network time, not from the device's clock.
	quest->createdTime = time.utc;
	StoreQuestSlots();
	Progress::SaveGameData();
	onDailyQuestUpdated.Raise();
}

std::optional<QuestItem> DailyQuests::TryDrawQuest(TolvarenRandom &random) {
	// Five equally likely sources: the three tile layers, creatures, and items, which have no quests so far.
	constexpr std::int32_t creatures = 3, items = 4;
	// The upper bound is exclusive, so this gives 0 to 4; 0 to 2 serve directly as the tile layer.
	const std::int32_t source = random.NextInt(0, items + 1);
	if (source == items)
		return {};
	const std::optional<QuestItem> drawn =
		source == creatures ? TryDrawKillQuest(random) : TryDrawTileQuest(source, random);
	// A completed quest does not block its target, so the same one may be drawn again.
	const auto isInTheWay = [&drawn](const std::optional<QuestItem> &quest) {
		return quest && !quest->completed && quest->HasSameTarget(*drawn);
	};
	// drawn must be tested first, because isInTheWay dereferences it.
	return drawn && std::ranges::none_of(dailyQuestItems, isInTheWay) ? drawn : std::nullopt;
}

} // namespace tolvaren
