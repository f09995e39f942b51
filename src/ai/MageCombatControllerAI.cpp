/*
 * Drives mages that cast balls at their target, and two kinds that do more: one summons helpers,
 * the other teleports. FixedUpdate does not run on guests; elsewhere it aims, checks the view and
 * lets Rage quicken the attacks as health falls, before it hands over to the base class's cycle.
 * Guests get sounds, marks and the aim through messages, so each write here has a read that must
 * keep the same order.
 */
#include "ai/MageCombatControllerAI.h"

#include "ai/ItemDrawerControllerEntityAI.h"
#include "ai/TargeterCombatControllerEntityAI.h"
#include "audio/SoundAssets.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "entities/combat/CombatProjectileEntity.h"
#include "model/actors/EntityContent.h"
#include "net/Sync.h"
#include "world/World.h"
#include "world/view/OvertimeParticle.h"
#include "world/view/WorldParticle.h"
#include "world/view/WorldSoundPlayer.h"

#include <algorithm>

namespace tolvaren {

namespace {

constexpr float ballSpeed = 10;
constexpr std::string_view ballSound = "magic_cast";

// Limits the helpers, because a mage that besieges an idle player beside his fountain would summon them for hours.
constexpr int mostHelpers = 30;

const ParticleId teleportMarkParticle{"dark_wind_inner_overtime"};
const ParticleId teleportArrivalParticle{"dark_wind_emmision"};

} // namespace

MageCombatControllerAI::MageCombatControllerAI(const AttackCycle &cycle, std::string_view ball)
	: TargetedEmmisionSpawnerCombatControllerAI(cycle), _ball(ball) {
	EntityContent::GetID(ball); // throws for a misspelt key
}

void MageCombatControllerAI::FixedUpdate() {
	if (IsGuest())
		return;
	const std::optional<Vector2> target = _targeter->TargetPosition();
	if (target)
		AimAt(*target, 10);
	// Without a target this is false. It is set before the base class runs, as are the changes of
	// Rage, so that the cycle works with this step's values.
	_noObstacle = target && IsInSight(*target);
	Rage(entity->health);
	TargetedEmmisionSpawnerCombatControllerAI::FixedUpdate();
}

void MageCombatControllerAI::OnAttacking(float seconds) {
	if (!_nextBall.Elapse(seconds))
		return;
	_nextBall.Restart();
	if (_itemDrawer)
		_itemDrawer->PlayAnimation();

	// The ball starts one unit from the creature's position, on the side it aims at.
	const Vector2 direction = (aim - entity->position).Normalized();
	CombatProjectileEntity &ball = Arm(_ball, entity->position + direction);
	ball.speed = ballSpeed;
	ball.rotation = Utility::GetAngle(direction);
	// A spread of 30 turns the ball by up to 30 either way.
	if (_ballSpread > 0)
		ball.rotation += World::Main().Random().NextFloat(-_ballSpread, _ballSpread);

	entity->PlaySound(ballSound);
	// Guests never get here through FixedUpdate, so this message brings them the sound. The
	// weapon's animation announces itself.
	GetSync().Announce(CycleMessage::Ball);
}

void MageCombatControllerAI::ReceiveOtherMessage(CycleMessage kind, IDataContainer &) {
	if (kind == CycleMessage::Ball)
		entity->PlaySound(ballSound);
}

void MageCombatControllerAI::ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) {
	TargetedEmmisionSpawnerCombatControllerAI::ServerWriteControllerUpdateOptionalMessage(message);
	// Follows the base class's data, and the client reads it in that order.
	message.Write(aim);
}

void MageCombatControllerAI::ClientReadControllerUpdateOptionalMessage(IDataContainer &message) {
	TargetedEmmisionSpawnerCombatControllerAI::ClientReadControllerUpdateOptionalMessage(message);
	aim = message.ReadPosition();
}

// ---- The ice mage

void IceMageCombatControllerAI::Rage(std::int32_t health) {
	// _phase lets the factors apply once. Without it they would shrink the delays again in every
	// step below 50 health. Healing does not bring the old delays back.
	if (_phase == 0 && health <= 50) {
		_phase = 1;
		attackDelay *= 0.35f;
		_nextBall.delay *= 0.5f;
	}
}

