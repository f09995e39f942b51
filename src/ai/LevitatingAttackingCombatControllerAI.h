#pragma once

#include "ai/Footing.h"
#include "ai/TargetedRangerCombatControllerAI.h"

namespace tolvaren {

struct Leap {
	float rate = 0;           // how fast the creature nears its goal; see EaseShare
	float overshoot = 0;      // how far beyond the target the goal lies
	bool latches = false;     // follows the target, instead of flying to where it stood when the attack began
	bool afterAttack = false; // leaps in the stopping phase instead of the attacking one
};

// Makes a creature fly at its target during one phase of the attack.
class LevitatingAttackingCombatControllerAI : public TargetedRangerCombatControllerAI {
public:
	LevitatingAttackingCombatControllerAI(const AttackCycle &cycle, const Shooting &shooting, const Leap &leap)
		: TargetedRangerCombatControllerAI(cycle, shooting), _leap(leap) {}

	void FixedUpdate() override;

protected:
	bool HoldsStill() const override { return isAttacking || isStopping || isCloseEnough; }

private:
	const Leap _leap;
	// Where the target stood when the attack began, and the direction to it.
	Vector2 _goal;
	Vector2 _direction;
	Footing _footing;
};

} // namespace tolvaren
