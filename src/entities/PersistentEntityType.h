#pragma once

#include <cstdint>

namespace tolvaren {

enum class PersistentEntityType : std::uint8_t {
	None,   // not saved
	Global, // stays active wherever the players are
	Chunk,  // parked with its chunk while no player is near
};

} // namespace tolvaren
