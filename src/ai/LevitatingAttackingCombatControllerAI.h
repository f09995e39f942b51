#pragma once

#include "ai/Footing.h"
#include "ai/TargetedRangerCombatControllerAI.h"

namespace tolvaren {

// How a creature throws itself at its target.
struct Leap {
	float rate = 0;           // a second, at which it eases towards its goal
	float overshoot = 0;      // so far beyond the target
	bool latches = false;     // it follows the target, instead of flying to where that stood
	bool afterAttack = false; // in the stopping phase instead of the attacking one
};

// A ranger that flies at its target during one phase of the attack, over all that is in the way.
class LevitatingAttackingCombatControllerAI : public TargetedRangerCombatControllerAI {
public:
	LevitatingAttackingCombatControllerAI(const AttackCycle &cycle, const Shooting &shooting, const Leap &leap)
		: TargetedRangerCombatControllerAI(cycle, shooting), _leap(leap) {}

	void FixedUpdate() override;

protected:
	bool HoldsStill() const override { return isAttacking || isStopping || isCloseEnough; }

private:
	const Leap _leap;
	// As they were when the attack began.
	Vector2 _goal;
	Vector2 _direction;
	Footing _footing;
};

} // namespace tolvaren
