/*
 * Runs a player's food, water, mana and temperature. The Gain, Damage and Use methods cut an
 * amount to what fits and end in a setter, which announces the new value; a guest replays that
 * message through the same setter. FixedUpdate regrows mana, takes food and water, heals, and
 * turns empty food or water and extreme temperatures into lasting effects. Food sets the pace of
 * regrowth through Nourishment, and too little water stops it.
 */
#include "player/PlayerSurvival.h"

#include "entities/combat/EffectList.h"
#include "foundation/Ease.h"
#include "model/ContentId.h"
#include "model/actors/EffectContent.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInfo.h"
#include "player/PlayerMovement.h"
#include "player/PlayerSync.h"
#include "world/World.h"
#include "world/WorldBiome.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace tolvaren {

namespace {

const ContentId<EffectContent> hungry{"hungry"}, thirsty{"thirsty"};
const ContentId<EffectContent> hypothermia{"hypothermia"}, hyperthermia{"hyperthermia"};

// Health and mana grow back only with leastWater or more, and faster with more food.
constexpr std::int32_t leastFood = 25, plentyOfFood = 75, leastWater = 30;
// Extra seconds of hunger and thirst for each second of walking.
constexpr float walkingHunger = 0.65f, walkingThirst = 0.75f;
// A step of temperatureIndex is this many degrees wide.
constexpr float degreesPerIndex = 6;

} // namespace

// Each new temperature is computed from the last one, so a saved NaN or infinity would never go
// away; normal takes its place. Negative points become 0. The upper limits are left to
// ClampToStats, since they come from the player's stats.
PlayerSurvival::PlayerSurvival(PlayerCharacter &player, const PlayerInfo &info)
	: temperature(std::isfinite(info.temperature) ? info.temperature : World::normalTemperature), _player(player),
	  _hungerPoint(std::max(info.hungerPoint, 0)), _thirstPoint(std::max(info.thirstPoint, 0)),
	  _mana(std::max(info.mana, 0)) {}

void PlayerSurvival::SetHungerPoint(std::int32_t value) {
	_hungerPoint = value;
	_player.sync.Announce(CoreSyncMessage::SetHungerPoint, value);
}

void PlayerSurvival::SetThirstPoint(std::int32_t value) {
	_thirstPoint = value;
	_player.sync.Announce(CoreSyncMessage::SetThirstPoint, value);
}

void PlayerSurvival::SetMana(std::int32_t mana) {
	_mana = mana;
	_player.sync.Announce(CoreSyncMessage::SetMana, mana);
}

void PlayerSurvival::GainHunger(std::int32_t value, const CallerWorld &caller) {
	if (IsGuest())
		return;
	// With a maximum of 100 and 95 points, a gain of 10 becomes 5. The message then carries the 5
	// that were really gained.
	value = std::min(value, _player.GetStats().maxHungerPoint - _hungerPoint);
	_player.sync.Announce(CoreSyncMessage::GainHunger, value, caller);
	SetHungerPoint(_hungerPoint + value);
}

void PlayerSurvival::GainThirst(std::int32_t value, const CallerWorld &caller) {
	if (IsGuest())
		return;
	value = std::min(value, _player.GetStats().maxThirstPoint - _thirstPoint);
	_player.sync.Announce(CoreSyncMessage::GainThirst, value, caller);
	SetThirstPoint(_thirstPoint + value);
}

void PlayerSurvival::GainMana(std::int32_t mana, const CallerWorld &caller) {
	if (IsGuest())
		return;
	mana = std::min(mana, _player.GetStats().maxMana - _mana);
	SetMana(_mana + mana);
	_player.sync.Announce(CoreSyncMessage::GainMana, mana, caller);
}

