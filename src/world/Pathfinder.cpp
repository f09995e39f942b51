/*
 * Searches the cells of the main world in two ways: A* between two points, over eight sides, and a
 * flood over four sides that measures a closed room. Both work in containers that the finder keeps
 * and clears for each search, which is why each thread has its own finder. Results go into the
 * caller's path or room, replacing what was there.
 */
#include "world/Pathfinder.h"

#include "entities/WorldEntity.h"
#include "world/World.h"

#include <limits>

namespace tolvaren {

namespace {

constexpr int straightStepCost = 10;
// Ten times the length of a diagonal, 14.14, cut to a whole number.
constexpr int diagonalStepCost = 14;
// Without diagonals, a flood cannot slip out between two walls that touch at a corner.
constexpr Vector2Int fourSides[] = {{-1, 0}, {0, -1}, {0, 1}, {1, 0}};
constexpr Vector2Int eightSides[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, -1}, {0, 1}, {1, -1}, {1, 0}, {1, 1}};

int EstimateCost(Vector2Int way) {
	// A way of (5, 2) takes two diagonal steps and three straight ones: 28 + 30 = 58.
	const int across = std::abs(way.x), along = std::abs(way.y);
	return diagonalStepCost * std::min(across, along) + straightStepCost * std::abs(across - along);
}

} // namespace

Pathfinder &Pathfinder::OfThisThread() {
	thread_local Pathfinder finder;
	return finder;
}

template<class CanStep>
void Pathfinder::Search(Path &path, Vector2 start, Vector2 end, int minStep, int maxFCost, CanStep canStep) {
	const World &world = World::Main();
	const Vector2Int first = world.GetWorldPositionIndexClamped(start), goal = world.GetWorldPositionIndexClamped(end);
	_open.Clear();
	_grid.Clear();
	_grid.Add(first, {.gCost = 1, .parent = first});
	_open.Push({1 + EstimateCost(goal - first), EstimateCost(goal - first), first});

	Vector2Int best = first;
	int bestFCost = std::numeric_limits<int>::max();
	for (int queued = 0; _open.Count() > 0;) {
		// A cell is queued only once, so its cost in the queue may be outdated; its node has the latest.
		const Vector2Int cell = _open.Top().cell;
		_open.Pop();
		Node &node = _grid.At(cell);
		node.isClosed = true;
		const int gCost = node.gCost, fCost = gCost + EstimateCost(goal - cell);
		// Remembers the closed cell with the lowest total, the later one on a tie, so that a
		// search which misses the goal still returns a path.
		if (fCost <= bestFCost || cell == goal) {
			best = cell;
			bestFCost = fCost;
		}
		if (cell == goal)
			break;

		for (const Vector2Int side : eightSides) {
			const Vector2Int next = cell + side;
			Node *known = _grid.Find(next);
			std::int32_t penalty = 0;
			if (!world.WithinBounds(next.x, next.y) || (known && known->isClosed) || !canStep(cell, next, penalty))
				continue;
			const Node reached{gCost + penalty + EstimateCost(side), cell};
			const int hCost = EstimateCost(goal - next);
			if (known) {
				if (reached.gCost < known->gCost)
					*known = reached;
			} else if (queued < minStep || reached.gCost + hCost < maxFCost) {
				// The first minStep cells are queued at any cost; later ones need a total below
				// maxFCost, which bounds the search.
				queued++;
				_grid.Add(next, reached);
				_open.Push({reached.gCost + hCost, hCost, next});
			}
		}
	}

	// The path runs backwards, from the best cell to the start, and holds at least one cell.
	path.assign(1, best);
	while (path.back() != first)
		path.push_back(_grid.At(path.back()).parent);
}

void Pathfinder::GetAstarPathfind(
	Path &path, const TagCompound *data, Vector2 start, Vector2 end, int minStep, int maxFCost) {
	const WorldEntity &entities = World::MainEntity();
	Search(path, start, end, minStep, maxFCost, [&](Vector2Int from, Vector2Int to, std::int32_t &penalty) {
		return entities.IsWalkableNeighbour(data, from, to, penalty);
	});
}

void Pathfinder::GetAstarPathfindIgnoreTile(Path &path, Vector2 start, Vector2 end, int minStep, int maxFCost) {
	Search(path, start, end, minStep, maxFCost, [](Vector2Int, Vector2Int, std::int32_t &) { return true; });
}

bool Pathfinder::SearchClaims(Vector2Int start, Room &room, int maxClaims) {
	const World &world = World::Main();
	const WorldEntity &entities = world.Entities();
	room.claims.Clear();
	room.walls.Clear();
	room.obstacles.Clear();
	if (entities.IsHasColliderNeighbour(start.x, start.y, 0))
		return false;

	const auto ring = [=](Vector2Int cell) { return std::max(std::abs(cell.x - start.x), std::abs(cell.y - start.y)); };
	_visited.Clear();
	_visited.Add(start);
	// The set is also the queue: cells added below are visited by this same loop.
	for (const Vector2Int cell : _visited) {
		if (!world.WithinBounds(cell.x, cell.y))
			return false;
		if (entities.IsHasColliderNeighbour(cell.x, cell.y, 0)) {
			(entities.IsSolidTileColliderNeighbour(cell.x, cell.y, 0) ? room.walls : room.obstacles).Add(cell);
			continue;
		}
		// With a limit of 80, the 81st floor cell ends the search in failure.
		if (room.claims.Count() >= maxClaims)
			return false;
		room.claims.Add(cell);
		// A step may not lead to an inner ring: from (2, 1), counted from the start, it may go to
		// (2, 0) but not to (1, 1). Floor that can be reached only by turning back inwards is left
		// out.
		for (const Vector2Int side : fourSides)
			if (ring(cell + side) >= ring(cell))
				_visited.Add(cell + side);
	}
	return true;
}

int Pathfinder::Room::HolesCount(OrderedSet<Vector2Int> &addHolesPosition) const {
	int count = 0;
	for (const Vector2Int cell : obstacles) {
		// A door in the outer wall has a side that the flood did not reach; furniture with floor
		// on all four sides has none.
		const bool isOpen = std::ranges::any_of(fourSides, [&](Vector2Int side) {
			return !claims.Contains(cell + side) && !walls.Contains(cell + side) && !obstacles.Contains(cell + side);
		});
		if (isOpen) {
			addHolesPosition.Add(cell);
			count++;
		}
	}
	return count;
}

} // namespace tolvaren
