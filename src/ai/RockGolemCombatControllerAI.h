#pragma once

#include "entities/combat/CombatControllerEntityAI.h"
#include "foundation/Countdown.h"
#include "foundation/Types.h"

namespace tolvaren {

class MovingCombatDrawerCombatAI;
class TargetedMovingCombatControllerEntityAI;
class TargeterCombatControllerEntityAI;

struct Roll {
	float attackDelay = 0;       // the golem's wait before it curls up; runs only while the target is in clear view
	float attackingTime = 0;     // how long it stays curled up, even if a wall has stopped it
	float stopAttackingTime = 0; // how long uncurling lasts
	float dashingRange = 0;      // how far it rolls beyond the target
	// Called when the golem rolls into a wall, on the host and on all guests.
	void (*onTouchTile)(CombatEntity &) = nullptr;
};

// A golem curls up, rolls through its target and beyond, or up to the first wall, and uncurls. The damage by touch
// comes from another controller.
class RockGolemCombatControllerAI : public CombatControllerEntityAI {
public:
	explicit RockGolemCombatControllerAI(const Roll &roll) : _roll(roll) {}

	void OnSpawn() override;
	void FixedUpdate() override;
	void Draw(SpriteBatch &) override;
	void ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ClientReadControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ReceiveServerControllerAIMessage(IDataContainer &message) override;

private:
	enum class State { Idle, Curling, Rolling, Uncurling };

	void Enter(State state, float seconds);
	void Watch(float seconds);
	void Curl(float seconds);
	void RollOn(float seconds);
	void Uncurl(float seconds);
	void StepFrame(float seconds, int step);
	void TouchTile();

	const Roll _roll;
	const TargeterCombatControllerEntityAI *_targeter = nullptr;
	TargetedMovingCombatControllerEntityAI *_moving = nullptr;
	MovingCombatDrawerCombatAI *_drawer = nullptr;

	State _state = State::Idle;
	Countdown _stateTime{_roll.attackDelay};
	Vector2 _goal;
	bool _hasTouchedTile = false;
	std::int32_t _frame = 0;
	Countdown _nextFrame{0.15f};
	Vector2 _lastDrawnAt;
};

} // namespace tolvaren
