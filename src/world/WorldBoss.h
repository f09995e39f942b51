#pragma once

#include "world/IBossEntity.h"

#include <memory>
#include <unordered_set>

namespace tolvaren {

class World;

// The bosses of a world, on every device. The last one to announce itself in a step has its music played and health
// shown.
class WorldBoss {
public:
	explicit WorldBoss(World &world) : _world(world) {}

	void RegisterBoss(const IBossEntity &boss) { _activeBosses.insert(&boss); }
	void UnRegisterBoss(const IBossEntity &boss) { _activeBosses.erase(&boss); }
	int ActiveBossCount() const { return static_cast<int>(_activeBosses.size()); }

	// Called by each boss in its steps, alive or dead.
	void TickListenBoss(std::weak_ptr<const IBossEntity> boss) { _currentListenedTickBoss = std::move(boss); }
	// The boss that called TickListenBoss last in the latest step, or none.
	std::shared_ptr<const IBossEntity> CurrentListenedTickBoss() const { return _currentListenedTickBoss.lock(); }

	// ---- For the world

	void PostWorldSceneInitialize();
	void FixedUpdate(); // before the entities' step

private:
	World &_world;
	std::unordered_set<const IBossEntity *> _activeBosses; // only compared, never dereferenced
	std::weak_ptr<const IBossEntity> _currentListenedTickBoss;
};

} // namespace tolvaren
