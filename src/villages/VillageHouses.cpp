/*
 * Finds the houses of a village and keeps them in two maps: the floor of each house, and the house
 * of each floor cell. Survey searches and judges the room around a cell without changing either
 * map. Record fills both, for new, rechecked and loaded houses alike, while a house that fails its
 * recheck leaves both.
 */
#include "villages/VillageHouses.h"

#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "io/TagCompound.h"
#include "villages/VillageTiles.h"
#include "world/Pathfinder.h"

namespace tolvaren {

namespace {

constexpr int minHouseClaims = 11, maxHouseClaims = 80;
constexpr int houseLightReach = 4;
constexpr int wallsForEachDoor = 3;

bool IsValidHousing(const World &world, const Pathfinder::Room &room) {
	if (room.claims.Count() < minHouseClaims)
		return false;
	for (const Vector2Int cell : room.claims)
		if (!world.Entities().IsEmitLightNeighour(cell.x, cell.y, houseLightReach))
			return false;

	OrderedSet<Vector2Int> holes;
	const int count = room.HolesCount(holes);
	for (const Vector2Int hole : holes)
		if (world.GetTileID(hole.x, hole.y, WorldTilemap::OBJECT_INDEX) != VillageTiles::door)
			return false;
	// The division rounds down: 14 walls allow at most four doors. A room without a door fails.
	return count >= 1 && count <= room.walls.Count() / wallsForEachDoor;
}

} // namespace

const VillageHouses::Floor *VillageHouses::Survey(Vector2Int house) const {
	thread_local Pathfinder::Room room;
	if (!Pathfinder::OfThisThread().SearchClaims(house, room, maxHouseClaims))
		return nullptr;
	// A house may meet its own old claims when it is surveyed again, but not those of another.
	for (const Vector2Int cell : room.claims)
		if (const Vector2Int *owner = _houseClaims.Find(cell); owner && *owner != house)
			return nullptr;
	return IsValidHousing(_world, room) ? &room.claims : nullptr;
}

void VillageHouses::Record(Vector2Int house, const Floor &floor) {
	for (const Vector2Int cell : floor)
		_houseClaims.AddNew(cell, house);
	_houses.Add(house, floor);
}

bool VillageHouses::CreateHousing(Vector2Int cell) {
	const Floor *floor = _houseClaims.ContainsKey(cell) ? nullptr : Survey(cell);
	if (floor)
		Record(cell, *floor);
	return floor != nullptr;
}

void VillageHouses::ValidateHousing(Vector2Int house) {
	// Surveys before the old claims go. The result lies in Survey's own room, not in _houses, so
	// the removals below leave it intact.
	const Floor *floor = Survey(house);
	for (const Vector2Int cell : _houses.At(house))
		_houseClaims.Remove(cell);
	if (floor)
		Record(house, *floor);
	else
		_houses.Remove(house);
}

void VillageHouses::Save(TagCompound &data) const {
	data.SetSerialize("houseClaims", _houseClaims);
	data.SetSerialize("houses", _houses);
}

// Derives the claims from the houses instead of reading them, so that the two cannot disagree.
void VillageHouses::Read(const TagCompound &data) {
	for (const auto &[house, floor] : data.GetDeserialize<decltype(_houses)>("houses")) {
		const auto isInside = [this](Vector2Int cell) { return _world.WithinBounds(cell.x, cell.y); };
		// The key has to be floor itself, because a survey starts there and counts that cell
		// first.
		if (!floor.Contains(house) || !std::ranges::all_of(floor, isInside))
			throw OutOfRangeError(Format("The saved house at {0}, {1} is damaged", house.x, house.y));
		Record(house, floor);
	}
}

} // namespace tolvaren
