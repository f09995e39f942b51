#pragma once

#include "entities/PersistentEntityType.h"
#include "foundation/Utility.h"
#include "model/actors/FamilyId.h"
#include "model/items/LootTable.h"

#include <functional>
#include <optional>
#include <string_view>

namespace tolvaren {

class BatchTextureAtlas;
class CombatEntity;
class Entity;

enum class SpawnTime { Night, Day, Always };

struct SpawnRule {
	SpawnTime time = SpawnTime::Night;
	float chance = 100;             // percent
	float distance = 0;             // least distance from the middle of the map
	std::string_view biome = {};    // only in this biome
	std::string_view after = {};    // only after this boss has been defeated
	float (*chanceNow)() = nullptr; // in place of `chance`

	// Called while content is loaded.
	void Register(const Entity &kind) const;
};

// The values of one kind of creature.
struct CreatureValues {
	std::int32_t health = 10;
	float defense = 0;
	float knockback = 1;        // multiplies each knock that it gets
	float knockDropoff = 0.75f; // the share of a knock that is left after a step
	float speed = 0;
	std::optional<float> speedBonus = {}; // up to that much is added at random

	Vector2 collider = Utility::humanoidColliderSize;
	Vector2 hitbox = Utility::entityHumanoidHitboxSize;
	Vector2 hitboxOffset = {};
	bool passesTiles = false;

	std::string_view family = FamilyId::beast; // may be none
	PersistentEntityType persistType = PersistentEntityType::None;
	bool autoDespawn = true; // vanishes when far from all players
	float imunityFrames = 0; // seconds of immunity after a hit

	std::string_view picture = {}; // a file in the folder of entities; empty: "s_KEY_entity"
	std::int32_t cellSize = 16;
	std::string_view killSound = "kill";
	std::optional<MinMax<Color32>> killColors = {}; // of the debris when it dies

	std::optional<SpawnRule> spawn = {};
	std::vector<LootTable::LootRow> loot = {};
	std::optional<LootTable::LootExperience> experience = {};

	// Adds the controllers to each new creature. Their order is part of the protocol.
	std::function<void(CombatEntity &)> ai = {};
	// Called on the host, for what the creature leaves behind besides loot.
	void (*onDeath)(CombatEntity &) = nullptr;

	// Call these while content is loaded. A kind that drops nothing has no loot table.
	const BatchTextureAtlas &LoadPicture(const std::string &key) const;
	const LootTable *CreateLootTable(const std::string &key) const;
};

} // namespace tolvaren
