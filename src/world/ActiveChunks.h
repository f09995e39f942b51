#pragma once

#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"

#include <vector>

namespace tolvaren {

class World;

// The chunks in which things happen: the three by three around each player. Whoever keeps something for a chunk
// looks at them in its step, or listens to the world's onChunkActivate, which is raised here.
class ActiveChunks {
public:
	explicit ActiveChunks(World &world) : _world(world) {}

	const OrderedSet<Vector2Int> &All() const { return _active; }

	// Once in a step.
	void QueryLogicalChunk();

private:
	World &_world;
	OrderedSet<Vector2Int> _active;
	std::vector<Vector2Int> _left; // kept for its memory
};

} // namespace tolvaren
