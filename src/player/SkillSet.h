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

struct SkillState {
	float cooldown = 0;
	bool isHolding = false;
	float holdDelta = 0; // seconds that it has been held
	bool isToggled = false;
	bool wasPressed = false;

	void EndHold() {
		isHolding = false;
		holdDelta = 0;
	}

	// Leaves out the cool-down, which a joining guest reads from the player's record.
	void WriteData(IDataContainer &message) const;
	void ReadData(IDataContainer &message);
};

// One player's skills for one character type. The host casts them; every device counts the cool-downs.
class SkillSet {
public:
	// Starts with the saved cool-downs, or with full ones for a new player.
	SkillSet(PlayerCharacter &player, const PlayerCharacterType &type, const TagCompound &saved);

	std::span<const SkillState> States() const { return _states; }
	// On a guest that joins: takes over which skills are held or switched on.
	void Resume(std::span<const SkillState> states);
	void Save(TagCompound &saved) const;

	// Call this in each step while the player is of this type.
	void FixedUpdate(float seconds);
	// Ends held and toggled skills without calling their hooks, and restarts the cool-downs.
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