void IceMageCombatControllerAI::OnAttack() {
	// Counts only helpers within the despawning radius of this mage; those further away do not use
	// up its limit.
	const auto isHelperNear = [this, helper = EntityContent::GetID(spawns)](const auto &item) {
		const Entity &other = *item.value;
		return other.id == helper && Distance(other.position, entity->position) < WorldEntity::entityDespawningRadius;
	};
	// With 29 helpers near, the attack still goes ahead; with 30 it is left out.
	if (std::ranges::count_if(World::MainEntity().All(), isHelperNear) < mostHelpers)
		MageCombatControllerAI::OnAttack();
}

void IceMageCombatControllerAI::Spawn(std::int32_t) {
	World &world = World::Main();
	// The drawn point may lie beyond the edge of the map, so it is clamped.
	_onSummon(
		*world.Entities().ServerQueueSpawnEntity(EntityContent::GetID(spawns), world.ClampToMap(DrawSpawnPoint())));
}

// ---- The troll cultist

void TrollCultistCombatControllerAI::Rage(std::int32_t health) {
	if (_phase == 0 && health <= 350) {
		_phase = 1;
		_ballSpread = 30;
		attackDelay *= 0.85f;
		stopAfterAttackTime *= 0.55f;
		_nextBall.delay *= 0.75f;
	}
	// Not an else: one heavy hit from above 350 to below 150 passes both phases in the same step.
	// The factors then multiply, so attackDelay ends at 0.85 * 0.25 = 0.2125 of its first value.
	if (_phase == 1 && health <= 150) {
		_phase = 2;
		attackDelay *= 0.25f;
		attackTime *= 0.25f;
		stopAfterAttackTime *= 0.25f;
		_nextBall.delay *= 0.35f;
	}
}

void TrollCultistCombatControllerAI::OnStartAttacking() {
	const std::optional<Vector2> target = _targeter->TargetPosition();
	// Decided before the base call, so that OnStartAttackingWriteMessage finds this attack's
	// values and not those of the last.
	_teleports = target.has_value();
	if (target) {
		_teleportPosition = DrawTeleportPoint(*target);
		ShowMark(attackTime);
	}
	MageCombatControllerAI::OnStartAttacking();
}

void TrollCultistCombatControllerAI::OnStartAttackingWriteMessage(IDataContainer &message) const {
	// attackTime goes along because Rage, which shortens it, does not run on guests.
	message.Write(_teleports, _teleportPosition, attackTime);
}

void TrollCultistCombatControllerAI::OnClientStartAttacking(IDataContainer &message) {
	MageCombatControllerAI::OnClientStartAttacking(message);
	_teleports = message.ReadBool();
	_teleportPosition = message.ReadPosition();
	ShowMark(message.ReadFloat());
}

void TrollCultistCombatControllerAI::OnAttack() {
	// Comes before the jump, so the base attack still starts from the old place.
	MageCombatControllerAI::OnAttack();
	if (_teleports) {
		entity->SetPosition(_teleportPosition);
		ShowArrival();
	}
}

void TrollCultistCombatControllerAI::OnClientAttack(bool hasSpawned) {
	MageCombatControllerAI::OnClientAttack(hasSpawned);
	// Shows the effects alone; this method does not move the creature.
	if (_teleports)
		ShowArrival();
}

void TrollCultistCombatControllerAI::ShowMark(float seconds) const {
	// Lasts as long as the attacking phase, so the mark warns of the place until the teleport is
	// due.
	World::MainParticle().SpawnParticle<OvertimeParticle>(teleportMarkParticle, _teleportPosition)->lifetime = seconds;
}

void TrollCultistCombatControllerAI::ShowArrival() const {
	World &world = World::Main();
	world.Particles().SpawnParticle(teleportArrivalParticle, _teleportPosition);
	world.Sound().Play(SoundAssets::GetSoundGroup("spawn_cast"), _teleportPosition);
	world.ShakeCamera("troll_cultist_teleport_" + std::to_string(entity->worldId), _teleportPosition, 0.85f, 5);
}

} // namespace tolvaren
