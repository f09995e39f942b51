#pragma once

#include "model/Translation.h"

#include <cstdint>

namespace tolvaren {

class BatchTextureAtlas;
class PlayerCharacter;

enum class SkillCastType : std::int32_t {
	Press,   // is cast whenever its button is down and the skill is ready
	Hold,    // is cast when its button is let go
	Passive, // works in each step, without a press
	Toggle,  // each press switches it on or off
};

// One object serves all players: their cool-downs are in their SkillSet, which calls these hooks.
class PlayerSkill {
public:
	virtual ~PlayerSkill() = default;

	Translation name;
	Translation description;
	const BatchTextureAtlas *texture = nullptr; // of its button
	std::int32_t textureIndex = 0;
	SkillCastType castType = SkillCastType::Press;
	float cooldown = 0;           // the wait after a cast, a death or a change of hero, and for a new player
	std::int32_t levelUnlock = 0; // below this level it neither works nor cools down; a Toggle always works

	// Called on the host only.
	virtual bool OnHoldCast(PlayerCharacter &) const { return false; } // returning true casts the skill at once
	virtual bool OnCast(PlayerCharacter &) const { return true; }      // whether the cast took place
	virtual void OnSkillToggled(PlayerCharacter &, bool /*isOn*/) const {}
	virtual void OnPassiveActiveFixedUpdate(PlayerCharacter &) const {}

	// Called on every device, for a cast that took place.
	virtual void PlayEffect(PlayerCharacter &) const {}
};

} // namespace tolvaren
