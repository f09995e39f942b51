#pragma once

#include "foundation/Countdown.h"
#include "player/SkillSet.h"

#include <string>

namespace tolvaren {

struct PlayerInfo;
struct PlayerSpawnInfo;

// Which hero a player is, and the state of each hero's skills. Changing the hero in play starts a minute in which the
// player cannot change it again, not even by leaving and coming back.
class PlayerSkills {
public:
	static constexpr float playerCharacterChangeCooldownTimer = 60;

	PlayerSkills(PlayerCharacter &player, const PlayerSpawnInfo &info);

	std::uint16_t ActiveCharacterType() const { return _activeCharacterType; }
	float ChangeCooldown() const { return _changeCooldown.left; }
	SkillSet &Active() { return Of(_activeCharacterType); }
	SkillSet &Of(std::uint16_t characterType); // throws for an unknown type

	void ChangePlayerCharacterType(std::uint16_t characterType);
	void PlayCastEffect(std::uint16_t particleId, const std::string &shakeKey, float magnitude) const;

	void FixedUpdate(float seconds);
	// On the host, while the player lives: changes to the hero that the input asks for, if the cool-down is over.
	void FollowWish();
	void WritePlayerInfo(PlayerInfo &info) const;

private:
	PlayerCharacter &_player;
	std::uint16_t _activeCharacterType;
	Countdown _changeCooldown;
	std::vector<SkillSet> _sets; // by character type
};

} // namespace tolvaren
