/*
 * Runs a golem's attack as a cycle of states on the host, where one countdown, set by Enter, times
 * whichever state is current. Guests run no stages: they take the cell and the rolling flag from
 * updates, and the roll sound and wall impact from separate messages. On both sides FixedUpdate
 * then passes the state on to the movement and drawing controllers, so OnSpawn must have found
 * these first. Draw derives the spin from the distance covered between two drawings.
 */
#include "ai/RockGolemCombatControllerAI.h"

#include "ai/MovingCombatDrawerCombatAI.h"
#include "ai/TargetedMovingCombatControllerEntityAI.h"
#include "ai/TargeterCombatControllerEntityAI.h"
#include "entities/WorldEntity.h"
#include "entities/combat/CombatEntity.h"
#include "foundation/Ease.h"
#include "foundation/Layer.h"
#include "net/Sync.h"
#include "physics/ActorBody.h"
#include "world/World.h"
#include "world/WorldTime.h"

namespace tolvaren {

namespace {

enum class GolemMessage : std::uint8_t { AttackingNow = 1, TouchTile };

constexpr std::int32_t firstCurlFrame = 5;
constexpr std::int32_t lastCurlFrame = 7;
constexpr float curlSeconds = 0.3f;
constexpr float rollRate = 3; // see EaseShare
constexpr std::string_view rollSound = "rock_roll";

} // namespace

void RockGolemCombatControllerAI::OnSpawn() {
	_targeter = &entity->GetAI<TargeterCombatControllerEntityAI>();
	_moving = &entity->GetAI<TargetedMovingCombatControllerEntityAI>();
	_drawer = &entity->GetAI<MovingCombatDrawerCombatAI>();
	_lastDrawnAt = entity->position;
}

void RockGolemCombatControllerAI::FixedUpdate() {
	if (!IsGuest()) {
		// In this order, each stage of an attack begins in the step in which the one before ends.
		const float seconds = World::MainTime().fixedDeltaTime;
		if (_state == State::Idle)
			Watch(seconds);
		if (_state == State::Curling)
			Curl(seconds);
		if (_state == State::Rolling)
			RollOn(seconds);
		if (_state == State::Uncurling)
			Uncurl(seconds);
	}
	// Runs on guests too, with the state from the last update. An empty index hands the choice of
	// cell back to the drawer.
	_moving->isWalkingEnabled = _moving->enableFlipping = _state == State::Idle;
	_drawer->controllerDrawingIndex = _state == State::Idle ? std::nullopt : std::optional(_frame);
}

void RockGolemCombatControllerAI::Enter(State state, float seconds) {
	_state = state;
	_stateTime.left = seconds;
	// Gives the cell shown at the start of a stage its full time.
	_nextFrame.Restart();
}

void RockGolemCombatControllerAI::Watch(float seconds) {
	const Vector2 here = entity->position;
	const std::optional<Vector2> target = _targeter->TargetPosition();
	// The countdown comes last, so that a missing or hidden target pauses it without resetting it.
	if (!target || World::MainEntity().DDATileColliderCircleCast(here, *target, 1, 0.5f) || !_stateTime.Elapse(seconds))
		return;
	// Fixed before curling, so a target that moves on can dodge the roll. From (0, 0), with the
	// target at (3, 0) and a range of 2, the goal is (5, 0).
	_goal = *target + (*target - here).Normalized() * _roll.dashingRange;
	_frame = firstCurlFrame;
	Enter(State::Curling, curlSeconds);
}

void RockGolemCombatControllerAI::Curl(float seconds) {
	// The cell reached at the end of this stage stays for the whole roll, because RollOn steps no
	// frames.
	StepFrame(seconds, 1);
	if (!_stateTime.Elapse(seconds))
		return;
	Enter(State::Rolling, _roll.attackingTime);
	_hasTouchedTile = false;
	entity->PlaySound(rollSound);
	GetSync().Announce(GolemMessage::AttackingNow);
}

void RockGolemCombatControllerAI::RollOn(float seconds) {
	if (!_hasTouchedTile) {
		// A step may be longer than a wall is thick, so this looks for walls ahead.
		const Vector2 here = entity->GetPosition();
		const Vector2 next = Ease(here, _goal, rollRate, seconds);
		const engine::Hit wall = World::MainEntity().DDATileColliderLinecast(here, next, 1);
		// Contact is tested before any move, so a golem that already touches a tile stays where it
		// is.
		if (entity->body->attachedBody->IsTouching(Layer::tileLayerMask))
			TouchTile();
		else if (wall) {
			// Stops 0.35 short of the wall: one that is 1 tile ahead allows a move of 0.65. For a
			// wall nearer than 0.35 the max yields 0, which keeps the golem from jumping
			// backwards.
			entity->SetPosition(here + (next - here).Normalized() * std::max(Distance(here, wall.point) - 0.35f, 0.f));
			TouchTile();
		} else
			entity->SetPosition(next);
	}
	if (_stateTime.Elapse(seconds))
		Enter(State::Uncurling, _roll.stopAttackingTime);
}

void RockGolemCombatControllerAI::Uncurl(float seconds) {
	StepFrame(seconds, -1);
	if (_stateTime.Elapse(seconds))
		Enter(State::Idle, _roll.attackDelay);
}

void RockGolemCombatControllerAI::StepFrame(float seconds, int step) {
	if (_nextFrame.Elapse(seconds)) {
		_nextFrame.Restart();
		// The clamp holds the last cell if a stage outlasts its cells, in either direction.
		_frame = std::clamp(_frame + step, firstCurlFrame, lastCurlFrame);
	}
}

void RockGolemCombatControllerAI::TouchTile() {
	_hasTouchedTile = true;
	entity->PlaySquishAnimation();
	if (_roll.onTouchTile)
		_roll.onTouchTile(*entity);
	GetSync().Announce(GolemMessage::TouchTile);
}

// Spins the golem as it rolls, and turns it upright afterwards.
void RockGolemCombatControllerAI::Draw(SpriteBatch &) {
	const float seconds = World::MainTime().effectDeltaTime;
	const float travelled = Distance(std::exchange(_lastDrawnAt, entity->position), entity->position);
	// Brings the angle into -180 to 180, so that the golem rights itself the short way: 270
	// becomes -90. The clamp below turns it back by at most 250 degrees per second and lands
	// exactly on 0 without swinging past.
	const float tilt = std::remainder(_drawer->rotation, 360.f);
	_drawer->rotation = _state == State::Rolling ? tilt + travelled * 50000 * seconds
												 : tilt - std::clamp(tilt, -250 * seconds, 250 * seconds);
}

void RockGolemCombatControllerAI::ServerWriteControllerUpdateOptionalMessage(IDataContainer &message) {
	message.Write(_frame, _state == State::Rolling);
}

// On a guest a golem that curls or uncurls counts as idle.
void RockGolemCombatControllerAI::ClientReadControllerUpdateOptionalMessage(IDataContainer &message) {
	// The host's frame is 0 until its first curl; the clamp turns that into a curl cell.
	_frame = std::clamp(message.ReadInt(), firstCurlFrame, lastCurlFrame);
	_state = message.ReadBool() ? State::Rolling : State::Idle;
}

void RockGolemCombatControllerAI::ReceiveServerControllerAIMessage(IDataContainer &message) {
	switch (message.Read<GolemMessage>()) {
	case GolemMessage::AttackingNow:
		return entity->PlaySound(rollSound);
	case GolemMessage::TouchTile:
		return TouchTile();
	}
}

} // namespace tolvaren
