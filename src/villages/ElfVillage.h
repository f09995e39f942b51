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

// The village around one statue. While the ground around that is clear it claims its land, finds houses on it, and
// gets a villager for every twenty cells of their floors; it tells each where to spend the night. All of that is the
// host's: a guest knows only how the statue looks.
class ElfVillage {
public:
	static constexpr std::int32_t highestLevel = 1;

	ElfVillage(World &world, Vector2Int position) : position(position), houses(world), _world(world) {}

	const Vector2Int position;          // of its statue, and its name
	bool currentlyValid = false;        // nothing solid is near the statue
	std::int32_t level = 0;             // 0 until it has land
	OrderedSet<Vector2Int> claimedTile; // kept by the component
	VillageHouses houses;
	UnsafeDictionary<Guid, ElfVillagerData> villagers;

	// ---- Its growth

	// While a player is near.
	void FixedUpdate();
	bool ValidateSurrounding();
	// To the next level. False when some of that land is another village's.
	bool UpgradeClaim();
	void ShowUpgrade() const;
	std::int32_t GetMaxVillagers() const;
	void SpawnVillager(Vector2 place);
	void EntityJoinVillage(CombatEntity &creature);

	// ---- What it tells its villagers; each of these is asked only for one of them

	// Where it has to go now, however far that is: home, at night.
	std::optional<Vector2Int> GetLongWayGoal(const CombatEntity &villager) const;
	// Whether the way that it has, whose end comes first, is of no use. Then it is to make for the statue.
	bool NeedsAnotherWay(const CombatEntity &villager, std::span<const Vector2Int> way);
	// In place of the goal that it has thought of: indoors at night, and by day not too far out.
	Vector2Int GetWanderingTarget(const CombatEntity &villager, Vector2Int goal) const;

	// ---- Saves and messages

	void Save(TagCompound &data) const;
	void Read(const TagCompound &data);
	// The saved times are those of another run of the program.
	void ResumeTimeouts();
	// How the statue looks.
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
