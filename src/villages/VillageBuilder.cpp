/*
 * Builds a village into the map tile by tile, and later fills it with elves or ruins it.
 * CreateVillage starts with the statue, by whose cell the village is found, and goes on to the
 * plaza, roads, houses and torches. _roads and _houseFloors record the ground already taken, and
 * new roads and houses are tested against them. PopulateVillage and DestroyVillage look the
 * village up again and work from the houses registered with it.
 */
#include "villages/VillageBuilder.h"

#include "components/ChestWorldComponent.h"
#include "components/TileValueComponent.h"
#include "entities/WorldEntity.h"
#include "foundation/Utility.h"
#include "villages/VillageTiles.h"
#include "villages/VillageWorldComponent.h"
#include "world/Pathfinder.h"
#include "world/tiles/CellSquare.h"

namespace tolvaren {

namespace {

constexpr int onFloor = WorldTilemap::FLOOR_INDEX, onBlock = WorldTilemap::BLOCK_INDEX,
			  onObject = WorldTilemap::OBJECT_INDEX;
constexpr Vector2Int west{-1, 0}, east{1, 0}, south{0, -1}, north{0, 1};

constexpr int plazaReach = 5, housesReach = 30, torchesReach = 40;
constexpr int roadTries = 50, houseTries = 1000, roomTries = 50;
constexpr int houseDistance = 5; // no road and no other house's floor lies within this distance of a room's middle
constexpr int smallestFloor = 15, enoughFloor = 30;

Vector2Int Along(Vector2Int start, Vector2Int step, int count) {
	return {start.x + step.x * count, start.y + step.y * count};
}

bool Touches(const CellSquare &square, const OrderedSet<Vector2Int> &cells) {
	return square.Any([&](Vector2Int cell) { return cells.Contains(cell); });
}

} // namespace

ElfVillage *VillageBuilder::FindVillage() const {
	return _terrain.world.GetComponent<VillageWorldComponent>().TryGetVillage(_center);
}

void VillageBuilder::CreateVillage() {
	TolvarenRandom &random = _terrain.random;
	Set(_center, onObject, VillageTiles::statue);
	CreatePlaza();
	// FindVillage isn't checked for null, so placing the statue must already have made the
	// village. The plaza is cleared first because UpgradeClaim ends by checking for solid things
	// near the statue.
	FindVillage()->UpgradeClaim();

	for (const Vector2Int outwards : {west, north, east, south}) {
		// A road starts just outside the plaza, up to two cells to the side: from (100, 100), the
		// one going north with a draw of -1 starts at (99, 106).
		const Vector2Int start =
			Along(Along(_center, outwards, plazaReach + 1), outwards.x ? north : east, random.NextInt(-2, 3));
		if (outwards != west)
			Set(start, onFloor, VillageTiles::road);
		CreateParentRoad(start, outwards);
		ClearToStatue(start);
	}
	// If this came earlier, CheckRoad would refuse roads that pass along the plaza. From here on
	// it keeps houses off the plaza.
	for (const Vector2Int cell : CellSquare(_center, plazaReach))
		_roads.Add(cell);

	std::vector<Vector2Int> houses;
	const int wanted = random.NextInt(12, 16) + 1;
	for (int tries = 0; tries < houseTries && std::ssize(houses) < wanted; tries++) {
		const Vector2Int middle =
			_center + Vector2Int{random.NextInt(-housesReach, housesReach), random.NextInt(-housesReach, housesReach)};
		if (TryCreateHouse(middle))
			houses.push_back(middle);
	}
	ScatterTorches();
	if (ElfVillage *village = FindVillage())
		for (const Vector2Int house : houses)
			village->houses.CreateHousing(house);
}

// ---- Roads

void VillageBuilder::CreatePlaza() const {
	// The square is not cut off at the map's edge, where Clear would throw, so the centre must lie
	// at least five cells inside.
	for (const Vector2Int cell : CellSquare(_center, plazaReach)) {
		Clear(cell, {onBlock});
		if (Distance(cell, _center) > 3)
			continue;
		Set(cell, onFloor, VillageTiles::road);
		if (cell != _center)
			Clear(cell, {onObject});
	}
}

// No piece of the road runs opposite to the first one, or to the one before it.
void VillageBuilder::CreateParentRoad(Vector2Int start, Vector2Int outwards) {
	constexpr Vector2Int steps[] = {west, east, south, north};
	TolvarenRandom &random = _terrain.random;
	Vector2Int end = CreateRoad(start, outwards, random.NextInt(8, 12));
	Vector2Int heading = outwards;
	for (int tries = 0; tries < roadTries; tries++) {
		const Vector2Int step = steps[random.NextInt(0, 4)];
		if (step + outwards == Vector2Int{} || step + heading == Vector2Int{})
			continue;
		if (const int length = random.NextInt(6, 10); CheckRoad(end, step, length)) {
			end = CreateRoad(end, step, length);
			heading = step;
		}
	}
}

bool VillageBuilder::CheckRoad(Vector2Int start, Vector2Int step, int length) const {
	for (int count = 0; count < length; count++) {
		const Vector2Int cell = Along(start, step, count);
		const float fromStatue = Distance(cell, _center);
		// The first four cells may touch a road, since a new piece starts on the end of an old
		// one. So may cells within the plaza's reach, but none may come within two tiles of the
		// statue.
		if (fromStatue <= 2 ||
			(fromStatue > plazaReach && count > 3 && Touches(CellSquare(cell, 1).Within(_terrain.world), _roads)))
			return false;
	}
	return true;
}

Vector2Int VillageBuilder::CreateRoad(Vector2Int start, Vector2Int step, int length) {
	const Vector2Int side = step.x ? north : west;
	for (int count = 0; count < length; count++) {
		const Vector2Int road = Along(start, step, count);
		Set(road, onFloor, VillageTiles::road);
		_roads.Add(road);
		for (const Vector2Int cell : CellSquare(road, 1).Within(_terrain.world)) {
			Clear(cell, {onBlock});
			// The road cell is handled inside this loop because the loop skips cells off the map,
			// for which Clear would throw.
			if (cell != road)
				continue;
			Clear(road, {onObject});
			// Both torches depend on one test, or the first would rule out the second. On a
			// straight piece with no other torches near, pairs stand at cells 0, 4 and 8.
			if (!IsTorchNear(road, 3)) {
				AddStreetTorch(road + side);
				AddStreetTorch(road - side);
			}
		}
	}
	return Along(start, step, length - 1);
}

void VillageBuilder::ClearToStatue(Vector2Int from) const {
	Pathfinder::Path path;
	Pathfinder::OfThisThread().GetAstarPathfindIgnoreTile(path, CenterOf(from), CenterOf(_center), 100, 100);
	for (const Vector2Int cell : path) {
		Clear(cell, {onBlock});
		Set(cell, onFloor, VillageTiles::road);
	}
}

void VillageBuilder::ScatterTorches() {
	// The random draw comes last, so it is made only for cells that pass the other tests; another
	// order would give another world.
	for (const Vector2Int cell : CellSquare(_center, torchesReach).Within(_terrain.world))
		if (!IsTorchNear(cell, 5) && Distance(cell, _center) > plazaReach && _terrain.random.NextBool(30))
			AddStreetTorch(cell);
}

void VillageBuilder::AddStreetTorch(Vector2Int cell) {
	Set(cell, onObject, VillageTiles::torch);
	_streetTorches.Add(cell);
}

bool VillageBuilder::IsTorchNear(Vector2Int cell, int reach) const {
	const TileGrid<std::uint16_t> &objects = _terrain.world.Tilemap().Layer(onObject).tileID;
	return CellSquare(cell, reach).Within(_terrain.world).Any([&, torch = VillageTiles::torch.Id()](Vector2Int near) {
		return objects.At(near.x, near.y) == torch;
	});
}

// ---- Houses

// The floor of a house is a few rooms of three by three that overlap.
bool VillageBuilder::TryCreateHouse(Vector2Int middle) {
	TolvarenRandom &random = _terrain.random;
	Cells floor;
	if (!TryAddRoom(middle, floor))
		return false;
	Vector2Int last = middle;
	// Each new room's middle is at most two cells from the last accepted one on either axis, so
	// the two overlap and the floor stays in one piece.
	for (int tries = 0; tries < roomTries && floor.Count() < enoughFloor; tries++)
		if (const Vector2Int next = last + Vector2Int{random.NextInt(-2, 3), random.NextInt(-2, 3)};
			TryAddRoom(next, floor))
			last = next;
	// Nothing has been placed yet, so a refused house leaves the map untouched. Its cells enter
	// _houseFloors only below, which lets its own rooms overlap.
	if (floor.Count() < smallestFloor || !Touches({floor.ElementAt(0), 8}, _roads))
		return false;

	for (const Vector2Int cell : floor) {
		_houseFloors.Add(cell);
		Set(cell, onFloor, VillageTiles::boards);
		Clear(cell, {onBlock, onObject});
	}
	// A doorway must let a villager walk straight through. IsCorner rules out the corners of the
	// walls and also walls backed by something solid, such as rock. If no cell is left, the house
	// gets no door.
	Cells doorways;
	for (const Vector2Int wall : RaiseWalls(floor))
		if (!IsCorner(wall))
			doorways.Add(wall);
	if (!doorways.IsEmpty()) {
		const Vector2Int doorway = Utility::GetRandomElement(random, doorways);
		Clear(doorway, {onBlock});
		Set(doorway, onObject, VillageTiles::door);
	}
	Furnish(middle, floor);
	return true;
}

bool VillageBuilder::TryAddRoom(Vector2Int middle, Cells &floor) const {
	const CellSquare plot(middle, houseDistance);
	// With the middle at x = 50, a road at 55 is refused and one at 56 is not. The distance also
	// leaves space for walls, so RaiseWalls stays on the map and off other houses.
	if (!plot.IsInside(_terrain.world) ||
		plot.Any([this](Vector2Int cell) { return _houseFloors.Contains(cell) || _roads.Contains(cell); }))
		return false;
	for (const Vector2Int cell : CellSquare(middle, 1))
		floor.Add(cell);
	return true;
}

VillageBuilder::Cells VillageBuilder::RaiseWalls(const Cells &floor) const {
	Cells walls;
	for (const Vector2Int inner : floor)
		for (const Vector2Int cell : CellSquare(inner, 1))
			if (!floor.Contains(cell)) {
				Set(cell, onBlock, VillageTiles::wall);
				Set(cell, onFloor, VillageTiles::boards);
				Clear(cell, {onObject});
				walls.Add(cell);
			}
	return walls;
}

bool VillageBuilder::IsCorner(Vector2Int cell) const {
	const auto isSolid = [&](Vector2Int side) {
		return _terrain.world.Entities().IsHasColliderNeighbour(cell.x + side.x, cell.y + side.y, 0);
	};
	return (isSolid(north) || isSolid(south)) && (isSolid(west) || isSolid(east));
}

void VillageBuilder::Furnish(Vector2Int middle, const Cells &floor) const {
	World &world = _terrain.world;
	TolvarenRandom &random = _terrain.random;
	for (const Vector2Int cell : floor)
		if (IsCorner(cell))
			Set(cell, onObject, VillageTiles::torch);

	Set(middle, onObject, VillageTiles::table);
	const bool sitsEast = random.NextInt(2) == 1;
	Set(middle + (sitsEast ? east : west), onObject, VillageTiles::chair);
	if (sitsEast)
		world.GetComponent<TileTextureTypeBufferWorldComponent>().UpdateValue({middle.x + 1, middle.y, onObject}, 1);

	const int extra = random.NextInt(8);
	Vector2Int spot;
	// The loop ends only on a cell without an object, so the furniture so far must leave one free.
	// The spot is drawn even if `extra` then adds nothing.
	do
		spot = Utility::GetRandomElement(random, floor);
	while (ObjectAt(spot) != 0);
	if (extra == 3)
		Set(spot, onObject, VillageTiles::workbench);
	else if (extra == 4)
		Set(spot, onObject, VillageTiles::furnace);
	else if (extra == 5) {
		Set(spot, onObject, VillageTiles::chest);
		world.GetComponent<ChestWorldComponent>().SetLootChest(
			spot.x, spot.y, *_treasures[random.NextInt(static_cast<int>(_treasures.size()))]);
	}
}

// ---- Its villagers, or its ruins

void VillageBuilder::PopulateVillage() const {
	// With fewer than 20 claimed cells the limit is 0, so no random cell is asked of an empty set.
	if (ElfVillage *village = FindVillage())
		for (int left = village->GetMaxVillagers(); left > 0; left--)
			village->SpawnVillager(CenterOf(Utility::GetRandomKeyElement(_terrain.random, village->houses.Claims())));
}

void VillageBuilder::DestroyVillage() const {
	const ElfVillage *village = FindVillage();
	if (!village)
		return;
	for (const Vector2Int cell : CellSquare(_center, housesReach).Within(_terrain.world))
		if (_terrain.random.NextBool(30) && ObjectAt(cell) == 0)
			Set(cell, onObject, VillageTiles::remains);
	for (const Vector2Int cell : _streetTorches)
		if (ObjectAt(cell) == VillageTiles::torch)
			Clear(cell, {onObject});
	for (const auto &[house, floor] : village->houses.All())
		RuinHouse(house);
	// The statue goes last: the village is found by this cell, and its houses were still needed
	// above.
	Clear(_center, {onObject});
}

void VillageBuilder::RuinHouse(Vector2Int house) const {
	TolvarenRandom &random = _terrain.random;
	Pathfinder::Room room;
	if (!Pathfinder::OfThisThread().SearchClaims(house, room, 100))
		return;
	// Of 20 floor cells a house loses 5 to 19, so at least one is left.
	const auto drawLoss = [&](const Cells &cells) { return random.NextInt(std::min(cells.Count(), 5), cells.Count()); };
	const int floorsLost = drawLoss(room.claims);
	const int wallsLost = drawLoss(room.walls);
	const int obstaclesLost = drawLoss(room.obstacles);

	// This must come before the tearing out, which takes cells out of room.claims.
	for (const Vector2Int cell : room.claims) {
		if (ObjectAt(cell) == VillageTiles::torch || ObjectAt(cell) == VillageTiles::chest)
			Clear(cell, {onObject});
		if (random.NextBool(10))
			Set(cell, onObject, VillageTiles::remains);
	}
	const auto tearOut = [&](Cells &cells, int count, std::initializer_list<int> layers) {
		for (; count > 0; count--) {
			// A drawn cell leaves the set, so none is drawn twice and `count` different cells are
			// cleared.
			const Vector2Int cell = Utility::GetRandomElement(random, cells);
			cells.Remove(cell);
			Clear(cell, layers);
		}
	};
	tearOut(room.claims, floorsLost, {onFloor, onObject});
	tearOut(room.walls, wallsLost, {onFloor, onBlock, onObject});
	tearOut(room.obstacles, obstaclesLost, {onFloor, onBlock, onObject});
}

// ---- Cells

std::uint16_t VillageBuilder::ObjectAt(Vector2Int cell) const {
	return _terrain.world.GetTileID(cell.x, cell.y, onObject);
}

void VillageBuilder::Set(Vector2Int cell, int layer, std::uint16_t id) const {
	_terrain.world.LimitedServerSetTile(cell.x, cell.y, layer, id, CallerWorld::empty);
}

void VillageBuilder::Clear(Vector2Int cell, std::initializer_list<int> layers) const {
	for (const int layer : layers)
		_terrain.world.LimitedDestroyTileUnchecked(cell.x, cell.y, layer, CallerWorld::empty);
}

} // namespace tolvaren
