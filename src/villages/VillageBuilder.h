#pragma once

#include "content/worldgen/Terrain.h"
#include "foundation/containers/OrderedSet.h"

#include <span>

namespace tolvaren {

class ElfVillage;
class LootTable;

// Lays out one village of a new world: a statue on a plaza, four winding roads, and houses beside them. It builds over
// whatever is in the way, even another village. The order of its steps decides which world a seed gives.
class VillageBuilder {
public:
	using Treasures = std::span<const LootTable *const>; // for the chests

	VillageBuilder(World &world, Vector2Int center, Treasures treasures)
		: _terrain(world), _center(center), _treasures(treasures) {}

	void CreateVillage();
	// When all villages are built, call one of these two. Neither does anything if another village was built over the
	// statue.
	void PopulateVillage() const;
	void DestroyVillage() const;

private:
	using Cells = OrderedSet<Vector2Int>;

	ElfVillage *FindVillage() const;

	void CreatePlaza() const;
	void CreateParentRoad(Vector2Int start, Vector2Int outwards);
	// Returns the road's last cell.
	Vector2Int CreateRoad(Vector2Int start, Vector2Int step, int length);
	bool CheckRoad(Vector2Int start, Vector2Int step, int length) const;
	void ClearToStatue(Vector2Int from) const;
	void ScatterTorches();
	void AddStreetTorch(Vector2Int cell);
	bool IsTorchNear(Vector2Int cell, int reach) const;

	bool TryCreateHouse(Vector2Int middle);
	bool TryAddRoom(Vector2Int middle, Cells &floor) const;
	Cells RaiseWalls(const Cells &floor) const;
	void Furnish(Vector2Int middle, const Cells &floor) const;
	// Whether the cell has something solid to its left or right, and also above or below.
	bool IsCorner(Vector2Int cell) const;

	void RuinHouse(Vector2Int house) const;

	std::uint16_t ObjectAt(Vector2Int cell) const;
	// Set skips cells outside of the map; Clear throws for them.
	void Set(Vector2Int cell, int layer, std::uint16_t id) const;
	void Clear(Vector2Int cell, std::initializer_list<int> layers) const;

	Terrain _terrain;
	Vector2Int _center;
	Treasures _treasures;
	Cells _roads; // the plaza is added once all roads are built
	Cells _houseFloors;
	Cells _streetTorches;
};

} // namespace tolvaren
