#pragma once

#include "model/items/ItemData.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace tolvaren {

struct ItemInfo;
class TolvarenRandom;

// What something drops or a treasure chest holds: groups of items, each with a chance. This example gives two to four
// berries, and gold once in 200 times:
//     LootTable::Create("tile_bush").AddLootItem({"berry", 2, 4}).AddLootItem({"gold_ore", 1, 1, 1, 200});
class LootTable {
public:
	struct LootItem {
		ItemData data;
		std::int32_t minDrop = 1;
		std::int32_t maxDrop = 1;        // included
		std::int32_t scatterDropMin = 0; // size of the stacks into which the drop splits; 0 for a single stack
		std::int32_t scatterDropMax = 0; // included
	};

	// Items that drop together, `chance` times in `outOfChance`.
	struct LootItemGroup {
		std::int32_t chance = 1;
		std::int32_t outOfChance = 1;
		std::vector<LootItem> dropItems;

		// Both throw for a value out of range.
		LootItemGroup &AddDropItem(std::string_view item, std::int32_t minDrop, std::int32_t maxDrop,
			std::int32_t scatterDropMin = 0, std::int32_t scatterDropMax = 0);
		LootItemGroup &SetGroupChance(std::int32_t chance, std::int32_t outOfChance);
	};

	// A single item with a chance of its own.
	struct LootRow {
		std::string_view item;
		std::int32_t minDrop = 1;
		std::int32_t maxDrop = 1;
		std::int32_t chance = 1;
		std::int32_t outOfChance = 1;
		std::int32_t scatterDropMin = 0;
		std::int32_t scatterDropMax = 0;
	};

	struct LootExperience {
		std::int32_t minExperience = 0;
		std::int32_t maxExperience = 0;        // exclusive, unlike maxDrop
		std::int32_t scatterExperienceMin = 0; // size of the orbs into which it splits; 0 for a single orb
		std::int32_t scatterExperienceMax = 0; // included
		std::int32_t chance = 1;
		std::int32_t outOfChance = 1;
	};

	std::vector<LootItemGroup> dropGroups;
	std::vector<LootExperience> experienceItems;

	// Registers a new table. Throws if the key has one already.
	static LootTable &Create(const std::string &lootKey);

	LootTable &AddLootItem(const LootRow &row);
	LootTable &AddLootGroup(LootItemGroup group);
	LootTable &AddExperience(const LootExperience &experience);

	// Both pick at random what drops, and append it.
	void GetLootItemInfo(std::vector<ItemInfo> &drops, TolvarenRandom &random) const;
	void GetExperience(std::vector<std::int32_t> &experiences, TolvarenRandom &random) const;
};

} // namespace tolvaren
