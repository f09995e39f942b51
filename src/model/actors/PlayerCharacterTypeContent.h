#pragma once

#include "model/ContentLoader.h"
#include "model/actors/PlayerCharacterType.h"

namespace tolvaren {

// All heroes that a player can be.
class PlayerCharacterTypeContent : public ContentTable<PlayerCharacterTypeContent, PlayerCharacterType> {
public:
	PlayerCharacterTypeContent() : ContentTable("playerCharacterType") {}

	static const PlayerCharacterType &GetPlayerCharacterType(std::int32_t id) { return At(id); }

	// The id itself, or the last one for an id that no type has.
	static std::uint16_t ClampCharacterType(std::uint16_t id);
};

} // namespace tolvaren
