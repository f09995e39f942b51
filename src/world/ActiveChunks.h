#pragma once

#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"

#include <vector>

namespace tolvaren {

class World;

// The chunks in which most things happen: the three by three around each player.
class ActiveChunks {
public:
	explicit ActiveChunks(World &world) : _world(world) {}

	const OrderedSet<Vector2Int> &All() const { return _active; }

	// Call this once in each step.
	void QueryLogicalChunk();

private:
	World &_world;
	OrderedSet<Vector2Int> _active;
	std::vector<Vector2Int> _left; // chunks that all players have left; reused, to save allocations
};

} // namespace tolvaren
