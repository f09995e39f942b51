#pragma once

#include "foundation/Types.h"
#include "model/device/QuestItem.h"

#include <array>
#include <optional>

namespace tolvaren {

class TolvarenRandom;

// The quests of this device's player. They count what that player does in any world, also as a guest. New ones come
// only with the network's time, so that turning the device's clock earns nothing.
class DailyQuests {
public:
	static constexpr std::size_t slotCount = 3;

	static inline std::array<std::optional<QuestItem>, slotCount> dailyQuestItems;
	// Raised when a quest is new, has progressed or is done.
	static inline Event<> onDailyQuestUpdated;

	// Restores the saved quests and starts to count. Call it once the content is loaded.
	static void LoadQuestContent();

	// Fills the empty slots, and replaces the quests that are done and may be dropped (see QuestItem::CanTrash).
	static void RefreshDailyQuestOnRequestedNTP();
	// Replaces the slot's quest, without paying for it. When no new one can be made, the slot stays empty, but the file
	// keeps the old quest until quests are saved again.
	static void RefreshQuest(std::size_t slot);

	// One try to make a quest that the player can do, with another target than the unfinished quests. Often gives none.
	// Does not set createdTime.
	static std::optional<QuestItem> TryDrawQuest(TolvarenRandom &random);
};

} // namespace tolvaren
