#pragma once

#include "engine/base/Vector2.h"

#include <bitset>
#include <cstdint>
#include <optional>

namespace tolvaren {

// By the index of the skill in its character type.
using HeldSkills = std::bitset<8>;

// What the hands of this device's player do in one frame, whether on glass, keys or mouse.
struct Controls {
	// From WorldControls.
	engine::Vector2 move{};    // of length 1 or 0
	engine::Vector2 pointer{}; // in the world
	bool isPressing = false;
	bool isPointerJoystick = false; // the press is one of the stick, which taps nothing
	int wheel = 0;                  // notches that it turned over the world, towards the player

	// From the HUD.
	std::int32_t inventorySlotId = 0;
	std::optional<std::uint16_t> playerCharacterType{}; // the one wished for; none: the same wish as before
	HeldSkills skills{};
};

} // namespace tolvaren
