/*
 * Runs a boss with four phases, chosen by his health and by whether his two eyes still live. Each
 * host step hovers, settles phase and attack, performs one step of that attack and prolongs the
 * rain. An attack is a chain of countdowns in which the end of one stage sets the next, so most
 * state lives in their remaining time. Two flags, _holdsHeight and _isMidAttack, last for one
 * step: an attack sets them, and the next step reads and clears them. Guests get pose, shield and
 * height by regular updates and replay the announced effects.
 */
#include "content/creatures/bosses/DezidovovControllerEntityAI.h"

#include "ai/MovingCombatDrawerCombatAI.h"
#include "ai/TargetedMovingCombatControllerEntityAI.h"
#include "ai/TargeterCombatControllerEntityAI.h"
#include "content/creatures/bosses/BossProjectiles.h"
#include "content/creatures/bosses/DezidovovJudgementEyeControllerEntityAI.h"
#include "content/creatures/bosses/Glow.h"
#include "content/worldgen/RainWorldEvent.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "foundation/Ease.h"
#include "foundation/Format.h"
#include "model/actors/EntityContent.h"
#include "model/world/WorldEventContent.h"
#include "net/Sync.h"
#include "physics/ActorBox.h"
#include "render/BatchRectangle.h"
#include "render/SpriteBatch.h"
#include "world/World.h"
#include "world/WorldEventManager.h"
#include "world/WorldTime.h"
#include "world/view/OvertimeParticle.h"
#include "world/view/WorldParticle.h"

