#pragma once

#include "foundation/MinMax.h"
#include "foundation/containers/UnsafeDictionary.h"
#include "model/ContentLoader.h"
#include "model/actors/Entity.h"
#include "model/actors/EntitySpawnData.h"

namespace tolvaren {

class TolvarenRandom;

// All kinds of entities, the rules for natural spawns, and the kinds that this device's player has defeated (not as a
// guest).
class EntityContent : public ContentTable<EntityContent, Entity> {
public:
	// A possible daily quest.
	struct KillEntityQuestData {
		std::string entityIdName;
		MinMax<std::int32_t> killCount;
		MinMax<std::int32_t> elementalRuneReward;
		std::vector<std::string> defeatedEntityCheck = {}; // creatures that the player must have defeated
	};

	EntityContent() : ContentTable("entity") {}

	static const Entity &GetEntity(std::int32_t id) { return At(id); }
	static const Entity &GetEntity(std::string_view idName) { return At(idName); }

	// Call this from OnLoadPhaseOne. Throws if the name is taken or onSpawnAction is missing.
	static void AddEntitySpawnData(EntitySpawnData spawnData);
	static bool EntitySpawnDataContainsKey(std::string_view spawnName);
	static const EntitySpawnData &GetEntitySpawnData(std::string_view spawnName);
	static const EntitySpawnData &GetRandomEntitySpawnData(TolvarenRandom &random);
	static const std::vector<std::unique_ptr<EntitySpawnData>> &GetEntitySpawnDataAssets();

	static bool IsDefeated(std::string_view idName);
	// Also saves the list of defeated kinds, without waiting for the disk.
	static void RegisterDefeatedEntity(const std::string &idName);

	// Raised with the creature's key and how many of them this device's player has just killed.
	static inline Event<const std::string &, std::int32_t> killEntityListener;
	static void CallKillEntity(const std::string &idName, std::int32_t amount) {
		killEntityListener.Raise(idName, amount);
	}

	// Throws for an unknown entityIdName.
	static void RegisterDailyQuest(KillEntityQuestData row);
	static const std::vector<KillEntityQuestData> &GetDailyKillEntityQuestData();

	void PreLoadSetup() override;

private:
	OrderedSet<std::string> _defeatedEntity;
	std::vector<std::unique_ptr<EntitySpawnData>> _entitySpawnAssets;
	UnsafeDictionary<std::string, std::int32_t> _entitySpawnAssetKeys;
	std::vector<KillEntityQuestData> _dailyKillEntityQuestData;
};

} // namespace tolvaren
