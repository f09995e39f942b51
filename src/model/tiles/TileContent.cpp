/*
 * Keeps the natural spawn rules in one list for all layers, while daily quests belong to the
 * content of one layer.
 */
#include "model/tiles/TileContent.h"

namespace tolvaren {

namespace {

std::vector<TileContent::TileRandomSpawnData> tileRandomSpawnData;

} // namespace

void TileContent::RegisterTileRandomSpawnData(TileRandomSpawnData spawnData) {
	// An empty function would otherwise fail only when a spawn is tried.
	if (!spawnData.onSpawnMethod)
		throw Error("A tile cannot spawn without its onSpawnMethod: " + spawnData.spawnName);
	tileRandomSpawnData.push_back(std::move(spawnData));
}

const std::vector<TileContent::TileRandomSpawnData> &TileContent::GetTileRandomSpawnData() {
	return tileRandomSpawnData;
}

void TileContent::ClearTileRandomSpawnData() {
	tileRandomSpawnData.clear();
}

void TileContent::RegisterDailyQuest(TileQuestData row) {
	// Called only to throw for an unknown key, before the row is stored.
	FindID(row.tileIdName);
	_dailyTileQuestData.push_back(std::move(row));
}

} // namespace tolvaren
