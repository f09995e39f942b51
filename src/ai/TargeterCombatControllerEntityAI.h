#pragma once

#include "engine/base/Handle.h"
#include "entities/combat/CombatControllerEntityAI.h"
#include "foundation/Countdown.h"
#include "foundation/Types.h"
#include "foundation/Vector2Int.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class BoxCollider;
}

namespace tolvaren {

// Decides where a creature wants to go: away from what it fears, to the nearest of those it hunts, or just somewhere.
// The mover and the attackers read its results, so it comes first among a creature's controllers. On a guest there are
// no results.
class TargeterCombatControllerEntityAI : public CombatControllerEntityAI {
public:
	std::vector<std::string> targetFamily; // see FamilyId
	std::vector<std::string> fleeingFamily;
	float searchTargetRadius = 15;
	bool enableWandering = true;
	// What tiles are told about the creature when it looks for a path, such as "can_open_door"; often null.
	std::shared_ptr<const TagCompound> pathfindingData;

	// The results of this step.
	engine::Handle<engine::BoxCollider> targetHitbox;
	bool newTargetHitbox = false; // the target changed in the previous step
	std::optional<Vector2> targetFleeingPosition;
	std::optional<Vector2> targetMovePosition;
	std::optional<Vector2> targetWanderingPosition;

	std::optional<Vector2> TargetPosition() const;

	void PrePathfind() override;

protected:
	virtual void TargetSearch();
	virtual Vector2Int GetWanderingTarget();

private:
	void FleeSearch(float seconds);
	bool CanGetAt(Vector2 danger);
	Vector2 FleeOffset(Vector2 danger) const;
	void WanderSearch(float seconds);

	engine::Handle<engine::BoxCollider> _lastTargetHitbox;

	Vector2 _fleeSpot;
	Countdown _fleeing{1, 0};
	std::vector<Vector2Int> _wayToDanger;

	// Each _wanderingPeriod begins with a walk, and a pause fills the rest.
	Vector2Int _wanderingGoal;
	Countdown _wanderingGoalLife, _wanderingPeriod, _wanderingWalk;
	bool _hadTarget = false;
};

// For monsters: hunts players and, unless `onlyTargetPlayer` is set, villagers.
class HostileTargeterCombatControllerEntityAI : public TargeterCombatControllerEntityAI {
public:
	struct Values {
		bool onlyTargetPlayer = false;
		float searchTargetRadius = 15;
		bool enableWandering = true;
	};

	explicit HostileTargeterCombatControllerEntityAI(const Values &values);
};

} // namespace tolvaren
