/*
 * Keeps an attacker's aim on its target and gives each projectile its place, angle and speed.
 * FixedUpdate refreshes the aim and the line of sight before the base class runs its own step, and
 * Spawn shoots along the aim. Guests skip this and take both values from the controller messages.
 */
#include "ai/TargetedRangerCombatControllerAI.h"

#include "ai/ItemDrawerControllerEntityAI.h"
#include "ai/TargeterCombatControllerEntityAI.h"
#include "entities/combat/CombatEntity.h"
#include "entities/combat/CombatProjectileEntity.h"
#include "io/IDataContainer.h"
#include "net/NetworkMode.h"
#include "world/World.h"

namespace tolvaren {

void TargetedRangerCombatControllerAI::FixedUpdate() {
	if (IsGuest())
		return;
	const std::optional<Vector2> target = _targeter->TargetPosition();
	// Without a target the aim stays at the last direction and moves along with the creature.
	AimAt(target.value_or(entity->position + _lastLook), _shooting.aimRate);
	if (target)
		_lastLook = (*target - entity->position).Normalized() * 5;
	_noObstacle = target && IsInSight(*target);
	TargetedEmmisionSpawnerCombatControllerAI::FixedUpdate();
}

void TargetedRangerCombatControllerAI::OnAttack() {
	TargetedEmmisionSpawnerCombatControllerAI::OnAttack();
	if (_itemDrawer && !spawns.empty())
		_itemDrawer->PlayAnimation();
	// Replaces whatever AimAt left: the aim is now 5 units towards the last target, or 10 to the
	// right if there has been none.
	aim = entity->position + _lastLook;
}

void TargetedRangerCombatControllerAI::Spawn(std::int32_t index) {
	TolvarenRandom &random = World::Main().Random();
	const Vector2 direction = (aim - entity->position).Normalized();
	CombatProjectileEntity &shot = Arm(spawns, entity->position + direction * random.NextFloat(spawnOffset));
	shot.rotation = Utility::GetAngle(direction) + random.NextFloat(_shooting.spread);
	// With a fixed fan of 10, projectiles 0, 1 and 2 turn by 0, 10 and 20. With a real range each
	// draws its own factor, so the gaps differ.
	shot.rotation += random.NextFloat(_shooting.fan) * static_cast<float>(index);
	shot.speed = random.NextFloat(_shooting.speed);
	shot.spawnTargetPointer = aim;
}

void TargetedRangerCombatControllerAI::ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) {
	TargetedEmmisionSpawnerCombatControllerAI::ServerWriteControllerUpdateOptionalMessage(message);
	message.Write(_noObstacle, aim);
}

void TargetedRangerCombatControllerAI::ClientReadControllerUpdateOptionalMessage(IDataContainer &message) {
	TargetedEmmisionSpawnerCombatControllerAI::ClientReadControllerUpdateOptionalMessage(message);
	// Must read in the order of writing: the base class's part, the flag, then the aim.
	message.ReadInto(_noObstacle);
	aim = message.ReadPosition();
}

} // namespace tolvaren