namespace tolvaren {

namespace {

// In the last moment of a charge or an aim the goal is fixed, so that players can get out of the way.
struct LaserPace {
	float charge = 0;
	// How long the particles are emitted. In the last two phases it is three quarters of the
	// charge, 0.5625 of 0.75 seconds, so they run dry before the shot.
	float chargeShown = 0;
	float lastMoment = 0;
	float sweep = 0;
	float sweepSpeed = 0; // degrees a second
	float pause = 0;      // before the next charge
};
struct DashPace {
	float aim = 0;
	float lastMoment = 0;
	// The dash covers this from where he stands, whatever the distance to the target: with 15, a
	// target 4 units away is overshot by 11.
	float distance = 0;
	float time = 0;
	float tearDelay = 0;
	float tearScatter = 0; // around the target
};
struct DezidovovPhase {
	// One duration for each attack, indexed by attackType. The length of the list is also the
	// number of attacks that ChooseAttack cycles through.
	std::vector<float> attackTimes;
	float tearDelay = 0;
	LaserPace laser = {};
	DashPace dash = {};
};

// clang-format off
const DezidovovPhase dezidovovPhases[] = {
	{.attackTimes = {7.5f, 10}, .tearDelay = 1},
	{.attackTimes = {7.5f, 10}, .tearDelay = 0.75f,
		.laser = {.charge = 1, .chargeShown = 1, .lastMoment = 0.45f, .sweep = 2, .sweepSpeed = 50, .pause = 1}},
	{.attackTimes = {7.5f, 10, 7.5f}, .tearDelay = 0.85f,
		.laser = {.charge = 0.75f, .chargeShown = 0.5625f, .lastMoment = 0.45f, .sweep = 1, .sweepSpeed = 50, .pause = 0.5f},
		.dash = {.aim = 1, .lastMoment = 0.5f, .distance = 15, .time = 1, .tearDelay = 0.35f}},
	{.attackTimes = {10, 13.5f},
		.laser = {.charge = 0.95f, .chargeShown = 0.7125f, .lastMoment = 0.15f, .sweep = 0.5f, .sweepSpeed = 80, .pause = 0.15f},
		.dash = {.aim = 0.5f, .lastMoment = 0.15f, .distance = 8.5f, .time = 0.85f, .tearDelay = 0.525f, .tearScatter = 5}},
};
// clang-format on

constexpr int finalPhase = 3;
constexpr float lastDashPause = 0.1125f;
constexpr int spinningLaserCount = 4;
constexpr float laserSpinUp = 10;     // speed gained each second
constexpr float chargeItemLinger = 3; // long enough for every particle to shrink away
// Used for the lasers and for the drawn charge, which have to meet at the same point.
constexpr float laserBelowMiddle = 0.275f;
constexpr float rainLinger = 5;

constexpr int shieldCell = 3;
constexpr float shieldDepth = -8.5f;
constexpr Color32 dezidovovLight{200, 190, 255, 255};
constexpr Color32 chargeLight{255, 90, 110, 255};

const ContentId<EntityContent> judgementEyeKind{"dezidovov_judgement_eye"};
const ContentId<WorldEventContent> dezidovovWeather{"rain"};
const ParticleId laserChargeParticle{"desert_rogue_teleporting_overtime"};
const ParticleId laserBurstParticle{"skyzar_wind_vigor_emmision"};

// Direction and distance are drawn separately, so the points lie denser near the center.
Vector2 DrawPointAround(Vector2 center, float radius) {
	if (radius == 0)
		return center;
	TolvarenRandom &random = World::Main().Random();
	const Vector2 direction = random.NextNormVec2();
	return center + direction * random.NextFloat(0, radius);
}

} // namespace

void DezidovovControllerEntityAI::OnSpawn() {
	_targeter = &entity->GetAI<TargeterCombatControllerEntityAI>();
	_movement = &entity->GetAI<TargetedMovingCombatControllerEntityAI>();
	_drawer = &entity->GetAI<MovingCombatDrawerCombatAI>();
	// The lookups above are needed on guests too, because drawing and the first lines of
	// FixedUpdate use the drawer. The eyes come only from the host.
	if (!IsGuest())
		SpawnEyes();
}

void DezidovovControllerEntityAI::SpawnEyes() {
	// Points to this controller but shares ownership of the entity, so the eyes can refer to it
	// without a second owner of its own.
	const std::shared_ptr<const DezidovovControllerEntityAI> self(entity->shared_from_this(), this);
	for (const float side : {-1.f, 1.f}) {
		auto *eye = World::MainEntity().ServerQueueSpawnEntity<CombatEntity>(judgementEyeKind, entity->position);
		eye->GetAI<DezidovovJudgementEyeControllerEntityAI>().Serve(self, {side, 0});
		// Shared ownership keeps isDestroying readable for ChoosePhase after the world has let go
		// of an eye.
		_eyes.emplace_back(eye->shared_from_this(), eye);
	}
}

void DezidovovControllerEntityAI::FixedUpdate() {
	// Done before guests leave, since they too have to show the pose and height they received. On
	// the host these are the values of the step before.
	_drawer->controllerDrawingIndex = _pose;
	_drawer->drawOffset = {0, _height};
	// Lasers and camera shake hold this shared point, so writing it here moves them along with
	// him.
	_laserAnchor->value = entity->position + Vector2{0, _height - laserBelowMiddle};
	if (IsGuest())
		return;

	const std::optional<Vector2> target = _targeter->TargetPosition();
	if (!target)
		return entity->Destroy();
	_target = *target;

	const float seconds = World::MainTime().fixedDeltaTime;
	// The order matters: Hover and ChooseAttack use up the flags of the last Act, and ChoosePhase
	// has to come before ChooseAttack, which looks up the times of the new phase.
	Hover(seconds);
	ChoosePhase();
	ChooseAttack(seconds);
	Act(seconds);
	KeepRaining();
}

void DezidovovControllerEntityAI::Hover(float seconds) {
	// The hover time stands still as well, so he goes on from the same height without a jump.
	if (std::exchange(_holdsHeight, false))
		return;
	_hoverTime += seconds;
	// The remainder lies between -0.45 and 0.45, so he moves up and down between 0.65 and 1.1
	// every 0.9 seconds. At 0.7 seconds it is -0.2, which gives 0.85.
	_height = 0.65f + std::abs(std::remainder(_hoverTime, 0.9f));
}

void DezidovovControllerEntityAI::ChoosePhase() {
	// In the final phase this sets phase back to 2 for a moment; with no eye left it is raised
	// again below, and before equals phase.
	const int before = std::exchange(phase, entity->health <= 2000 ? 2 : entity->health <= 3850 ? 1 : phase);
	// The shield makes him impossible to hit until both eyes are being destroyed. If they are gone
	// before he falls to 2000 health, he goes straight to the final phase.
	isShieldActive = phase >= 2 && std::ranges::any_of(_eyes, [](const auto &eye) { return !eye->isDestroying; });
	entity->hitbox->collider->SetEnabled(!isShieldActive);
	if (phase == 2 && !isShieldActive)
		phase = finalPhase;
	if (phase == before)
		return;

	// Begin kills the lasers, so a sweep left running would turn nothing. The restarted pause
	// makes FireLaser set a fresh charge with the new pace.
	_laserSweep.left = 0;
	_laserPause.Restart();
	// The final phase has only two attacks, so the third one of phase 2 cannot carry over.
	// _attackTime is left alone: the new phase begins with what remains of it.
	Begin(phase == finalPhase ? 0 : attackType);
}

void DezidovovControllerEntityAI::ChooseAttack(float seconds) {
	// Act has to set the flag again in each step of an attack that must not be interrupted. The
	// attack time still runs down meanwhile, and the change comes in the first free step.
	const bool mayChange = !std::exchange(_isMidAttack, false);
	if (!_attackTime.Elapse(seconds) || !mayChange)
		return;
	const std::vector<float> &times = dezidovovPhases[phase].attackTimes;
	Begin(attackType + 1 < std::ssize(times) ? attackType + 1 : 0);
	_attackTime.left = times[attackType];
}

// Prepares the countdowns that the attacks wait on. Without the restarted aim, Dash in phase 2
// could find all its stages over and do nothing.
void DezidovovControllerEntityAI::Begin(int type) {
	attackType = type;
	KillLasers();
	if (phase == 2)
		_dashAim.Restart();
	if (phase == finalPhase) {
		_spinCharge.Restart();
		// Starts a round of pause, aim, dash, laser pause, charge and sweep: 0.1125 + 0.5 + 0.85 +
		// 0.15 + 0.95 + 0.5, about 3.06 seconds. Only the first of these stages lets the attack
		// change.
		_dashPause.left = lastDashPause;
	}
}

void DezidovovControllerEntityAI::KeepRaining() const {
	WorldEventManager &events = World::Main().Events();
	// Raised to at least 5 seconds in each step, so the rain outlasts him by that much, while a
	// longer rain is not cut short.
	if (auto *rain = dynamic_cast<RainWorldEvent *>(events.TryGetWorldEvent(dezidovovWeather)))
		rain->duration = std::max(rain->duration, rainLinger);
	else
		dynamic_cast<RainWorldEvent &>(*events.ServerQueueCreateWorldEvent(dezidovovWeather)).duration = rainLinger;
}

// ---- A step of an attack

void DezidovovControllerEntityAI::Act(float seconds) {
	// Defaults for this step, which the attacks below override. They have to be set first, or he
	// would stay rooted after a sweep or a dash.
	_movement->isWalkingEnabled = true;
	_pose = attackType == 0 ? moving : throwing;
	switch (phase) {
	case 0:
		if (attackType == 1)
			ThrowTears(seconds);
		return;
	case 1:
		return attackType == 0 ? FireLaser(seconds) : ThrowTears(seconds);
	case 2:
		if (attackType == 2)
			Dash(seconds);
		else if (attackType == 1)
			ThrowTearBursts(seconds);
		else
			FireLaser(seconds);
		return;
	// Dash returns false once its stages are over, which hands the step to the laser until Sweep
	// sets the dash pause again.
	default:
		if (attackType == 1)
			SpinLasers(seconds);
		else if (!Dash(seconds))
			FireLaser(seconds);
	}
}

void DezidovovControllerEntityAI::ThrowTears(float seconds) {
	_movement->isWalkingEnabled = false;
	if (_nextTear.Elapse(seconds)) {
		_nextTear.left = dezidovovPhases[phase].tearDelay;
		ThrowTear(_target);
	}
}

void DezidovovControllerEntityAI::ThrowTearBursts(float seconds) {
	// The IsOver check makes this true only in the step where the wait ends. Otherwise the burst
	// would restart in each step and never finish.
	if (!_nextTear.IsOver() && _nextTear.Elapse(seconds))
		_tearBurst.Restart();
	if (_tearBurst.IsOver())
		return;
	if (_nextTearOfBurst.Elapse(seconds)) {
		_nextTearOfBurst.Restart();
		ThrowTear(_target);
	}
	if (_tearBurst.Elapse(seconds))
		_nextTear.left = dezidovovPhases[phase].tearDelay;
}

// Goes through pause, aim and flight, and returns whether one of them took up this step. The pause
// does not count as mid-attack, so there the attack may change.
bool DezidovovControllerEntityAI::Dash(float seconds) {
	const DashPace &dash = dezidovovPhases[phase].dash;
	if (!_dashPause.IsOver()) {
		if (_dashPause.Elapse(seconds))
			_dashAim.left = dash.aim;
		return true;
	}
	if (!_dashAim.IsOver()) {
		_isMidAttack = true;
		if (_dashAim.Elapse(seconds))
			_dash.left = dash.time;
		// In phase 2 the goal follows the target for the first half second of the aim and is fixed
		// for the second.
		if (_dashAim.left > dash.lastMoment)
			_dashGoal = entity->position + (_target - entity->position).Normalized() * dash.distance;
		return true;
	}
	if (_dash.IsOver())
		return false;

	_isMidAttack = true;
	_movement->isWalkingEnabled = false;
	entity->GlideTo(Ease(entity->GetPosition(), _dashGoal, 5, seconds));
	if (_nextTearOfDash.Elapse(seconds)) {
		_nextTearOfDash.left = dash.tearDelay;
		ThrowTear(DrawPointAround(_target, dash.tearScatter));
	}
	// In the final phase the laser comes next, so no dash stage is set and the next call returns
	// false. In phase 2 the pause leads into another dash.
	if (_dash.Elapse(seconds)) {
		if (phase == finalPhase)
			_laserPause.left = dezidovovPhases[phase].laser.pause;
		else
			_dashPause.Restart();
	}
	return true;
}

// Goes through pause, charge and sweep. The beam leaves toward _laserGoal, which stops following
// the target for the last moment: with a charge of 1 second and 0.45 left, it is fixed after 0.55.
void DezidovovControllerEntityAI::FireLaser(float seconds) {
	const LaserPace &laser = dezidovovPhases[phase].laser;
	if (!_laserPause.IsOver()) {
		_isMidAttack = phase == finalPhase; // in the final phase the laser is the second half of the dash attack
		if (_laserPause.Elapse(seconds)) {
			_laserCharge.left = laser.charge;
			PlaySpawningLaserEffects(laser.chargeShown, laser.chargeShown + chargeItemLinger);
		}
		return;
	}

	_isMidAttack = true;
	_pose = lasering;
	if (_laserCharge.IsOver())
		return Sweep(seconds);
	if (_laserCharge.Elapse(seconds)) {
		SpawnLaser(Utility::GetAngle(_laserAnchor->value, _laserGoal));
		PlayLaserEffects();
		_laserSweep.left = laser.sweep;
	} else if (_laserCharge.left > laser.lastMoment)
		_laserGoal = _target;
}

void DezidovovControllerEntityAI::Sweep(float seconds) {
	const LaserPace &pace = dezidovovPhases[phase].laser;
	_movement->isWalkingEnabled = false;
	// Keeps the origin of the beam from bobbing, which would shift the whole beam with it.
	_holdsHeight = true;
	const float wanted = Utility::GetAngle(_laserAnchor->value, _target);
	const float most = pace.sweepSpeed * seconds;
	// The remainder picks the shorter way round: from 10 to 350 degrees it gives -20, not 340. The
	// clamp limits the turn to 50 degrees a second in phase 1, so at most 100 in its sweep of 2
	// seconds.
	for (const auto &laser : _lasers)
		laser->TurnTo(laser->rotation + std::clamp(std::remainder(wanted - laser->rotation, 360.f), -most, most));

	if (!_laserSweep.Elapse(seconds))
		return;
	KillLasers();
	if (phase == finalPhase)
		_dashPause.left = lastDashPause;
	else
		_laserPause.left = pace.pause;
}

void DezidovovControllerEntityAI::SpinLasers(float seconds) {
	constexpr float apart = 360.f / spinningLaserCount;
	if (_spinCharge.IsOver()) {
		// The turn starts from rest and speeds up: after 5 seconds the lasers turn by 50 degrees a
		// second.
		_spinSpeed += laserSpinUp * seconds;
		_spinAngle += _spinSpeed * seconds;
		for (std::size_t i = 0; i < _lasers.size(); i++) {
			_lasers[i]->TurnTo(_spinAngle + apart * i); // a killed laser still turns while it narrows
			// Killed half a second early, so that they can narrow before the attack changes. They
			// stay in the list to be turned until Begin clears it.
			if (_attackTime.left <= 0.5f)
				_lasers[i]->Kill();
		}
		return;
	}

	// Guests see neither this charge nor its burst.
	if (_spinCharge.left == _spinCharge.delay)
		ShowCharge(_spinCharge.delay * 0.75f, _spinCharge.delay * 0.75f + chargeItemLinger);
	if (!_spinCharge.Elapse(seconds))
		return;
	for (int i = 0; i < spinningLaserCount; i++)
		SpawnLaser(apart * i);
	// Left over from the last spin otherwise, so the new lasers would jump away from where they
	// appeared.
	_spinAngle = _spinSpeed = 0;
	PlayAttackEffects();
	ShowDischarge();
}

void DezidovovControllerEntityAI::ThrowTear(Vector2 target) {
	const Vector2 from = entity->position + Vector2{0, 0.5f};
	CombatProjectileEntity &tear =
		CombatProjectileEntity::Shoot("dezidovov_judgement_tear_projectile", from, Utility::GetAngle(from, target), 10,
			CallerWorld::Create(*entity), {.damage = 60, .knockback = 10, .armorPenetration = 1});
	tear.spawnTargetPointer = target;
	PlayAttackEffects();
}

void DezidovovControllerEntityAI::SpawnLaser(float rotation) {
	auto &laser = dynamic_cast<DezidovovLaserProjectileEntity &>(
		CombatProjectileEntity::Shoot("dezidovov_laser_projectile_entity", _laserAnchor->value, rotation, 0,
			CallerWorld::Create(*entity), {.damage = 80, .knockback = 10, .armorPenetration = 2}));
	// The laser has speed 0 and moves only by following this shared point.
	laser.followPosition = _laserAnchor;
	_lasers.emplace_back(laser.shared_from_this(), &laser);
}

void DezidovovControllerEntityAI::KillLasers() {
	// The list is emptied at the same time, so nothing turns these lasers afterwards.
	for (const auto &laser : std::exchange(_lasers, {}))
		laser->Kill();
}

// ---- What is seen

void DezidovovControllerEntityAI::PlayAttackEffects() {
	entity->PlaySquishAnimation();
	GetSync().Announce(SyncMessageType::PlayAttackEffects, std::int32_t{0});
}

void DezidovovControllerEntityAI::PlaySpawningLaserEffects(float time, float lifetime) {
	ShowCharge(time, lifetime);
	GetSync().Announce(SyncMessageType::PlaySpawningLaserEffects, time, lifetime);
}

void DezidovovControllerEntityAI::PlayLaserEffects() {
	entity->PlaySquishAnimation();
	ShowDischarge();
	// Gets the shared point rather than its value, so the shake can move along with him.
	World::Main().ShakeCamera("dezidovov_laser_" + std::to_string(entity->worldId), _laserAnchor, 2.5f, 10);
	GetSync().Announce(SyncMessageType::PlayLaserEffects);
}

void DezidovovControllerEntityAI::ShowCharge(float time, float lifetime) {
	const auto charge = World::MainParticle().SpawnParticle<OvertimeParticle>(laserChargeParticle, entity->position);
	charge->particleEmitTime = time;
	charge->particleItemLifetime = lifetime;
	// Held weakly, as DrawCharge locks it: the particle may be gone before the next charge.
	_charge = charge;
	_chargeGlow.Restart();
}

void DezidovovControllerEntityAI::ShowDischarge() {
	World::MainParticle().SpawnParticle(laserBurstParticle, _laserAnchor->value);
	_chargeGlow.left = 0;
}

void DezidovovControllerEntityAI::Draw(SpriteBatch &batch) {
	const Vector2 center = entity->interpolatedPosition + _drawer->drawOffset;
	Glow(*entity, "body", center, 10, dezidovovLight);
	DrawShield(batch, center);
	DrawCharge(batch, center - Vector2{0, laserBelowMiddle});
}

void DezidovovControllerEntityAI::DrawCharge(SpriteBatch &batch, Vector2 at) {
	if (const std::shared_ptr<OvertimeParticle> charge = _charge.lock())
		charge->position = at;
	_chargeGlow.RunDown(World::MainTime().effectDeltaTime);
	if (_chargeGlow.IsOver())
		return;
	// The square root lets it grow fast at first: about 0.75 after a quarter of a second and 1.5
	// after a whole one, with a flicker of up to 0.1.
	const float age = _chargeGlow.delay - _chargeGlow.left;
	const float size = 1.5f * std::sqrt(age) + 0.1f * std::sin(40 * age);
	DezidovovLaserProjectileEntity::DrawOrigin(batch, at, {size, size});
	Glow(*entity, "charge", at, 12 * size, chargeLight);
}

void DezidovovControllerEntityAI::DrawShield(SpriteBatch &batch, Vector2 center) {
	const WorldTime &time = World::MainTime();
	_shieldSize = std::lerp(_shieldSize, isShieldActive ? 2.f : 0.f, EaseShare(2, time.effectDeltaTime));
	// The eased size only approaches 0, so a small rest counts as gone.
	if (_shieldSize <= 0.05f)
		return;
	BatchRectangle quad(center.x, center.y, _shieldSize, _shieldSize);
	// Turns 50 degrees a second, a full turn in 7.2 seconds. Wrapping before the narrowing to
	// float keeps the angle exact in a long session.
	quad.Rotate(static_cast<float>(std::fmod(time.effectSecond * 50, 360)), center.x, center.y);
	batch.ClearColor();
	batch.CenterSet(entity->texture, shieldCell, quad, shieldDepth);
}

// ---- Messages

void DezidovovControllerEntityAI::ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) {
	message.Write(_pose, isShieldActive, _height);
}

void DezidovovControllerEntityAI::ClientReadControllerUpdateOptionalMessage(IDataContainer &message) {
	message.ReadInto(_pose, isShieldActive, _height);
	// The pose becomes a drawing index and the height part of positions, so a bad value has to
	// stop here.
	if (_pose < moving || _pose > lasering || !std::isfinite(_height))
		throw Error(Format("Dezidovov has no pose {0} at height {1}", static_cast<std::int32_t>(_pose), _height));
}

void DezidovovControllerEntityAI::ReceiveServerControllerAIMessage(IDataContainer &message) {
	switch (message.Read<SyncMessageType>()) {
	case SyncMessageType::PlayAttackEffects:
		return PlayAttackEffects();
	case SyncMessageType::PlaySpawningLaserEffects:
		// Reads time and lifetime in the order in which they were announced.
		return Replay(message, *this, &DezidovovControllerEntityAI::PlaySpawningLaserEffects);
	case SyncMessageType::PlayLaserEffects:
		return PlayLaserEffects();
	}
}

} // namespace tolvaren
