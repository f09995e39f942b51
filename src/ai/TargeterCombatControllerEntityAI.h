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

// Decides where a creature wants to go: away from what it fears, to the nearest of those it hunts, or just
// somewhere. It moves nothing itself; the mover and the attackers read what it has found, so it comes first in a
// creature's list. On a guest it finds nothing.
class TargeterCombatControllerEntityAI : public CombatControllerEntityAI {
public:
	std::vector<std::string> targetFamily; // see FamilyId
	std::vector<std::string> fleeingFamily;
	float searchTargetRadius = 15;
	bool enableWandering = true;
	// What the tiles are told of the walker, such as "can_open_door"; often none.
	std::shared_ptr<const TagCompound> pathfindingData;

	// As of this step.
	engine::Handle<engine::BoxCollider> targetHitbox;
	bool newTargetHitbox = false; // the search before this one found another than the one before that
	std::optional<Vector2> targetFleeingPosition;
	std::optional<Vector2> targetMovePosition;
	std::optional<Vector2> targetWanderingPosition;

	// Of the target's hitbox at this moment; none without a target.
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

	// Each period begins with a walk, during which the goal changes now and then.
	Vector2Int _wanderingGoal;
	Countdown _wanderingGoalLife, _wanderingPeriod, _wanderingWalk;
	bool _hadTarget = false;
};

// The targeter of monsters: it hunts players, and those who protect them.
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
