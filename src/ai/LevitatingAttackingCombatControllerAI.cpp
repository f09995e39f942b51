/*
 * Flies a creature towards its target during one phase of the attack, and in the other phases lets
 * Footing free it from walls; guests skip all of this.
 */
#include "ai/LevitatingAttackingCombatControllerAI.h"

#include "ai/TargeterCombatControllerEntityAI.h"
#include "entities/combat/CombatEntity.h"
#include "foundation/Ease.h"
#include "net/NetworkMode.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

void LevitatingAttackingCombatControllerAI::FixedUpdate() {
	if (IsGuest())
		return;
	TargetedRangerCombatControllerAI::FixedUpdate();

	const std::optional<Vector2> target = _targeter->TargetPosition();
	if (target)
		AimAt(*target, 10);
	const Vector2 targetNow = target.value_or(entity->position);
	// Outside an attack both follow the target. Once it begins they freeze, so even a latching
	// leap keeps its first direction for the overshoot.
	if (!isAttacking && !isStopping) {
		_goal = targetNow;
		_direction = (_goal - entity->position).Normalized();
	}

	if (!(_leap.afterAttack ? isStopping : isAttacking))
		return _footing.Land(*entity);
	_footing.Fly(*entity);
	const Vector2 goal = (_leap.latches ? targetNow : _goal) + _direction * _leap.overshoot;
	entity->SetPosition(Ease(entity->GetPosition(), goal, _leap.rate, World::MainTime().fixedDeltaTime));
}

} // namespace tolvaren
