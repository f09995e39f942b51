#pragma once

#include "foundation/Countdown.h"
#include "player/SkillSet.h"

#include <string>

namespace tolvaren {

struct PlayerInfo;
struct PlayerSpawnInfo;

// Which hero a player is, and how the skills of each hero stand. One may become another once a
// minute, and leaving the world does not shorten that.
class PlayerSkills {
public:
	static constexpr float playerCharacterChangeCooldownTimer = 60;

	PlayerSkills(PlayerCharacter &player, const PlayerSpawnInfo &info);

	std::uint16_t ActiveCharacterType() const { return _activeCharacterType; }
	float ChangeCooldown() const { return _changeCooldown.left; } // seconds
	SkillSet &Active() { return Of(_activeCharacterType); }
	SkillSet &Of(std::uint16_t characterType); // throws for a type that there is not

	void ChangePlayerCharacterType(std::uint16_t characterType);
	// The shake and the sound that go with all of a hero's magic, and its own particle.
	void PlayCastEffect(std::uint16_t particleId, const std::string &shakeKey, float magnitude) const;

	void FixedUpdate(float seconds);
	// On the host, for the living: the hero that the input wishes for, as soon as that is allowed.
	void FollowWish();
	void WritePlayerInfo(PlayerInfo &info) const;

private:
	PlayerCharacter &_player;
	std::uint16_t _activeCharacterType;
	Countdown _changeCooldown;
	std::vector<SkillSet> _sets; // by character type
};

} // namespace tolvaren
