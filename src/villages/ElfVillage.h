#pragma once

#include "foundation/Guid.h"
#include "foundation/Types.h"
#include "villages/ElfVillagerData.h"
#include "villages/VillageHouses.h"

#include <optional>
#include <span>

namespace tolvaren {

class CombatEntity;
class IDataContainer;
class VillageWorldComponent;

// The village around one statue. While the ground around the statue is clear, the village claims land, finds houses on
// it, and attracts villagers, whom it tells where to spend the night. All of this happens on the host: a guest knows
// only how the statue looks.
class ElfVillage {
public:
	static constexpr std::int32_t highestLevel = 1;

	ElfVillage(World &world, Vector2Int position) : position(position), houses(world), _world(world) {}

	const Vector2Int position;          // of its statue; identifies the village
	bool currentlyValid = false;        // nothing solid was near the statue at the last check
	std::int32_t level = 0;             // 0 until it has land
	OrderedSet<Vector2Int> claimedTile; // filled by VillageWorldComponent
	VillageHouses houses;
	UnsafeDictionary<Guid, ElfVillagerData> villagers;

	// ---- Its growth

	// Call it in every step while a player is near.
	void FixedUpdate();
	bool ValidateSurrounding();
	// False at the highest level, or when another village has some of the land.
	bool UpgradeClaim();
	void ShowUpgrade() const;
	std::int32_t GetMaxVillagers() const;
	void SpawnVillager(Vector2 place);
	void EntityJoinVillage(CombatEntity &creature);

	// ---- What it tells its villagers. Ask only for a creature that is one of them.

	// Where the villager has to go: at night to its house, or back to the village if it has no house. None by day, and
	// once it has arrived.
	std::optional<Vector2Int> GetLongWayGoal(const CombatEntity &villager) const;
	// At night: whether the villager has no house, or is outside of its house and `way` (last cell first) leads
	// elsewhere. If `way` leads to the house instead, the villager keeps that house for ten seconds.
	bool NeedsAnotherWay(const CombatEntity &villager, std::span<const Vector2Int> way);
	// Returns `goal`, changed so that a strolling villager stays in its house at night and near the village by day.
	Vector2Int GetWanderingTarget(const CombatEntity &villager, Vector2Int goal) const;

	// ---- Saves and messages

	void Save(TagCompound &data) const;
	void Read(const TagCompound &data);
	// After loading: limits the saved time-outs, which may refer to the clock of another run of the program.
	void ResumeTimeouts();
	// Writes how the statue looks.
	void WriteShallowSyncronize(IDataContainer &message) const;
	void ReadShallowSyncronize(IDataContainer &message);

private:
	VillageWorldComponent &Villages() const;
	void LookAfterVillagers();
	void AssignHouse(ElfVillagerData &villager, Vector2Int cell) const;
	void AttractVillager();
	const VillageHouses::Floor *FindHome(const CombatEntity &villager) const;

	World &_world;
};

} // namespace tolvaren
