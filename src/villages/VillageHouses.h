#pragma once

#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/UnsafeDictionary.h"

namespace tolvaren {

class TagCompound;
class World;

// The houses that a village has found. A house is a closed room of 11 to 80 cells, lit all over, whose only ways
// out are wooden doors. Its key is the cell from which it was found. No cell belongs to two houses.
class VillageHouses {
public:
	using Floor = OrderedSet<Vector2Int>;

	explicit VillageHouses(const World &world) : _world(world) {}

	const UnsafeDictionary<Vector2Int, Floor> &All() const { return _houses; }
	// The floor cells of all houses, each with the key of its house.
	const UnsafeDictionary<Vector2Int, Vector2Int> &Claims() const { return _houseClaims; }

	// Adds the house around the cell. False when there is none, or when it is known already.
	bool CreateHousing(Vector2Int cell);
	// Checks a known house again: updates its floor, or removes it.
	void ValidateHousing(Vector2Int house);

	void Save(TagCompound &data) const;
	void Read(const TagCompound &data);

private:
	// The floor of the room around this cell, or null if that is not a valid house. The next call overwrites the
	// result.
	const Floor *Survey(Vector2Int house) const;
	void Record(Vector2Int house, const Floor &floor);

	const World &_world;
	UnsafeDictionary<Vector2Int, Floor> _houses;
	UnsafeDictionary<Vector2Int, Vector2Int> _houseClaims;
};

} // namespace tolvaren
