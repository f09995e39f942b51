/*
 * Moves a player's body by adding up walking, dashing and knockback, and keeps the hitbox and the
 * always active box at its side. The host steers all players, and a guest only its own. OnSpawn
 * must come first, as most functions use the body it creates. In a step, BeginStep brings the
 * boxes to where physics has left the body, and CalculateMovement sets the next velocity.
 * _lastPosition holds the place for when there is no body.
 */
#include "player/PlayerMovement.h"

#include "audio/SoundAssets.h"
#include "components/RespawnPointWorldComponent.h"
#include "engine/Clock.h"
#include "entities/WorldEntity.h"
#include "foundation/Format.h"
#include "foundation/Utility.h"
#include "model/ContentId.h"
#include "model/items/ItemContent.h"
#include "physics/ActorBody.h"
#include "physics/ActorBox.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInput.h"
#include "player/PlayerSurvival.h"
#include "player/PlayerSync.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"
#include "world/WorldTime.h"
#include "world/view/WorldSoundPlayer.h"

#include <algorithm>

namespace tolvaren {

namespace {

const ContentId<ItemContent> dashItem{"athletic_equipment"};

constexpr float dashSpeed = 20, slowestDash = 0.25f, slowestKnockback = 0.1f, hardestKnockback = 1e5f;
// The share of its speed that a dash loses in a step. If a step took 0.02 seconds this would be
// 0.3, so the speed would go 20, 14, 9.8 and fall below slowestDash after 13 steps.
constexpr float dashFadePerStep = 15 * engine::Clock::fixedStep;
constexpr float firstFootstep = 0.1f; // after setting off

bool IsSomewhere(Vector2 direction) {
	// The square is compared, so the shortest length that counts as a direction is 0.00001.
	return direction.SquaredLength() >= 1e-10f;
}

} // namespace

Vector2 PlayerMovement::Position() const {
	return _body ? _body->Position() : _lastPosition->value;
}

Vector2 PlayerMovement::InterpolatedPosition() const {
	return _body ? _body->InterpolatedPosition() : _lastPosition->value;
}

bool PlayerMovement::IsAtRest() const {
	return !IsSomewhere(_body->Velocity());
}

bool PlayerMovement::IsSteeredHere() const {
	return !IsGuest() || _player.IsLocal();
}

// The boxes are carried along at once, so that they do not stay at the old place until the next
// BeginStep.
void PlayerMovement::SetPosition(Vector2 position) {
	_body->attachedBody->SetPosition(position);
	CarryBoxes();
}

void PlayerMovement::MoveTo(Vector2 position) {
	if (_player.IsDead()) // physics has no body to move
		SetPosition(position);
	else
		_body->attachedBody->MoveTo(position);
}

// The host applies the player's stats before announcing, so a guest adds the impulse as it comes
// and must not apply them again. Several knocks in one step add up.
void PlayerMovement::Knock(Vector2 impulse, const CallerWorld &caller) {
	if (!IsGuest())
		impulse = _player.GetStats().CalculateKnockImpulse(impulse);
	else if (!(impulse.Length() < hardestKnockback))
		throw Error(Format("Knockback out of range: {0}, {1}", impulse.x, impulse.y));
	_player.sync.Announce(CoreSyncMessage::Knock, impulse, caller);
	_knockbackForce += impulse;
}

// ---- Dashing

bool PlayerMovement::CanDash() const {
	for (std::int32_t slot = 0; slot < _player.inventory.GetAccesoriesSlotCount(); slot++)
		if (const ItemInfo worn = _player.inventory.GetAccesoriesSlotItem(slot);
			worn.IsValid() && worn.data.id == dashItem)
			return true;
	return false;
}

void PlayerMovement::ListenDash() {
	TryDash(_player.input.moveNormalDirection);
}

// A guest dashes at once, and asks the host to do the same.
void PlayerMovement::TryDash(Vector2 direction) {
	// The search through the worn items comes last, after the cheaper checks.
	if (!_dashCooldown.IsOver() || !IsSomewhere(direction) || _player.IsDead() || !CanDash())
		return;
	StartDash(direction);
	_player.world.ShakeCamera(Format("dash-player-{0}", _player.id), _lastPosition, 0.45f, 5);
	_player.world.Sound().Play(SoundAssets::GetSoundGroup("dash"), Position());
	_player.sync.AskHost(ToServerCoreSyncMessage::Dash, direction);
	_player.sync.Announce(CoreSyncMessage::Dash, direction);
}

void PlayerMovement::ClientDash(Vector2 direction) {
	// The local player's dash has already begun in TryDash, and starting it again would restore
	// its full speed and cool-down.
	if (!_player.IsLocal())
		StartDash(direction);
}

void PlayerMovement::StartDash(Vector2 direction) {
	_dashVelocity = dashSpeed;
	_dashDirection = direction;
	_dashCooldown.Restart();
}

// ---- Coming and going

Vector2 PlayerMovement::FindSpawnPosition() const {
	const World &world = _player.world;
	return world.GetComponent<RespawnPointWorldComponent>().GetRespawnPoint(_player).value_or(
		world.Players().GetDefaultSpawnPosition());
}

void PlayerMovement::OnSpawn() {
	const Vector2 position = _lastPosition->value = FindSpawnPosition();
	_body = PlayerBody::Spawn(_player, position);
	_hitbox = PlayerHitbox::Spawn(_player, position);
	_alwaysActiveBox = PlayerAlwaysActiveBox::Spawn(_player, position);
	// On a guest, walls do not stop other players: the host has already decided where they can go.
	_body->compositeCollider->SetEnabled(IsSteeredHere());
}

void PlayerMovement::OnRespawn() {
	// The move comes before the body is activated, so that the player does not come back for a
	// moment at the place of death.
	if (!IsGuest()) // a guest gets the position from the host
		SetPosition(FindSpawnPosition());
	_hitbox->Activate();
	_body->Activate();
	// Knockback does not fade while the player is dead, so what was left at death would otherwise
	// push the respawned player.
	_knockbackForce = {};
}

void PlayerMovement::OnDeath() {
	_body->Deactivate();
	_hitbox->Deactivate();
}

void PlayerMovement::Destroy() {
	// Saved before the parts go, because Position falls back on this value once there is no body.
	_lastPosition->value = Position();
	// If the scene has already ended, these parts are gone.
	for (ActorPart *part : std::initializer_list<ActorPart *>{_body.Get(), _hitbox.Get(), _alwaysActiveBox.Get()})
		if (part)
			part->Destroy();
}

// ---- The step

void PlayerMovement::CarryBoxes() {
	const Vector2 position = _lastPosition->value = Position();
	_hitbox->SetPosition(position);
	_alwaysActiveBox->SetPosition(position);
}

void PlayerMovement::BeginStep() {
	CarryBoxes();
	_dashCooldown.RunDown(_player.world.Time().fixedDeltaTime);
}

void PlayerMovement::Look() {
	if (IsSteeredHere())
		lookRotation = Utility::GetAngle(Position(), _player.input.pointerWorldPosition);
}

void PlayerMovement::CalculateMovement() {
	// Read before a new velocity is set, so it shows how the body has really been moving.
	calculatedVelocity = _body->Velocity();
	_dashVelocity -= _dashVelocity * dashFadePerStep;
	if (_dashVelocity <= slowestDash)
		_dashVelocity = 0;
	if (!IsSteeredHere())
		return;

	// Needs both the wish to walk and actual motion, so a player held in place does not count as
	// moving.
	isMoving = IsSomewhere(_player.input.moveNormalDirection) && IsSomewhere(calculatedVelocity);
	// Returning here also skips TakeVelocity, so a dead player neither uses up knockback nor
	// counts as walking.
	if (_player.IsDead())
		return _body->attachedBody->SetVelocity({});

	const Vector2Int cell = _player.GetPositionIndex();
	_player.world.Entities().AddPositionToQueue(cell.x, cell.y, 2);
	_body->attachedBody->SetVelocity(TakeVelocity());
}

// Gives the velocity for this step, and weakens the knockback for the next.
Vector2 PlayerMovement::TakeVelocity() {
	const CompleteStats &stats = _player.GetStats();
	// With a knockback of 4 to the right, no dash, and a walk to the right at speed 5, the result
	// is 9 to the right.
	Vector2 velocity = _knockbackForce + _dashDirection * _dashVelocity;
	if (const Vector2 way = _player.input.moveNormalDirection; IsSomewhere(way)) {
		velocity += way * std::max(stats.speed, 0.f); // effects and items may take it below 0
		_player.survival.OnWalk(_player.world.Time().fixedDeltaTime);
	}
	// Once the force is down to 0.1 or less it becomes 0, as multiplying alone would leave a tiny
	// push for a long time.
	_knockbackForce *= _knockbackForce.Length() > slowestKnockback ? stats.incomingKnockDropoffMultiplier : 0;
	return velocity;
}

void PlayerMovement::PlayFootsteps() {
	if (!isMoving || _player.IsDead()) {
		// Standing still keeps resetting the timer to 0.1 seconds, so the first footstep comes
		// soon after setting off, and later ones follow at the timer's full interval.
		_footstep.left = firstFootstep;
	} else if (_footstep.IsOver()) {
		_footstep.Restart();
		_player.world.Sound().PlayStepSound(Position(), -0.45f);
	} else {
		_footstep.Elapse(engine::Clock::fixedStep);
	}
}

} // namespace tolvaren
