#include "entities/PathfindPass.h"

#include "engine/physics/Physics.h"
#include "entities/IThreadPathfindEntity.h"
#include "foundation/Layer.h"
#include "foundation/threads/ThreadRunner.h"
#include "world/World.h"

namespace tolvaren {

namespace {

// Waking a worker pays off only for several searches.
constexpr std::size_t maxPathfindOnMainThread = 5;
constexpr std::size_t minPathfindPerThread = 6;

} // namespace

PathfindPass::PathfindPass() = default;
PathfindPass::~PathfindPass() = default;

void PathfindPass::Run() {
	_asking.clear();
	for (IThreadPathfindEntity *entity : _entities) {
		entity->PrePathfind();
		if (entity->needThreadPathfind)
			_asking.push_back(entity);
	}
	Search();
	for (IThreadPathfindEntity *entity : _asking)
		entity->PostPathfind();
}

void PathfindPass::Search() {
	const std::size_t rest = _asking.size() - std::min(_asking.size(), maxPathfindOnMainThread);
	const std::span helpers =
		std::span(_workers).first(std::min((rest + minPathfindPerThread - 1) / minPathfindPerThread, _workers.size()));
	_next = 0;
	std::exception_ptr failure;
	try {
		for (Worker &worker : helpers) {
			if (!worker.runner)
				worker.runner = std::make_unique<ThreadRunner>();
			worker.runner->Run([this, &worker] {
				try {
					SearchUntilNoneIsLeft();
				} catch (const std::exception &) {
					worker.failure = std::current_exception();
				}
			});
		}
		SearchUntilNoneIsLeft();
	} catch (...) {
		failure = std::current_exception();
	}
	// Waits also after a failure, so that no search outlasts this function.
	for (Worker &worker : helpers) {
		if (worker.runner)
			worker.runner->Wait();
		if (std::exception_ptr own = std::exchange(worker.failure, nullptr); !failure)
			failure = own;
	}
	if (failure)
		std::rethrow_exception(failure);
}

void PathfindPass::SearchUntilNoneIsLeft() {
	for (std::size_t index; (index = _next++) < _asking.size();)
		_asking[index]->OnThreadPathfind();
}

void PathfindPass::Close() {
	_workers = {};
	_entities.clear();
	_asking.clear();
}

int PathfindPass::CurrentCell(std::span<const Vector2Int> path, Vector2 position) {
	if (path.empty())
		return 0;
	const auto distanceTo = [=](Vector2Int cell) { return Distance(position, CenterOf(cell)); };
	auto nearest = std::ranges::min_element(path, {}, distanceTo);
	// If two cells are about equally near, a walker off the path counts as being on the one farther from the goal.
	if (*nearest != World::GetWorldPositionIndex(position) && nearest + 1 != path.end() &&
		distanceTo(nearest[1]) - distanceTo(*nearest) < 0.15f)
		++nearest;
	return static_cast<int>(nearest - path.begin());
}

Vector2 PathfindPass::NextWaypoint(std::span<const Vector2Int> path, Vector2 position) {
	if (path.size() <= 1)
		return path.empty() ? position : CenterOf(path[0]);
	const int current = CurrentCell(path, position);
	int next = current;
	while (next > 0 && path[next] == path[current])
		next--;

	// Bodies are taller than wide: one that brushes a tile with head or feet steers away from it.
	const auto touches = [=](float height) {
		return engine::Physics::OverlapBox(position + Vector2(0, height), {0.5f, 0.25f}, 0, Layer::tileLayerMask) ? 1
																												  : 0;
	};
	return CenterOf(path[next] + Vector2Int{0, touches(-0.25f) - touches(0.25f)});
}

} // namespace tolvaren
