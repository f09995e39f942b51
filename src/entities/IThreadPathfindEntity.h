#pragma once

namespace tolvaren {

// An entity that searches its paths before any entity ticks.
class IThreadPathfindEntity {
public:
	bool needThreadPathfind = false; // set by PrePathfind; if false, the other two functions are not called

	virtual void PrePathfind() = 0;
	// May run on any thread, so it must change only the entity itself, and not query physics.
	virtual void OnThreadPathfind() = 0;
	virtual void PostPathfind() = 0;

protected:
	~IThreadPathfindEntity() = default;
};

} // namespace tolvaren
