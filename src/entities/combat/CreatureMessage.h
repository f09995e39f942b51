#pragma once

#include <cstdint>

namespace tolvaren {

// What follows the id of a creature in SyncEntity. Guests ignore other numbers.
enum class CreatureMessage : std::uint8_t {
	SetHealth = 1,         // i32
	Damage,                // the hit as it landed, its position, its impulse, the caller
	Heal,                  // the heal that took effect, its position, the caller
	Knock,                 // the impulse, the caller
	Kill,                  // the caller
	StatsSync,             // the current stats
	NewEffect,             // 7 to 12 are those of EffectMessage, in its order
	SetImunityFrames = 13, // f32 seconds
	ControllerSync,        // i32 index of the controller, then its own message
};

// What follows the id of a creature in SyncEntityOptional.
enum class CreatureOptionalMessage : std::uint8_t {
	Update,         // lossy, each step: position, velocity and knock, then what each controller adds
	ControllerSync, // i32 index of the controller, then its own message
};

} // namespace tolvaren
