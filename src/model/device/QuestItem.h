#pragma once

#include "foundation/DateTime.h"

#include <cstdint>
#include <optional>
#include <string>

namespace tolvaren {

class TagCompound;

// What a quest asks for. Place, Break and Harvest are about tiles; their values are saved.
enum class QuestDeed : std::uint8_t { Place, Break, Harvest, Kill, Craft };

// A daily quest about one kind of tile, creature or item.
struct QuestItem {
	QuestDeed deed = QuestDeed::Kill;
	std::int32_t tileLayer = 0; // 0 for creatures and items
	std::string targetIdName = {};
	std::int32_t amount = 0;
	std::int32_t currentAmount = 0;
	std::int32_t elementalRuneReward = 0;
	DateTime createdTime = {}; // by the network's clock
	bool completed = false;    // done, and the runes are paid

	bool IsAboutTiles() const { return deed < QuestDeed::Kill; }
	// Compares the targets, not what is to be done to them. A grass floor and a grass block differ.
	bool HasSameTarget(const QuestItem &other) const;
	// "Defeat Skeleton x8"
	std::string Title() const;

	// Whether the player may drop the quest: when the last received network time is over a day after createdTime, or
	// over a minute before it. False until a time has been received.
	bool CanTrash() const;
	bool CanRefresh() const { return completed && CanTrash(); }

	void Save(TagCompound &tag) const;
	// None for an empty compound, and for an unknown target.
	static std::optional<QuestItem> Read(const TagCompound &tag);

	bool operator==(const QuestItem &) const = default;
};

} // namespace tolvaren
