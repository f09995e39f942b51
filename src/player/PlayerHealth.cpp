/*
 * Runs a player's life cycle: taking hits, healing, dying, waiting and respawning. The host works
 * out the results and announces them, while a guest mostly shows effects and takes its health from
 * SetHealth. Kill and KillResidual both go through Die, which sets _isDead, and from then on
 * FixedUpdate counts _respawnTime down until the host calls Respawn. Since SetHealth ignores a
 * dead player, the order of changes to _isDead and _health matters throughout.
 */
#include "player/PlayerHealth.h"

#include "audio/SoundAssets.h"
#include "engine/Clock.h"
#include "entities/WorldEntity.h"
#include "entities/combat/EffectList.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerDrawing.h"
#include "player/PlayerExperience.h"
#include "player/PlayerInfo.h"
#include "player/PlayerMovement.h"
#include "player/PlayerSkills.h"
#include "player/PlayerSurvival.h"
#include "player/PlayerSync.h"
#include "player/WorldPlayer.h"
#include "player/inventory/PlayerInventory.h"
#include "world/World.h"
#include "world/WorldBoss.h"
#include "world/WorldTime.h"
#include "world/view/WorldParticle.h"
#include "world/view/WorldSoundPlayer.h"

#include <algorithm>

namespace tolvaren {

namespace {

const ParticleId playerBlood{"player_blood_emmision"};

constexpr float imunityAfterHit = 0.75f, usualRespawnTime = 5, bossRespawnTime = 15;
constexpr std::int32_t respawnHealth = 100;

} // namespace

// A saved delay is cut to at most 15 seconds, and a negative one counts as 0. The player is not
// marked dead yet, which is left to PostSpawn.
PlayerHealth::PlayerHealth(PlayerCharacter &player, const PlayerInfo &info)
	: _player(player), _health(info.health),
	  _respawnTime(info.residualRespawnDelay > 0 ? std::min(info.residualRespawnDelay, bossRespawnTime) : 0) {}

void PlayerHealth::SetHealth(std::int32_t amount) {
	if (_isDead)
		return;
	_health = amount;
	_player.sync.Announce(CoreSyncMessage::SetHealth, amount);
}

void PlayerHealth::SetImunityFrames(float seconds) {
	_imunityTime = seconds;
	_player.sync.Announce(CoreSyncMessage::SetImunityFrames, seconds);
}

bool PlayerHealth::Damage(DamageProperties hit, Vector2 hitPosition, Vector2 impulse, const CallerWorld &caller) {
	if (_isDead)
		return false;
	if (IsGuest()) {
		ShowHit(hit, caller);
		return true;
	}
	// A hit that ignores imunity gets through here, and further down it does not start a new
	// imunity time either.
	if (_imunityTime > 0 && !hit.ignoreImunityFrames)
		return false;

	hit = _player.GetStats().CalculateHitDamage(std::move(hit));
	// Capping the damage at the health left makes a lethal hit exactly equal to it: with 30
	// health, a hit of 50 becomes 30 and leaves 0.
	hit.damage = std::min(hit.damage, _health);
	_player.sync.Announce(CoreSyncMessage::Damage, hit, hitPosition, impulse, caller);

	// This must be decided before SetHealth changes _health.
	const bool isLethal = hit.damage == _health;
	if (!isLethal)
		_player.Knock(impulse, caller);
	SetHealth(_health - hit.damage);
	// ShowHit comes after SetHealth, so on the host a lethal hit finds no health left and skips
	// the hit sound, and Kill plays its own.
	ShowHit(hit, caller);
	if (isLethal)
		Kill(caller);
	else if (!hit.ignoreImunityFrames && hit.damage != 0)
		SetImunityFrames(imunityAfterHit * _player.GetStats().imunityFramesMultiplier);
	_player.survival.OnHit();
	return true;
}

void PlayerHealth::ShowHit(const DamageProperties &hit, const CallerWorld &caller) {
	if (hit.shouldNotify) {
		World &world = _player.world;
		if (_health > 0)
			world.Sound().Play(SoundAssets::GetSoundGroup("hit"), _player.GetPosition());
		_player.drawing.Flash();
		if (_player.IsLocal() || caller.IsLocalPlayer())
			world.Entities().PlayDefaultDamageFloatingText(
				{_player.GetInterpolatedPosition(), 0}, {}, hit, _player.IsLocal());
	}
	// Listeners hear of hits that should not notify too, as this stands outside the condition.
	_player.onPlayerDamaged.Raise(hit);
}

void PlayerHealth::Heal(HealProperties amount, Vector2 healPosition, const CallerWorld &caller) {
	if (_isDead)
		return;
	if (!IsGuest()) {
		amount = _player.GetStats().CalculateHealAmount(amount);
		// Only the missing health is given: at 90 of 100, a heal of 30 becomes 10, and the
		// floating text gets that number as well.
		amount.heal = std::min(amount.heal, _player.GetStats().maxHealth - _health);
		SetHealth(_health + amount.heal);
	}
	if (amount.shouldNotify && _player.IsLocal())
		_player.world.Entities().PlayDefaultHealFloatingText({healPosition, 0}, {}, amount);
	_player.sync.Announce(CoreSyncMessage::Heal, amount, healPosition, caller);
}

// ---- Dying

void PlayerHealth::Kill(const CallerWorld &caller) {
	// Makes a second call harmless, so the penalties and effects come once per death.
	if (_isDead)
		return;
	World &world = _player.world;
	const bool isFightingTogether = world.Boss().ActiveBossCount() > 0 && world.Players().PlayerCount() > 1;
	Die(isFightingTogether ? bossRespawnTime : usualRespawnTime, caller);
	_player.skills.Active().ClearData();
	world.Sound().Play(SoundAssets::GetSoundGroup("big_kill"), _player.GetPosition());
	world.Particles().SpawnParticle(playerBlood, _player.GetPosition());
	if (!IsGuest()) {
		_player.experience.SetExperience(0);
		_player.survival.SetMana(0);
	}
	_player.sync.Announce(CoreSyncMessage::Kill, caller);
}

// Unlike Kill, this plays no sound, spawns no blood and takes no experience or mana, since the
// death itself happened earlier.
void PlayerHealth::KillResidual(float seconds) {
	_player.sync.Announce(CoreSyncMessage::KillResidual, seconds);
	if (!_isDead)
		Die(seconds, CallerWorld::empty);
}

void PlayerHealth::Die(float respawnTime, const CallerWorld &caller) {
	_isDead = true;
	_respawnTime = respawnTime;
	_imunityTime = 0;
	_player.movement.OnDeath();
	_player.drawing.EndFlash();
	_player.onPlayerKilled.Raise(caller);
}

void PlayerHealth::Respawn() {
	if (!_isDead)
		return;
	// This has to come before SetHealth below, which would otherwise return without doing
	// anything.
	_isDead = false;
	_respawnTime = 0;
	_player.movement.OnRespawn();
	_player.sync.Announce(CoreSyncMessage::Respawn);
	if (IsGuest())
		return;
	// With a maximum of 80 the player comes back with 80, and with 150 only with 100.
	SetHealth(std::min(_player.GetStats().maxHealth, respawnHealth));
	_player.survival.OnRespawn();
	_player.inventory.SetNeedRefreshStats();
}

// In a record from the last step before the respawn, only the health tells that the player is dead.
void PlayerHealth::PostSpawn() {
	// A record with no health and no delay gives KillResidual(0), and the host then respawns the
	// player in the next FixedUpdate.
	if (_respawnTime > 0 || _health <= 0)
		KillResidual(_respawnTime);
}

void PlayerHealth::FixedUpdate() {
	if (!_isDead) {
		_imunityTime = std::max(_imunityTime - _player.world.Time().fixedDeltaTime, 0.f);
		return;
	}
	if (!IsGuest()) {
		_player.Effects().ServerClearEffect();
		_player.inventory.ForceDropDragItem();
	}
	// The step that brings the time to 0 does not respawn yet; the one after it does. A guest
	// stays at 0 until Respawn is called for it.
	if (_respawnTime > 0)
		_respawnTime = std::max(_respawnTime - engine::Clock::fixedStep, 0.f);
	else if (!IsGuest())
		Respawn();
}

} // namespace tolvaren
