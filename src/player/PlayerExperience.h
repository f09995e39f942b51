#pragma once

#include <cstdint>
#include <vector>

namespace engine {
class BoxCollider;
}

namespace tolvaren {

class PlayerCharacter;

// Level 1 begins at 50, level 2 at 150, level 3 at 450 and so on.
struct ExperienceLevel {
	std::int32_t level = 0;
	std::int32_t minExperience = 0;
	std::int32_t maxExperience = 50; // where the next level begins

	static ExperienceLevel Of(std::int32_t experienceValue);
};

// The experience that a player gathers from orbs.
class PlayerExperience {
public:
	PlayerExperience(PlayerCharacter &player, std::int32_t value) : _player(player), _value(value) {}

	std::int32_t GetExperienceValue() const { return _value; }
	ExperienceLevel Level() const { return ExperienceLevel::Of(_value); }

	void SetExperience(std::int32_t value);
	void GainExperience(std::int32_t value); // on a guest it only plays the sound
	void OnLevelChanged(std::int32_t level);

	// Called in each step. On the host, it takes the orbs that have reached the player, and attracts those nearby.
	void PickExperience();

private:
	PlayerCharacter &_player;
	std::int32_t _value;
	std::vector<engine::BoxCollider *> _found;
};

} // namespace tolvaren
