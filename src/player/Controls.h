#pragma once

#include "engine/base/Vector2.h"

#include <bitset>
#include <cstdint>
#include <optional>

namespace tolvaren {

// A bit for each skill, by its index in the character type.
using HeldSkills = std::bitset<8>;

// The local player's input in one frame, from touch, keys or mouse.
struct Controls {
	// From WorldControls.
	engine::Vector2 move{};    // of length 1 or 0
	engine::Vector2 pointer{}; // in the world
	bool isPressing = false;
	bool isPointerJoystick = false; // the press comes from the aiming stick, so it taps no tile or creature
	int wheel = 0;                  // notches turned while the mouse is over no widget, positive towards the user

	// From the HUD.
	std::int32_t inventorySlotId = 0;
	std::optional<std::uint16_t> playerCharacterType{}; // the hero to become; none: no change
	HeldSkills skills{};
};

} // namespace tolvaren
