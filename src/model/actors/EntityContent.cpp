/*
 * Stores the rules for natural spawns, the rows for daily kill quests and the set of defeated
 * kinds, all in the one Instance(). Spawn rules sit in a vector, with a dictionary from name to
 * index beside it, so they can be found by name, drawn at random or listed. The defeated set is
 * loaded in PreLoadSetup and written back whenever it grows.
 */
#include "model/actors/EntityContent.h"

#include "foundation/TolvarenRandom.h"
#include "model/device/Progress.h"

namespace tolvaren {

namespace {

// Used for both saving and loading. With another key, the list in existing saves would no longer
// be found.
constexpr const char *defeatedEntityTag = "entity_content_defeated_entity";

} // namespace

void EntityContent::AddEntitySpawnData(EntitySpawnData spawnData) {
	if (!spawnData.onSpawnAction)
		throw Error("A creature cannot spawn without its onSpawnAction: " + spawnData.spawnName);
	EntityContent &content = Instance();
	// The size before push_back is the index that the new entry will get. The name is added first
	// because a taken name throws, which leaves the vector untouched, and because spawnName is
	// moved away below.
	content._entitySpawnAssetKeys.AddNew(
		spawnData.spawnName, static_cast<std::int32_t>(content._entitySpawnAssets.size()));
	// Each entry has its own allocation, so references from GetEntitySpawnData stay valid when the
	// vector grows.
	content._entitySpawnAssets.push_back(std::make_unique<EntitySpawnData>(std::move(spawnData)));
}

bool EntityContent::EntitySpawnDataContainsKey(std::string_view spawnName) {
	return Instance()._entitySpawnAssetKeys.ContainsKey(spawnName);
}

const EntitySpawnData &EntityContent::GetEntitySpawnData(std::string_view spawnName) {
	return *Instance()._entitySpawnAssets[Instance()._entitySpawnAssetKeys.At(spawnName)];
}

const EntitySpawnData &EntityContent::GetRandomEntitySpawnData(TolvarenRandom &random) {
	const auto &all = Instance()._entitySpawnAssets;
	// The upper bound is exclusive: with 3 entries the index is 0, 1 or 2.
	return *all.at(random.NextInt(0, static_cast<std::int32_t>(all.size())));
}

const std::vector<std::unique_ptr<EntitySpawnData>> &EntityContent::GetEntitySpawnDataAssets() {
	return Instance()._entitySpawnAssets;
}

bool EntityContent::IsDefeated(std::string_view idName) {
	return Instance()._defeatedEntity.Contains(idName);
}

void EntityContent::RegisterDefeatedEntity(const std::string &idName) {
	EntityContent &content = Instance();
	// Only the first defeat of a kind changes the set, so later ones cause no save.
	if (content._defeatedEntity.Add(idName))
		Progress::SetOtherGameData(defeatedEntityTag, content._defeatedEntity);
}

void EntityContent::RegisterDailyQuest(KillEntityQuestData row) {
	// This lookup throws for an unknown key before the row is stored.
	GetID(row.entityIdName);
	Instance()._dailyKillEntityQuestData.push_back(std::move(row));
}

const std::vector<EntityContent::KillEntityQuestData> &EntityContent::GetDailyKillEntityQuestData() {
	return Instance()._dailyKillEntityQuestData;
}

void EntityContent::PreLoadSetup() {
	_defeatedEntity = Progress::GetDeserializeOtherGameData<OrderedSet<std::string>>(defeatedEntityTag, {});
	ContentLoader::PreLoadSetup();
}

} // namespace tolvaren
