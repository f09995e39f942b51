#pragma once

#include "ai/TargeterCombatControllerEntityAI.h"

namespace tolvaren {

// While there is no target, this targeter can lead its creature further than the mover's own search reaches. A worker
// looks for the path, and looks again when the path is ten seconds old.
class ExpensiveTargeterCombatControllerEntityAI : public TargeterCombatControllerEntityAI {
public:
	// A derived class sets these in each step, before it calls this class's PrePathfind.
	bool expensivePathfindIsActive = false;
	Vector2Int expensivePathfindPosition; // the goal

	// From its end to its start; empty while a search runs.
	const std::vector<Vector2Int> &LongPath() const { return _path; }
	bool IsLongPathRequested() const { return _search != nullptr; } // also true once the search has run
	bool IsLongPathCompleted() const { return _isCompleted; }

	void PrePathfind() override;
	void OnDestroy() override { CancelSearch(); }

protected:
	// Whether to search again before the path is ten seconds old. May also change the goal.
	virtual bool RedoExpensivePathfinding() { return false; }

	void TargetSearch() override;

private:
	struct Search;

	std::string RequestKey() const;
	void RequestSearch();
	void CancelSearch();
	void EndSearch(const std::shared_ptr<Search> &search, bool hasRun);
	void Follow();

	std::shared_ptr<Search> _search;
	std::vector<Vector2Int> _path;
	bool _isCompleted = false;
	Countdown _pathLife;
	std::optional<Vector2Int> _nextCell;
};

} // namespace tolvaren
