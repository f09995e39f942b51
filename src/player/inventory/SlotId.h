#pragma once

#include <cstdint>

// The ids of all slots into which a player can put a stack, also used in messages. 0 to 39 are the bag; the first 8 of
// them are the hand, which is shown even while the bag is closed.
namespace tolvaren::SlotId {

inline constexpr std::int32_t handCount = 8;
inline constexpr std::int32_t bagCount = 40;
inline constexpr std::int32_t chestCount = 40;

inline constexpr std::int32_t none = -1;
inline constexpr std::int32_t drag = 40;
inline constexpr std::int32_t firstChest = 41; // of the chest that the player has open
inline constexpr std::int32_t helmet = 81;
inline constexpr std::int32_t chestplate = 82;
inline constexpr std::int32_t firstAccessory = 83;
inline constexpr std::int32_t powerup = 87;

constexpr bool IsBag(std::int32_t id) {
	return id >= 0 && id < bagCount;
}
constexpr bool IsChest(std::int32_t id) {
	return id >= firstChest && id < firstChest + chestCount;
}

// The first four accessories lie before the power-up, any others behind it.
constexpr std::int32_t Accessory(std::int32_t index) {
	return firstAccessory + index + (firstAccessory + index >= powerup ? 1 : 0);
}
// -1 for a slot of another kind.
constexpr std::int32_t AccessoryIndex(std::int32_t id) {
	return id < firstAccessory || id == powerup ? -1 : id - firstAccessory - (id > powerup ? 1 : 0);
}

} // namespace tolvaren::SlotId
