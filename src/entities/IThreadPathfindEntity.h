#pragma once

namespace tolvaren {

// An entity that searches its paths before any entity ticks, perhaps on a worker.
class IThreadPathfindEntity {
public:
	bool needThreadPathfind = false; // set by PrePathfind; if false, the two functions after it are not called

	virtual void PrePathfind() = 0;
	// On any thread: changes only the entity itself, and never asks physics.
	virtual void OnThreadPathfind() = 0;
	virtual void PostPathfind() = 0;

protected:
	~IThreadPathfindEntity() = default;
};

} // namespace tolvaren
