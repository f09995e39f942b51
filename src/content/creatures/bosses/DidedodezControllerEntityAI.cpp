/*
 * Drives a boss whose attacks take turns on a timer and change as his health falls. A host step
 * finds the target, lets ChooseAttack update phase and mode, then runs the current attack, which
 * creates its swords through SpawnSword and reports sounds through Cue. The swords of a dash join
 * a shared ring, whose center Dash moves along with him. Guests skip all of this and get pose,
 * facing and sounds by message.
 */
#include "content/creatures/bosses/DidedodezControllerEntityAI.h"

#include "ai/MovingCombatDrawerCombatAI.h"
#include "audio/SoundAssets.h"
#include "content/creatures/bosses/Glow.h"
#include "entities/combat/CombatEntity.h"
#include "foundation/Ease.h"
#include "net/Sync.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldSoundPlayer.h"

namespace tolvaren {

namespace {

struct DidedodezDash {
	float distance; // from him to the goal of the dash; he stops some tiles short of it
	float time;
	float nextAim; // aiming time before the next dash
};
constexpr DidedodezDash didedodezDashes[] = {{20, 1.5f, 1}, {25, 1.5f, 1.5f}, {25, 1.15f, 0.05f}};

constexpr int swordsInRing = 6;
constexpr Color32 didedodezLight{160, 215, 255, 255};

} // namespace

void DidedodezControllerEntityAI::OnSpawn() {
	_drawer = &entity->GetAI<MovingCombatDrawerCombatAI>();
	Show(aiming);
}

void DidedodezControllerEntityAI::FixedUpdate() {
	if (IsGuest())
		return;
	const std::optional<Vector2> target = TargetPosition();
	if (!target)
		return entity->Destroy();

	const float seconds = World::MainTime().fixedDeltaTime;
	ChooseAttack(seconds);
	entity->flipX = target->x < entity->position.x;
	if (attackMode == AttackMode::Dash)
		return Dash(*target, seconds);

	Show(throwing);
	if (attackMode == AttackMode::FloatingSwords && _nextFloating.Elapse(seconds))
		ThrowFloatingSwords(*target);
	if (attackMode == AttackMode::TargetSwords && _nextTargeted.Elapse(seconds))
		ThrowTargetSwords(*target);
}

void DidedodezControllerEntityAI::ChooseAttack(float seconds) {
	// Above 1750 health the phase stays as it is, so healing does not bring phase 0 back.
	const int before = std::exchange(phase, entity->health <= 1000 ? 2 : entity->health <= 1750 ? 1 : phase);
	// The old phase sets the length of the cycle: in phase 0 Dash is followed by FloatingSwords,
	// even in the step in which that phase ends. A new phase in mid-attack restarts the same
	// attack, so that its time and swords fit the phase.
	if (_modeTime.Elapse(seconds))
		Begin(static_cast<AttackMode>((static_cast<int>(attackMode) + 1) % (before == 0 ? 2 : 3)));
	else if (phase != before)
		Begin(attackMode);
}

void DidedodezControllerEntityAI::Begin(AttackMode mode) {
	attackMode = mode;
	_modeTime.left = mode == AttackMode::FloatingSwords && phase == 0 ? 5 : 10;
	_ring.reset();
	if (mode != AttackMode::Dash)
		return;

	using Ring = DidedodezSwordProjectileEntity::Ring;
	_ring = std::make_shared<Ring>(Ring{entity->position, phase == 2});
	for (int i = 0; i < swordsInRing; i++)
		SpawnSword(entity->position, 360.f / swordsInRing * i).Join(_ring);
	// Dash fills in _dashing and _dashGoal while he aims, so the first dash has to begin with some
	// aiming time.
	_aiming.left = 1;
	_isDashStarted = false;
}

// ---- The attacks

void DidedodezControllerEntityAI::ThrowFloatingSwords(Vector2 target) {
	const Vector2 here = entity->position;
	// Swords 30 degrees apart: 3 of them, begun 30 before the target's angle, lie at -30, 0 and
	// +30 from it, and 12 close the circle.
	const auto fan = [&](float first, int count) {
		for (int i = 0; i < count; i++)
			SpawnSword(here, first + 30.f * i).Throw(3.5f);
	};
	if (phase == 0) {
		SpawnSword(here, _floatingAngle).Throw(2);
		_floatingAngle += 45;
	} else if (phase == 1)
		fan(Utility::GetAngle(here, target) - 30, 3);
	else
		fan(World::Main().Random().NextFloat(360), 12);
	_nextFloating.left = phase == 0 ? 0.35f : 1;
	Cue(here);
}

void DidedodezControllerEntityAI::ThrowTargetSwords(Vector2 target) {
	// The offset points from the target to the sword, so the angle from it to zero turns the sword
	// back at the target.
	const auto aimFrom = [&](Vector2 offset) { SpawnSword(target + offset, Utility::GetAngle(offset, {})).Throw(0); };
	if (phase == 1) {
		const Vector2 offset = Utility::GetDirection(_targetedAngle) * 6.5f;
		aimFrom(offset);
		_targetedAngle += 30;
		Cue(target + offset);
	} else {
		// For negative odd rows % gives -1, which still counts as true: rows -3, -1, 1 and 3 stand
		// at x -7.5, rows -2, 0 and 2 at 7.5.
		for (int row = -3; row <= 3; row++)
			aimFrom({row % 2 ? -7.5f : 7.5f, 2.5f * row});
		Cue(target);
	}
	_nextTargeted.left = phase == 1 ? 0.35f : 1;
}

void DidedodezControllerEntityAI::Dash(Vector2 target, float seconds) {
	const DidedodezDash &dash = didedodezDashes[phase];
	Show(aiming);
	if (!_aiming.Elapse(seconds)) {
		_dashing.left = dash.time;
		// Set anew in every aiming step, so the goal no longer follows the target once he stares
		// or dashes. The distance does not depend on the target's, so he may run past it.
		_dashGoal = entity->position + (target - entity->position).Normalized() * dash.distance;
		return;
	}
	if (phase == 2 && !_staring.Elapse(seconds))
		return;

	Show(dashing);
	if (!std::exchange(_isDashStarted, true))
		Cue(entity->position);
	_ring->center = World::Main().ClampToMap(Ease(entity->position, _dashGoal, 1, seconds));
	entity->GlideTo(_ring->center);
	if (_dashing.Elapse(seconds)) {
		_isDashStarted = false;
		_aiming.left = dash.nextAim;
		if (phase == 2)
			_staring.left = 0.35f;
	}
}

DidedodezSwordProjectileEntity &DidedodezControllerEntityAI::SpawnSword(Vector2 from, float rotation) const {
	// Speed 0, as the callers set the sword going with Join or Throw. The cast throws if this id
	// yields another class.
	return dynamic_cast<DidedodezSwordProjectileEntity &>(CombatProjectileEntity::Shoot("didedodez_sword_projectile",
		from, rotation, 0, CallerWorld::Create(*entity), {.damage = 57, .knockback = 10, .armorPenetration = 2}));
}

// ---- What is seen and heard

void DidedodezControllerEntityAI::Cue(Vector2 at) const {
	World::MainSound().Play(SoundAssets::GetSoundGroup("magic_cast"), at);
	GetSync().Announce(attackMode, at);
}

void DidedodezControllerEntityAI::Show(Pose pose) {
	// The pose may come from a message, so a byte beyond the last cell is cut down to it.
	_drawer->controllerDrawingIndex = std::min(pose, dashing);
}

void DidedodezControllerEntityAI::Draw(SpriteBatch &) {
	Glow(*entity, "body", entity->interpolatedPosition, 8, didedodezLight);
}

// ---- Messages

void DidedodezControllerEntityAI::ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) {
	message.Write(static_cast<Pose>(*_drawer->controllerDrawingIndex), entity->flipX);
}

void DidedodezControllerEntityAI::ClientReadControllerUpdateOptionalMessage(IDataContainer &message) {
	Show(message.Read<Pose>());
	message.ReadInto(entity->flipX);
}

void DidedodezControllerEntityAI::ReceiveServerControllerAIMessage(IDataContainer &message) {
	if (message.Read<AttackMode>() <= AttackMode::TargetSwords)
		Cue(message.ReadPosition());
}

} // namespace tolvaren
