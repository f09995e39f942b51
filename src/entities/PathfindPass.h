#pragma once

#include "foundation/Types.h"
#include "foundation/Vector2Int.h"

#include <array>
#include <atomic>
#include <exception>
#include <memory>
#include <span>
#include <vector>

namespace tolvaren {

class IThreadPathfindEntity;
class ThreadRunner;

// Lets all entities search their paths, once in a step; workers help if there are many searches. Nothing changes the
// world meanwhile.
class PathfindPass {
public:
	PathfindPass();
	~PathfindPass();

	void Add(IThreadPathfindEntity &entity) { _entities.push_back(&entity); }
	void Remove(IThreadPathfindEntity &entity) { std::erase(_entities, &entity); }
	// Rethrows the exception of a search, also of one on a worker.
	void Run();
	void Close();

	static int CurrentCell(std::span<const Vector2Int> path, Vector2 position);
	static Vector2 NextWaypoint(std::span<const Vector2Int> path, Vector2 position);

private:
	struct Worker {
		std::unique_ptr<ThreadRunner> runner; // made when it is first needed
		std::exception_ptr failure;
	};

	void Search();
	void SearchUntilNoneIsLeft();

	std::vector<IThreadPathfindEntity *> _entities;
	std::vector<IThreadPathfindEntity *> _asking; // entities that search in this step
	std::atomic<std::size_t> _next = 0;           // index in _asking of the next search
	std::array<Worker, 3> _workers;
};

} // namespace tolvaren
