/*
 * Keeps the loot tables by key and owns them. The static methods work on the LootTableMaster
 * constructed last, reached through a pointer shared in this file, so one has to exist before they
 * are called or they throw.
 */
#include "model/items/LootTableMaster.h"

#include "foundation/Errors.h"
#include "io/TagCompound.h"

namespace tolvaren {

namespace {

LootTableMaster *activeLootTables = nullptr;

} // namespace

LootTableMaster::LootTableMaster() : _ignoreDropCompound(std::make_shared<TagCompound>()) {
	_ignoreDropCompound->SetSerialize("ignore_drop", true);
	activeLootTables = this;
}

LootTableMaster::~LootTableMaster() {
	// A newer object may have taken over already, and its pointer has to survive the end of this
	// one.
	if (activeLootTables == this)
		activeLootTables = nullptr;
}

LootTableMaster &LootTableMaster::Instance() {
	if (!activeLootTables)
		throw Error("No content was loaded yet!");
	return *activeLootTables;
}

LootTable *LootTableMaster::GetLootTable(const std::string &key) {
	const auto &tables = Instance()._lootTables;
	const auto found = tables.find(key);
	return found == tables.end() ? nullptr : found->second.get();
}

LootTable &LootTableMaster::SetLootTable(const std::string &key, std::unique_ptr<LootTable> table) {
	if (!table)
		throw Error("Value cannot be null!");
	// For a known key the old table stays in place. The map holds pointers, so the returned
	// reference stays valid when the map grows.
	const auto [place, isNew] = Instance()._lootTables.try_emplace(key, std::move(table));
	if (!isNew)
		throw DuplicateKeyError("Loot table already contains " + key);
	return *place->second;
}

CallerWorld LootTableMaster::CreateIgnoreDropCaller(const CallerWorld &caller, bool syncCallerTag) {
	// Every such caller gets the one compound made in the constructor, not a new one.
	return {caller.callerType, caller.callerId, Instance()._ignoreDropCompound, syncCallerTag};
}

} // namespace tolvaren
