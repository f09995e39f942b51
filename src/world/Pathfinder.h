#pragma once

#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/PriorityQueue.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <vector>

namespace tolvaren {

class TagCompound;

// Searches on the tiles of the world being played. Any thread may search, each with a path finder of its own, which
// reuses its buffers.
class Pathfinder {
public:
	using Path = std::vector<Vector2Int>; // from the last cell back to the start, both included

	// What SearchClaims finds.
	struct Room {
		OrderedSet<Vector2Int> claims;    // the free cells
		OrderedSet<Vector2Int> walls;     // the solid tiles around them
		OrderedSet<Vector2Int> obstacles; // other tiles in the way, such as doors

		// Counts the obstacles that border on cells outside of the room, and adds them to the set.
		int HolesCount(OrderedSet<Vector2Int> &addHolesPosition) const;
	};

	static Pathfinder &OfThisThread();

	// Replaces `path`. A straight step costs 10, a diagonal one 14, or 34 if it cuts a corner. `data` tells the tiles
	// about the walker, for instance that it opens doors. Once the search has found `minStep` cells, it skips others
	// through which the whole way seems to cost `maxFCost` or more. If the goal is not reached, the path leads to the
	// most promising cell.
	void GetAstarPathfind(Path &path, const TagCompound *data, Vector2 start, Vector2 end, int minStep, int maxFCost);
	// The same, but walks through all tiles.
	void GetAstarPathfindIgnoreTile(Path &path, Vector2 start, Vector2 end, int minStep, int maxFCost);

	// Fills the room from the start outwards: no step leads back towards the start. False when the start is not free,
	// or when tiles do not close the area within maxClaims free cells.
	bool SearchClaims(Vector2Int start, Room &room, int maxClaims);

private:
	struct Node {
		int gCost = 0;
		Vector2Int parent;
		bool isClosed = false;
	};
	struct Candidate {
		int fCost;
		int hCost;
		Vector2Int cell;

		bool operator<(const Candidate &other) const {
			return fCost != other.fCost ? fCost < other.fCost : hCost < other.hCost;
		}
	};

	template<class CanStep>
	void Search(Path &path, Vector2 start, Vector2 end, int minStep, int maxFCost, CanStep canStep);

	PriorityQueue<Candidate> _open{50};
	UnsafeDictionary<Vector2Int, Node> _grid;
	OrderedSet<Vector2Int> _visited; // SearchClaims adds to it while looping over it
};

} // namespace tolvaren
