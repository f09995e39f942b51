#pragma once

#include "foundation/Types.h"
#include "foundation/Vector2Int.h"
#include "foundation/containers/OrderedSet.h"
#include "foundation/containers/PriorityQueue.h"
#include "foundation/containers/UnsafeDictionary.h"

#include <vector>

namespace tolvaren {

class TagCompound;

// Searches on the tiles of the world being played. It keeps its buffers from one search to the next, so whoever
// searches often keeps one. Any thread may search, each with a path finder of its own.
class Pathfinder {
public:
	using Path = std::vector<Vector2Int>; // from the goal back to the start, both included

	// An area, as SearchClaims finds it.
	struct Room {
		OrderedSet<Vector2Int> claims;    // its free cells
		OrderedSet<Vector2Int> walls;     // the solid tiles around them
		OrderedSet<Vector2Int> obstacles; // the other tiles that are in the way

		// Counts the obstacles with a side open to the outside, and adds them to the set.
		int HolesCount(OrderedSet<Vector2Int> &addHolesPosition) const;
	};

	// One path finder, which all searches on this thread can share.
	static Pathfinder &OfThisThread();

	// A* in eight directions; the path is replaced. A straight step costs 10, a diagonal one 14, and tiles add a
	// penalty, which depends on the walker's data. After minStep cells only those cheaper than maxFCost are tried; if
	// the goal is not reached, the path leads to the most promising cell.
	void GetAstarPathfind(Path &path, const TagCompound *data, Vector2 start, Vector2 end, int minStep, int maxFCost);
	// The same, but walks through all tiles.
	void GetAstarPathfindIgnoreTile(Path &path, Vector2 start, Vector2 end, int minStep, int maxFCost);

	// Clears the room and fills it from a free cell, in steps that never lead back towards that cell. True when tiles
	// stop them on all sides, after at most maxClaims free cells.
	bool SearchClaims(Vector2Int start, Room &room, int maxClaims);

private:
	struct Node {
		int gCost = 0; // cost of the way from the start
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
	OrderedSet<Vector2Int> _visited; // also the queue: the search goes through it while it grows
};

} // namespace tolvaren
