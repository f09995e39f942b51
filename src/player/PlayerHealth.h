#pragma once

#include "foundation/Types.h"
#include "model/actors/DamageProperties.h"
#include "model/actors/HealProperties.h"

namespace tolvaren {

class PlayerCharacter;
struct CallerWorld;
struct PlayerInfo;

// A player's health, death and respawn. On a guest these functions only repeat what the host has announced.
class PlayerHealth {
public:
	PlayerHealth(PlayerCharacter &player, const PlayerInfo &info);

	std::int32_t GetHealth() const { return _health; }
	bool IsDead() const { return _isDead; }
	float RespawnTimeLeft() const { return _respawnTime; }
	float ImunityTimeLeft() const { return _imunityTime; }

	// SetHealth, Damage and Heal do nothing while the player is dead. Damage tells whether it hit.
	void SetHealth(std::int32_t amount);
	bool Damage(DamageProperties hit, Vector2 hitPosition, Vector2 impulse, const CallerWorld &caller);
	void Heal(HealProperties amount, Vector2 healPosition, const CallerWorld &caller);
	void SetImunityFrames(float seconds);

	// The player loses all experience and mana, but keeps the items in all slots.
	void Kill(const CallerWorld &caller);
	// For a player who is dead when spawned, and respawns after `seconds`.
	void KillResidual(float seconds);
	void Respawn();

	void PostSpawn();
	void FixedUpdate();

private:
	void ShowHit(const DamageProperties &hit, const CallerWorld &caller);
	void Die(float respawnTime, const CallerWorld &caller);

	PlayerCharacter &_player;
	std::int32_t _health;
	bool _isDead = false;
	float _respawnTime;
	float _imunityTime = 0;
};

} // namespace tolvaren
