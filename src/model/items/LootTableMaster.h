#pragma once

#include "model/actors/CallerWorld.h"
#include "model/items/LootTable.h"

#include <memory>
#include <unordered_map>

namespace tolvaren {

class LootTableMaster {
public:
	LootTableMaster();
	~LootTableMaster();
	LootTableMaster(const LootTableMaster &) = delete;
	LootTableMaster &operator=(const LootTableMaster &) = delete;

	// None for an unknown key.
	static LootTable *GetLootTable(const std::string &key);
	// Throws if the key has a table already.
	static LootTable &SetLootTable(const std::string &key, std::unique_ptr<LootTable> table);

	// A copy of the caller, with a tag that tells a plant to drop nothing when it grows. Not for callers of type
	// PlayerByGuid, because the GUID is not copied.
	static CallerWorld CreateIgnoreDropCaller(const CallerWorld &caller, bool syncCallerTag);

private:
	static LootTableMaster &Instance();

	std::shared_ptr<TagCompound> _ignoreDropCompound;
	std::unordered_map<std::string, std::unique_ptr<LootTable>> _lootTables;
};

} // namespace tolvaren
