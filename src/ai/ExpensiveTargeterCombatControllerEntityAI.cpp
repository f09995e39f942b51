/*
 * Leads a creature along a far path that a worker finds. In each step PrePathfind drops a search
 * or path that is too old, then asks for a new search if _search is null, or follows the finished
 * path. Follow picks _nextCell, and TargetSearch offers it as the place to move to when the base
 * class has none. _search stays set after a success, which keeps the next step from asking again.
 */
#include "ai/ExpensiveTargeterCombatControllerEntityAI.h"

#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "world/Pathfinder.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

constexpr float longSearchTimeOut = 5;
constexpr float longPathLife = 10;

} // namespace

// What the worker needs to know of the creature, which may be gone before the search ends.
struct ExpensiveTargeterCombatControllerEntityAI::Search {
	Vector2 start;
	Vector2 goal;
	// Shared, so that the data outlives the creature while the worker still reads it.
	std::shared_ptr<const TagCompound> data;
	std::vector<Vector2Int> path = {};

	void Run() { Pathfinder::OfThisThread().GetAstarPathfind(path, data.get(), start, goal, 150, 2000); }
};

void ExpensiveTargeterCombatControllerEntityAI::PrePathfind() {
	// Holds for one step only; Follow has to choose it anew.
	_nextCell.reset();
	_pathLife.Elapse(World::MainTime().fixedDeltaTime);
	if (!expensivePathfindIsActive)
		_isCompleted = false;
	else {
		if (_pathLife.IsOver() || RedoExpensivePathfinding()) {
			_pathLife.left = longSearchTimeOut;
			CancelSearch();
		}
		if (!_search)
			RequestSearch();
		else if (_isCompleted)
			Follow();
	}
	TargeterCombatControllerEntityAI::PrePathfind();
}

void ExpensiveTargeterCombatControllerEntityAI::TargetSearch() {
	TargeterCombatControllerEntityAI::TargetSearch();
	if (_nextCell && !targetMovePosition)
		targetMovePosition = Vector2(_nextCell->x, _nextCell->y);
}

void ExpensiveTargeterCombatControllerEntityAI::Follow() {
	if (_path.empty())
		return;
	World &world = World::Main();
	const int here = WorldEntity::GetCurrentPathfindPosition(_path, entity->position);
	// The path runs from its end to its start, so the next cell has the lower index: from 7 to 6.
	// At 0 the end is reached, and no next cell is set.
	const Vector2Int next = _path[std::max(here - 1, 0)];
	if (here > 0)
		_nextCell = next;
	// If the next cell is blocked by now, the creature leaves the path until a new one is found.
	std::int32_t penalty = 0;
	// When this turns false, _search remains set, so a new search waits until _pathLife is over or
	// RedoExpensivePathfinding asks for it.
	_isCompleted = world.Entities().IsWalkableFrom(
		pathfindingData.get(), world.GetWorldPositionIndexClamped(entity->position), next, penalty);
}

std::string ExpensiveTargeterCombatControllerEntityAI::RequestKey() const {
	return "expensive_pathfind_" + std::to_string(entity->worldId);
}

void ExpensiveTargeterCombatControllerEntityAI::RequestSearch() {
	const auto search =
		std::make_shared<Search>(Search{entity->position, CenterOf(expensivePathfindPosition), pathfindingData});
	const auto ending = [this, search, creature = entity->weak_from_this()](bool hasRun) {
		return [=, this] {
			// The ending holds a bare this, which may be used only while the creature exists.
			if (!creature.expired())
				EndSearch(search, hasRun);
		};
	};
	// The world refuses while it is busy or still holds the last request; the next step asks again.
	if (!World::Main().RequestOnThread(
			RequestKey(), [search] { search->Run(); }, ending(true), ending(false), longSearchTimeOut))
		return;
	_search = search;
	_path.clear();
	_isCompleted = false;
	// Five seconds longer than the time-out given to the world, so PrePathfind steps in only if no
	// ending has come by then.
	_pathLife.left = longSearchTimeOut + 5;
}

void ExpensiveTargeterCombatControllerEntityAI::CancelSearch() {
	_isCompleted = false;
	if (std::exchange(_search, nullptr))
		World::Main().RequestCancelMethod(RequestKey());
}

void ExpensiveTargeterCombatControllerEntityAI::EndSearch(const std::shared_ptr<Search> &search, bool hasRun) {
	// The late ending of a cancelled or replaced search must not touch the current one.
	if (search != _search)
		return;
	_isCompleted = hasRun;
	_pathLife.left = hasRun ? longPathLife : longSearchTimeOut;
	if (hasRun)
		_path = std::move(search->path);
	else
		_search.reset();
}

} // namespace tolvaren
