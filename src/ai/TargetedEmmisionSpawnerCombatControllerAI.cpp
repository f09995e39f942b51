/*
 * Drives an attack cycle on the host with three countdowns, of which the end of each starts the
 * next: waiting, attacking, stopping, then waiting again. FixedUpdate picks the phase from them,
 * and derived classes change the times or actions through the virtual methods. OnSpawn must run
 * first, as it finds the other controllers and starts the first wait. Guests run no countdowns:
 * updates bring them the phase flags, and announced messages trigger the sounds and the squish.
 */
#include "ai/TargetedEmmisionSpawnerCombatControllerAI.h"

#include "ai/ItemDrawerControllerEntityAI.h"
#include "ai/TargetedMovingCombatControllerEntityAI.h"
#include "ai/TargeterCombatControllerEntityAI.h"
#include "audio/SoundAssets.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "entities/combat/CombatProjectileEntity.h"
#include "foundation/Ease.h"
#include "model/actors/EntityContent.h"
#include "net/Sync.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

TargetedEmmisionSpawnerCombatControllerAI::TargetedEmmisionSpawnerCombatControllerAI(const AttackCycle &cycle)
	: AttackCycle(cycle) {
	// While content loads, these calls throw for a misspelt key.
	if (!spawns.empty())
		EntityContent::GetID(spawns);
	SoundAssets::GetSoundGroup(startSound);
	SoundAssets::GetSoundGroup(attackSound);
	EffectInflicts::CheckKeys(attack.inflicts);
}

void TargetedEmmisionSpawnerCombatControllerAI::OnSpawn() {
	_targeter = &entity->GetAI<TargeterCombatControllerEntityAI>();
	_movement = &entity->GetAI<TargetedMovingCombatControllerEntityAI>();
	_itemDrawer = entity->TryGetAI<ItemDrawerControllerEntityAI>();
	// Only the first wait takes attackDelay directly; later ones ask CalculateAttackDelay, which a
	// derived class may override.
	_waiting.left = attackDelay;
	// Gives the aim a direction before there is any target.
	aim = entity->position + Vector2{10, 0};
}

// ---- The cycle

void TargetedEmmisionSpawnerCombatControllerAI::FixedUpdate() {
	if (IsGuest())
		return;
	const float seconds = World::MainTime().fixedDeltaTime;
	// The flags describe the phase at the start of the step. When Wait starts an attack,
	// isAttacking turns true only in the next step, and it stays true through the step in which
	// OnAttack runs.
	isAttacking = !_attacking.IsOver();
	isStopping = !isAttacking && !_stopping.IsOver();
	isCloseEnough = false;

	if (isAttacking) {
		_attacking.Elapse(seconds);
		// Also runs in the last step of the phase, just before OnAttack.
		OnAttacking(seconds);
		if (_attacking.IsOver()) {
			// Set here, so an override of OnAttack need not keep the cycle going.
			_stopping.left = stopAfterAttackTime;
			OnAttack();
		}
	} else if (isStopping) {
		if (_stopping.Elapse(seconds)) {
			_waiting.left = CalculateAttackDelay();
			GetSync().Announce(CycleMessage::Stop);
		}
	} else if (!_waiting.IsOver())
		Wait(seconds);

	_movement->isWalkingEnabled = walksOn || !HoldsStill();
}

void TargetedEmmisionSpawnerCombatControllerAI::Wait(float seconds) {
	const std::optional<Vector2> target = _targeter->TargetPosition();
	if (!target || Distance(*target, entity->position) > attackRadius)
		return;
	// With an attackRadius of 8 and a stopMovingRadius of 5, a target at 6 lets the delay run
	// while the creature walks on, and one at 4 also makes it stop. At 9 the delay keeps what is
	// left of it.
	isCloseEnough = Distance(*target, entity->position) < stopMovingRadius;
	if (_noObstacle && _waiting.Elapse(seconds)) {
		_attacking.left = CalculateAttackTime();
		OnStartAttacking();
	}
}

void TargetedEmmisionSpawnerCombatControllerAI::OnStartAttacking() {
	entity->PlaySound(startSound);
	// Whatever a derived class writes here, its OnClientStartAttacking must read in the same
	// order.
	GetSync().Announce(
		CycleMessage::StartAttacking, [this](IDataContainer &message) { OnStartAttackingWriteMessage(message); });
}

