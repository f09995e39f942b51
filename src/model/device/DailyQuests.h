#pragma once

#include "foundation/Types.h"
#include "model/device/QuestItem.h"

#include <array>
#include <optional>

namespace tolvaren {

class TolvarenRandom;

// The three quests of this device's player. They count what that player does in any world, also as a guest, and
// pay runes once. New ones come only with the network's time, so that turning the device's clock earns nothing.
//
// Main thread only.
class DailyQuests {
public:
	static constexpr std::size_t slotCount = 3;

	static inline std::array<std::optional<QuestItem>, slotCount> dailyQuestItems;
	// A quest has come, has got further or is done.
	static inline Event<> onDailyQuestUpdated;

	// Takes up the saved quests and starts to count. After the content is loaded.
	static void LoadQuestContent();

	// Fills the empty slots, and those whose quests are done and a day old.
	static void RefreshDailyQuestOnRequestedNTP();
	// Drops the quest of a slot, unpaid, for a new one. When none can be made the slot stays empty, but only until
	// the game ends: nothing is saved then.
	static void RefreshQuest(std::size_t slot);

	// One try at a quest that the player can do and has not got yet; it often fails. The quest has no date.
	static std::optional<QuestItem> TryDrawQuest(TolvarenRandom &random);
};

} // namespace tolvaren
