#pragma once

#include "content/ItemData.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace tolvaren {

struct ItemInfo;
class TolvarenRandom;

// What something leaves behind: groups of items, each dropped with a chance, and experience.
// Content builds its tables while it loads; the registry keeps each under a key that begins with its
// owner's kind, such as "tile_anvil_object":
//     LootTable::Create("tile_anvil_object").AddLootItem("anvil", 1, 1).AddExperience(1, 3, 1, 2);
class LootTable {
public:
	struct LootItem {
		ItemData data;
		std::int32_t minDrop = 1;
		std::int32_t maxDrop = 1; // included
		bool scatterDrop = false; // as several smaller stacks
		std::int32_t scatterDropMin = 1;
		std::int32_t scatterDropMax = 1; // included
	};

	// Items that drop together, chance times out of outOfChance.
	struct LootItemGroup {
		std::int32_t chance = 1;
		std::int32_t outOfChance = 1;
		std::vector<LootItem> dropItems;

		// Both throw when a value makes no sense.
		LootItemGroup &AddDropItem(std::string_view item, std::int32_t minDrop, std::int32_t maxDrop,
			bool scatterDrop = false, std::int32_t scatterDropMin = 1, std::int32_t scatterDropMax = 1);
		LootItemGroup &SetGroupChance(std::int32_t chance, std::int32_t outOfChance);
	};

	struct LootExperience {
		std::int32_t chance = 1;
		std::int32_t outOfChance = 1;
		std::int32_t minExperience = 0;
		std::int32_t maxExperience = 0; // excluded, unlike that of items
		bool scatterExperience = false;
		std::int32_t scatterExperienceMin = 1;
		std::int32_t scatterExperienceMax = 1; // included
	};

	std::vector<LootItemGroup> dropGroups;
	std::vector<LootExperience> experienceItems;

	// A new empty table, registered under the key; a used key throws.
	static LootTable &Create(const std::string &lootKey);

	LootTable &AddLootItem(std::string_view item, std::int32_t minDrop, std::int32_t maxDrop, bool scatterDrop = false,
		std::int32_t scatterDropMin = 1, std::int32_t scatterDropMax = 1, std::int32_t dropChance = 1,
		std::int32_t dropOutOfChance = 1);
	LootTable &AddLootGroup(LootItemGroup group);
	LootTable &AddExperience(std::int32_t minExperience, std::int32_t maxExperience, std::int32_t chance,
		std::int32_t outOfChance, bool scatter = false, std::int32_t scatterMin = 1, std::int32_t scatterMax = 1);

	// Both add what a roll gives to the list.
	void GetLootItemInfo(std::vector<ItemInfo> &drops, TolvarenRandom &random) const;
	void GetExperience(std::vector<std::int32_t> &experiences, TolvarenRandom &random) const;
};

} // namespace tolvaren