void TargetedEmmisionSpawnerCombatControllerAI::OnAttack() {
	const bool hasSpawned = !spawns.empty();
	// The maximum is exclusive, so a range of 2 to 4 spawns two or three.
	const std::int32_t count = hasSpawned ? World::Main().Random().NextInt(spawnAmount) : 0;
	for (std::int32_t index = 0; index < count; index++)
		Spawn(index);
	ShowAttack(hasSpawned);
	GetSync().Announce(CycleMessage::Attack, hasSpawned);
}

void TargetedEmmisionSpawnerCombatControllerAI::ShowAttack(bool hasSpawned) {
	if (hasSpawned || alwaysPlaySoundOnAttack)
		entity->PlaySound(attackSound);
	if (hasSpawned && squishOnAttack)
		entity->PlaySquishAnimation();
}

void TargetedEmmisionSpawnerCombatControllerAI::Spawn(std::int32_t) {
	// Drawn once and kept, because a second call would return a different random point.
	const Vector2 point = DrawSpawnPoint();
	Arm(spawns, point).spawnTargetPointer = point;
}

// ---- What attackers share

CombatProjectileEntity &TargetedEmmisionSpawnerCombatControllerAI::Arm(
	std::string_view projectile, Vector2 from) const {
	CombatProjectileEntity &shot =
		CombatProjectileEntity::Shoot(projectile, from, 0, 0, CallerWorld::Create(*entity), attack);
	// Replaces the projectile's own effects, even when the creature inflicts none.
	shot.attack.inflicts = attack.inflicts;
	return shot;
}

Vector2 TargetedEmmisionSpawnerCombatControllerAI::DrawSpawnPoint() const {
	TolvarenRandom &random = World::Main().Random();
	const float distance = random.NextFloat(spawnOffset);
	return entity->position + random.NextNormVec2() * distance;
}

void TargetedEmmisionSpawnerCombatControllerAI::AimAt(Vector2 point, float rate) {
	// Each call accounts for one fixed step, so calling this twice in a step would double the
	// pace.
	aim = Ease(aim, point, rate, World::MainTime().fixedDeltaTime);
}

bool TargetedEmmisionSpawnerCombatControllerAI::IsInSight(Vector2 point) const {
	return !World::MainEntity().DDATileColliderLinecast(entity->position, point, 1);
}

Vector2 TargetedEmmisionSpawnerCombatControllerAI::DrawTeleportPoint(Vector2 target) {
	World &world = World::Main();
	// Clamps the point before the search for a wall, because clamping could move it into one.
	const Vector2 furthest = world.ClampToMap(target + world.Random().NextNormVec2() * 6);
	const engine::Hit wall = world.Entities().DDATileColliderLinecast(target, furthest, 1);
	// With the target at (10, 10) and the furthest point at (16, 10), a wall at (14, 10) is 4
	// away, and three quarters of that give (13, 10). Searching from the target outwards keeps the
	// point on the target's side of the wall.
	return wall ? target + (furthest - target).Normalized() * Distance(target, wall.point) * 0.75f : furthest;
}

// ---- Messages

void TargetedEmmisionSpawnerCombatControllerAI::ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) {
	message.Write(isStopping, isAttacking, isCloseEnough);
}

void TargetedEmmisionSpawnerCombatControllerAI::ClientReadControllerUpdateOptionalMessage(IDataContainer &message) {
	// Must match the order in which the host writes.
	message.ReadInto(isStopping, isAttacking, isCloseEnough);
}

void TargetedEmmisionSpawnerCombatControllerAI::ReceiveServerControllerAIMessage(IDataContainer &message) {
	switch (const auto kind = message.Read<CycleMessage>()) {
	case CycleMessage::Attack:
		return OnClientAttack(message.ReadBool());
	case CycleMessage::StartAttacking:
		return OnClientStartAttacking(message);
	case CycleMessage::Stop:
		// Nothing to do, as the flags in the updates already end the phase on guests.
		return;
	default:
		return ReceiveOtherMessage(kind, message);
	}
}

void TargetedEmmisionSpawnerCombatControllerAI::OnClientStartAttacking(IDataContainer &) {
	entity->PlaySound(startSound);
}

void TargetedEmmisionSpawnerCombatControllerAI::OnClientAttack(bool hasSpawned) {
	ShowAttack(hasSpawned);
}

} // namespace tolvaren
