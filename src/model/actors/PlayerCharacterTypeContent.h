#pragma once

#include "model/ContentLoader.h"
#include "model/actors/PlayerCharacterType.h"

namespace tolvaren {

// All heroes that a player can be.
class PlayerCharacterTypeContent : public ContentTable<PlayerCharacterTypeContent, PlayerCharacterType> {
public:
	PlayerCharacterTypeContent() : ContentTable("playerCharacterType") {}

	static const PlayerCharacterType &GetPlayerCharacterType(std::int32_t id) { return At(id); }
	static bool Exists(std::uint16_t id) { return id < All().size(); }

	// The id itself, or the last one for an id that no type has.
	static std::uint16_t ClampCharacterType(std::uint16_t id);
};

} // namespace tolvaren
