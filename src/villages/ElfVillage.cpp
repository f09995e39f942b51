/*
 * Grows a village around its statue step by step and tells its villagers where to go. FixedUpdate
 * now and then rechecks the ground; a village without land may then claim some, while one with
 * land looks for houses, looks after its villagers and may spawn another. Each villager's house is
 * kept in `villagers` under its persistent guid and read from there at night, so a creature must
 * join before it asks.
 */
#include "villages/ElfVillage.h"

#include "engine/Clock.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "io/IDataContainer.h"
#include "io/TagCompound.h"
#include "model/ContentId.h"
#include "model/actors/EntityContent.h"
#include "villages/ElfEntity.h"
#include "villages/VillageWorldComponent.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/tiles/CellSquare.h"

namespace tolvaren {

namespace {

// While an action is possible, a village tries it once in so many steps on average.
constexpr int surroundingOdds = 200, inspectionOdds = 600, upgradeOdds = 1000, houseSearchOdds = 100;

constexpr int statueClearance = 5;
constexpr int floorForEachVillager = 20, mostVillagers = 10;
// How long a villager keeps a house after getting or leaving it, and after NeedsAnotherWay has accepted its way there.
constexpr double houseKeptFor = 25, houseKeptOnTheWay = 10;
constexpr float strollRadius = 15;

const ContentId<EntityContent> elfKind{"elf"};

Vector2Int CellOf(const CombatEntity &villager) {
	return World::GetWorldPositionIndex(villager.position);
}

// Moves a goal's coordinate 5 tiles towards the centre, unless the villager is near the centre or the goal is there.
int DrawnToCenter(int goal, int center, float place) {
	if (std::abs(static_cast<float>(center) - place) <= 2.5f || goal == center)
		return goal;
	return goal > center ? goal - 5 : goal + 5;
}

} // namespace

VillageWorldComponent &ElfVillage::Villages() const {
	return _world.GetComponent<VillageWorldComponent>();
}

// ---- Its growth

void ElfVillage::FixedUpdate() {
	TolvarenRandom &random = _world.Random();
	if (random.NextBool(surroundingOdds))
		ValidateSurrounding();
	if (level != 0 && !houses.All().IsEmpty() && random.NextBool(inspectionOdds))
		houses.ValidateHousing(Utility::GetRandomKeyElement(random, houses.All()));
	// While something solid stands near the statue, the village gains nothing and gives no
	// villager another house. Only the checks above go on, and the first can end this state.
	if (!currentlyValid)
		return;
	if (level == 0) {
		// The last check may be many steps old, so the ground is checked again first.
		if (random.NextBool(upgradeOdds) && ValidateSurrounding())
			UpgradeClaim();
		return;
	}

	if (houses.Claims().Count() < level * 600 + 200 && random.NextBool(houseSearchOdds))
		houses.CreateHousing(Utility::GetRandomElement(random, claimedTile));
	LookAfterVillagers();
	AttractVillager();
}

bool ElfVillage::ValidateSurrounding() {
	currentlyValid = !_world.Entities().IsHasColliderNeighbour(position.x, position.y, statueClearance);
	Villages().AnnounceLook(*this);
	return currentlyValid;
}

bool ElfVillage::UpgradeClaim() {
	// From level 0 the claim reaches 10 + 25 = 35 cells to each side, a square of 71 by 71.
	if (level >= highestLevel || !Villages().TryClaim(*this, CellSquare(position, (level + 1) * 10 + 25)))
		return false;
	level++;
	ShowUpgrade();
	ValidateSurrounding();
	Villages().AnnounceUpgrade(*this);
	return true;
}

void ElfVillage::ShowUpgrade() const {
	if (_world.IsSceneReady())
		_world.ShakeCamera(Format("elf_village_({0}, {1})", position.x, position.y), CenterOf(position), 1, 1);
}

std::int32_t ElfVillage::GetMaxVillagers() const {
	return std::min(houses.Claims().Count() / floorForEachVillager, mostVillagers);
}

// The fuller the village, the longer the next villager takes: from 6 to 25 minutes on average.
void ElfVillage::AttractVillager() {
	const std::int32_t most = GetMaxVillagers();
	if (villagers.Count() >= most)
		return;
	const float percent = Utility::Percentage(static_cast<float>(villagers.Count()), 0, static_cast<float>(most));
	// With room for four, none or one villager (up to 25 percent) gives 17500 steps, and two or
	// three give 38500. The return above keeps `most` from being 0 here.
	const float steps = percent <= 25 ? 17500 : percent <= 75 ? 38500 : 75000;
	// The upper bound keeps the odds within an int32 for the cast below, however large the
	// multiplier.
	const float odds = std::clamp(steps * _world.Entities().spawnCycleChanceMultiplier, 0.f, 1e9f);
	TolvarenRandom &random = _world.Random();
	if (random.NextBool(static_cast<std::int32_t>(odds)) && ValidateSurrounding())
		SpawnVillager(_world.ClampToMap(
			CenterOf(position) + Vector2{random.NextFloat(-3.5f, 3.5f), random.NextFloat(-3.5f, 3.5f)}));
}

void ElfVillage::SpawnVillager(Vector2 place) {
	auto &elf = dynamic_cast<ElfEntity &>(*_world.Entities().ServerQueueSpawnEntityRegistered(elfKind, place, 1));
	const auto gender = static_cast<ElfGender>(_world.Random().NextByte(0, 2));
	elf.SetElfProperties(gender, static_cast<ElfEntityJob>(_world.Random().NextByte(1, 4)));
	EntityJoinVillage(elf);
}

void ElfVillage::EntityJoinVillage(CombatEntity &creature) {
	creature.villagePosition = position;
	// The new entry has a time-out of 0, so the villager needn't wait before it is given a house.
	villagers.Add(creature.persistGuid, {});
}

// ---- Its villagers

void ElfVillage::LookAfterVillagers() {
	const WorldEntity &entities = _world.Entities();
	for (auto &[guid, villager] : villagers) {
		PersistentEntityData record;
		// A villager without a record is dropped; one whose record isn't active keeps its entry
		// unchanged. The key is copied for Remove, because `guid` refers into the entry that goes
		// away.
		if (!entities.TryGetPersistEntityData(guid, record))
			villagers.Remove(Guid(guid));
		else if (record.status == PersistentEntityStatus::Active)
			AssignHouse(villager, World::GetWorldPositionIndex(entities.GetEntity(record.worldId).position));
	}
}

void ElfVillage::AssignHouse(ElfVillagerData &villager, Vector2Int cell) const {
	const double now = engine::Clock::FixedTime();
	// Inside its house a villager has its time-out renewed at each look. If it leaves at 100, the
	// house stays its own until 125, unless NeedsAnotherWay moves that; then a random house,
	// perhaps the same, is drawn and kept until 150.
	if (const VillageHouses::Floor *home = houses.All().Find(villager.currentHouse); !home || !home->Contains(cell)) {
		if (villager.currentHouseTimeout > now)
			return;
		villager.currentHouse =
			houses.All().IsEmpty() ? Vector2Int{-1, -1} : Utility::GetRandomKeyElement(_world.Random(), houses.All());
	}
	villager.currentHouseTimeout = now + houseKeptFor;
}

// Null if the villager's cell is no key, be it {-1, -1} or a house that has gone.
const VillageHouses::Floor *ElfVillage::FindHome(const CombatEntity &villager) const {
	return houses.All().Find(villagers.At(villager.persistGuid).currentHouse);
}

std::optional<Vector2Int> ElfVillage::GetLongWayGoal(const CombatEntity &villager) const {
	const VillageHouses::Floor *home = FindHome(villager);
	if (_world.Time().IsDay() || (home ? *home : claimedTile).Contains(CellOf(villager)))
		return {};
	return home ? villagers.At(villager.persistGuid).currentHouse : position;
}

bool ElfVillage::NeedsAnotherWay(const CombatEntity &villager, std::span<const Vector2Int> way) {
	if (_world.Time().IsDay())
		return false;
	const VillageHouses::Floor *home = FindHome(villager);
	if (!home)
		return true;
	if (home->Contains(CellOf(villager)) || way.empty())
		return false;
	if (!home->Contains(way.front()))
		return true;
	// This sets the time-out rather than extending it: 20 remaining seconds become 10. On a longer
	// walk, asking again renews it.
	villagers.At(villager.persistGuid).currentHouseTimeout = engine::Clock::FixedTime() + houseKeptOnTheWay;
	return false;
}

Vector2Int ElfVillage::GetWanderingTarget(const CombatEntity &villager, Vector2Int goal) const {
	if (!_world.Time().IsDay()) {
		const VillageHouses::Floor *home = FindHome(villager);
		const bool wouldLeave = home && home->Contains(CellOf(villager)) && !home->Contains(goal);
		return wouldLeave ? Utility::GetRandomElement(_world.Random(), *home) : goal;
	}

	Vector2Int center = position;
	// Each house pulls the centre halfway towards itself, so later ones count more: from x = 100,
	// houses at 120 and 140 give 110 and then 125.
	for (const auto &[house, floor] : houses.All())
		center = {(center.x + house.x) / 2, (center.y + house.y) / 2};
	const Vector2 place = villager.position;
	if (Distance(place, CenterOf(center)) <= strollRadius)
		return goal;
	// The axes are treated apart. With the centre at (100, 100) and the villager at (120, 101), a
	// goal of (122, 103) becomes (117, 103).
	return {DrawnToCenter(goal.x, center.x, place.x), DrawnToCenter(goal.y, center.y, place.y)};
}

// ---- Saves and messages

void ElfVillage::Save(TagCompound &data) const {
	data.SetSerialize("level", level);
	data.SetSerialize("currently_valid", currentlyValid);
	houses.Save(data);
	data.SetSerialize("villagers", villagers);
}

void ElfVillage::Read(const TagCompound &data) {
	// claimedTile is not read here, so VillageWorldComponent has to fill it again.
	level = std::clamp(data.GetDeserialize<std::int32_t>("level"), 0, highestLevel);
	currentlyValid = data.GetDeserialize<bool>("currently_valid");
	houses.Read(data);
	villagers = data.GetDeserialize<decltype(villagers)>("villagers");
}

void ElfVillage::ResumeTimeouts() {
	// If the clock now stands at 3, a saved 5000 becomes 28, not over an hour of waiting; smaller
	// values stay.
	for (auto &[guid, villager] : villagers)
		villager.currentHouseTimeout =
			std::min(villager.currentHouseTimeout, engine::Clock::FixedTime() + houseKeptFor);
}

void ElfVillage::WriteShallowSyncronize(IDataContainer &message) const {
	message.Write(currentlyValid, level);
}

void ElfVillage::ReadShallowSyncronize(IDataContainer &message) {
	currentlyValid = message.ReadBool();
	level = std::clamp(message.ReadInt(), 0, highestLevel);
}

} // namespace tolvaren
