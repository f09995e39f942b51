#pragma once

#include "player/PlayerInfo.h"

namespace tolvaren {

// What a player is spawned from: what the world has kept, and what comes from the player's device.
struct PlayerSpawnInfo {
	std::int32_t id = 0;
	std::uint16_t characterType = 0; // the hero that the device asks for; on a guest, the current hero
	std::vector<std::uint16_t> avalaibleCharacterTypes; // bought or free
	std::shared_ptr<TagCompound> gameData;
	PlayerInfo playerInfo;
};

} // namespace tolvaren
