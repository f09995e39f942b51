/*
 * Turns the values of a creature kind into content: its spawn data, its picture atlas and its loot
 * table.
 */
#include "entities/combat/CreatureValues.h"

#include "entities/WorldEntity.h"
#include "model/Assets.h"
#include "model/actors/EntityContent.h"
#include "model/world/BiomeContent.h"
#include "render/PictureAssets.h"
#include "world/World.h"

namespace tolvaren {

void SpawnRule::Register(const Entity &kind) const {
	// Each flag rules out only the opposite time: Night gives false for day and true for night,
	// and Always gives true for both.
	EntitySpawnData data{.spawnName = "single_" + kind.idName,
		.spawnChance = chance,
		.conditions = {.spawnOnDay = time != SpawnTime::Night, .spawnOnNight = time != SpawnTime::Day},
		.minimumDistanceFromSpawn = distance};
	// Copies the id, so the stored action holds no reference to `kind` or to this rule.
	data.onSpawnAction = [id = kind.id](int x, int y) {
		World::MainEntity().ServerQueueSpawnEntityRegistered(id, CenterOf({x, y}), 1);
	};
	if (chanceNow) {
		data.useDelegateSpawnChance = true;
		data.onSpawnChanceAction = [now = chanceNow](int, int) { return now(); };
	}
	// An empty name is not looked up and adds no condition.
	if (!biome.empty())
		data.conditions.biomeCheck.Add(BiomeContent::GetID(biome));
	if (!after.empty())
		data.conditions.defeatedEntityCheck.Add(EntityContent::GetEntity(after).idName);
	EntityContent::AddEntitySpawnData(std::move(data));
}

const BatchTextureAtlas &CreatureValues::LoadPicture(const std::string &key) const {
	// For the key "slime", the default file is "s_slime_entity".
	const std::string file = picture.empty() ? "s_" + key + "_entity" : std::string(picture);
	return PictureAssets::LoadTextureAtlas(Assets::entityAssetResourceDirectory + file, cellSize);
}

const LootTable *CreatureValues::CreateLootTable(const std::string &key) const {
	// Experience alone is enough to need a table.
	if (loot.empty() && !experience)
		return nullptr;
	LootTable &table = LootTable::Create("entity_" + key);
	for (const LootTable::LootRow &row : loot)
		table.AddLootItem(row);
	if (experience)
		table.AddExperience(*experience);
	return &table;
}

} // namespace tolvaren
