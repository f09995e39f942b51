#pragma once

#include "model/ContentLoader.h"
#include "model/actors/PlayerCharacterType.h"

namespace tolvaren {

// All heroes that a player can be.
class PlayerCharacterTypeContent : public ContentTable<PlayerCharacterTypeContent, PlayerCharacterType> {
public:
	PlayerCharacterTypeContent() : ContentTable("playerCharacterType") {}

	static const PlayerCharacterType &GetPlayerCharacterType(std::int32_t id) { return At(id); }

	// Gives the id back, or the id of the last type if no type has it.
	static std::uint16_t ClampCharacterType(std::uint16_t id);
};

} // namespace tolvaren
