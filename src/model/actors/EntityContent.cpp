#include "model/actors/EntityContent.h"

#include "foundation/TolvarenRandom.h"
#include "model/Assets.h"
#include "model/device/Progress.h"

namespace tolvaren {

namespace {

constexpr MinMax<std::int32_t> killTierOne = Assets::tierOneDailyQuestReward;
constexpr MinMax<std::int32_t> killTierTwo = Assets::tierTwoDailyQuestReward;
constexpr MinMax<std::int32_t> killTierThree = Assets::tierThreeDailyQuestReward;

const EntityContent::KillEntityQuestData killQuests[] = {
	{"elf_zombie", {8, 13}, killTierOne},
	{"troll_warrior", {8, 13}, killTierOne},
	{"snowman", {8, 13}, killTierOne},
	{"mummy", {8, 13}, killTierOne},
	{"rock_golem", {5, 10}, killTierOne},
	{"ent", {8, 13}, killTierOne},
	{"ice_mage", {1, 2}, killTierTwo},
	{"executioner", {3, 5}, killTierOne},
	{"troll_archer", {8, 13}, killTierOne},
	{"skeleton", {8, 13}, killTierOne},
	{"skeleton_thrower", {8, 13}, killTierOne},
	{"chupacabra", {5, 10}, killTierOne},
	{"spider", {10, 15}, killTierOne},
	{"banshee", {2, 4}, killTierOne},
	{"merfolk", {4, 7}, killTierOne},
	{"troll_cultist", {1, 1}, killTierTwo},
	{"troll_gunner", {5, 8}, killTierTwo, {"desert_rogue"}},
	{"troll_alchemist", {5, 8}, killTierTwo, {"desert_rogue"}},
	{"mutated_elf_zombie", {2, 4}, killTierTwo, {"desert_rogue"}},
	{"troll_assasin", {5, 8}, killTierTwo, {"desert_rogue"}},
	{"ice_spirit", {2, 4}, killTierTwo, {"desert_rogue"}},
	{"venus_spitter", {5, 7}, killTierTwo, {"desert_rogue"}},
	{"dense_rock_golem", {4, 8}, killTierTwo, {"desert_rogue"}},
	{"troll_brute", {3, 6}, killTierThree, {"didedodez"}},
	{"mother_spider", {3, 6}, killTierThree, {"didedodez"}},
	{"cryoed_spider", {1, 3}, killTierThree, {"didedodez"}},
	{"symbrum_abomination", {1, 1}, killTierThree, {"didedodez"}},
	{"solar_banshee", {1, 1}, killTierThree, {"didedodez"}},
	{"solar_elemental", {1, 1}, killTierThree, {"didedodez"}},
	{"solar_golem", {1, 1}, killTierThree, {"didedodez"}},
	{"solar_spitter", {1, 1}, killTierThree, {"didedodez"}},
};

constexpr const char *defeatedEntityTag = "entity_content_defeated_entity";

} // namespace

void EntityContent::AddEntitySpawnData(EntitySpawnData spawnData) {
	if (!spawnData.onSpawnAction)
		throw Error("A creature cannot spawn without its onSpawnAction: " + spawnData.spawnName);
	EntityContent &content = Instance();
	content._entitySpawnAssetKeys.AddNew(
		spawnData.spawnName, static_cast<std::int32_t>(content._entitySpawnAssets.size()));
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
	if (content._defeatedEntity.Add(idName))
		Progress::SetOtherGameData(defeatedEntityTag, content._defeatedEntity);
}

const std::vector<EntityContent::KillEntityQuestData> &EntityContent::GetDailyKillEntityQuestData() {
	return Instance()._dailyKillEntityQuestData;
}

void EntityContent::PreLoadSetup() {
	_defeatedEntity = Progress::GetDeserializeOtherGameData<OrderedSet<std::string>>(defeatedEntityTag, {});
	ContentLoader::PreLoadSetup();
}

void EntityContent::LoadPhaseOne() {
	ContentLoader::LoadPhaseOne();
	for (const KillEntityQuestData &row : killQuests) {
		std::uint16_t id;
		if (TryGetID(row.entityIdName, id))
			_dailyKillEntityQuestData.push_back(row);
	}
}

} // namespace tolvaren
