#pragma once

#include "model/ContentLoader.h"
#include "model/actors/PlayerCharacterType.h"

namespace tolvaren {

// All heroes that a player can be.
class PlayerCharacterTypeContent : public ContentTable<PlayerCharacterTypeContent, PlayerCharacterType> {
public:
	PlayerCharacterTypeContent() : ContentTable("playerCharacterType") {}

	static const PlayerCharacterType &GetPlayerCharacterType(std::int32_t id) { return At(id); }

	// Returns the same id, or that of the last type if no type has the id.
	static std::uint16_t ClampCharacterType(std::uint16_t id);
};

} // namespace tolvaren