void PlayerSurvival::DamageHunger(std::int32_t value, const CallerWorld &caller) {
	if (IsGuest())
		return;
	// With 3 points left, a loss of 5 becomes 3, so the points stop at 0.
	value = std::min(value, _hungerPoint);
	_player.sync.Announce(CoreSyncMessage::DamageHunger, value, caller);
	SetHungerPoint(_hungerPoint - value);
}

void PlayerSurvival::DamageThirst(std::int32_t value, const CallerWorld &caller) {
	if (IsGuest())
		return;
	value = std::min(value, _thirstPoint);
	_player.sync.Announce(CoreSyncMessage::DamageThirst, value, caller);
	SetThirstPoint(_thirstPoint - value);
}

void PlayerSurvival::UseMana(std::int32_t mana, const CallerWorld &caller) {
	if (IsGuest())
		return;
	mana = std::min(mana, _mana);
	SetMana(_mana - mana);
	// Spending mana starts the full wait of 1.5 seconds again, even when the amount was cut to 0.
	_manaGain.Pause();
	_player.sync.Announce(CoreSyncMessage::UseMana, mana, caller);
}

// ---- For the other parts

void PlayerSurvival::OnWalk(float seconds) {
	// This comes on top of the time that Consume counts, so with a multiplier of 1, a second of
	// walking uses up 1.65 seconds of the hunger countdown and 1.75 of the thirst countdown. The
	// result is not used here: Consume takes the point.
	_hunger.Elapse(walkingHunger * seconds);
	_thirst.Elapse(walkingThirst * seconds);
}

void PlayerSurvival::OnHit() {
	// Also resets `next`, which Pause leaves alone. After a hit the waits are 3, 3, 2.5, 2, 1.5, 1
	// and then 0.5 seconds for each point.
	_healing.left = _healing.next = _healing.longest;
}

void PlayerSurvival::OnRespawn() {
	SetHungerPoint(_player.GetStats().maxHungerPoint);
	SetThirstPoint(_player.GetStats().maxThirstPoint);
	temperature = World::normalTemperature;
}

void PlayerSurvival::ClampToStats() {
	const CompleteStats &stats = _player.GetStats();
	// Tested first, so that a setter announces a value only when a lowered maximum really cuts it.
	if (_hungerPoint > stats.maxHungerPoint)
		SetHungerPoint(stats.maxHungerPoint);
	if (_thirstPoint > stats.maxThirstPoint)
		SetThirstPoint(stats.maxThirstPoint);
	if (_mana > stats.maxMana)
		SetMana(stats.maxMana);
}

// ---- The step

void PlayerSurvival::FixedUpdate(float seconds) {
	// The order matters: Consume runs before the tests for hunger and thirst, and
	// FollowTemperature before those for cold and heat, so an effect starts or ends in the same
	// step as its cause.
	RegenerateMana(seconds);
	Consume(seconds);
	RegenerateHealth(seconds);
	SufferWhile(IsHungry(), hungry);
	SufferWhile(IsThirsty(), thirsty);
	FollowTemperature(seconds);
	SufferWhile(temperatureIndex == freezingIndex, hypothermia);
	SufferWhile(temperatureIndex == overheatedIndex, hyperthermia);
}

bool PlayerSurvival::Regeneration::Elapse(float seconds) {
	left -= seconds;
	if (left > 0)
		return false;
	// Time beyond the end of the wait is dropped, and a call gives one point at most, however long
	// the step.
	left = next;
	next = std::clamp(next - 0.5f, shortest, longest);
	return true;
}

// The speed at which food lets health and mana grow back: 0 up to leastFood, 1 from plentyOfFood on.
float PlayerSurvival::Nourishment() const {
	// 50 points of food give (50 - 25) / 50 = 0.5. The clamp keeps the result between 0 and 1.
	return static_cast<float>(std::clamp(_hungerPoint, leastFood, plentyOfFood) - leastFood) /
		(plentyOfFood - leastFood);
}

