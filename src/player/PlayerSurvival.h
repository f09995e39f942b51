#pragma once

#include "foundation/Countdown.h"

#include <cstdint>

namespace tolvaren {

class PlayerCharacter;
struct CallerWorld;
struct PlayerInfo;

// Food, water, mana and temperature of a player. While there is enough food and water, health and mana grow back. The
// host does all this, and guests get the values.
class PlayerSurvival {
public:
	// Values of temperatureIndex. The first and the last do harm.
	static constexpr std::int32_t freezingIndex = 0, normalIndex = 3, overheatedIndex = 6;

	PlayerSurvival(PlayerCharacter &player, const PlayerInfo &info);

	float temperature;
	std::int32_t temperatureIndex = normalIndex;

	std::int32_t GetHungerPoint() const { return _hungerPoint; }
	std::int32_t GetThirstPoint() const { return _thirstPoint; }
	std::int32_t GetMana() const { return _mana; }
	bool IsHungry() const { return _hungerPoint <= 0; }
	bool IsThirsty() const { return _thirstPoint <= 0; }

	// These three take any value.
	void SetHungerPoint(std::int32_t value);
	void SetThirstPoint(std::int32_t value);
	void SetMana(std::int32_t mana);

	// These keep food, water and mana between 0 and the player's maximum, and do nothing on a guest.
	void GainHunger(std::int32_t value, const CallerWorld &caller);
	void GainThirst(std::int32_t value, const CallerWorld &caller);
	void GainMana(std::int32_t mana, const CallerWorld &caller);
	void DamageHunger(std::int32_t value, const CallerWorld &caller);
	void DamageThirst(std::int32_t value, const CallerWorld &caller);
	void UseMana(std::int32_t mana, const CallerWorld &caller);

	// ---- For the other parts

	void OnWalk(float seconds);
	void OnHit();
	void OnRespawn();
	void ClampToStats();
	// Called in every step on the host, while the player lives.
	void FixedUpdate(float seconds);

private:
	// Gives points back one by one. The wait after a point is `next`, which then approaches `shortest`.
	struct Regeneration {
		float shortest, longest; // seconds per point, for a well-fed player at rest without bonuses
		float left;
		float next = 0;

		bool Elapse(float seconds);
		void Pause() { left = longest; }
	};

	float Nourishment() const;
	void RegenerateMana(float seconds);
	void Consume(float seconds);
	void RegenerateHealth(float seconds);
	float TargetTemperature() const;
	void FollowTemperature(float seconds);
	void SufferWhile(bool condition, std::uint16_t effectId);

	PlayerCharacter &_player;
	std::int32_t _hungerPoint, _thirstPoint, _mana;
	Countdown _hunger{6}, _thirst{6};
	Regeneration _healing{.shortest = 0.5f, .longest = 3, .left = 3};
	Regeneration _manaGain{.shortest = 0.25f, .longest = 1.5f, .left = 0};
};

} // namespace tolvaren
