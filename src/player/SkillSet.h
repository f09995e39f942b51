#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace tolvaren {

class IDataContainer;
class PlayerCharacter;
class PlayerCharacterType;
class PlayerSkill;
class TagCompound;

// The state of one skill of one player.
struct SkillState {
	float cooldown = 0; // seconds left
	bool isHolding = false;
	float holdDelta = 0; // seconds that it has been held
	bool isToggled = false;
	bool wasPressed = false; // in the step before

	void EndHold() {
		isHolding = false;
		holdDelta = 0;
	}

	// Leaves out the cool-down, which a guest who joins reads from the player's record.
	void WriteData(IDataContainer &message) const;
	void ReadData(IDataContainer &message);
};

// The skills of one character type in the hands of one player. The host casts them and announces it;
// every device counts the cool-downs.
class SkillSet {
public:
	// Starts with the saved cool-downs or, for a player who is new to the world, with full ones.
	SkillSet(PlayerCharacter &player, const PlayerCharacterType &type, const TagCompound &saved);

	// By the index of the skill.
	std::span<const SkillState> States() const { return _states; }
	// On a guest that joins: takes over which skills are held or switched on.
	void Resume(std::span<const SkillState> states);
	void Save(TagCompound &saved) const;

	// Call this in each step while the player is of this type.
	void FixedUpdate(float seconds);
	// Switches all skills off and restarts the cool-downs, at death and when the player becomes another type.
	void ClearData();

	// What happened to a skill. In the message it stands between the character type's id and the player's id.
	enum class ClientSyncMessageType : std::uint8_t {
		HoldCast = 1,
		Cast,
		SkillToggled,
		CancelCast,
		PostCast,
		SyncCooldown,
	};
	void ClientReceiveServerSyncMessage(ClientSyncMessageType kind, IDataContainer &message);

private:
	const PlayerSkill &Skill(std::size_t index) const;
	void Use(std::size_t index, bool isPressed, float seconds);
	void Hold(std::size_t index);
	void Cast(std::size_t index);
	void Toggle(std::size_t index);
	template<class... Values> void Announce(ClientSyncMessageType kind, std::size_t index, const Values &...values);

	PlayerCharacter &_player;
	const PlayerCharacterType &_type;
	std::vector<SkillState> _states;
};

} // namespace tolvaren
