#pragma once

#include "model/ContentLoader.h"
#include "model/actors/PlayerCharacterType.h"

namespace tolvaren {

class PlayerCharacterTypeContent : public ContentTable<PlayerCharacterTypeContent, PlayerCharacterType> {
public:
	PlayerCharacterTypeContent() : ContentTable("playerCharacterType") {}

	static const PlayerCharacterType &GetPlayerCharacterType(std::int32_t id) { return At(id); }

	// An instance of each type for a world, by id.
	static std::vector<std::unique_ptr<PlayerCharacterType>> CreateInstance(World &world);

	// The id itself, or the last one for an id that no type has.
	static std::uint16_t ClampCharacterType(std::uint16_t id);
};

} // namespace tolvaren