void PlayerSurvival::RegenerateMana(float seconds) {
	const CompleteStats &stats = _player.GetStats();
	// Full mana keeps the wait at its longest, so the first point after a loss does not come at
	// once.
	if (_mana >= stats.maxMana || _thirstPoint < leastWater)
		_manaGain.Pause();
	else if (_manaGain.Elapse(stats.manaRegenerationMultiplier * Nourishment() * seconds))
		GainMana(1, _player.Caller());
}

void PlayerSurvival::Consume(float seconds) {
	const CompleteStats &stats = _player.GetStats();
	// The multiplier scales the time that passes, not the delay: at 2, a point of food goes twice
	// as fast.
	if (_hunger.Elapse(seconds * stats.hungerReducingDelayMultiplier)) {
		_hunger.Restart();
		DamageHunger(1, _player.Caller());
	}
	if (_thirst.Elapse(seconds * stats.thirstReducingDelayMultiplier)) {
		_thirst.Restart();
		DamageThirst(1, _player.Caller());
	}
}

void PlayerSurvival::RegenerateHealth(float seconds) {
	const CompleteStats &stats = _player.GetStats();
	// Moving halves the rate. With 50 points of food it is 0.25, so a wait of 0.5 seconds lasts 2
	// seconds if the stats add nothing.
	const float rate = Nourishment() * (_player.movement.IsAtRest() ? 1 : 0.5f);
	if (_hungerPoint < leastFood || _thirstPoint < leastWater || _player.GetHealth() == stats.maxHealth)
		_healing.Pause();
	else if (_healing.Elapse(stats.regenerationMultiplier * rate * seconds))
		_player.Heal({.heal = 1, .shouldNotify = false}, _player.GetPosition(), _player.Caller());
}

// The auto... stats bring the temperature nearer to normal, never beyond.
float PlayerSurvival::TargetTemperature() const {
	const CompleteStats &stats = _player.GetStats();
	const auto ease = [](float degrees, float cooling, float warming) {
		constexpr float normal = World::normalTemperature;
		if (degrees == normal)
			return normal;
		return degrees > normal ? std::max(degrees - cooling, normal) : std::min(degrees + warming, normal);
	};
	const float around = _player.world.Biomes().GetPlayerTemperature(_player.id) + stats.addTemperature;
	// The inner call uses the stat for the side of normal on which the temperature lies, the outer
	// one the same stat for both sides. At 10 degrees above normal, an autoFreezingTemperature of
	// 4 leaves 6, and an autoTemperature of 8 then brings it to normal, not to 2 below.
	return ease(ease(around, stats.autoFreezingTemperature, stats.autoWarmingTemperature), stats.autoTemperature,
		stats.autoTemperature);
}

void PlayerSurvival::FollowTemperature(float seconds) {
	temperature += (TargetTemperature() - temperature) * EaseShare(0.1f, seconds);
	// At 10 degrees below normal, 10 / 6 rounds to 2, which gives index 1. Freezing and
	// overheating begin beyond 15 degrees from normal.
	const float index = normalIndex - std::rint((World::normalTemperature - temperature) / degreesPerIndex);
	// Clamped while still a float, because converting a float that does not fit into an integer is
	// undefined.
	temperatureIndex = static_cast<std::int32_t>(std::clamp<float>(index, freezingIndex, overheatedIndex));
}

void PlayerSurvival::SufferWhile(bool condition, std::uint16_t effectId) {
	EffectList &effects = _player.Effects();
	if (!condition) {
		// Runs in each step without the condition, so the effect needs no timer of its own.
		effects.EndEffect(effectId);
	} else if (!effects.HasEffect(effectId)) {
		const std::shared_ptr<Effect> effect = EffectContent::CreateEffect(effectId);
		// The effect lasts until the condition ends. The test above keeps a second one from being
		// added in each step.
		effect->duration = std::numeric_limits<float>::infinity();
		effects.AddEffect(effect, CallerWorld::empty);
	}
}

} // namespace tolvaren
