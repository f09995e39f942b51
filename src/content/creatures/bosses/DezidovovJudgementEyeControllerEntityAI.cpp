/*
 * Keeps an eye at a fixed offset from the boss and shoots at the last known place of its target.
 * On the host, FixedUpdate reads the boss's phase and attack type, switches the eye's collider,
 * picks a shooting rhythm and glides after him. Guests turn and draw the eye themselves but take
 * its stage and height from the update message. Serve has to come before the first update, since
 * an eye without a boss destroys itself.
 */
#include "content/creatures/bosses/DezidovovJudgementEyeControllerEntityAI.h"

#include "ai/MovingCombatDrawerCombatAI.h"
#include "ai/TargeterCombatControllerEntityAI.h"
#include "content/creatures/bosses/DezidovovControllerEntityAI.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "entities/combat/CombatProjectileEntity.h"
#include "foundation/Format.h"
#include "net/Sync.h"
#include "physics/ActorBox.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

enum class JudgementEyeMessage : std::uint8_t {
	PlayAttackEffects, // u8, always 0
};

// How an eye shoots in one phase of the boss; the last phase has no eyes. Spreads are to either side.
struct EyePace {
	float burstPause;
	float burstSpread;
	float singleDelay;
	float singleSpread;
};
// Indexed by the boss's phase, 0 to 2. FixedUpdate compares the phase with the number of rows
// before it shoots.
constexpr EyePace eyePaces[] = {{1, 4.5f, 1.5f, 0}, {0.75f, 7.5f, 1.5f, 7.5f}, {0.5f, 7.5f, 1.275f, 7.5f}};

constexpr std::uint8_t lastEyeStage = 4;

// A bound belongs to the worse stage: 501 gives 1, 500 gives 2, 150 gives 4.
constexpr std::uint8_t EyeStageOf(std::int32_t health) {
	return health > 500 ? 1 : health > 350 ? 2 : health > 150 ? 3 : lastEyeStage;
}

} // namespace

void DezidovovJudgementEyeControllerEntityAI::Serve(
	std::weak_ptr<const DezidovovControllerEntityAI> boss, Vector2 offset) {
	_boss = std::move(boss);
	_offset = offset;
}

void DezidovovJudgementEyeControllerEntityAI::OnSpawn() {
	_targeter = &entity->GetAI<TargeterCombatControllerEntityAI>();
	_drawer = &entity->GetAI<MovingCombatDrawerCombatAI>();
}

void DezidovovJudgementEyeControllerEntityAI::FixedUpdate() {
	// Done before guests return, because they draw with the height and stage that the last message
	// brought.
	_drawer->drawOffset = {0, _height};
	_drawer->controllerDrawingIndex = damageStage;
	// Each device turns the eye by itself.
	if (const engine::BoxCollider *watched =
			World::MainEntity().CircleOverlapClosestPlayerHitbox(entity->position, _targeter->searchTargetRadius))
		entity->flipX = watched->Position().x < entity->position.x;
	if (IsGuest())
		return;
	const std::shared_ptr<const DezidovovControllerEntityAI> boss = _boss.lock();
	if (!boss || boss->entity->isDestroying)
		return entity->Destroy();

	const bool isExposed = boss->phase >= 2;
	entity->hitbox->collider->SetEnabled(isExposed);
	if (isExposed)
		damageStage = EyeStageOf(entity->health);

	const WorldTime &time = World::MainTime();
	_target = _targeter->TargetPosition().value_or(_target);
	// The remainder runs from -0.5 to 0.5, so the height swings between 1.25 and 1.75 once a
	// second: at 3.7 s it is -0.3, which gives 1.55.
	_height = 1.25f + static_cast<float>(std::abs(std::remainder(time.effectSecond, 1.)));
	if (boss->phase < std::ssize(eyePaces)) {
		if (boss->attackType == 0)
			ShootBursts(boss->phase, time.fixedDeltaTime);
		else
			ShootSingly(boss->phase, boss->attackType, time.fixedDeltaTime);
	}
	entity->GlideTo(boss->entity->GetPosition() + _offset);
}

void DezidovovJudgementEyeControllerEntityAI::ShootBursts(int phase, float seconds) {
	if (!_burst.IsOver()) {
		_burst.Elapse(seconds);
		if (_nextOfBurst.Elapse(seconds)) {
			_nextOfBurst.Restart();
			Shoot(eyePaces[phase].burstSpread);
		}
	} else if (_burstPause.Elapse(seconds)) {
		// The next pause is loaded now but runs only after the burst, whose 0.45 s hold about
		// three shots 0.15 s apart.
		_burstPause.left = eyePaces[phase].burstPause;
		_burst.Restart();
	}
}

void DezidovovJudgementEyeControllerEntityAI::ShootSingly(int phase, int attackType, float seconds) {
	if (!_nextSingle.Elapse(seconds))
		return;
	// While the boss dashes, the eye shoots in any direction.
	const bool isWhirled = attackType == 2;
	// In phase 2 the gap is 1.275 s, but 1.5 s during his dash.
	_nextSingle.left = isWhirled ? _nextSingle.delay : eyePaces[phase].singleDelay;
	Shoot(isWhirled ? 360 : eyePaces[phase].singleSpread);
}

void DezidovovJudgementEyeControllerEntityAI::Shoot(float spread) {
	// Starts at the height where the eye is drawn, so that the shot leaves the picture and not the
	// ground below it.
	const Vector2 from = entity->position + Vector2{0, _height};
	float rotation = Utility::GetAngle(from, _target);
	if (spread > 0)
		rotation += World::Main().Random().NextFloat(-spread, spread);
	CombatProjectileEntity::Shoot("dezidovov_judgement_bullet_projectile", from, rotation, 10,
		CallerWorld::Create(*entity), {.damage = 50, .knockback = 10, .armorPenetration = 3});
	entity->PlaySquishAnimation();
	GetSync().Announce(JudgementEyeMessage::PlayAttackEffects, std::uint8_t{0});
}

// ---- Messages

void DezidovovJudgementEyeControllerEntityAI::ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) {
	message.Write(damageStage, _height);
}

void DezidovovJudgementEyeControllerEntityAI::ClientReadControllerUpdateOptionalMessage(IDataContainer &message) {
	message.ReadInto(damageStage, _height);
	// The stage picks a picture cell and the height shifts the drawing, so values out of range are
	// refused. Stage 0 is valid: the eye has it until it is exposed.
	if (damageStage > lastEyeStage || !std::isfinite(_height))
		throw Error(Format("A judgement eye has no damage stage {0} at height {1}", damageStage, _height));
}

void DezidovovJudgementEyeControllerEntityAI::ReceiveServerControllerAIMessage(IDataContainer &message) {
	if (message.Read<JudgementEyeMessage>() == JudgementEyeMessage::PlayAttackEffects)
		entity->PlaySquishAnimation();
}

} // namespace tolvaren
