#pragma once

#include "engine/base/Handle.h"
#include "foundation/Countdown.h"
#include "foundation/Reference.h"
#include "foundation/Types.h"

namespace tolvaren {

class PlayerAlwaysActiveBox;
class PlayerBody;
class PlayerCharacter;
class PlayerHitbox;
struct CallerWorld;

// A player's body, and all that moves it. The host moves every player; a guest moves its own, and is told where the
// others are.
class PlayerMovement {
public:
	explicit PlayerMovement(PlayerCharacter &player) : _player(player) {}

	bool isMoving = false;      // the player walks, and nothing stops it
	float lookRotation = 0;     // direction to the pointer
	Vector2 calculatedVelocity; // at the start of this step

	// Position and InterpolatedPosition stay valid when the player has left.
	Vector2 Position() const;
	Vector2 InterpolatedPosition() const;
	bool IsAtRest() const;
	// True on the host and on the player's own device.
	bool IsSteeredHere() const;

	// SetPosition teleports. MoveTo calls Body::MoveTo, but teleports a dead player.
	void SetPosition(Vector2 position);
	void MoveTo(Vector2 position);
	void Knock(Vector2 impulse, const CallerWorld &caller);

	// A dash needs athletic equipment in an accessory slot.
	bool CanDash() const;
	float DashCooldownScale() const { return _dashCooldown.left / _dashCooldown.delay; } // 0 when ready
	float DashVelocity() const { return _dashVelocity; }
	// For the dash button: dashes in the direction of the walk.
	void ListenDash();
	// Dashes if the player can. `direction` has length 1; with length 0, nothing happens.
	void TryDash(Vector2 direction);
	// On a guest: starts another player's dash.
	void ClientDash(Vector2 direction);

	// ---- For the player

	// On the host, OnSpawn and OnRespawn put the player at its fountain, or in the middle of the map.
	void OnSpawn();
	void OnRespawn();
	void OnDeath();
	void Destroy();

	// Called in each step, in this order.
	void BeginStep();
	void Look();
	void CalculateMovement();
	void PlayFootsteps();

private:
	Vector2 FindSpawnPosition() const;
	void CarryBoxes();
	void StartDash(Vector2 direction);
	Vector2 TakeVelocity();

	PlayerCharacter &_player;
	engine::Handle<PlayerBody> _body;
	engine::Handle<PlayerHitbox> _hitbox;
	engine::Handle<PlayerAlwaysActiveBox> _alwaysActiveBox;
	// The position in this step. The camera shake of a dash follows it.
	SharedReference<Vector2> _lastPosition = std::make_shared<Reference<Vector2>>();

	Vector2 _knockbackForce;
	Countdown _dashCooldown{1};
	float _dashVelocity = 0;
	Vector2 _dashDirection;
	Countdown _footstep{0.4f, 0};
};

} // namespace tolvaren
