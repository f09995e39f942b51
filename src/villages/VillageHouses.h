#pragma once

#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/UnsafeDictionary.h"

namespace tolvaren {

class TagCompound;
class World;

// The houses that a village has found. A house is a closed room of 11 to 80 cells, lit all over, whose only ways
// out are wooden doors. It goes by the cell from which it was found, and no cell belongs to two.
class VillageHouses {
public:
	using Floor = OrderedSet<Vector2Int>;

	explicit VillageHouses(const World &world) : _world(world) {}

	const UnsafeDictionary<Vector2Int, Floor> &All() const { return _houses; }
	// The floor of them all, each cell with its house.
	const UnsafeDictionary<Vector2Int, Vector2Int> &Claims() const { return _houseClaims; }

	// False when the cell lies in no such room, or in one that is known.
	bool CreateHousing(Vector2Int cell);
	// Looks at a house again: it may have another shape by now, or be none.
	void ValidateHousing(Vector2Int house);

	void Save(TagCompound &data) const;
	void Read(const TagCompound &data);

private:
	// The floor of the room, if it would make a house of that name; else none.
	const Floor *Survey(Vector2Int house) const;
	void Record(Vector2Int house, const Floor &floor);

	const World &_world;
	UnsafeDictionary<Vector2Int, Floor> _houses;
	UnsafeDictionary<Vector2Int, Vector2Int> _houseClaims;
};

} // namespace tolvaren
