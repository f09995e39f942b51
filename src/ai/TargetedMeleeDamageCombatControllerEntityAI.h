#pragma once

#include "engine/base/Handle.h"
#include "engine/physics/Physics.h"
#include "entities/combat/Attack.h"
#include "entities/combat/CombatControllerEntityAI.h"

namespace tolvaren {

class TargeterCombatControllerEntityAI;

// Hurts all who touch the creature and are of a family that it hunts, each at most twice a second.
class TargetedMeleeDamageCombatControllerEntityAI : public CombatControllerEntityAI {
public:
	// Replaces the attack's knockback with a fixed one.
	explicit TargetedMeleeDamageCombatControllerEntityAI(const Attack &attack, float attackRadius = 0.4f);

	void OnSpawn() override;
	void FixedUpdate() override;

private:
	struct Spared {
		engine::Handle<engine::BoxCollider> hitbox;
		float timeLeft;
	};

	void Hurt(const engine::Hit &touch);

	const Attack _attack;
	const float _attackRadius;
	const TargeterCombatControllerEntityAI *_targeter = nullptr;
	std::vector<engine::Hit> _touches;
	std::vector<Spared> _spared;
};

} // namespace tolvaren
