#pragma once

namespace tolvaren {

// An entity that searches its paths in the pass before all entities tick, perhaps on a worker.
class IThreadPathfindEntity {
public:
	bool needThreadPathfind = false; // set by PrePathfind; if false, the other two are not called

	virtual void PrePathfind() = 0;
	// On any thread: changes only the entity itself, and never asks physics.
	virtual void OnThreadPathfind() = 0;
	virtual void PostPathfind() = 0;

protected:
	~IThreadPathfindEntity() = default;
};

} // namespace tolvaren
