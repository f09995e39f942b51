#pragma once

#include "ai/TargetedEmmisionSpawnerCombatControllerAI.h"

namespace tolvaren {

// How a ranger shoots. Angles are in degrees; all ranges are drawn anew for each projectile.
struct Shooting {
	MinMax<float> speed{0};
	MinMax<float> spread{0};
	MinMax<float> fan{0}; // each further projectile of an attack is turned by so much more
	float aimRate = 10;   // a second
};

// An attacker that aims at its target and shoots. It only gets ready while no wall is in the way, and otherwise
// walks on until it sees the target again.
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
	Vector2 _lastLook{10, 0}; // from the creature to where its aim comes to rest
};

} // namespace tolvaren
