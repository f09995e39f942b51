#pragma once

#include "ai/TargetedEmmisionSpawnerCombatControllerAI.h"

namespace tolvaren {

// Each projectile gets its own random value from each range.
struct Shooting {
	MinMax<float> speed{0};
	MinMax<float> spread{0};
	MinMax<float> fan{0}; // projectile N of an attack, counted from 0, is turned by N times this
	float aimRate = 10;   // see AimAt
};

// An attacker that aims at its target and shoots.
class TargetedRangerCombatControllerAI : public TargetedEmmisionSpawnerCombatControllerAI {
public:
	TargetedRangerCombatControllerAI(const AttackCycle &cycle, const Shooting &shooting)
		: TargetedEmmisionSpawnerCombatControllerAI(cycle), _shooting(shooting) {}

	void FixedUpdate() override;
	void ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) override;
	void ClientReadControllerUpdateOptionalMessage(IDataContainer &message) override;

protected:
	void OnAttack() override;
	void Spawn(std::int32_t index) override;

private:
	const Shooting _shooting;
	Vector2 _lastLook{10, 0}; // from the creature to the point that it aims at while it has no target
};

} // namespace tolvaren
