#pragma once

#include "ai/TargeterCombatControllerEntityAI.h"

namespace tolvaren {

// A targeter that can also lead its creature a long way, further than the mover's own search reaches. That way is
// searched in the background and renewed every ten seconds; while there is no target, the mover is given one cell of
// it after the other.
class ExpensiveTargeterCombatControllerEntityAI : public TargeterCombatControllerEntityAI {
public:
	// Set before PrePathfind, in each step.
	bool expensivePathfindIsActive = false;
	Vector2Int expensivePathfindPosition; // the goal

	// The goal comes first; empty until a search has ended.
	const std::vector<Vector2Int> &LongPath() const { return _path; }
	bool IsLongPathRequested() const { return _search != nullptr; } // also when that has completed
	bool IsLongPathCompleted() const { return _isCompleted; }

	void PrePathfind() override;
	void OnDestroy() override { CancelSearch(); }

protected:
	// True throws the way away at once.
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
