/*
 * Runs the skills of one hero for one player. In each step FixedUpdate reads the buttons and runs
 * down the cool-downs; on the host it then goes through Use to Hold or Cast, or to Toggle. These
 * call the skill and announce the outcome, which ClientReceiveServerSyncMessage writes into the
 * same states on a guest. Save and the constructor keep the cool-downs from one session to the
 * next.
 */
#include "player/SkillSet.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "io/TagCompound.h"
#include "model/actors/PlayerCharacterType.h"
#include "net/Sync.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerInput.h"

#include <algorithm>
#include <utility>

namespace tolvaren {

namespace {

std::string CooldownsKey(const PlayerCharacterType &type) {
	// The hero's name in the key lets the sets of all heroes share one TagCompound.
	return type.idName + ".skill_cooldowns";
}

} // namespace

void SkillState::WriteData(IDataContainer &message) const {
	// ReadData reads the same three values in this order. The cool-down is not among them, which
	// is why Resume keeps its own.
	message.Write(isHolding, holdDelta, isToggled);
}

void SkillState::ReadData(IDataContainer &message) {
	message.ReadInto(isHolding, holdDelta, isToggled);
}

SkillSet::SkillSet(PlayerCharacter &player, const PlayerCharacterType &type, const TagCompound &saved)
	: _player(player), _type(type), _states(type.playerSkills.size()) {
	std::vector<float> cooldowns;
	saved.TryGetDeserialize(CooldownsKey(type), cooldowns);
	for (std::size_t index = 0; index < _states.size(); index++) {
		const float full = Skill(index).cooldown;
		// With a full cool-down of 10, a saved 4 stays 4, while a saved 12, a NaN or a missing
		// entry gives 10. A skill that is new to the hero thus starts with its full cool-down.
		_states[index].cooldown = index < cooldowns.size() && cooldowns[index] < full ? cooldowns[index] : full;
	}
}

void SkillSet::Resume(std::span<const SkillState> states) {
	// Stops at the shorter of the two lists, so a different number of skills does no harm.
	for (std::size_t index = 0; index < std::min(states.size(), _states.size()); index++) {
		const float cooldown = _states[index].cooldown;
		_states[index] = states[index];
		_states[index].cooldown = cooldown;
	}
}

void SkillSet::Save(TagCompound &saved) const {
	std::vector<float> cooldowns;
	for (const SkillState &state : _states)
		cooldowns.push_back(state.cooldown);
	saved.SetSerialize(CooldownsKey(_type), cooldowns);
}

const PlayerSkill &SkillSet::Skill(std::size_t index) const {
	return *_type.playerSkills[index];
}

template<class... Values>
void SkillSet::Announce(ClientSyncMessageType kind, std::size_t index, const Values &...values) {
	// A guest needs the player's id to find the right set; ClientReceiveServerSyncMessage then
	// reads the index and the values.
	Sync({ClientActions::SyncPlayerCharacterType, _type.id})
		.Announce(kind, _player.id, static_cast<std::int32_t>(index), values...);
}

void SkillSet::FixedUpdate(float seconds) {
	for (std::size_t index = 0; index < _states.size(); index++) {
		SkillState &state = _states[index];
		const bool isPressed = _player.input.IsPressingSkill(index);
		// True only in the step in which the button goes down. It is worked out before the test
		// for death, so a button held since before a respawn does not count as a new press.
		const bool isNewPress = !std::exchange(state.wasPressed, isPressed) && isPressed;
		if (_player.IsDead())
			continue;
		// Below the level that unlocks the skill, the cool-down stands still as well.
		if (_player.GetExperienceLevel() >= Skill(index).levelUnlock) {
			state.cooldown = std::max(state.cooldown - seconds, 0.f);
			// The comparison with 0 is exact, because std::max above returns 0 itself once the
			// time is used up.
			if (!IsGuest() && state.cooldown == 0)
				Use(index, isPressed, seconds);
		}
		if (!IsGuest() && isNewPress && Skill(index).castType == SkillCastType::Toggle)
			Toggle(index);
	}
}

void SkillSet::Use(std::size_t index, bool isPressed, float seconds) {
	SkillState &state = _states[index];
	// Comes before Hold sets isHolding, so the step in which a hold begins adds no time.
	if (state.isHolding)
		state.holdDelta += seconds;
	switch (Skill(index).castType) {
	case SkillCastType::Press:
		// Needs no new press: a button kept down casts again as soon as the cool-down is over, and
		// a failed cast is tried again in the next step.
		if (isPressed)
			Cast(index);
		break;
	case SkillCastType::Hold:
		if (isPressed)
			Hold(index);
		else if (state.isHolding)
			Cast(index);
		break;
	case SkillCastType::Passive:
		Skill(index).OnPassiveActiveFixedUpdate(_player);
		break;
	case SkillCastType::Toggle:
		break; // FixedUpdate toggles it, whatever the level and the cool-down
	}
}

void SkillSet::Hold(std::size_t index) {
	_states[index].isHolding = true;
	const bool isDone = Skill(index).OnHoldCast(_player);
	Announce(ClientSyncMessageType::HoldCast, index, _states[index].holdDelta, isDone);
	// The skill can end the hold itself, while the button is still down.
	if (isDone)
		Cast(index);
}

void SkillSet::Cast(std::size_t index) {
	SkillState &state = _states[index];
	const bool success = Skill(index).OnCast(_player);
	// A failed cast starts no cool-down and plays no effect, but it is announced and ends the hold
	// all the same.
	if (success) {
		Skill(index).PlayEffect(_player);
		state.cooldown = Skill(index).cooldown;
		Announce(ClientSyncMessageType::SyncCooldown, index, state.cooldown);
	}
	Announce(ClientSyncMessageType::Cast, index, state.holdDelta, success);
	Announce(ClientSyncMessageType::PostCast, index);
	// Last, so that the Cast message still carries the length of the hold. PostCast makes guests
	// end theirs.
	state.EndHold();
}

void SkillSet::Toggle(std::size_t index) {
	const bool isOn = _states[index].isToggled = !_states[index].isToggled;
	Skill(index).OnSkillToggled(_player, isOn);
	Announce(ClientSyncMessageType::SkillToggled, index, isOn);
}

void SkillSet::ClearData() {
	for (std::size_t index = 0; index < _states.size(); index++) {
		SkillState &state = _states[index];
		// Tested before EndHold, while it is still known whether guests must be told of a broken
		// hold.
		if (state.isHolding)
			Announce(ClientSyncMessageType::CancelCast, index);
		state.EndHold();
		// Full, not 0: a hero that the player comes back to has to wait for its skills.
		state.cooldown = Skill(index).cooldown;
		state.isToggled = false;
	}
}

void SkillSet::ClientReceiveServerSyncMessage(ClientSyncMessageType kind, IDataContainer &message) {
	const std::size_t index = message.ReadUInt();
	// The index comes from the message, so it is tested before it is used on _states.
	if (index >= _states.size())
		throw Error(Format("The character type {0} has no skill {1}", _type.idName, index));
	SkillState &state = _states[index];
	switch (kind) {
	case ClientSyncMessageType::HoldCast:
		return message.ReadInto(state.holdDelta);
	case ClientSyncMessageType::Cast:
		message.ReadInto(state.holdDelta);
		// Plays on the guest what Cast has played on the host.
		if (message.ReadBool()) // whether the cast succeeded
			Skill(index).PlayEffect(_player);
		return;
	case ClientSyncMessageType::SkillToggled:
		return message.ReadInto(state.isToggled);
	case ClientSyncMessageType::CancelCast:
	case ClientSyncMessageType::PostCast:
		return state.EndHold();
	case ClientSyncMessageType::SyncCooldown:
		return message.ReadInto(state.cooldown);
	}
}

} // namespace tolvaren
